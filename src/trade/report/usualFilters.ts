import {
  categoryOptions,
  employeeOption,
  goodsLabelOptions,
  goodsOptions,
  inOwnBranches,
} from '#/components/picker/optionPickers';
import { pickDepartments, pickFocusTemplate, pickOptions, pickQueryTemplate } from '#/components/picker/pickers';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import type { Option } from '#/services/text/sharedEnums';
import { wordOptions } from '#/services/text/storedWords';
import { categoryLevels } from '#/trade/report/categoryLevels';
import type { ReportFilter } from '#/trade/report/report';

/** Filters that several reports have. A key is the name under which the report service takes the filter. */

/** Sales over the tills or online. */
export const sourceFilter = (key: string): ReportFilter => ({
  key,
  label: $t({ defaultMessage: '单据来源' }),
  type: 'radio',
  group: [
    { label: $t({ defaultMessage: '全部' }), value: '' },
    { label: $t({ defaultMessage: '线上' }), value: 'FALSE' },
    { label: $t({ defaultMessage: '线下' }), value: 'TRUE' },
  ],
});

/** What a day is compared with: a whole one, or one up to the same time. */
export const comparedDayFilter = (): ReportFilter => ({
  key: 'compareType',
  label: $t({ defaultMessage: '环比时间' }),
  type: 'radio',
  group: [
    { label: $t({ defaultMessage: '按营业日' }), value: 1 },
    { label: $t({ defaultMessage: '按当前时间' }), value: 2 },
  ],
});

/** The kinds of coupons that were used, as the report service calls them. */
export const couponFilter = (key: string, kinds: readonly string[]): ReportFilter => ({
  key,
  label: $t({ defaultMessage: '用券标记' }),
  type: 'multi-select',
  group: ({ [key]: chosen }) =>
    pickOptions({
      title: $t({ defaultMessage: '用券标记' }),
      fetch: async () => wordOptions(kinds),
      value: (chosen || []) as Option[],
    }),
});

export const goodsFilter = (): ReportFilter<{ itemNums?: Option<number>[] }> => ({
  key: 'itemNums',
  label: $t({ defaultMessage: '商品' }),
  type: 'multi-select',
  group: ({ itemNums }) => goodsOptions(itemNums),
});

/** The goods of some departments. */
export const departmentsFilter = <Key extends string>(key: Key): ReportFilter<Partial<Record<Key, Option[]>>> => ({
  key,
  label: $t({ defaultMessage: '部门' }),
  type: 'multi-select',
  group: ({ [key]: chosen }) => pickDepartments({ value: chosen }),
});

/** The goods of some categories. */
export const categoriesFilter = <Key extends string>(key: Key): ReportFilter<Partial<Record<Key, Option[]>>> => ({
  key,
  label: $t({ defaultMessage: '类别' }),
  type: 'multi-select',
  group: ({ [key]: chosen }) => categoryOptions(chosen),
});

export const goodsLabelFilter = (): ReportFilter<{ itemLabelNums?: Option<number>[] }> => ({
  key: 'itemLabelNums',
  label: $t({ defaultMessage: '商品标签' }),
  type: 'multi-select',
  group: ({ itemLabelNums }) => goodsLabelOptions(itemLabelNums),
});

/** The goods of a template that the user follows. */
export const followedGoodsFilter = (
  label = $t({ defaultMessage: '我的关注' }),
): ReportFilter<{ appFlagNums?: Option<number> }> => ({
  key: 'appFlagNums',
  label,
  type: 'select',
  group: ({ appFlagNums }) => pickFocusTemplate({ value: appFlagNums }),
});

/** The goods of a template that belongs to the user's branch. */
export const queryTemplateFilter = (): ReportFilter<{ itemFlagNums?: Option<number> }> => ({
  key: 'itemFlagNums',
  label: $t({ defaultMessage: '商品查询模板' }),
  type: 'select',
  group: ({ itemFlagNums }) => pickQueryTemplate({ branch: getSession().user.branchNum, value: itemFlagNums }),
});

/** Reports know salespeople by their names. */
export const salespersonFilter = <Key extends string>(
  key: Key,
): ReportFilter<Partial<Record<Key, Option<number>>>> => ({
  key,
  label: $t({ defaultMessage: '销售员' }),
  type: 'select',
  labelValue: true,
  group: ({ [key]: chosen }) => employeeOption(chosen, inOwnBranches()),
});

/** The level at which categories are added up. Where they aren't the rows, there is nothing to choose. */
export const categoryLevelFilter = (areRows: boolean, levels = categoryLevels()): ReportFilter => ({
  key: 'deepIndex',
  label: $t({ defaultMessage: '类别(仅对类别分组有效)' }),
  type: 'radio',
  group: areRows ? levels : levels.slice(0, 1),
});

/** Whether money counts on the business day, or on the day when it was taken. */
export const collectionDateFilter = (): ReportFilter<{ dateType?: string }> => ({
  key: 'dateType',
  label: $t({ defaultMessage: '时间' }),
  type: 'radio',
  group: [
    { value: '营业日', label: $t({ defaultMessage: '营业日' }) },
    { value: '收款日期', label: $t({ defaultMessage: '收款日期' }) },
  ],
});

/** What customers have paid, or what has reached the shop of it. */
export const countedMoneyFilter = (): ReportFilter<{ countType?: string }> => ({
  key: 'countType',
  label: $t({ defaultMessage: '统计维度' }),
  type: 'radio',
  group: [
    { value: '收款金额', label: $t({ defaultMessage: '收款金额' }) },
    { value: '商家实收', label: $t({ defaultMessage: '商家实收' }) },
  ],
});

/** What `collectionDateFilter` and `countedMoneyFilter` start with. */
export const usualCollection = { dateType: '营业日', countType: '收款金额' };
