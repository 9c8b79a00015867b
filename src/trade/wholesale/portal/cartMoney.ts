import { bookedMoney } from '#/services/documents/lineMoney';
import { orderStatistic } from '#/services/documents/statistics';
import { moneyText } from '#/services/numbers/moneyText';
import { product, round, sum } from '#/services/numbers/round';
import { may } from '#/services/rights/may';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { BOOKING_PRICE } from '#/trade/wholesale/booking/booking';
import type { BookingState } from '#/trade/wholesale/booking/wholesaleDrafts';
import type { WholesaleLine } from '#/trade/wholesale/wholesaleLines';
import { isFreightShare, type WholesaleOrder } from '#/trade/wholesale/wholesaleOrders';

type Priced = Parameters<typeof bookedMoney>[0] &
  Pick<WholesaleLine, 'itemUseQty'> &
  Partial<Pick<WholesaleLine, 'itemUseUnit'>>;

/** Returns the money of an order without its freight. */
export const cartMoney = (lines: readonly Priced[]): number => sum(lines.map(bookedMoney));

/** Returns the freight: a fixed amount, or a share of the money where the account set uses shares. */
export function freightFor(
  money: number,
  { fixedFreight = 0, feeType }: Pick<BookingState, 'fixedFreight' | 'feeType'>,
  bookCode: string,
): number {
  return isFreightShare(feeType, bookCode) ? round(product(money, fixedFreight), 2, 'halfUp') : fixedFreight;
}

type Costing = Pick<BookingState, 'fixedFreight' | 'feeType'> & { order: { details: Priced[] } };

/** Returns the totals of a client's order. */
export function orderTotals(state: Costing) {
  const { details } = state.order;
  const money = cartMoney(details);
  return {
    count: details.length,
    amount: orderStatistic(details).amount,
    money,
    freight: details.length ? freightFor(money, state, getSession().user.bookCode) : 0,
  };
}

/** Returns the freight of a saved order. */
export const freightIn = (order: WholesaleOrder): number =>
  orderTotals({ order, fixedFreight: order.wholesaleBookPostFee, feeType: order.wholesaleBookFeeType ?? '' }).freight;

const mayPrice = (): boolean => may(BOOKING_PRICE);

/** Returns a text such as "订单金额：¥80（运费:¥5）". */
export function cartAmountText(state: Costing): string {
  const { money, freight } = orderTotals(state);
  const amount = $t({ defaultMessage: '订单金额：¥{money}' }, { money: mayPrice() ? moneyText(money) : '***' });
  return freight ? amount + $t({ defaultMessage: '（运费:¥{freight}）' }, { freight: moneyText(freight) }) : amount;
}

/** Returns the amount of an order as a text, or undefined for users who can't see prices. */
export const shownAmountText = (state: Costing): string | undefined => (mayPrice() ? cartAmountText(state) : undefined);
