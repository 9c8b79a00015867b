import { useItemLots } from '#/components/hooks/useItemLots';
import { useUnits } from '#/components/hooks/useUnits';
import type { UnitOption } from '#/services/goods/records';
import { findLot, withLotUnit } from '#/services/goods/units';

/** The units of a product. The lot's own unit has the rate of the lot. */
export function useLotUnits(
  itemNum: number | undefined,
  lotNumber: string | undefined,
  enableAssistUnit = false,
  isLotItem = false,
  storehouseNum?: number,
): UnitOption[] {
  const units = useUnits(itemNum, enableAssistUnit);
  const lots = useItemLots({ itemNum, storehouseNum, isLotItem });
  return withLotUnit(units, findLot(lots, itemNum, lotNumber));
}
