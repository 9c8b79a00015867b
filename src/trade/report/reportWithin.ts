import type { Pressed, ReportGroup, ShownReport } from '#/trade/report/report';

/** Tells whether a row can be asked about. One without a key, such as "未分类", would ask about everything. */
export const isAskable = (group: Pick<ReportGroup, 'withoutKey'> | undefined, { key }: Pressed): boolean =>
  key !== '' || !!group?.withoutKey;

/**
 * What the screen behind a row starts with: the period, filters and columns of this one, about that row alone. Its figures
 * add up to those of the row.
 */
export async function reportWithin(
  shown: ShownReport,
  { primaryKey, narrows, withoutKey }: Pick<ReportGroup, 'primaryKey' | 'narrows' | 'withoutKey'>,
  row: Pressed,
): Promise<ShownReport> {
  const { key, label } = row;
  const opened = { ...shown, key, title: label };
  const others = (own: ShownReport['otherParams']) => ({ otherParams: { ...shown.otherParams, ...own } });
  if (key === '') return { ...opened, ...others(withoutKey) };
  if (primaryKey === 'branchNum') {
    const branch = shown.branches.find(({ branchNum }) => String(branchNum) === key);
    const branches = [branch ?? { branchNum: Number(key), branchName: label }];
    return { ...opened, branches, isOneBranch: true };
  }
  return { ...opened, ...others(typeof narrows === 'string' ? { [narrows]: key } : await narrows?.(key, row)) };
}
