import { goodsNamed } from '#/documents/unusual';
import { unbroken } from '#/services/documents/quantityText';
import { difference, product, round } from '#/services/numbers/round';
import { unitPriceText } from '#/services/numbers/unitPriceText';
import { $t } from '#/services/text/intl';
import { isSameGoods, type WholesaleLine } from '#/trade/wholesale/wholesaleLines';
import type { WholesaleSaleOrder } from '#/trade/wholesale/wholesaleOrders';
import { getWholesaleOrder } from '#/trade/wholesale/wholesaleService';

type Made = Pick<WholesaleSaleOrder, 'wholesaleBookFid'>;

/** The wholesale order that a sale was made from. Nothing where there is none, or where it can't be read. */
export const readBookingOf = async ({ wholesaleBookFid }: Made) =>
  wholesaleBookFid ? getWholesaleOrder(wholesaleBookFid).catch(() => undefined) : undefined;

/** What a client has paid with the order that a sale was made from, which the sale itself doesn't tell. */
export const readBookedPay = async (sale: Made): Promise<number | undefined> =>
  (await readBookingOf(sale))?.wholesaleBookPayMoney || undefined;

/** What an order still leaves to a new sale by now. After a save without a reply, what was sold may be this very sale. */
export const leftToSell = (
  { orderFid, attempt }: Pick<WholesaleSaleOrder, 'orderFid' | 'attempt'>,
  ordered: readonly WholesaleLine[],
) =>
  orderFid || attempt?.state === 'sent'
    ? []
    : ordered.map(({ itemNum, itemQty, itemSaleQty = 0 }) => ({
        itemNum,
        quantity: Math.max(difference(itemQty, itemSaleQty), 0),
      }));

/** Says which goods are sold at another price than their client had ordered them at, and both prices. */
export function otherPrices(sold: readonly WholesaleLine[], ordered: readonly WholesaleLine[]): string | undefined {
  const changed = sold.flatMap((line) => {
    const { itemName, itemPrice, itemUseRate, itemUseUnit: unit } = line;
    const before = ordered.filter((booked) => isSameGoods(booked, line)).map((booked) => booked.itemPrice);
    if (!before.length || before.some((price) => round(price, 4) === round(itemPrice, 4))) return [];
    const [was, is] = [before[0]!, itemPrice].map((price) => unitPriceText(product(price, itemUseRate)));
    return { itemName: itemName + unbroken(`(¥${was}→¥${is}/${unit})`) };
  });
  return changed.length ? $t({ defaultMessage: '与订单价格不同：{goods}' }, { goods: goodsNamed(changed) }) : undefined;
}
