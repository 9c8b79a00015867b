import { showLotNumber } from '#/services/goods/isLotItem';
import type { GoodsRecord, UnitOption } from '#/services/goods/records';
import type { Setting } from '#/services/session/setting';
import type { StockTakingLine } from '#/trade/stock/count/stockTaking';

interface Place {
  setting: Pick<Setting, 'enableAssistUnit'>;
  /** Whether the user works at a distribution centre. */
  branchRdc: boolean;
}

/** Returns the units in which a line can be counted. Without the product record that is only the line's own unit. */
export function countedUnits(
  line: Pick<StockTakingLine, 'itemCode' | 'itemCostMode' | 'itemAssistUnit' | 'itemUseUnit' | 'itemUseRate'>,
  goods: GoodsRecord | undefined,
  { setting: { enableAssistUnit }, branchRdc }: Place,
): UnitOption[] {
  const own = { label: line.itemUseUnit, value: line.itemUseRate };
  const isFixed = showLotNumber(line.itemCostMode) || (enableAssistUnit && !!line.itemAssistUnit);
  if (isFixed || !goods || goods.itemCode !== line.itemCode) return [own];

  const base = { label: goods.itemUnit, value: 1 };
  const pack = (label: string | undefined, rate: number | undefined) => ({ label: label ?? '', value: rate || 1 });
  const units =
    enableAssistUnit && goods.itemAssistUnit && branchRdc
      ? [pack(goods.itemAssistUnit, goods.itemAssistRate), base]
      : [
          own,
          pack(goods.itemTransferUnit, goods.itemTransferRate),
          pack(goods.itemInventoryUnit, goods.itemInventoryRate),
          pack(goods.itemPurchaseUnit, goods.itemPurchaseRate),
          base,
        ];
  return units.filter(({ label }, i) => label && units.findIndex((other) => other.label === label) === i);
}
