import dayjs from 'dayjs';
import { groupBy } from '#/services/platform/groupBy';
import type { ReportTable } from '#/trade/report/reportService';
import { type Account, area, type Handler, MALL_PAGE, takes } from '../area';
import type { Fields } from '../documents';
import { daysBetween } from '../periods';
import { type MallOrder, sumOf } from '../seed/mallOrders';
import type { World } from '../world';
import { mallPage } from './mall';
import { activitiesIn } from './mallActivities';
import { isPaid, ownOrders } from './mallOrders';

/** Dashboards of the mall, calculated from its orders. Each counts as paid on its first day. */

const DAY = 'YYYY-MM-DD';
const dayOf = ({ created_at }: MallOrder): string => created_at.slice(0, DAY.length);
const handedOverAt = ({ handed_over_at, created_at }: MallOrder): string => handed_over_at ?? created_at;
const dayDone = (order: MallOrder): string => handedOverAt(order).slice(0, DAY.length);

type Period = readonly [start: string, end: string];
const STEPS: Record<string, 'day' | 'week' | 'month'> = { DAY: 'day', WEEK: 'week', MONTH: 'month' };
function periodBefore([start, end]: Period, range: string): Period {
  const unit = STEPS[range];
  const amount = unit ? 1 : dayjs(end).diff(start, 'day') + 1;
  return [start, end].map((day) =>
    dayjs(day)
      .subtract(amount, unit ?? 'day')
      .format(DAY),
  ) as unknown as Period;
}
const daysOf = ([start, end]: Period): string[] => daysBetween(start, end).map((day) => day.format(DAY));

const isHandedOver = ({ display_state }: MallOrder): boolean => display_state === 'COMPLETE';
/** Returns the paid orders of these stores that the user may see. The head office stands for all of them. */
function ofStores(account: Account, world: World, stores: number[] = []): MallOrder[] {
  const isAll =
    !stores.length ||
    world.branches.some(({ branchType, branchUserCenterId: id }) => branchType === '总部' && stores.includes(id));
  return ownOrders(account, world).filter(
    (order) => isPaid(order) && (isAll || stores.includes(order.pick_branch_id!)),
  );
}
const within =
  ([start, end]: Period, day = dayOf) =>
  (order: MallOrder): boolean =>
    day(order) >= start && day(order) <= end;

const paidIn = (orders: MallOrder[]): number => sumOf(orders.map(({ buyer_pay_money }) => buyer_pay_money));
const refundsIn = (orders: MallOrder[], states: readonly string[]) =>
  orders.flatMap(({ refunds }) => refunds.filter(({ refund_state }) => states.includes(refund_state)));
const refundedIn = (orders: MallOrder[]): number =>
  sumOf(refundsIn(orders, ['REFUNDED']).flatMap(({ lines }) => lines.map(({ money }) => money)));

// Tables

type Measures = Record<string, (orders: MallOrder[]) => number>;
const linesIn = (orders: MallOrder[]) => orders.flatMap(({ sale_order_detail_dtos }) => sale_order_detail_dtos);
const business: Measures = {
  saleMoney: (orders) => sumOf(linesIn(orders).map(({ raw_money }) => raw_money)),
  realMoney: paidIn,
  realDiscountMoney: (orders) => sumOf([...linesIn(orders).map(({ raw_money }) => raw_money), -paidIn(orders)]),
  orderCount: (orders) => orders.length,
  userAverageRevenue: (orders) => (orders.length ? sumOf([paidIn(orders) / orders.length]) : 0),
  refundMoney: refundedIn,
};
const refunds = ({ filterRefundStates: states }: Fields): Measures => ({
  refundCount: (orders) => refundsIn(orders, states).length,
});
const members: Measures = { memberCount: (orders) => new Set(orders.map(({ member_phone }) => member_phone)).size };
const groups: Measures = {
  money: paidIn,
  orderCount: (orders) => orders.length,
  // Two buyers of a product make a group.
  groupCount: (orders) =>
    sumOf(
      [...groupBy(linesIn(orders), ({ product_id }) => product_id).values()].map(({ length }) => Math.ceil(length / 2)),
    ),
  completedCount: (orders) =>
    orders.filter(({ process_literal_map }) => process_literal_map.GroupPurchaseState !== '拼团中').length,
  soldAmount: (orders) => sumOf(linesIn(orders).map(({ amount }) => amount)),
};

const TIMES = ['groupByYearMonthDay', 'groupByHour'] as const;
const ASKED = [
  ...['filterPaidAtStart', 'filterPaidAtEnd', 'filterCreatedAtStart', 'filterCreatedAtEnd'],
  ...['filterDateRange', 'filterBranchIds', 'filterCycleCompare', 'filterDataFill', ...TIMES],
] as const;

/** The values of a row's time columns: a day, and an hour. */
type Slot = readonly [day: string, hour: string];

/** The figures of a period by time, beside those of the previous period. */
function table(measures: Measures, orders: MallOrder[], body: Fields): ReportTable {
  const period = ['Start', 'End'].map((side) =>
    (body[`filterPaidAt${side}`] ?? body[`filterCreatedAt${side}`]).slice(0, DAY.length),
  ) as unknown as Period;
  const before = periodBefore(period, body.filterDateRange);
  const shown = TIMES.filter((column) => body[column] !== 'HIDDEN');
  const hours = body.groupByHour === 'HIDDEN' ? [''] : Array.from({ length: 24 }, (_, i) => String(i).padStart(2, '0'));
  const slots = (of: Period): Slot[] => daysOf(of).flatMap((day) => hours.map((hour): Slot => [day, hour]));
  const earlier = slots(before);
  const names = Object.keys(measures);
  const figures = (some: MallOrder[]) => names.map((name) => measures[name]!(some));
  const at = (slot: Slot | undefined) =>
    orders.filter((order) => slot && dayOf(order) === slot[0] && order.created_at.slice(11).startsWith(slot[1]));
  return {
    header: [...shown, ...names, ...names.map((name) => `*${name}`)],
    rows: slots(period).map((slot, place) => [
      ...shown.map((column) => (column === 'groupByHour' ? `${slot[1]}:00` : slot[0].slice('YYYY-'.length))),
      ...figures(at(slot)),
      ...figures(at(earlier[place])),
    ]),
    summary: [
      ...shown.map(() => null),
      ...figures(orders.filter(within(period))),
      ...figures(orders.filter(within(before))),
    ],
  };
}
const tableOf = (measures: (asked: Fields) => Measures): Handler =>
  takes([...ASKED, 'filterRefundStates'], ({ body, account }, world) =>
    table(measures(body), ofStores(account, world, body.filterBranchIds), body),
  );

// Group purchases

const purchasesIn = (world: World) => activitiesIn(world, 'grouppurchasepromotion');
/** Returns the orders of all group purchases, or of these. */
function inGroups(account: Account, world: World, stores: number[], activities: number[]): MallOrder[] {
  const chosen = purchasesIn(world).filter(({ id }) => activities.includes(id));
  return ofStores(account, world, stores).filter(
    ({ type, created_at }) =>
      type === 'GROUP_PURCHASE' &&
      (!activities.length ||
        chosen.some(({ start_time, end_time }) => created_at >= start_time && created_at <= end_time)),
  );
}

function byGoods(orders: MallOrder[], body: Fields): ReportTable {
  const period = [body.filterCreatedAtStart, body.filterCreatedAtEnd].map((time) =>
    time.slice(0, DAY.length),
  ) as unknown as Period;
  const asked = orders.filter(within(period));
  const goods = new Map(linesIn(asked).map(({ product_id, product_name }) => [product_id, product_name]));
  const names = Object.keys(groups);
  return {
    header: ['productId', 'productName', ...names],
    rows: [...goods].map(([id, name]) => {
      const own = asked.flatMap((order) => {
        const lines = order.sale_order_detail_dtos.filter(({ product_id }) => product_id === id);
        const buyer_pay_money = sumOf(lines.map(({ money }) => money));
        return lines.length ? { ...order, sale_order_detail_dtos: lines, buyer_pay_money } : [];
      });
      return [id, name, ...names.map((measure) => groups[measure]!(own))];
    }),
    summary: [],
  };
}

// Records by day

const KINDS: Record<string, string> = {
  ORDINARY: 'NORMAL',
  GROUPCHAIN: 'GROUPCHAIN',
  GROUP_PURCHASE: 'GROUP_PURCHASE',
};
const SUMS: Record<string, (orders: MallOrder[]) => number> = {
  ALL: (orders) => sumOf([paidIn(orders), -refundedIn(orders)]),
  INCOME: paidIn,
  REFUND: refundedIn,
};

export const mallAnalysis = area({
  prefix: '/zorvane-server-v2/quorix.zorvane.business.',
  payload: 'result',
  calls: {
    'POST report.businessanalysis': tableOf(() => business),
    'POST report.refundamountbusinessanalysis': tableOf(refunds),
    'POST report.membercountbusinessanalysis': tableOf(() => members),
    'POST shippedorder.analysis.chainsum': takes(
      ['branch_ids', 'date_range', 'shipped_at'],
      ({ body, account }, world) => {
        const done = ofStores(account, world, body.branch_ids).filter(isHandedOver);
        // Days without orders are left out.
        const sums = (period: Period) =>
          Object.fromEntries(
            daysOf(period).flatMap((day) => {
              const ofDay = done.filter((order) => dayDone(order) === day);
              return ofDay.length ? [[day, paidIn(ofDay)]] : [];
            }),
          );
        return {
          current_chain_sum: sums(body.shipped_at),
          last_chain_sum: sums(periodBefore(body.shipped_at, body.date_range)),
        };
      },
    ),

    'POST report.grouppurchaseanalysisnew': takes(
      [...ASKED, 'filterPromotionIds', 'productId', 'productName', 'mixProductId', 'mixProductName'],
      ({ body, account }, world) => {
        const orders = inGroups(account, world, body.filterBranchIds, body.filterPromotionIds);
        return body.productId === 'HIDDEN' ? table(groups, orders, body) : byGoods(orders, body);
      },
    ),
    'POST grouppurchasepromotion.simple.page': takes(['effective_time', 'orders', ...MALL_PAGE], ({ body }, world) => {
      const [from, to] = body.effective_time;
      const running = purchasesIn(world).filter(({ start_time, end_time }) => start_time <= to && end_time >= from);
      return mallPage(running, body, ({ id, name }) => ({ id, name }));
    }),

    'POST paymentsummary.find': takes(
      ['pay_at', 'group_type=支付日期', 'group_mode=DATE', 'branch_ids', 'range'],
      ({ body, account }, world) =>
        ofStores(account, world, body.branch_ids)
          .filter(within(body.pay_at))
          .map((order) => ({
            date: dayOf(order).replaceAll('-', ''),
            sale_order_type: KINDS[order.type ?? ''] ?? order.type,
            payment_type: order.pay_types === '积分支付' ? 'POINT' : 'WEAPP',
            money: SUMS[body.range]!([order]),
            present_money: 0,
          })),
    ),
    'POST shippedorder.analysis.page': takes(['shipped_at', 'branch_ids', ...MALL_PAGE], ({ body, account }, world) => {
      const done = ofStores(account, world, body.branch_ids).filter(isHandedOver);
      const rows = daysOf(body.shipped_at).flatMap((business_day) => {
        const ofDay = done.filter((order) => dayDone(order) === business_day);
        return ofDay.length
          ? {
              business_day,
              wechat_money: paidIn(ofDay),
              wechat_refund_after_shipped: refundedIn(ofDay),
              fee: ofDay.filter(({ pick_type }) => pick_type === 'DELIVERY').length * 5,
            }
          : [];
      });
      return { page: mallPage(rows, body) };
    }),
    'POST wxorderuploadsettlementrecord.findall': takes(['settlement_date', 'branch_ids'], ({ body, account }, world) =>
      ofStores(account, world, body.branch_ids)
        .filter(({ display_state }) => display_state === 'COMPLETE' || display_state === 'SHIPPED')
        .filter(within(body.settlement_date, dayDone))
        .map((order) => ({
          order_id: order.id,
          money: order.buyer_pay_money,
          settlement_state: isHandedOver(order) ? 1 : 0,
          settlement_date: dayDone(order),
          shipped_at: handedOverAt(order),
          delivery_shipped_at: handedOverAt(order),
        })),
    ),
  },
});
