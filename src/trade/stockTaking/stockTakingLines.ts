import { LICENSE_SUPERMARKET } from '#/services/constants/appConstants';
import type { GoodsRecord } from '#/services/goods/records';
import { getSession } from '#/services/session/session';
import type { User } from '#/services/session/user';
import type { CheckOrderLine } from '#/trade/stockTaking/checkOrder';
import type { CheckOrderUnit } from '#/trade/stockTaking/stockTaking';

/** A goods, or one of its grades with the grade's own unit. */
export type CountedGoods = GoodsRecord & { itemUseUnit?: string; itemUseRate?: number };

interface Unit {
  itemUseUnit: string;
  itemUseRate: number;
}

type NamedUnit = (goods: CountedGoods) => [unit: string | undefined, rate: number | undefined];
const transferUnit: NamedUnit = (goods) => [goods.itemTransferUnit, goods.itemTransferRate];
const inventoryUnit: NamedUnit = (goods) => [goods.itemInventoryUnit, goods.itemInventoryRate];
const purchaseUnit: NamedUnit = (goods) => [goods.itemPurchaseUnit, goods.itemPurchaseRate];
const ownUnit: NamedUnit = (goods) => [goods.itemUseUnit, goods.itemUseRate];
const assistUnit: NamedUnit = (goods) => [goods.itemAssistUnit, goods.itemAssistRate];
const baseUnit: NamedUnit = ({ itemUnit }) => [itemUnit, 1];

const unitOf = (goods: CountedGoods, named: NamedUnit): Unit => {
  const [unit, rate] = named(goods);
  return { itemUseUnit: unit || goods.itemUnit, itemUseRate: rate || 1 };
};

/** Where assist units are on, a distribution centre counts in them and everybody else in base units. */
const byAssistUnit = (goods: CountedGoods, isCentre: boolean): Unit | undefined =>
  getSession().setting.enableAssistUnit && goods.itemAssistUnit
    ? unitOf(goods, isCentre ? assistUnit : baseUnit)
    : undefined;

const stockUnits: Partial<Record<CheckOrderUnit, NamedUnit>> = {
  配送单位: transferUnit,
  库存单位: inventoryUnit,
  采购单位: purchaseUnit,
};

export function selectUnitAndRate(goods: CountedGoods, checkOrderUnit: CheckOrderUnit, user: User): Unit {
  const isGrade = !!goods.itemGradeNum && user.branchProduct === LICENSE_SUPERMARKET;
  return unitOf(goods, stockUnits[checkOrderUnit] ?? (isGrade ? ownUnit : baseUnit));
}

/** A line of a stock count for the goods, without a quantity. */
export function createOrderItem<Goods extends CountedGoods>(goods: Goods, checkOrderUnit: CheckOrderUnit) {
  const { user } = getSession();
  return {
    ...goods,
    ...(byAssistUnit(goods, user.branchRdc) ?? selectUnitAndRate(goods, checkOrderUnit, user)),
    orderDetailNum: 0,
    itemLotNumber: '',
    itemMemo: '',
  };
}

const shelfUnits: Partial<Record<CheckOrderUnit, NamedUnit>> = { ...stockUnits, 辅助单位: inventoryUnit };

/** A line of a shelf's count. */
export function createCheckOrderItem(
  id: number,
  goods: CountedGoods,
  checkOrderUnit: CheckOrderUnit,
  branchNum: number,
): CheckOrderLine {
  const isCentre = !!getSession().user.branchs.find((branch) => branch.branchNum === branchNum)?.branchRdc;
  const { itemUseUnit, itemUseRate } =
    byAssistUnit(goods, isCentre) ??
    unitOf(goods, goods.itemGradeNum ? ownUnit : (shelfUnits[checkOrderUnit] ?? baseUnit));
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
