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

/** Returns the storehouse that a request names, or else all those of its branch. */
export const placesOf = ({ storehouses }: World, { storehouseNum, branchNum }: Fields): World['storehouses'] =>
  storehouses.filter((place) =>
    storehouseNum ? place.storehouseNum === Number(storehouseNum) : place.branchNum === Number(branchNum),
  );

/** Returns the stock of a product in some storehouses. */
export const stockAt = ({ stock }: World, itemNum: number, places: World['storehouses']): number =>
  sum(places.map(({ storehouseNum }) => stock.get(`${storehouseNum}/${itemNum}`) ?? 0));

/** Returns the stock of a product in some branches. */
export const stockIn = (world: World, itemNum: number, branchNums: readonly number[]): number =>
  stockAt(
    world,
    itemNum,
    world.storehouses.filter(({ branchNum }) => branchNums.includes(branchNum)),
  );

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

/** Returns the numbers of days that a query has for its figures, such as "7,0,0,14". With 0 a figure isn't wanted. */
const spansIn = (asked = ''): number[] => asked.split(',').map(Number);

/** Returns the figures that a list asks for each of its goods. The others are undefined. */
export function askedFigures(world: World, asked: Fields): (goods: SeedGoods) => Fields {
  const branchNum = Number(asked.branchNum);
  const today = dayjs(world.clock());
  const soldIn = (days = 0) => (days ? soldWithin(world, branchNum, days) : undefined);
  const orderedIn = (days = 0) =>
    days ? orderedSince(world, branchNum, today.subtract(days - 1, 'day').format('YYYY-MM-DD')) : undefined;

  const saleDays = spansIn(asked.querySaleDay);
  const [amount, money, amountPerDay, moneyPerDay] = saleDays.map(soldIn);
  const [ordered, received] = spansIn(asked.queryOrderQty).map(orderedIn);
  const until: string | undefined = asked.queryOrderTime?.split('-')[1];
  const soFar = until
    ? soldOn(billsOn(branchNum, today).filter(({ orderTime }) => orderTime.slice(11) <= until))
    : undefined;
  const soldToday = asked.queryTodaySaleQty ? soldIn(1) : undefined;
  const underWay = asked.queryAfloatQty ? underWayTo(world, branchNum) : undefined;
  const open = asked.queryRequestOnlineQty ? orderedSince(world, branchNum) : undefined;
  return ({ itemNum, itemTransferRate = 1 }) => ({
    itemSaleAmount: amount?.(itemNum).pieces,
    itemSaleMoney: money?.(itemNum).money,
    itemSaleEqAmount: amountPerDay && average(amountPerDay(itemNum).pieces, saleDays[2]!),
    itemSaleEqMoney: moneyPerDay && average(moneyPerDay(itemNum).money, saleDays[3]!),
    itemRequestDayQty: ordered && average(ordered(itemNum).ordered, itemTransferRate),
    itemInDayQty: received?.(itemNum).received,
    itemSaleTimeQty: soFar?.(itemNum).pieces,
    todaySaleQty: soldToday?.(itemNum).pieces,
    afloatQty: underWay?.(itemNum),
    itemRequestOnlineQty: open?.(itemNum).waiting,
  });
}
