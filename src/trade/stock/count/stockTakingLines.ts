import type { NewLot } from '#/services/goods/newLotNumber';
import type { GoodsRecord, LotRecord } from '#/services/goods/records';
import { type CountedUnit, countedIn, type PackUnit, packUnit } from '#/services/goods/units';
import { isSupermarket } from '#/services/session/productLine';
import { getSession } from '#/services/session/session';
import type { User } from '#/services/session/user';
import type { CheckOrderLine } from '#/trade/stock/count/checkOrder';
import type { CheckOrderUnit, StockTakingLine } from '#/trade/stock/count/stockTaking';

/** A product, or one of its grades with the grade's own unit. */
export type CountedGoods = GoodsRecord & { itemUseUnit?: string; itemUseRate?: number };

/** With assist units turned on, distribution centres count in assist units and branches in base units. */
const byAssistUnit = (goods: CountedGoods, isCentre: boolean): CountedUnit | undefined =>
  getSession().setting.enableAssistUnit && goods.itemAssistUnit
    ? packUnit(goods, isCentre ? 'Assist' : undefined)
    : undefined;

const ownUnit = (goods: CountedGoods): CountedUnit => countedIn(goods, goods.itemUseUnit, goods.itemUseRate);

const stockUnits: Partial<Record<CheckOrderUnit, PackUnit>> = {
  配送单位: 'Transfer',
  库存单位: 'Inventory',
  采购单位: 'Purchase',
};

function selectUnitAndRate(goods: CountedGoods, checkOrderUnit: CheckOrderUnit, user: User): CountedUnit {
  const unit = stockUnits[checkOrderUnit];
  const isGrade = !!goods.itemGradeNum && isSupermarket(user);
  return isGrade && !unit ? ownUnit(goods) : packUnit(goods, unit);
}

/** Returns the unit in which an order counts the goods. */
export function countUnit(goods: CountedGoods, checkOrderUnit: CheckOrderUnit): CountedUnit {
  const { user } = getSession();
  return byAssistUnit(goods, user.branchRdc) ?? selectUnitAndRate(goods, checkOrderUnit, user);
}

/** Returns a new line of a stock count, without a quantity. */
export const createCountLine = <Goods extends CountedGoods>(goods: Goods, checkOrderUnit: CheckOrderUnit) => ({
  ...goods,
  ...countUnit(goods, checkOrderUnit),
  orderDetailNum: 0,
  itemLotNumber: '',
  itemMemo: '',
});

/** Returns the line with a lot, which may have a rate of its own. `unit` is the one that the goods are counted in. */
export function inLot(
  line: StockTakingLine,
  lot: LotRecord | NewLot,
  { itemUseUnit, itemUseRate }: CountedUnit = line,
): StockTakingLine {
  const hasOwnRate =
    getSession().setting.enableInventoryLnDetailRate && 'lotRate' in lot && lot.lotUseUnit === itemUseUnit;
  return {
    ...line,
    itemLotNumber: lot.lotNumber,
    itemProductDate: lot.lotProducingDate,
    itemUseUnit,
    itemUseRate: (hasOwnRate && lot.lotRate) || itemUseRate,
  };
}

const shelfUnits: typeof stockUnits = { ...stockUnits, 辅助单位: 'Inventory' };

export function createShelfLine(
  id: number,
  goods: CountedGoods,
  checkOrderUnit: CheckOrderUnit,
  branchNum: number,
): CheckOrderLine {
  const isCentre = !!getSession().user.branchs.find((branch) => branch.branchNum === branchNum)?.branchRdc;
  const { itemUseUnit, itemUseRate } =
    byAssistUnit(goods, isCentre) ??
    (goods.itemGradeNum ? ownUnit(goods) : packUnit(goods, shelfUnits[checkOrderUnit]));
  return {
    checkOrderDetailNum: id,
    itemNum: goods.itemNum,
    itemName: goods.itemName,
    itemSpec: goods.itemSpec,
    itemUnit: goods.itemUnit,
    itemBarcode: goods.itemBarcode,
    itemGradeNum: goods.itemGradeNum,
    itemInventoryUnit: itemUseUnit,
    itemInventoryRate: itemUseRate,
    firstUseQty: 0,
    repeatUseQty: 0,
    itemMemo: '',
  };
}
