import { PRESET } from '#/services/dates/presets';
import { $t } from '#/services/text/intl';

/** An option of a filter or picker. Options are built when a screen uses them, in the current language. */
export interface Option<Value = string> {
  value: Value;
  label: string;
}

/** Returns the options for a table of names. */
export const optionsOf = <Value extends string>(names: Readonly<Record<Value, string>>): Option<Value>[] =>
  Object.entries<string>(names).map(([value, label]) => ({ value: value as Value, label }));

export const valuesOf = <Value>(options: readonly Option<Value>[]): Value[] => options.map(({ value }) => value);

/** Date presets of list filters. */
export const dateTypes = (): Option<number>[] => [
  { value: PRESET.threeDays, label: $t({ defaultMessage: '最近三天' }) },
  { value: PRESET.week, label: $t({ defaultMessage: '最近一周' }) },
  { value: PRESET.month, label: $t({ defaultMessage: '最近一月' }) },
  { value: PRESET.today, label: $t({ defaultMessage: '今日' }) },
  { value: PRESET.thisWeek, label: $t({ defaultMessage: '本周' }) },
  { value: PRESET.thisMonth, label: $t({ defaultMessage: '本月' }) },
  { value: PRESET.lastMonth, label: $t({ defaultMessage: '上月' }) },
  { value: PRESET.thisQuarter, label: $t({ defaultMessage: '本季' }) },
  { value: PRESET.lastQuarter, label: $t({ defaultMessage: '上季' }) },
];

/** The last three days, the last week and the last month. */
export const recentDateTypes = (): Option<number>[] => dateTypes().slice(0, 3);

/** Date presets of list filters, also for coming days. */
export const dateTypesComplex = (): Option<number>[] => {
  const presets = dateTypes();
  const ahead = [
    { value: PRESET.tomorrow, label: $t({ defaultMessage: '明天' }) },
    { value: PRESET.dayAfterTomorrow, label: $t({ defaultMessage: '后天' }) },
  ];
  return [...presets.slice(0, 4), ...ahead, ...presets.slice(4)];
};

/** Kinds of goods by code. */
export const itemTypes = (): Record<number, string> => ({
  1: $t({ defaultMessage: '标准商品' }),
  4: $t({ defaultMessage: '组合商品' }),
  5: $t({ defaultMessage: '非库存商品' }),
  6: $t({ defaultMessage: '制单组合' }),
  8: $t({ defaultMessage: '自定义组合' }),
  9: $t({ defaultMessage: '成分商品' }),
  10: $t({ defaultMessage: '分级商品' }),
});
