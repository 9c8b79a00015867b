import dayjs from 'dayjs';
import { confirm } from '#/components/overlay/ask';
import { type Booked, confirmKnowing } from '#/documents/auditQuestion';
import { pricesFit } from '#/documents/pricesFit';
import type { DocumentCheck } from '#/documents/savedKind';
import { actionName } from '#/documents/useDocumentSubmit';
import { changeLine } from '#/services/documents/changeLine';
import { cutToStock } from '#/services/documents/cutToStock';
import { baseQtyWith } from '#/services/goods/units';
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
import { cartAmountText, orderTotals } from '#/trade/wholesale/portal/cartMoney';
import type { WholesaleLine } from '#/trade/wholesale/wholesaleLines';
import type { WholesaleOrder } from '#/trade/wholesale/wholesaleOrders';
import { multipleOf } from '#/trade/wholesale/wholesaleQuantityRules';
import { type StockCheck, saveCheck } from '#/trade/wholesale/wholesaleService';

/** Returns why the delivery time of an order isn't possible. */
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

/**
 * Checks the delivery time of a saved order with every save. A new order is only checked when it is audited or the
 * account set delivers in time windows.
 */
export const arrivesInTime: DocumentCheck<BookingState> = ({ order }) => deliveryProblem(order, getSession().setting);
export const arrivesInTimeWhenAudited: DocumentCheck<BookingState> = ({ order }, { audit }) => {
  const { setting } = getSession();
  return audit || setting.enableWholesaleDay ? deliveryProblem(order, setting) : undefined;
};

/** Checks the prices of an order, for users who may see them. */
export const hasBookingPrices = pricesFit(BOOKING_PRICE, ({ order }: BookingState) => order.details);

const noun = () => $t({ defaultMessage: '批发订单' });

const orderedGoods = ({ order }: BookingState): Promise<Booked> =>
  goodsForClient(order, order.details, {
    seesMoney: may(BOOKING_PRICE),
    readStock: () => centreStockOf(order, order.details),
  });

/** Asks before an order is saved. Before an audit the question also shows the ordered goods. */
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
    if (isOverpaid(orderTotals(state), paid, audit)) return askOverpaid(booked, paid);
    const facts = booked.seesMoney ? paidFacts(paid) : [];
    return confirmKnowing(questionOf(state, audit), { ...shown(booked), facts }, { title });
  };

/** Asks before a new order is saved. The question starts with its money, which isn't repeated below. */
export const asksWithBookingMoney = asks(
  (state, audit) => {
    const action = audit ? $t({ defaultMessage: '审核' }) : $t({ defaultMessage: '保存' });
    return `${cartAmountText(state)}\n${$t({ defaultMessage: '请确认是否{action}?' }, { action })}`;
  },
  ({ lines, warnings }) => ({ lines, warnings }),
);

/** Asks before a saved order is saved again. */
export const asksPlainly = asks((_, audit) =>
  $t({ defaultMessage: '请确认是否{action}?' }, { action: actionName(noun(), audit) }),
);

type Finding = StockCheck['requestAuditResultDetails'][number];

const isAbout = ({ itemNum, useUnit }: Finding, line: WholesaleLine): boolean =>
  itemNum === line.itemNum && (!useUnit || useUnit === line.itemUseUnit);

/**
 * Returns the lines with the quantities proposed by the back office, at the prices used for the proposal. Each finding
 * reduces one line in the same unit. All lines of a product share the centre's stock.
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
      const stock = counted && baseQtyWith({ itemUseRate: counted.itemUseRate }, finding.centerInventoryUseQty);
      return [finding.itemNum, stock];
    }),
  );
  const { wholesaleBookIntegerOnly } = getSession().setting;
  return cutToStock(cut, {
    available: ({ itemNum }) => shared.get(itemNum),
    multiple: (line) => multipleOf(line) || Number(wholesaleBookIntegerOnly),
    lower,
  });
}

/** Offers to reduce lines that exceed the centre's stock. The user then checks the lines and presses again. */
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
