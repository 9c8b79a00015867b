import type { Dayjs } from 'dayjs';
import { times } from '../../amounts';
import { takes } from '../../area';
import { inHour, periodsOf, type Sales, salesOf, salesTotal, WAYS } from '../../seed/sales';
import { tableReport } from '../../tableReport';
import { branchesById } from './asked';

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
  depositCustNum: cards(2),
  consumeMoney: consumed(1),
  consumeCapitalMoney: consumed(0.8),
  consumePresentMoney: consumed(0.2),
  depositCash: paid(0.6),
  onlineCRMDepositCash: paid(0.2),
  depositMoney: paid(0.7),
  onlineCRMDepositMoney: paid(0.25),
  returnCardCount: cards(0),
  changeEleCardCount: cards(3),
  changeDepositMoney: paid(0.01),
  changeConsumeMoney: paid(0.008),
};

/** How customers pay what they deposit. */
export const DEPOSIT_WAYS = { 微信: 0.6, 支付宝: 0.3, 现金: 0.1 };

/** Deposits to member cards, and payments with them. */
export const memberReport = tableReport({
  figures: memberFigures,
  goals: Object.keys(memberFigures),
  filters: ['isICCardOnline'],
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

/** The business hours. */
const HOURS = Array.from({ length: 15 }, (_, i) => 7 + i);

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
    hourAnalyse: (isDay ? HOURS : []).map((hour) => ({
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
