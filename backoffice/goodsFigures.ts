import dayjs from 'dayjs';
import { sum } from '#/services/numbers/round';
import { groupBy } from '#/services/platform/groupBy';
import { average, cents, times } from './amounts';
import type { Bill } from './bill';
import type { Fields } from './documents';
import { daysBetween } from './periods';
import { receivedOf } from './requested';
import { billsOf, billsOn } from './seed/bills';
import type { SeedGoods } from './seed/goods';
import type { World } from './world';

/** Returns the stock of a product in some branches. */
export const stockIn = ({ storehouses, stock }: World, itemNum: number, branchNums: readonly number[]): number =>
  storehouses
    .filter(({ branchNum }) => branchNums.includes(branchNum))
    .reduce((sum, { storehouseNum }) => sum + (stock.get(`${storehouseNum}/${itemNum}`) ?? 0), 0);

/** Returns what the stock of some branches has cost. */
export const stockMoney = (world: World, branchNums: readonly number[]): number =>
  cents(
    world.goods.reduce(
      (sum, { itemNum, itemCostPrice = 0 }) => sum + cents(stockIn(world, itemNum, branchNums) * itemCostPrice),
      0,
    ),
  );

/** Returns what stands on some bills of each product. */
export function soldOn(bills: readonly Bill[]) {
  const lines = groupBy(
    bills.flatMap((bill) => bill.lines),
    ({ item }) => item.itemNum,
  );
  return (itemNum: number) => {
    const own = lines.get(itemNum) ?? [];
    return { pieces: sum(own.map(({ amount }) => amount)), money: sum(own.map(({ money }) => money)) };
  };
}

/** Returns what a branch has sold of each product on some days, of which the last one lies some days ago. */
export function soldWithin({ clock }: World, branchNum: number, days: number, ago = 0) {
  const last = dayjs(clock()).subtract(ago, 'day');
  return soldOn(billsOf([branchNum], daysBetween(last.subtract(days - 1, 'day'), last)));
}

/** Returns what a branch has ordered of each product since a day, in base units, and how much of it has come. */
export function orderedSince(world: World, branchNum: number, dateFrom = '') {
  const lines = world
    .documents('request')
    .all()
    .filter(
      (order) =>
        order.branchNum === branchNum && !order.orderStateName.includes('作废') && order.orderCreateTime >= dateFrom,
    )
    .flatMap((order) =>
      (order.details as Fields[]).map((line, i) => {
        const { itemNum, itemQty: ordered, itemUseRate: rate = 1 } = line;
        const received = times(receivedOf(order, line, i), rate);
        return { itemNum, ordered, received, waiting: order.requestOrderTransferState === '待处理' ? ordered : 0 };
      }),
    );
  const byGoods = groupBy(lines, ({ itemNum }) => itemNum);
  return (itemNum: number) => {
    const own = byGoods.get(itemNum) ?? [];
    return {
      ordered: sum(own.map((line) => line.ordered)),
      received: sum(own.map((line) => line.received)),
      waiting: sum(own.map((line) => line.waiting)),
    };
  };
}

/** Returns how much of each product was sent to a branch and hasn't arrived there. */
export function underWayTo(world: World, branchNum: number): (itemNum: number) => number {
  const lines = world
    .documents('transferOut')
    .all()
    .filter((order) => order.branchNum === branchNum && order.orderStateName === '审核')
    .flatMap(({ details }): Fields[] => details);
  const byGoods = groupBy(lines, ({ itemNum }) => itemNum as number);
  return (itemNum) => sum((byGoods.get(itemNum) ?? []).map((line) => line.itemQty - (line.outOrderDetailInQty ?? 0)));
}

/** Returns the numbers of days that a query has for its figures, such as "7,0,0,14". */
const spansIn = (asked = ''): number[] => asked.split(',').map(Number);

/** Returns the figures that a list asks for each of its goods. */
export function askedFigures(world: World, asked: Fields): (goods: SeedGoods) => Fields {
  const branchNum = Number(asked.branchNum);
  const spans = spansIn(asked.querySaleDay).map((days) => ({ days, sold: soldWithin(world, branchNum, days) }));
  const [amount, money, amountPerDay, moneyPerDay] = spans;
  const [orderedDays, receivedDays] = spansIn(asked.queryOrderQty);
  const until = asked.queryOrderTime?.split('-')[1];
  const soFar =
    until && soldOn(billsOn(branchNum, dayjs(world.clock())).filter(({ orderTime }) => orderTime.slice(11) <= until));
  const today = asked.queryTodaySaleQty && soldWithin(world, branchNum, 1);
  const orderedIn = (days: number) =>
    orderedSince(
      world,
      branchNum,
      dayjs(world.clock())
        .subtract(days - 1, 'day')
        .format('YYYY-MM-DD'),
    );
  const ordered = orderedDays && orderedIn(orderedDays);
  const received = receivedDays && orderedIn(receivedDays);
  const open = asked.queryRequestOnlineQty && orderedSince(world, branchNum);
  const underWay = asked.queryAfloatQty && underWayTo(world, branchNum);
  return ({ itemNum, itemTransferRate = 1 }) => {
    return {
      ...(amount?.days && { itemSaleAmount: amount.sold(itemNum).pieces }),
      ...(money?.days && { itemSaleMoney: money.sold(itemNum).money }),
      ...(amountPerDay?.days && {
        itemSaleEqAmount: average(amountPerDay.sold(itemNum).pieces, amountPerDay.days),
      }),
      ...(moneyPerDay?.days && { itemSaleEqMoney: average(moneyPerDay.sold(itemNum).money, moneyPerDay.days) }),
      ...(ordered && { itemRequestDayQty: average(ordered(itemNum).ordered, itemTransferRate) }),
      ...(received && { itemInDayQty: received(itemNum).received }),
      ...(soFar && { itemSaleTimeQty: soFar(itemNum).pieces }),
      ...(today && { todaySaleQty: today(itemNum).pieces }),
      ...(underWay && { afloatQty: underWay(itemNum) }),
      ...(open && { itemRequestOnlineQty: open(itemNum).waiting }),
    };
  };
}
