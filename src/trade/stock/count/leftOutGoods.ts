import { $t } from '#/services/text/intl';
import type { Option } from '#/services/text/sharedEnums';
import type { CheckOrderItemConfig } from '#/trade/stock/carry/stockCarryService';
import type { LeftOutGoods } from '#/trade/stock/count/stockTaking';

export type LeftOut = keyof LeftOutGoods;

/** Goods that a count can leave out, in the order in which they are offered. */
export const leftOutOptions = (): Option<LeftOut>[] => [
  { value: 'filterStockCease', label: $t({ defaultMessage: '停购' }) },
  { value: 'filterSaleCease', label: $t({ defaultMessage: '停售' }) },
  { value: 'filterSleep', label: $t({ defaultMessage: '休眠' }) },
  { value: 'filterEliminative', label: $t({ defaultMessage: '淘汰' }) },
];

/** The options of a record's true flags. */
export const chosenFilters = (flags: LeftOutGoods): Option<LeftOut>[] =>
  leftOutOptions().filter(({ value }) => flags[value]);

/** One true or false for each kind of goods. */
export function filterFlags(chosen: readonly Option<LeftOut>[]): Required<LeftOutGoods> {
  const has = (wanted: LeftOut) => chosen.some(({ value }) => value === wanted);
  return {
    filterStockCease: has('filterStockCease'),
    filterSaleCease: has('filterSaleCease'),
    filterSleep: has('filterSleep'),
    filterEliminative: has('filterEliminative'),
  };
}

/** What the back office remembers of the last choice; nothing where it remembers none. */
export function rememberedFilters(config?: Partial<CheckOrderItemConfig>): Option<LeftOut>[] | undefined {
  if (!config || !Object.keys(config).length) return undefined;
  const { filterEliminate, ...others } = config;
  return chosenFilters({ ...others, filterEliminative: filterEliminate });
}

/** The goods that are left out, under the names by which the back office remembers the choice. */
export const configOf = (chosen: readonly Option<LeftOut>[]): CheckOrderItemConfig => {
  const { filterEliminative: filterEliminate, ...others } = filterFlags(chosen);
  return { ...others, filterEliminate };
};
