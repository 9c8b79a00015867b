import { $t } from '#/services/text/intl';
import type { Option } from '#/services/text/sharedEnums';
import type { CheckOrderItemConfig } from '#/trade/stock/carry/stockCarryService';
import type { LeftOutGoods } from '#/trade/stock/count/stockTaking';

export type LeftOut = keyof LeftOutGoods;

/** Returns the kinds of goods that a count can leave out. */
export const leftOutOptions = (): Option<LeftOut>[] => [
  { value: 'filterStockCease', label: $t({ defaultMessage: '停购' }) },
  { value: 'filterSaleCease', label: $t({ defaultMessage: '停售' }) },
  { value: 'filterSleep', label: $t({ defaultMessage: '休眠' }) },
  { value: 'filterEliminative', label: $t({ defaultMessage: '淘汰' }) },
];

/** Returns the options whose flags are true. */
export const chosenFilters = (flags: LeftOutGoods): Option<LeftOut>[] =>
  leftOutOptions().filter(({ value }) => flags[value]);

/** Returns a flag for each kind of goods. */
export function filterFlags(chosen: readonly Option<LeftOut>[]): Required<LeftOutGoods> {
  const has = (wanted: LeftOut) => chosen.some(({ value }) => value === wanted);
  return {
    filterStockCease: has('filterStockCease'),
    filterSaleCease: has('filterSaleCease'),
    filterSleep: has('filterSleep'),
    filterEliminative: has('filterEliminative'),
  };
}

/** Returns the last choice stored by the back office, or undefined if there is none. */
export function rememberedFilters(config?: Partial<CheckOrderItemConfig>): Option<LeftOut>[] | undefined {
  if (!config || !Object.keys(config).length) return undefined;
  const { filterEliminate, ...others } = config;
  return chosenFilters({ ...others, filterEliminative: filterEliminate });
}

/** Returns the choice with the field names of the stored setting. */
export const configOf = (chosen: readonly Option<LeftOut>[]): CheckOrderItemConfig => {
  const { filterEliminative: filterEliminate, ...others } = filterFlags(chosen);
  return { ...others, filterEliminate };
};
