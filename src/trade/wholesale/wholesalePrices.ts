import { type LineChange, withoutPolicy } from '#/services/documents/lineRules';
import { averagePrice } from '#/services/goods/averagePrice';
import type { GoodsQuery } from '#/services/goods/goodsService';
import { formatWholesalePrice } from '#/services/goods/priceRounding';
import { baseQtyOf, lineUnit } from '#/services/goods/units';
import { getWholeSaleUseUnit } from '#/services/goods/wholesale';
import { product, quotient } from '#/services/numbers/round';
import type { Setting } from '#/services/session/setting';
import type { User } from '#/services/session/user';
import type { WholesaleGoods, WholesaleLine } from '#/trade/wholesale/wholesaleLines';

/** Returns the price of a base unit without a promotion. Old stored lines lack `itemStdPrice`. */
const standardPriceOf = ({ itemStdPrice, itemWholesalePrice, itemPrice }: WholesaleLine): number =>
  itemStdPrice || itemWholesalePrice || itemPrice;

/**
 * Returns the price of a line with a promotion, which may need a least quantity and may only cover a part of the line.
 */
function policyPriceFor(line: WholesaleLine, policyPrice: number): number | undefined {
  const quantity = baseQtyOf(line);
  const { itemWholesalePolicyLimit: limit, itemWholesaleBillLimit: from } = line;
  if (from === undefined || from === null || quantity < from) return undefined;
  return limit && quantity > limit
    ? averagePrice(quantity, { limit, policyPrice, standardPrice: standardPriceOf(line) })
    : policyPrice;
}

const priced = (line: WholesaleLine, itemPrice: number, more: Partial<WholesaleLine> = {}): WholesaleLine => ({
  ...line,
  ...more,
  itemPrice,
  itemUsePrice: product(itemPrice, line.itemUseRate),
});

/** Returns the line of a wholesale order with the price of its promotion. */
export function atWholesalePolicyPrice(line: WholesaleLine): WholesaleLine {
  const { policyPrice, hasOwnPrice } = line;
  if (!policyPrice || hasOwnPrice) return line;
  const price = policyPriceFor(line, policyPrice);
  return price === undefined
    ? priced(line, standardPriceOf(line), { policyFid: undefined, bookDetailPolicyPrice: undefined })
    : priced(line, price, { policyFid: line.policyNo, bookDetailPolicyPrice: policyPrice });
}

/** Marks a typed price, or one that follows from a typed amount, so that promotions no longer change it. */
export const withTypedPrice = (line: WholesaleLine, { usePrice, price, money }: LineChange): WholesaleLine =>
  (usePrice ?? price ?? money) === undefined ? line : { ...withoutPolicy(line), hasOwnPrice: true };

/** Marks a stored price that is neither the standard price nor that of a promotion as typed, so that it stays. */
export function withOwnPrice(line: WholesaleLine): WholesaleLine {
  const { itemPrice, itemStdPrice, bookDetailPolicyPrice, orderDetailPolicyPrice } = line;
  const isPromoted = !!bookDetailPolicyPrice || !!orderDetailPolicyPrice;
  return { ...line, hasOwnPrice: !!itemStdPrice && !isPromoted && itemPrice !== itemStdPrice };
}

/** Returns the line of a sale with its special price, which may only apply to one lot. */
export function getSalePolicyStatus(line: WholesaleLine): WholesaleLine {
  const { itemWholesaleSpecialPrice: specialPrice, itemPolicyPromotionLotNum: lot, hasOwnPrice } = line;
  if (specialPrice === undefined || specialPrice === null || hasOwnPrice) return line;
  const standardPrice = standardPriceOf(line);
  if (lot && lot !== line.itemLotNumber)
    return priced(line, standardPrice, { policyFid: undefined, orderDetailPolicyPrice: undefined });
  return priced(line, policyPriceFor(line, specialPrice) ?? standardPrice, {
    policyFid: line.policyNo,
    orderDetailPolicyPrice: specialPrice,
  });
}

/** Returns the goods with their price per sales unit rounded as the account set requires. */
export function withRoundedPrice<Goods extends WholesaleGoods>(goods: Goods, setting: Setting, user: User): Goods {
  const { itemUseRate } = getWholeSaleUseUnit(goods, setting, user);
  const usePrice = product(goods.itemWholesalePrice ?? 0, itemUseRate);
  const rounded = formatWholesalePrice(usePrice, setting);
  return rounded === usePrice ? goods : { ...goods, itemWholesalePrice: quotient(rounded, itemUseRate) };
}

/** Returns goods with the stock that wholesale screens show and with rounded prices. */
export function formatItems(rows: WholesaleGoods[], asked: GoodsQuery, setting: Setting, user: User): WholesaleGoods[] {
  return rows.map((goods) => {
    const centerStock = product(goods.itemCenterInventoryQty ?? 0, lineUnit(goods, undefined, setting).itemUseRate);
    return {
      ...withRoundedPrice(goods, setting, user),
      itemInventoryQty: asked.queryInventory ? (goods.itemInventoryQty ?? 0) : centerStock,
    };
  });
}
