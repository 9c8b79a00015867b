import type { Dayjs } from 'dayjs';
import { times } from '../../amounts';
import { takes } from '../../area';
import { paidIn } from '../../salesFigures';
import { inHour, periodsOf, type Sales, salesOf, salesTotal, WAYS } from '../../seed/sales';
import { tableReport } from '../../tableReport';
import { branchesById } from './asked';

/** What members put on their cards for each new card. The shop adds a gift. */
export const DEPOSITS = [
  { way: '微信', channel: 'ONLINE', cash: 100, money: 130 },
  { way: '支付宝', channel: 'OFFLINE', cash: 50, money: 60 },
  { way: '现金', channel: 'OFFLINE', cash: 50, money: 60 },
] as const;

/** Returns the sum of such deposits, or of those in the mall. */
const deposited =
  (key: 'cash' | 'money', channel?: 'ONLINE') =>
  ({ newCardCount }: Sales): number =>
    DEPOSITS.filter((each) => !channel || each.channel === channel).reduce((sum, each) => sum + each[key], 0) *
    newCardCount;
/** Returns a share of the sales that are paid with member cards. */
const consumed =
  (factor: number) =>
  ({ saleMoney }: Sales): number =>
    times(saleMoney, WAYS.储值卡 * factor);
/** Returns a share of the payments of members. */
const paid =
  (factor: number) =>
  ({ memberMoney }: Sales): number =>
    times(memberMoney, factor);
const cards =
  (factor: number) =>
  ({ newCardCount }: Sales): number =>
    newCardCount * factor;

export const memberFigures = {
  newCardNum: cards(1),
  depositCustNum: cards(1),
  consumeMoney: consumed(1),
  consumeCapitalMoney: consumed(0.8),
  consumePresentMoney: consumed(0.2),
  depositCash: deposited('cash'),
  onlineCRMDepositCash: deposited('cash', 'ONLINE'),
  depositMoney: deposited('money'),
  onlineCRMDepositMoney: deposited('money', 'ONLINE'),
  returnCardCount: cards(0),
  changeEleCardCount: cards(3),
  changeDepositMoney: paid(0.02),
  changeConsumeMoney: paid(0.01),
};

/** How customers pay what they deposit. */
export const DEPOSIT_WAYS = { 微信: 0.5, 支付宝: 0.25, 现金: 0.25 };

/** Returns the money of deposits in place of the sales. */
export const depositsIn = (sales: Sales): Sales => ({ ...sales, saleMoney: memberFigures.depositCash(sales) });

/**
 * Returns the sales that were paid with cards, as the tills have them, and the payments of members in whole yuan. So
 * the figures of each day are whole cents, and the single payments add up to them.
 */
export const memberSales = (sales: Sales): Sales => ({
  ...paidIn(sales, '储值卡'),
  newCardCount: sales.newCardCount,
  memberMoney: Math.round(sales.memberMoney),
});
const ofCards =
  (factor: number) =>
  ({ saleMoney }: Sales): number =>
    times(saleMoney, factor);

/** Deposits to member cards, and payments with them. */
export const memberReport = tableReport({
  figures: {
    ...memberFigures,
    consumeMoney: ofCards(1),
    consumeCapitalMoney: ofCards(0.8),
    consumePresentMoney: ofCards(0.2),
  },
  goals: Object.keys(memberFigures),
  filters: ['isICCardOnline'],
  narrow: memberSales,
});

/** The price of a membership. */
const PRICE = 99;

/** Bought and returned memberships, with the change since the previous period. */
function purchases(now: Sales, before: Sales, level: unknown) {
  const share = level ? 0.5 : 1;
  const bought = ({ newCardCount }: Sales) => Math.ceil(newCardCount * share);
  const returned = ({ newCardCount }: Sales) => Math.floor((newCardCount * share) / 5);
  return {
    receivedCount: bought(now),
    receivedContrastNum: bought(now) - bought(before),
    receivedAmount: bought(now) * PRICE,
    receivedAmountContrastNum: (bought(now) - bought(before)) * PRICE,
    refundCount: returned(now),
    refundContrastNum: returned(now) - returned(before),
    refundAmount: returned(now) * PRICE,
    refundAmountContrastNum: (returned(now) - returned(before)) * PRICE,
  };
}

/** The same with the money received by each way to pay, which the totals don't have. */
function paidPurchases(...asked: Parameters<typeof purchases>) {
  const figures = purchases(...asked);
  const { receivedCount } = figures;
  return { ...figures, payments: { 微信支付: receivedCount * 66, 现金: receivedCount * 33 } };
}

const PERIODS = { DAY: '日', WEEK: '周', MONTH: '月', CUSTOM: '' };

/** Returns the same figures for the whole period, for each shop, and for each day or for the hours of a single one. */
export const purchaseAnalysis = takes(['type', 'start', 'end', 'branchIds', 'levelIds'], ({ body, account }, world) => {
  const { days, earlier } = periodsOf({
    dateFrom: body.start,
    dateTo: body.end,
    dateRange: PERIODS[body.type as keyof typeof PERIODS],
  });
  const shops = branchesById(world, account, body.branchIds);
  const level = body.levelIds?.[0];
  const sold = (branchNums: number[], period: Dayjs[]) =>
    salesTotal(branchNums.flatMap((branchNum) => period.map((day) => salesOf(branchNum, day))));
  const all = shops.map(({ branchNum }) => branchNum);
  const [now, before] = [sold(all, days), sold(all, earlier)];
  const isDay = body.type === 'DAY';
  return {
    ...purchases(now, before, level),
    hourAnalyse: Array.from({ length: isDay ? 24 : 0 }, (_, hour) => ({
      cutDay: `${String(hour).padStart(2, '0')}:00`,
      ...paidPurchases(inHour(now, hour, days[0]!), inHour(before, hour, earlier[0]!), level),
    })),
    dateAnalyses: (isDay ? [] : days).map((day, i) => ({
      cutDay: day.format('MM-DD'),
      ...paidPurchases(sold(all, [day]), sold(all, earlier.slice(i, i + 1)), level),
    })),
    branchAnalyses: shops.map(({ branchNum, branchName, branchUserCenterId }) => ({
      branchId: branchUserCenterId,
      branchName,
      ...paidPurchases(sold([branchNum], days), sold([branchNum], earlier), level),
    })),
  };
});
