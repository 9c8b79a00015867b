import { type LotPlace, useItemLots } from '#/components/hooks/useItemLots';
import type { GoodsRecord, UnitOption } from '#/services/goods/records';
import { findLot, type UnitChoice, unitsOf, withLotUnit } from '#/services/goods/units';

interface Options extends UnitChoice, LotPlace {
  itemLotNumber?: string;
}

/** The units of an already loaded goods, with that of the line's lot. */
export function useUnitsByGoods(goods: GoodsRecord | undefined, options: Options = {}): UnitOption[] {
  const lots = useItemLots(options);
  if (!goods) return [];
  return withLotUnit(unitsOf(goods, options), findLot(lots, options.itemNum, options.itemLotNumber), true);
}
