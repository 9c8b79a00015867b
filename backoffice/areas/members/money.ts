import { times } from '../../amounts';
import { asBill, type Bill } from '../../bill';
import type { Sales } from '../../sales';
import { tableReport } from '../../tableReport';

/** What members put on their cards for each new one. The shop adds a gift. */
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

/** Returns what new members have put on their cards, in all or in the mall. */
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

/** Returns how many new members have changed their minds. */
export const returnedMemberships = (bills: readonly Bill[]): number =>
  bills.filter(({ isNewMember, member = 0 }) => isNewMember && member % 5 === 4).length;

/** Deposits to member cards, and payments with them. */
export const memberReport = tableReport({
  figures: memberFigures,
  goals: Object.keys(memberFigures),
  filters: ['isICCardOnline'],
});
