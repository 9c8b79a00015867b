import { $t } from '#/services/text/intl';
import { changeEnName } from '#/trade/report/changeEnName';
import type { ReportGroup } from '#/trade/report/report';
import type { ReportRecord, ReportValue } from '#/trade/report/reportService';

const text = (value: ReportValue): string => String(value ?? '');

/** Returns the name of a branch, with its outer name if the user has chosen to see it. */
export function branchLabel(label: ReportValue, { outBranchName }: ReportRecord): string {
  const hasOuter = changeEnName('branchName') === 'outBranchName' && !!outBranchName;
  return hasOuter ? `${text(label)} (${outBranchName})` : text(label);
}

/** Returns the name of a product, in English if the user has chosen that. */
export const goodsLabel = (label: ReportValue, row: ReportRecord): string =>
  text(row[changeEnName('itemName')] || label);

type Options = Partial<ReportGroup>;

/** Functions for the groups that most reports have. A screen adds its own settings, such as `goal` or `link`. */
export const byBranch = (own: Options = {}): ReportGroup => ({
  key: 'branch',
  title: $t({ defaultMessage: '门店明细' }),
  primaryKey: 'branchNum',
  labelKey: 'branchName',
  params: { outBranchName: 'VISIBLE' },
  format: branchLabel,
  ...own,
});

export const byDate = (field: string, own: Options = {}): ReportGroup => ({
  key: 'date',
  title: $t({ defaultMessage: '日期明细' }),
  primaryKey: field,
  labelKey: field,
  isTimed: true,
  keepsOrder: true,
  ...own,
});

export const byGoods = (own: Options = {}): ReportGroup => ({
  key: 'item',
  title: $t({ defaultMessage: '商品分组' }),
  primaryKey: 'itemNum',
  labelKey: 'itemName',
  params: { itemEnName: 'VISIBLE' },
  format: goodsLabel,
  ...own,
});
