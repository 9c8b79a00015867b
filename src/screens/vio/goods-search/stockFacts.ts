import { quantityIn } from '#/services/documents/quantityText';
import { quotient, round } from '#/services/numbers/round';
import { perUnit } from '#/services/numbers/unitPriceText';
import { HEAD_OFFICE } from '#/services/platform/appConstants';
import { may } from '#/services/rights/may';
import { $t } from '#/services/text/intl';
import type { OutAmount, QueriedGoods, StorehouseStock } from '#/trade/goods/search/goodsQueryService';
import { STOCK_PRICE } from '#/trade/stock/stockQuery';

export interface StockDetail {
  inventoryItem: StorehouseStock;
  outAmount?: OutAmount;
  /** The goods with the stock of the storehouse: the quantity in base units, and its value. */
  inventory: QueriedGoods & { itemInventoryMoney?: number };
}

const NONE = '--';
const HIDDEN = '***';

const fixed = (value: number, digits: number): string => round(value, digits, 'halfUp').toFixed(digits);
export const isGiven = (value: number | undefined | null): value is number => typeof value === 'number';
const quantity = (value: number | undefined, unit = ''): string =>
  isGiven(value) ? `${fixed(value, 3)}${unit}` : NONE;
const price = (value: number | undefined, unit?: string): string =>
  isGiven(value) ? perUnit(fixed(value, 2), unit) : NONE;
/** Returns the value of one unit of the stock, which is 0 without any stock. */
const worth = (money: number | undefined, amount: number | undefined, unit?: string): string =>
  price(amount ? money && quotient(money, amount) : 0, unit);

/** Returns the number of whole days that the stock lasts. Unknown if no goods are sold. */
const daysLeft = (stock: number | undefined, perDay: number | undefined): string =>
  isGiven(stock) && perDay ? String(round(quotient(stock, perDay), 0, 'down')) : '';

/** Returns the unit of `inventoryUseAmount`. */
const stockUnitOf = (
  { itemAssistUnit, itemInventoryUnit = '' }: Pick<QueriedGoods, 'itemAssistUnit' | 'itemInventoryUnit'>,
  branchNum: number,
  enableAssistUnit: boolean,
): string => (enableAssistUnit && branchNum === HEAD_OFFICE && itemAssistUnit) || itemInventoryUnit;

/**
 * Returns the stock of a product in a storehouse as a text: in base units if the reply has them, else in the unit of
 * the stock.
 */
export const storehouseText = (
  { itemInventoryQty, inventoryUseAmount, branchNum }: StorehouseStock,
  goods: QueriedGoods,
  enableAssistUnit: boolean,
): string =>
  isGiven(itemInventoryQty)
    ? quantityIn(itemInventoryQty, goods.itemUnit)
    : quantityIn(inventoryUseAmount, stockUnitOf(goods, branchNum, enableAssistUnit));

/** Returns the facts about the stock of a product in one storehouse, in groups. */
export function stockFacts(
  { inventoryItem, outAmount = {}, inventory }: StockDetail,
  enableAssistUnit: boolean,
): [label: string, value: string][][] {
  const { inventoryUseAmount: amount, branchNum } = inventoryItem;
  const { itemUnit, itemInventoryQty, itemInventoryMoney } = inventory;
  const stockUnit = stockUnitOf(inventory, branchNum, enableAssistUnit);
  const mayCost = may(STOCK_PRICE);
  return [
    [
      [$t({ defaultMessage: '门店' }), inventoryItem.branchName],
      [$t({ defaultMessage: '仓库' }), inventoryItem.storehouseName],
    ],
    [
      [$t({ defaultMessage: '库存数量' }), quantity(amount, stockUnit)],
      [$t({ defaultMessage: '库存成本' }), mayCost ? worth(itemInventoryMoney, amount, stockUnit) : HIDDEN],
    ],
    [
      [$t({ defaultMessage: '基本数量' }), quantity(itemInventoryQty, itemUnit)],
      [$t({ defaultMessage: '基本单价' }), mayCost ? worth(itemInventoryMoney, itemInventoryQty, itemUnit) : HIDDEN],
    ],
    [
      [$t({ defaultMessage: '零售价' }), price(inventory.itemBranchSalePrice, itemUnit)],
      [$t({ defaultMessage: '配送价' }), may('配送价查看') ? price(inventory.itemTransferPrice, itemUnit) : HIDDEN],
    ],
    [
      [$t({ defaultMessage: '上月出库量' }), quantity(outAmount.lastOutQty)],
      [$t({ defaultMessage: '日均出库量' }), quantity(outAmount.aveOutQty)],
      [$t({ defaultMessage: '可用天数' }), daysLeft(amount, outAmount.aveOutQty)],
    ],
  ];
}
