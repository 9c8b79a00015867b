import { pick } from '#/services/http/pick';
import { cents } from '../../amounts';
import { type Account, area, checkBranch, needs, Refusal, takes } from '../../area';
import { before } from '../../clock';
import type { Fields } from '../../documents';
import type { World } from '../../world';

const total = (bills: Fields[]): number => cents(bills.reduce((sum, { dueMoney }) => sum + dueMoney, 0));

/** The kinds of documents in the account. The sign says whether they add to the branch's debt. */
const SOURCES = [
  ['transferOut', '调出单', 1],
  ['transferIn', '调入单', -1],
  ['storeAdvance', '加盟店预收', -1],
] as const;

/** The number of a settlement: the branch and its day, a Monday. It covers the goods sent in the week before. */
const SETTLED = /^JS(\d+)-(\d{4}-\d\d-\d\d)$/;
function settlementOf(account: Account, world: World, orderNo: string): Fields[] {
  const [, branchNum, day] = SETTLED.exec(orderNo) ?? [];
  if (!day) throw new Refusal('单据不存在');
  checkBranch(account, branchNum!);
  return world
    .documents('transferOut')
    .find({ orderState: 2, branchNum, dateFrom: before(Date.parse(day), 6, '00:00:00'), dateTo: day, limit: 1000 })
    .map(({ orderFid, orderTotalMoney }) => ({ orderType: '调出单', orderFid, settlementMoney: orderTotalMoney }));
}

const CENTRE = ['centerBranchNum', 'centerBranchName'];

const isMonday = (day: string): boolean => new Date(day).getDay() === 1;

/** All bills of a branch until a day, the oldest first. */
function billsUntil(world: World, { branchNum, dateTo }: Fields): Fields[] {
  const place: Fields = world.branches.find((branch) => branch.branchNum === Number(branchNum)) ?? {};
  const common = { ...pick(place, ['branchName', ...CENTRE]), discountMoney: 0 };
  const bills = SOURCES.flatMap(([kind, orderType, sign]) =>
    world
      .documents(kind)
      .find({ orderState: 2, branchNum, dateTo, limit: 10_000 })
      // Most transfers in are receipts of the goods, which don't change the debt. Some are returns.
      .filter(({ orderFid }) => kind !== 'transferIn' || orderFid.endsWith('5'))
      .map((document) => ({
        ...common,
        // A branch may pay another centre than its own.
        ...(document.centerBranchNum && pick(document, CENTRE)),
        orderType,
        orderNo: document.orderFid,
        orderDate: document.orderCreateTime,
        dueMoney: sign * (document.preSettlementPaid ?? document.orderTotalMoney),
        actualDueMoney: 0,
        stateName: '审核',
        paymentState: sign > 0 ? '未结算' : undefined,
        orderMemo: document.orderMemo,
      })),
  );
  const mondays = [...new Set(bills.map(({ orderDate }) => orderDate.slice(0, 10)))].filter(isMonday);
  const settlements = mondays.map((day) => ({
    ...common,
    orderType: '门店结算单',
    orderNo: `JS${branchNum}-${day}`,
    orderDate: `${day} 23:00:00`,
    dueMoney: 0,
    actualDueMoney: 0,
    stateName: '审核',
    paymentState: '已结算',
    orderMemo: '',
  }));
  return [...bills, ...settlements].sort((one, other) => one.orderDate.localeCompare(other.orderDate));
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
            dueMoney: total(within),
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
