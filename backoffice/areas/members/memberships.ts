import type { Dayjs } from 'dayjs';
import { times } from '../../amounts';
import { takes } from '../../area';
import type { Bill } from '../../bill';
import { periodsOf } from '../../periods';
import { billsOf } from '../../seed/bills';
import { SHOPS } from '../../seed/documents';
import { branchesById } from './asked';
import { DEPOSITS, MEMBER_MONEY, returnedMemberships } from './money';

/** The price of a membership. */
const PRICE = 99;

/** Bought and returned memberships, with the change since the previous period. */
function purchases(now: readonly Bill[], before: readonly Bill[]) {
  return {
    receivedCount: now.length,
    receivedContrastNum: now.length - before.length,
    receivedAmount: now.length * PRICE,
    receivedAmountContrastNum: (now.length - before.length) * PRICE,
    refundCount: returnedMemberships(now),
    refundContrastNum: returnedMemberships(now) - returnedMemberships(before),
    refundAmount: returnedMemberships(now) * PRICE,
    refundAmountContrastNum: (returnedMemberships(now) - returnedMemberships(before)) * PRICE,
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
  const shops = branchesById(world, account, body.branchIds).filter(({ branchNum }) => SHOPS.includes(branchNum));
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
