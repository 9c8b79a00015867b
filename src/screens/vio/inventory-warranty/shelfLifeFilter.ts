import type { FilterField } from '#/components/filter/filterField';
import { getDuration } from '#/components/filter/getDuration';
import type { DocumentQuery } from '#/documents/DocumentList';
import { categoriesField, departmentsField, goodsLabelsField, ownBranchField } from '#/documents/list/filterFields';
import { PRESET } from '#/services/dates/presets';
import { paging } from '#/services/http/paging';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { dateTypes, type Option } from '#/services/text/sharedEnums';
import { wordOptions } from '#/services/text/storedWords';
import { getItemExpirations } from '#/trade/stock/shelfLife/itemExpirationService';

type LeadField = 'itemCode' | 'itemBarcode' | '';

export interface ShelfLifeFilter {
  branch?: Option<number>;
  deps: Option[];
  categories: Option[];
  /** "deal" lists goods that must be handled, "all" every record of the period. */
  searchAll: 'deal' | 'all';
  dateType: number;
  /** 0 pending, 1 handled. */
  status: number;
  tags: Option<number>[];
  itemExpirationLabels: Option[];
  /** The field shown before the name of the goods. */
  key: LeadField;
}

export const usualShelfLifeFilter: ShelfLifeFilter = {
  deps: [],
  categories: [],
  searchAll: 'deal',
  dateType: PRESET.today,
  status: 0,
  tags: [],
  itemExpirationLabels: [],
  key: 'itemCode',
};

export const shelfLifeFields = (): FilterField<ShelfLifeFilter>[] => [
  ownBranchField(),
  {
    key: 'status',
    type: 'radio',
    label: $t({ defaultMessage: '处理状态' }),
    group: [
      { value: 0, label: $t({ defaultMessage: '待处理' }) },
      { value: 1, label: $t({ defaultMessage: '已处理' }) },
    ],
  },
  {
    key: 'searchAll',
    type: 'radio',
    label: $t({ defaultMessage: '查询范围' }),
    group: [
      { value: 'deal', label: $t({ defaultMessage: '需处理' }) },
      { value: 'all', label: $t({ defaultMessage: '全部' }) },
    ],
  },
  { key: 'dateType', type: 'radio', label: $t({ defaultMessage: '日期' }), group: dateTypes() },
  departmentsField(),
  categoriesField(),
  {
    key: 'itemExpirationLabels',
    type: 'checkbox',
    label: $t({ defaultMessage: '保质期标签' }),
    group: wordOptions(['过期', '预警', '催销', '临期']),
  },
  goodsLabelsField(),
  {
    key: 'key',
    type: 'radio',
    label: $t({ defaultMessage: '首行显示' }),
    group: [
      { value: 'itemCode', label: $t({ defaultMessage: '商品代码' }) },
      { value: 'itemBarcode', label: $t({ defaultMessage: '商品条码' }) },
      { value: '', label: $t({ defaultMessage: '不显示' }) },
    ],
  },
];

const joined = <Value>(options: readonly Option<Value>[], part: 'value' | 'label' = 'value'): string | undefined =>
  options.map((option) => option[part]).join(',') || undefined;

/** Handled records of one day at one branch. */
export interface HandledDay {
  branch?: Option<number>;
  date: string;
}

const always = { softByRestDay: true, queryByGradeBarcode: true } as const;

export function findExpirations(
  { page, limit, keywords, filter, tab }: DocumentQuery<ShelfLifeFilter>,
  day: HandledDay,
) {
  const common = { ...always, itemKeyword: keywords, ...paging(page, limit) };
  if (tab === 'day') {
    const { branch, date } = day;
    const branchNums = branch && String(branch.value);
    return getItemExpirations({
      ...common,
      branchNums,
      dateFrom: date,
      dateTo: date,
      searchAll: false,
      taskComplete: true,
    });
  }
  const [dateFrom, dateTo] = getDuration(filter.dateType);
  return getItemExpirations({
    ...common,
    branchNums: String(filter.branch?.value ?? getSession().user.branchNum),
    itemDepartments: joined(filter.deps),
    itemCategorys: joined(filter.categories, 'label'),
    dateFrom,
    dateTo,
    queryLocation: true,
    searchAll: filter.searchAll !== 'deal',
    taskComplete: filter.status === 1,
    itemExpirationLabels: joined(filter.itemExpirationLabels),
    itemLabelNums: joined(filter.tags),
  });
}
