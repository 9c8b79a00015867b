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

/** Filters that several reports share. The key is the name of the filter at the report service. */

/** Returns a filter for sales at the tills or online. */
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

/** Returns the choice between a comparison with the whole day and with the day up to the same time. */
export const comparedDayFilter = (): ReportFilter => ({
  key: 'compareType',
  label: $t({ defaultMessage: '环比时间' }),
  type: 'radio',
  group: [
    { label: $t({ defaultMessage: '按营业日' }), value: 1 },
    { label: $t({ defaultMessage: '按当前时间' }), value: 2 },
  ],
});

/** Returns a filter for the kinds of used coupons, by their names at the report service. */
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

/** Returns a filter for the goods of departments. */
export const departmentsFilter = <Key extends string>(key: Key): ReportFilter<Partial<Record<Key, Option[]>>> => ({
  key,
  label: $t({ defaultMessage: '部门' }),
  type: 'multi-select',
  group: ({ [key]: chosen }) => pickDepartments({ value: chosen }),
});

/** Returns a filter for the goods of categories. */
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

/** Returns a filter for the goods of a template that the user follows. */
export const followedGoodsFilter = (
  label = $t({ defaultMessage: '我的关注' }),
): ReportFilter<{ appFlagNums?: Option<number> }> => ({
  key: 'appFlagNums',
  label,
  type: 'select',
  group: ({ appFlagNums }) => pickFocusTemplate({ value: appFlagNums }),
});

/** Returns a filter for the goods of a template of the user's branch. */
export const queryTemplateFilter = (): ReportFilter<{ itemFlagNums?: Option<number> }> => ({
  key: 'itemFlagNums',
  label: $t({ defaultMessage: '商品查询模板' }),
  type: 'select',
  group: ({ itemFlagNums }) => pickQueryTemplate({ branch: getSession().user.branchNum, value: itemFlagNums }),
});

/** Returns a filter for salespeople, whom reports identify by name. */
export const salespersonFilter = <Key extends string>(
  key: Key,
): ReportFilter<Partial<Record<Key, Option<number>>>> => ({
  key,
  label: $t({ defaultMessage: '销售员' }),
  type: 'select',
  labelValue: true,
  group: ({ [key]: chosen }) => employeeOption(chosen, inOwnBranches()),
});

/**
 * Returns the choice of the level at which categories are added up. It has one option unless the rows are categories.
 */
export const categoryLevelFilter = (areRows: boolean, levels = categoryLevels()): ReportFilter => ({
  key: 'deepIndex',
  label: $t({ defaultMessage: '类别(仅对类别分组有效)' }),
  type: 'radio',
  group: areRows ? levels : levels.slice(0, 1),
});

/** Returns the choice between the business day and the day on which money was collected. */
export const collectionDateFilter = (): ReportFilter<{ dateType?: string }> => ({
  key: 'dateType',
  label: $t({ defaultMessage: '时间' }),
  type: 'radio',
  group: [
    { value: '营业日', label: $t({ defaultMessage: '营业日' }) },
    { value: '收款日期', label: $t({ defaultMessage: '收款日期' }) },
  ],
});

/** Returns the choice between the money paid by customers and the money received by the shop. */
export const countedMoneyFilter = (): ReportFilter<{ countType?: string }> => ({
  key: 'countType',
  label: $t({ defaultMessage: '统计维度' }),
  type: 'radio',
  group: [
    { value: '收款金额', label: $t({ defaultMessage: '收款金额' }) },
    { value: '商家实收', label: $t({ defaultMessage: '商家实收' }) },
  ],
});

/** The first values of `collectionDateFilter` and `countedMoneyFilter`. */
export const usualCollection = { dateType: '营业日', countType: '收款金额' };
