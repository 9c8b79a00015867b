import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import type { Option } from '#/services/text/sharedEnums';
import { byGoods, goodsLabel } from '#/trade/report/groups';
import type { ReportColumn, ReportFilter, ReportGroup, ReportParams, ShownReport } from '#/trade/report/report';
import type { ReportValue } from '#/trade/report/reportService';

/** The parameters of the lists behind the report's first screen. */
export interface GoodsReportParams extends Partial<ShownReport> {
  /** The template of followed goods that was chosen on the first screen. */
  focusTemplate?: Option<number>;
}

/** Limits all lists and totals to the own goods if the user is a supplier. */
export function ownSupplier(): ReportParams {
  const { supplierNum } = getSession().user;
  return supplierNum ? { filterSupplierNum: supplierNum } : {};
}

/** Whether quantities are counted by the grades of goods. */
export const isByGrade = (otherParams?: ReportParams): boolean => !!otherParams?.summarizedByGrade;

/** Returns the parameter with the wanted figures. The report leaves out all others. */
export const counting = (columns: readonly Pick<ReportColumn, 'key'>[], group: ReportGroup): ReportGroup => ({
  ...group,
  params: { filterHeaders: columns.map(({ key }) => key), ...group.params },
});

const GRADE = { itemGradeNum: 'VISIBLE', itemGradeName: 'VISIBLE', itemGradeType: 'VISIBLE' };

/**
 * The rows of goods, or of their grades. A press opens all sales of a product, not only those within the list's
 * template.
 */
export const goodsRows = (isGraded: boolean, { params, ...own }: Partial<ReportGroup> = {}): ReportGroup =>
  byGoods({
    params: { itemEnName: 'VISIBLE', ...(isGraded && GRADE), ...params },
    format: (label, row) => {
      const grade = row.itemGradeName ? `(${row.itemGradeName})` : '';
      const type = row.itemGradeType ? `|${row.itemGradeType}` : '';
      return goodsLabel(label, row) + grade + type;
    },
    narrows: (key, { values }) => ({
      filterItemNum: key,
      itemGradeNums: values?.itemGradeNum ? [values.itemGradeNum] : undefined,
      appFlagNums: undefined,
    }),
    ...own,
  });

/** Returns the name of a row, or the text if it has none. */
const orElse = (text: string) => (name: ReportValue) => String(name || text);

export const departmentRows = (own?: Partial<ReportGroup>): ReportGroup => ({
  key: 'department',
  title: $t({ defaultMessage: '部门排行' }),
  primaryKey: 'department',
  labelKey: 'department',
  format: orElse($t({ defaultMessage: '无部门' })),
  narrows: 'departments',
  ...own,
});

export const brandRows = (own?: Partial<ReportGroup>): ReportGroup => ({
  key: 'brand',
  title: $t({ defaultMessage: '品牌排行' }),
  primaryKey: 'brand',
  labelKey: 'brand',
  format: orElse($t({ defaultMessage: '无品牌' })),
  narrows: 'filterBrand',
  ...own,
});

export const categoryRows = (own?: Partial<ReportGroup>): ReportGroup => ({
  key: 'category',
  title: $t({ defaultMessage: '类别排行' }),
  primaryKey: 'itemCategoryCode',
  labelKey: 'itemCategoryName',
  format: orElse($t({ defaultMessage: '未分类' })),
  ...own,
});

/** Chooses the grouping of the rows. */
export const groupingFilter = (): ReportFilter => ({
  key: 'group',
  label: $t({ defaultMessage: '明细分组' }),
  type: 'radio',
  isLocal: true,
  group: [
    { label: $t({ defaultMessage: '门店' }), value: 'branch' },
    { label: $t({ defaultMessage: '商品' }), value: 'item' },
  ],
});

/** Chooses the grouping that a press on a row opens. */
export const drillFilter = (): ReportFilter => ({
  ...groupingFilter(),
  key: 'type',
  label: $t({ defaultMessage: '钻透类型' }),
});
