import dayjs from 'dayjs';
import { pick } from '#/services/http/pick';
import { groupBy } from '#/services/platform/groupBy';
import { cents } from '../../amounts';
import { type Account, area, checkBranch, needs, Refusal, takes } from '../../area';
import type { Fields } from '../../documents';
import type { World } from '../../world';

/** Returns what the bills leave to pay. */
const total = (bills: Fields[]): number =>
  cents(bills.reduce((sum, { dueMoney, actualDueMoney }) => sum + dueMoney - actualDueMoney, 0));

/** The kinds of documents in the account, by the field with its branch. The sign says whether they add to the debt. */
const SOURCES = [
  ['transferOut', '调出单', 1, 'branchNum'],
  // The branch isn't charged for what it has sent to others.
  ['transferIn', '调入单', -1, 'outBranchNums'],
  ['storeAdvance', '加盟店预收', -1, 'branchNum'],
] as const;

const CENTRE = ['centerBranchNum', 'centerBranchName'];

/** Returns when a bill is settled: on a Monday, with the others of the week. */
const settledAt = ({ orderDate }: Fields): string => {
  const day = dayjs(orderDate);
  return day.add((8 - day.day()) % 7, 'day').format('YYYY-MM-DD 23:00:00');
};

/** All bills of a branch until a day, the oldest first. */
function billsUntil(world: World, { branchNum, dateTo }: Fields): Fields[] {
  const branch: Fields = world.branches.find((each) => each.branchNum === Number(branchNum)) ?? {};
  const common = { ...pick(branch, ['branchName', ...CENTRE]), discountMoney: 0, stateName: '审核' };
  const bills = SOURCES.flatMap(([kind, orderType, sign, place]) =>
    world
      .documents(kind)
      .find({ orderState: 2, [place]: branchNum, dateTo, limit: 10_000 })
      .map((document) => ({
        ...common,
        // A branch may pay another centre than its own.
        ...(document.centerBranchNum && pick(document, CENTRE)),
        orderType,
        orderNo: document.orderFid,
        orderDate: document.orderCreateTime,
        dueMoney: sign * (document.preSettlementPaid ?? document.orderTotalMoney),
        actualDueMoney: 0,
        orderMemo: document.orderMemo,
      })),
  ).map((bill) => ({ ...bill, paymentState: settledAt(bill) <= world.time() ? '已结算' : '未结算' }));
  const settlements = [...groupBy(bills, settledAt)].map(([orderDate, settled]) => ({
    ...common,
    orderType: '门店结算单',
    orderNo: `JS${branchNum}-${orderDate.slice(0, 10)}`,
    orderDate,
    dueMoney: 0,
    actualDueMoney: total(settled),
    paymentState: '已结算',
    orderMemo: '',
  }));
  const past = settlements.filter(({ orderDate }) => orderDate <= world.time() && orderDate.slice(0, 10) <= dateTo);
  return [...bills, ...past].sort((one, other) => one.orderDate.localeCompare(other.orderDate));
}

/** Returns the bills of a settlement, which has the number of the branch and its day. */
function settlementOf(account: Account, world: World, orderNo: string): Fields[] {
  const [, branchNum, dateTo] = /^JS(\d+)-(\d{4}-\d\d-\d\d)$/.exec(orderNo) ?? [];
  if (!dateTo) throw new Refusal('单据不存在');
  checkBranch(account, branchNum!);
  return billsUntil(world, { branchNum, dateTo })
    .filter((bill) => bill.orderNo !== orderNo && settledAt(bill).startsWith(dateTo))
    .map(({ orderType, orderNo: orderFid, dueMoney }) => ({ orderType, orderFid, settlementMoney: dueMoney }));
}

const listed = (text = ''): string[] => text.split(',').filter(Boolean);

/** The debts of franchise branches to their distribution centre. */
export const bills = area({
  prefix: '/vireon-center/v2/basic/',
  payload: 'content',
  calls: {
    'GET accountSettlement/findV2': needs(
      '往来账款查看',
      takes(
        ['outBranchNum', 'branchNum', 'dateFrom', 'dateTo', 'centerBranchNums', 'accountTypes'],
        ({ query, account }, world) => {
          checkBranch(account, query.branchNum!);
          const types = listed(query.accountTypes);
          const centres = listed(query.centerBranchNums);
          const all = billsUntil(world, query).filter(
            ({ orderType, centerBranchNum }) =>
              (!types.length || types.includes(orderType)) &&
              (!centres.length || centres.includes(String(centerBranchNum))),
          );
          const before = all.filter(({ orderDate }) => orderDate < query.dateFrom!);
          const within = all.slice(before.length);
          const summary = {
            accMoney: total(before),
            dueMoney: cents(within.reduce((sum, { dueMoney }) => sum + dueMoney, 0)),
            accPeriodMoney: total(within),
            accNowMoney: total(all),
          };
          return [summary, ...within.map((bill, i) => ({ ...bill, accMoney: total(within.slice(0, i + 1)) }))];
        },
      ),
    ),
    'GET branchRdc': (_, { branches }) => branches.filter(({ branchRdc }) => branchRdc),
    'GET innerSettlement/detail': takes(['orderNo'], ({ query, account }, world) => ({
      details: settlementOf(account, world, query.orderNo!),
    })),
  },
});
