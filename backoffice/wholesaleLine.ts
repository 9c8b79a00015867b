import { cents } from './amounts';
import { STOCK_LINE } from './documentFields';
import type { Fields, FilterRule } from './documents';
import type { Sample } from './kinds';
import { inRegions, sellerOf } from './seed/documents';
import type { Random } from './seed/random';

/** The fields of a line that is sold to a client or returned by one. */
export const WHOLESALE_LINE = [
  ...[...STOCK_LINE, 'itemType', 'itemPinyin', 'itemAssistQty', 'itemCategoryCode'],
  ...['itemTare', 'itemInventoryQty', 'preItemUseRate', 'itemWholesalePrice', 'itemMoney'],
  ...['itemPresentUnit', 'itemPresentUseRate', 'itemPresentUseQty', 'itemPresentQty'],
];

/** Filters of the lists of orders and sales. */
export const OF_SALES: Record<string, true | FilterRule> = {
  clientFid: true,
  regionNums: inRegions,
  operator: ({ orderSeller }, name) => orderSeller === name,
  creater: ({ orderCreator }, name) => orderCreator === name,
  auditor: ({ orderAuditor }, name) => orderAuditor === name,
};

/** Returns what the goods of an order cost that were already sold. Sales note it, as they may change prices. */
export const soldMoney = ({ soldFor, details }: Fields): number =>
  soldFor ?? cents(details.reduce((sum: number, line: Fields) => sum + (line.itemSaleQty ?? 0) * line.itemPrice, 0));

/** Returns what goods of an order cost with its freight. */
export const withFreight = ({ wholesaleBookPostFee = 0 }: Fields, money: number): number =>
  cents(money + wholesaleBookPostFee);

/** The type of goods that can't be sent back, such as a delivery. */
const SERVICE = 5;

/** Returns an earlier sale of a seeded document, with those of its goods that may come back. */
export function soldBefore({ pick }: Random, sample: Sample): Fields & { details: Fields[] } {
  const { date, world } = sample;
  const sales = world.documents('sale');
  const asked = { orderState: '审核', dateTo: `${date()} 08:12:30`, limit: 6 };
  const own = sales.find({ ...asked, branchNum: sellerOf(sample) });
  // On the first day only one branch has sold anything.
  const sold = own.length ? own : sales.find(asked);
  const { details, branchNum, storehouseNum, clientFid, orderSeller, orderFid } = sales.read(pick(sold).orderFid);
  const comesBack = ({ itemNum }: Fields) =>
    world.goods.some((item) => item.itemNum === itemNum && item.itemType !== SERVICE && !item.noAllowReturn);
  return {
    ...{ branchNum, storehouseNum, clientFid, orderSeller },
    wholesaleOrderFid: orderFid,
    details: details.filter(comesBack),
  };
}

/** Returns the line with one unit of its goods. */
export const oneUnit = (line: Fields): Fields => ({
  ...line,
  itemUseQty: 1,
  itemQty: line.itemUseRate,
  itemMoney: cents(line.itemUsePrice),
});
