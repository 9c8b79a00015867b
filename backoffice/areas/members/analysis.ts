import type { Dayjs } from 'dayjs';
import { times } from '../../amounts';
import { takes } from '../../area';
import { asBill, type Bill } from '../../bill';
import { periodsOf } from '../../periods';
import type { Sales } from '../../sales';
import { billsOf } from '../../seed/bills';
import { tableReport } from '../../tableReport';
import { branchesById } from './asked';

/** What a new member puts on the card. The shop adds a gift. */
export const DEPOSITS = [
  { way: '微信', channel: 'ONLINE', cash: 100, money: 130 },
  { way: '支付宝', channel: 'OFFLINE', cash: 50, money: 60 },
  { way: '现金', channel: 'OFFLINE', cash: 50, money: 60 },
] as const;

/** What members pay, compared with their deposits. A membership costs 99, and each new member deposits 200. */
export const MEMBER_MONEY = {
  ...{ cardDepositMoney: 1, cardRelateMoney: 0.04, cardReplaceMoney: 0.01 },
  ...{ paidMembershipSignMoney: 0.495, paidMembershipReSignMoney: 0.01 },
  ...{ paidMembershipRelateMoney: 0.005, paidMembershipReturnMoney: 0.495 },
};

/** Returns the deposits that came with a bill, or other money of members as a share of them, in the form of bills. */
export const depositsOf = (bill: Bill, share = 1): Bill[] =>
  bill.isNewMember ? DEPOSITS.map(({ way, cash }) => asBill(bill, { way, money: times(cash, share) })) : [];

/** Returns the sum of such deposits, or of those in the mall. */
const deposited =
  (key: 'cash' | 'money', channel?: 'ONLINE') =>
  ({ newCardCount }: Sales): number =>
    DEPOSITS.filter((each) => !channel || each.channel === channel).reduce((sum, each) => sum + each[key], 0) *
    newCardCount;
const cards =
  (factor: number) =>
  ({ newCardCount }: Sales): number =>
    newCardCount * factor;

export const memberFigures = {
  newCardNum: cards(1),
  depositCustNum: cards(1),
  consumeMoney: ({ 储值卡 }: Sales): number => 储值卡,
  consumeCapitalMoney: ({ 储值卡 }: Sales): number => times(储值卡, 0.8),
  consumePresentMoney: ({ 储值卡 }: Sales): number => times(储值卡, 0.2),
  depositCash: deposited('cash'),
  onlineCRMDepositCash: deposited('cash', 'ONLINE'),
  depositMoney: deposited('money'),
  onlineCRMDepositMoney: deposited('money', 'ONLINE'),
  returnCardCount: cards(0),
  changeEleCardCount: cards(3),
  changeDepositMoney: ({ changeLeft }: Sales): number => changeLeft,
  changeConsumeMoney: ({ changeTaken }: Sales): number => changeTaken,
};

/** Deposits to member cards, and payments with them. */
export const memberReport = tableReport({
  figures: memberFigures,
  goals: Object.keys(memberFigures),
  filters: ['isICCardOnline'],
});

/** The price of a membership. */
const PRICE = 99;

/** Returns how many new members have changed their minds. */
export const returned = (bills: readonly Bill[]): number =>
  bills.filter(({ isNewMember, member = 0 }) => isNewMember && member % 5 === 4).length;

/** Bought and returned memberships, with the change since the previous period. */
function purchases(now: readonly Bill[], before: readonly Bill[]) {
  return {
    receivedCount: now.length,
    receivedContrastNum: now.length - before.length,
    receivedAmount: now.length * PRICE,
    receivedAmountContrastNum: (now.length - before.length) * PRICE,
    refundCount: returned(now),
    refundContrastNum: returned(now) - returned(before),
    refundAmount: returned(now) * PRICE,
    refundAmountContrastNum: (returned(now) - returned(before)) * PRICE,
  };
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
  const joined = (period: Dayjs[]) =>
    billsOf(
      shops.map(({ branchNum }) => branchNum),
      period,
    ).filter(({ isNewMember, member = 0 }) => isNewMember && (!level || member % 2 === level % 2));
  const [now, before] = [joined(days), joined(earlier)];
  /** Returns a part of the purchases, with the money received by each way to pay, which the totals don't have. */
  const part = (isNow: (bill: Bill) => boolean, isBefore = isNow) => {
    const figures = purchases(now.filter(isNow), before.filter(isBefore));
    const payments = DEPOSITS.map(({ way, cash }) => [
      way === '微信' ? '微信支付' : way,
      times(figures.receivedCount * cash, MEMBER_MONEY.paidMembershipSignMoney),
    ]);
    return { ...figures, payments: Object.fromEntries(payments) };
  };
  const on =
    (day: Dayjs | undefined) =>
    ({ orderTime }: Bill): boolean =>
      orderTime.slice(0, 10) === day?.format('YYYY-MM-DD');
  const isDay = body.type === 'DAY';
  return {
    ...purchases(now, before),
    hourAnalyse: Array.from({ length: isDay ? 24 : 0 }, (_, hour) => ({
      cutDay: `${String(hour).padStart(2, '0')}:00`,
      ...part((bill) => bill.hour === hour),
    })),
    dateAnalyses: (isDay ? [] : days).map((day, i) => ({
      cutDay: day.format('MM-DD'),
      ...part(on(day), on(earlier[i])),
    })),
    branchAnalyses: shops.map(({ branchNum, branchName, branchUserCenterId }) => ({
      branchId: branchUserCenterId,
      branchName,
      ...part((bill) => bill.branchNum === branchNum),
    })),
  };
});
