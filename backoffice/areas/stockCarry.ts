import dayjs from 'dayjs';
import { area, PAGE, page, Refusal, takes, worksAt } from '../area';
import type { Fields } from '../documents';
import { keptList } from '../keptList';
import type { World } from '../world';

/** Documents that carry the cost of stock forward: those of last month's end and of two days ago, and new ones. */
export const carries = (world: World): Fields[] => keptList(world, 'stockCarry', () => firstOnes(world));

function firstOnes({ branches, clock }: World): Fields[] {
  const today = dayjs(clock()).startOf('day');
  const end = today.startOf('month').subtract(1, 'day');
  const recent = today.subtract(2, 'day');
  const days = recent.isAfter(end) ? [recent, end] : [end];
  return days.flatMap((date, turn) =>
    branches.map(({ branchNum, branchName }, i) => {
      const hasFailed = !turn && i % 4 === 3;
      return {
        stockCarryId: 1000 + (days.length - turn) * branches.length - i,
        branchNum,
        branchName,
        stockCarryDate: date.format('YYYY-MM-DD 00:00:00'),
        stockCarryLastCarryDate: (days[turn + 1] ?? end.subtract(1, 'month').endOf('month')).format(
          'YYYY-MM-DD 00:00:00',
        ),
        stockCarryStatus: hasFailed ? 4 : 2,
        stockCarryCreator: '陈晨',
        stockCarryErrorLog: hasFailed ? '商品1077的成本为负数' : '',
      };
    }),
  );
}

const find = (world: World, stockCarryId: unknown): Fields => {
  const order = carries(world).find((each) => each.stockCarryId === Number(stockCarryId));
  if (!order) throw new Refusal('单据不存在');
  return order;
};

/** Returns the day up to which the cost of a branch was carried. */
const lastDate = (world: World, wanted: unknown): string | null => {
  const dates = carries(world)
    .filter(({ branchNum }) => String(branchNum) === String(wanted))
    .map((order): string => (order.stockCarryStatus === 2 ? order.stockCarryDate : order.stockCarryLastCarryDate));
  return dates.sort().at(-1) ?? null;
};

export const stockCarry = area({
  prefix: '/vireon-center/v2/inventory/',
  payload: 'content',
  calls: {
    'POST stockCarry/find': takes(
      ['branchNums', 'dateFrom', 'dateTo', 'orderState', ...PAGE],
      ({ body, account }, world) => {
        const places = String(body.branchNums).split(',');
        const found = carries(world).filter(
          ({ branchNum, stockCarryDate, stockCarryStatus }) =>
            places.includes(String(branchNum)) &&
            worksAt(account, branchNum) &&
            stockCarryDate >= body.dateFrom &&
            stockCarryDate <= body.dateTo &&
            (!body.orderState || body.orderState === stockCarryStatus),
        );
        return page(found, body);
      },
    ),
    'GET stockCarry/findLastDate': takes(['branchNum'], ({ query }, world) => lastDate(world, query.branchNum)),
    'POST stockCarry/saveOrUpdate': takes(
      [
        ...['stockCarryId', 'branchNum', 'branchName', 'stockCarryDate', 'stockCarryLastCarryDate'],
        ...['stockCarryStatus', 'stockCarryCreator', 'stockCarryErrorLog'],
      ] as const,
      ({ body }, world) => {
        const all = carries(world);
        if (body.stockCarryId) return Object.assign(find(world, body.stockCarryId), body);
        const branch = world.branches.find(({ branchNum }) => branchNum === body.branchNum);
        const made = {
          ...body,
          stockCarryId: Math.max(1000, ...all.map(({ stockCarryId }) => stockCarryId)) + 1,
          branchName: branch?.branchName,
          stockCarryStatus: 1,
          stockCarryLastCarryDate: lastDate(world, body.branchNum),
        };
        all.unshift(made);
        return made;
      },
    ),
    'GET stockCarry/check': takes(['branchNum', 'stockCarryDate'], () => []),
    'POST stockCarry/carry': takes(['stockCarryId'], ({ body }, world) => {
      find(world, body.stockCarryId).stockCarryStatus = 2;
    }),
    'POST stockCarry/cancelCarry': takes(['stockCarryId'], ({ body }, world) => {
      find(world, body.stockCarryId).stockCarryStatus = 1;
    }),
    'POST stockCarry/delete': takes(['stockCarryId'], ({ body }, world) => {
      const all = carries(world);
      all.splice(all.indexOf(find(world, body.stockCarryId)), 1);
    }),
    'GET appConfig/readCheckOrderItemConfig': (_, { kept }) => kept.get('checkOrderItemConfig') ?? {},
    'POST appConfig/saveCheckOrderItemConfig': takes(
      ['filterStockCease', 'filterSaleCease', 'filterSleep', 'filterEliminate'],
      ({ body }, { kept }) => void kept.set('checkOrderItemConfig', body),
    ),
  },
});
