import { $t } from '#/services/text/intl';
import type { Option } from '#/services/text/sharedEnums';
import { byGoods, goodsLabel } from '#/trade/report/groups';
import type { RankedColumn } from '#/trade/report/loadTable';
import { reportRight } from '#/trade/report/ReportRight';
import type { GroupRow, ReportFilter, ReportGroup, ReportParams, ShownReport } from '#/trade/report/report';
import type { ReportValue } from '#/trade/report/reportService';

export const goodsReportRight = reportRight('商品分析');

/** What the lists behind the report's first screen are opened with. */
export interface GoodsReportParams extends Partial<ShownReport> {
  /** Rows show their changes at first. */
  ratio?: boolean;
  /** The template of followed goods that was chosen before. */
  focusTemplate?: Option<number>;
  /** Tells how many products are bought together. */
  hasRelatRate?: boolean;
}

/** Quantities are counted by the grades of goods. */
export const isByGrade = (otherParams?: ReportParams): boolean => !!otherParams?.summarizedByGrade;

const GRADE = ['itemGradeNum', 'itemGradeName', 'itemGradeType'];

/** The columns that tell grades of a product apart. */
export const gradeColumns = (isGraded: boolean): RankedColumn[] =>
  isGraded
    ? [
        { key: 'itemNum', formatter: (itemNum, row) => [itemNum, row.itemGradeNum, row.itemGradeType].join('|') },
        ...GRADE.map((key) => ({ key })),
      ]
    : [];

/** The rows of goods, or of their grades. */
export const goodsRows = (): ReportGroup =>
  byGoods({
    format: (label, row) => {
      const grade = row.itemGradeName ? `(${row.itemGradeName})` : '';
      const type = row.itemGradeType ? `|${row.itemGradeType}` : '';
      return goodsLabel(label, row) + grade + type;
    },
  });

/** The group and the row by which a product is opened: a grade alone where the row is about one. */
export function goodsOfRow({
  key,
  label,
  values,
}: Pick<GroupRow, 'key' | 'label'> & Partial<Pick<GroupRow, 'values'>>) {
  const grade = values?.itemGradeNum;
  const own = {
    filterItemNum: String(values?.itemNum ?? key),
    itemGradeNums: grade ? [grade] : undefined,
    // A scanned product doesn't need to be in the template that the list is about.
    appFlagNums: undefined,
  };
  return { group: { primaryKey: 'itemNum', narrows: () => own }, row: { key, label } };
}

/** What the rows of a group are called that have no name. */
const orElse = (text: string) => (name: ReportValue) => String(name || text);

export const departmentRows = (): ReportGroup => ({
  key: 'department',
  title: $t({ defaultMessage: '部门排行' }),
  primaryKey: 'department',
  labelKey: 'department',
  format: orElse($t({ defaultMessage: '无部门' })),
  narrows: 'filterDepartment',
});

export const brandRows = (): ReportGroup => ({
  key: 'brand',
  title: $t({ defaultMessage: '品牌排行' }),
  primaryKey: 'brand',
  labelKey: 'brand',
  format: orElse($t({ defaultMessage: '无品牌' })),
  narrows: 'filterBrand',
});

export const categoryRows = (): ReportGroup => ({
  key: 'category',
  title: $t({ defaultMessage: '类别排行' }),
  primaryKey: 'itemCategoryCode',
  labelKey: 'itemCategoryName',
  format: orElse($t({ defaultMessage: '未分类' })),
});

/** By what the rows of a breakdown are told apart. */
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

/** Into what a pressed row of a ranking is broken down. */
export const drillFilter = (): ReportFilter => ({
  ...groupingFilter(),
  key: 'type',
  label: $t({ defaultMessage: '钻透类型' }),
});
