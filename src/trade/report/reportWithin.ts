import type { Pressed, ReportGroup, ShownReport } from '#/trade/report/report';

/** Whether a row can be opened. A row without a key, such as "未分类", would open the data of all rows. */
export const isAskable = (group: Pick<ReportGroup, 'withoutKey'> | undefined, { key }: Pressed): boolean =>
  key !== '' || !!group?.withoutKey;

/**
 * Returns the state for the screen behind a row: the same period, filters and columns, limited to the row, so that its
 * figures add up to the same total.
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
