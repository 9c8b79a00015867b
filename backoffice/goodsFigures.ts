import dayjs from 'dayjs';
import { sum } from '#/services/numbers/round';
import { groupBy } from '#/services/platform/groupBy';
import { average, times } from './amounts';
import type { Fields } from './documents';
import { receivedOf, sentOf } from './requested';
import { billsOf } from './sales';
import type { SeedGoods } from './seed/goods';
import type { World } from './world';

/**
 * Returns what a branch has sold of each product on some days, of which the last one lies some days ago. Each day can
 * end early.
 */
export function soldWithin({ clock }: World, branchNum: number, days: number, ago = 0, until = '23:59:59') {
  const last = dayjs(clock()).startOf('day').subtract(ago, 'day');
  const asked = Array.from({ length: days }, (_, i) => last.subtract(i, 'day'));
  const bills = billsOf([branchNum], asked).filter(({ orderTime }) => orderTime.slice(11) <= until);
  const lines = groupBy(
    bills.flatMap((bill) => bill.lines),
    ({ item }) => item.itemNum,
  );
  return (itemNum: number) => {
    const own = lines.get(itemNum) ?? [];
    return { pieces: sum(own.map(({ amount }) => amount)), money: sum(own.map(({ money }) => money)) };
  };
}

/** Returns what a branch has ordered of a product since a day, in base units, and how far it has come. */
export function orderedSince(world: World, itemNum: number, branchNum: number, dateFrom = '') {
  const requests = world.documents('request');
  const found = requests.find({ branchNum, itemNums: itemNum, orderState: '制单,审核', dateFrom, limit: 1000 });
  const lines = found.flatMap(({ orderFid }) => {
    const order = requests.read(orderFid);
    return (order.details as Fields[]).flatMap((line, i) => {
      if (line.itemNum !== itemNum) return [];
      const { itemQty: ordered, itemUseRate: rate = 1 } = line;
      const [sent, received] = [times(sentOf(order, line, i), rate), times(receivedOf(order, line, i), rate)];
      return { ordered, received, waiting: order.requestOrderTransferState === '待处理' ? ordered : 0, sent };
    });
  });
  return {
    ordered: sum(lines.map((line) => line.ordered)),
    received: sum(lines.map((line) => line.received)),
    waiting: sum(lines.map((line) => line.waiting)),
    underWay: sum(lines.map(({ sent, received }) => sent - received)),
  };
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
  const soFar = until && soldWithin(world, branchNum, 1, 0, until);
  const today = asked.queryTodaySaleQty && soldWithin(world, branchNum, 1);
  return ({ itemNum, itemTransferRate = 1 }) => {
    const ordered = (days = 0) => {
      const since = dayjs(world.clock()).subtract(Math.max(0, days - 1), 'day');
      return orderedSince(world, itemNum, branchNum, days ? since.format('YYYY-MM-DD') : undefined);
    };
    return {
      ...(amount?.days && { itemSaleAmount: amount.sold(itemNum).pieces }),
      ...(money?.days && { itemSaleMoney: money.sold(itemNum).money }),
      ...(amountPerDay?.days && {
        itemSaleEqAmount: average(amountPerDay.sold(itemNum).pieces, amountPerDay.days),
      }),
      ...(moneyPerDay?.days && { itemSaleEqMoney: average(moneyPerDay.sold(itemNum).money, moneyPerDay.days) }),
      ...(orderedDays && { itemRequestDayQty: average(ordered(orderedDays).ordered, itemTransferRate) }),
      ...(receivedDays && { itemInDayQty: ordered(receivedDays).received }),
      ...(soFar && { itemSaleTimeQty: soFar(itemNum).pieces }),
      ...(today && { todaySaleQty: today(itemNum).pieces }),
      ...(asked.queryAfloatQty && { afloatQty: ordered().underWay }),
      ...(asked.queryRequestOnlineQty && { itemRequestOnlineQty: ordered().waiting }),
    };
  };
}
