import dayjs from 'dayjs';
import { confirm } from '#/components/overlay/ask';
import { type Booked, confirmKnowing } from '#/documents/auditQuestion';
import { pricesFit } from '#/documents/pricesFit';
import type { DocumentCheck } from '#/documents/savedKind';
import { actionName } from '#/documents/useDocumentSubmit';
import { changeLine } from '#/services/documents/changeLine';
import { cutToStock } from '#/services/documents/cutToStock';
import { rateOf } from '#/services/goods/units';
import { product } from '#/services/numbers/round';
import { may } from '#/services/rights/may';
import { getSession } from '#/services/session/session';
import type { Setting } from '#/services/session/setting';
import { $t } from '#/services/text/intl';
import { askAutoMax } from '#/trade/wholesale/booking/AutoMax';
import { BOOKING_PRICE } from '#/trade/wholesale/booking/booking';
import { centreStockOf } from '#/trade/wholesale/booking/bookingGoods';
import { bookingDeliveryDay } from '#/trade/wholesale/booking/newBooking';
import type { BookingState } from '#/trade/wholesale/booking/wholesaleDrafts';
import { goodsForClient } from '#/trade/wholesale/goodsForClient';
import { askOverpaid, isOverpaid, paidFacts } from '#/trade/wholesale/overpaid';
import { cartAmountText, cartMoney, orderTotals } from '#/trade/wholesale/portal/cartMoney';
import type { WholesaleLine } from '#/trade/wholesale/wholesaleLines';
import type { WholesaleOrder } from '#/trade/wholesale/wholesaleOrders';
import { type StockCheck, saveCheck } from '#/trade/wholesale/wholesaleService';

/** Why goods can't be delivered when the order says. */
export function deliveryProblem(
  { deadline, startTime, endTime }: Pick<WholesaleOrder, 'deadline' | 'startTime' | 'endTime'>,
  setting: Setting,
  now = dayjs(),
): string | undefined {
  if (setting.enableWholesaleDay) {
    return startTime && endTime ? undefined : $t({ defaultMessage: '请选择配送时间' });
  }
  if (!deadline) return $t({ defaultMessage: '请选择交货日期' });
  if (dayjs(deadline).isBefore(now, 'day')) return $t({ defaultMessage: '交货日期不能＜当天日期' });
  const isBound = setting.purchaseDateByOrderDate === 1 && !!setting.requestTransferDay;
  return isBound && dayjs(deadline).isAfter(bookingDeliveryDay(setting, now), 'day')
    ? $t({ defaultMessage: '交货日期不能＞参数对应交货日期' })
    : undefined;
}

/** Saved orders are checked whenever they are stored; a new one may still be saved with a date that has passed. */
export const arrivesInTime: DocumentCheck<BookingState> = ({ order }) => deliveryProblem(order, getSession().setting);
export const arrivesInTimeWhenAudited: DocumentCheck<BookingState> = ({ order }, { audit }) => {
  const { setting } = getSession();
  return audit || setting.enableWholesaleDay ? deliveryProblem(order, setting) : undefined;
};

/** Prices may be typed, and have to be some. */
export const hasBookingPrices = pricesFit(BOOKING_PRICE, ({ order }: BookingState) => order.details);

const noun = () => $t({ defaultMessage: '批发订单' });

const orderedGoods = ({ order }: BookingState): Promise<Booked> =>
  goodsForClient(order, order.details, {
    seesMoney: may(BOOKING_PRICE),
    readStock: () => centreStockOf(order, order.details),
  });

/** Asks before an order is stored. Before its audit stands what is ordered with it. */
const asks =
  (
    questionOf: (state: BookingState, audit: boolean) => string,
    shown: (booked: Booked) => Booked = (booked) => booked,
  ): DocumentCheck<BookingState> =>
  async (state, { audit }) => {
    const { order } = state;
    const title = actionName(noun(), audit);
    if (!audit) return confirm(questionOf(state, audit), { title });
    const booked = await orderedGoods(state);
    const paid = { now: order.wholesaleBookPayMoney };
    if (isOverpaid(cartMoney(order.details), paid, audit)) return askOverpaid(booked, paid);
    const facts = booked.seesMoney ? paidFacts(paid) : [];
    return confirmKnowing(questionOf(state, audit), { ...shown(booked), facts }, { title });
  };

/** The question before a new order is stored, with its money, which isn't said again below it. */
export const asksWithBookingMoney = asks(
  (state, audit) => {
    const action = audit ? $t({ defaultMessage: '审核' }) : $t({ defaultMessage: '保存' });
    return `${cartAmountText(state)}\n${$t({ defaultMessage: '请确认是否{action}?' }, { action })}`;
  },
  ({ lines, warnings }) => ({ lines, warnings }),
);

/** The question before a saved order is stored again. */
export const asksPlainly = asks((_, audit) =>
  $t({ defaultMessage: '请确认是否{action}?' }, { action: actionName(noun(), audit) }),
);

type Finding = StockCheck['requestAuditResultDetails'][number];

const isAbout = ({ itemNum, useUnit }: Finding, line: WholesaleLine): boolean =>
  itemNum === line.itemNum && (!useUnit || useUnit === line.itemUseUnit);

/**
 * The quantities that the back office proposes, at the prices that it has worked with. Each finding cuts one line in its
 * unit. All lines of its goods share what the centre has of them.
 */
export function cutToCentre(lines: readonly WholesaleLine[], found: readonly Finding[]): WholesaleLine[] {
  const lower = (line: WholesaleLine, useQty: number) => changeLine(line, { useQty }, { kind: 'wholesale' }).line;
  const waiting = [...found];
  const cut = lines.map((line) => {
    const at = waiting.findIndex((finding) => isAbout(finding, line) && finding.suggestUseQty < line.itemUseQty);
    return at < 0 ? line : lower(line, waiting.splice(at, 1)[0]!.suggestUseQty);
  });
  const shared = new Map(
    found.map((finding) => {
      const counted = lines.find((line) => isAbout(finding, line));
      return [finding.itemNum, counted && product(finding.centerInventoryUseQty, rateOf(counted))];
    }),
  );
  const { wholesaleBookIntegerOnly } = getSession().setting;
  return cutToStock(cut, {
    available: ({ itemNum }) => shared.get(itemNum),
    multiple: ({ itemWholesaleMultiple }) => itemWholesaleMultiple || Number(wholesaleBookIntegerOnly),
    lower,
  });
}

/** Lines that exceed the centre's stock are cut when the user agrees, who then looks at them and presses again. */
export const fitsCentre: DocumentCheck<BookingState> = async (state) => {
  const { setting } = getSession();
  if (!setting.centerInvenoryRemoveWholeBook && !setting.wholesaleUnExceedCenterInventory) return true;
  const { order } = state;
  const found = await saveCheck({ ...order, wholesaleBookPostFee: orderTotals(state).freight });
  const short = found?.requestAuditResultDetails ?? [];
  if (!short.length) return true;
  if (!(await askAutoMax(found))) return false;
  return { doc: { ...state, order: { ...order, details: cutToCentre(order.details, short) } }, next: 'stop' };
};
