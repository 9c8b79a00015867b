import { type Booked, confirmKnowing } from '#/documents/auditQuestion';
import type { Fact } from '#/documents/DocumentRow';
import { showDone } from '#/documents/resultPage';
import type { Step } from '#/documents/steps';
import { yuanText } from '#/services/numbers/moneyText';
import { sum } from '#/services/numbers/round';
import { $t } from '#/services/text/intl';
import {
  type CashierDepositOrder,
  isDepositPending,
  isSameDeposit,
  mayAuditDeposits,
  seesSystemMoney,
  storedLines,
} from '#/trade/till/deposit/cashierDeposit';
import { auditOrder, getOrder, saveOrder } from '#/trade/till/deposit/cashierDepositService';

/** A shift as it was opened, and with the typed amounts. */
export interface OpenDeposit {
  opened: CashierDepositOrder;
  order: CashierDepositOrder;
  /** The payment types that the cashier counts on the screen. */
  counted: ReadonlySet<string>;
}

/** Returns the money handed in for the question before a save. Users with the right also see the recorded money. */
function handedIn({ order, counted }: OpenDeposit): Booked {
  const lines = storedLines(order).filter(({ shiftTablePaymentType }) => counted.has(shiftTablePaymentType));
  const money = sum(lines.map(({ shiftTablePaymentMoney }) => shiftTablePaymentMoney));
  const missing = sum(lines.map(({ shiftTablePaymentDiffMoney }) => shiftTablePaymentDiffMoney));
  return {
    warnings: [
      !money && $t({ defaultMessage: '没有录入实收金额' }),
      seesSystemMoney() && !!missing && $t({ defaultMessage: '与系统金额相差{money}' }, { money: yuanText(missing) }),
    ],
    facts: [
      [$t({ defaultMessage: '实收金额：' }), yuanText(money)],
      ...lines.map((line): Fact => [`${line.shiftTablePaymentType}：`, yuanText(line.shiftTablePaymentMoney)]),
    ],
  };
}

const asks = (named: () => string) => (deposit: OpenDeposit) => {
  const action = named();
  return confirmKnowing($t({ defaultMessage: '请确认是否{action}缴款单' }, { action }), handedIn(deposit), {
    title: $t({ defaultMessage: '{action}缴款单' }, { action }),
  });
};

export const showDepositDone = (): void => showDone('payment-counter/orders');

/** What was sent since a deposit was opened. Without a reply, the back office may have stored any of it. */
const sentSince = new WeakMap<CashierDepositOrder, readonly CashierDepositOrder[]>();

/** Refuses a save if somebody else has changed the deposit since it was opened. */
async function isUnchanged({ opened, order }: OpenDeposit): Promise<string | undefined> {
  const now = await getOrder(opened);
  const isOurs = [opened, order, ...(sentSince.get(opened) ?? [])].some((known) => isSameDeposit(now, known));
  return isOurs || !isDepositPending(now) ? undefined : $t({ defaultMessage: '缴款单已被修改，请返回后重新打开' });
}

export const saving: Step<OpenDeposit> = {
  get text() {
    return $t({ defaultMessage: '保存' });
  },
  isOffered: ({ order }) => isDepositPending(order),
  checks: [asks(() => $t({ defaultMessage: '保存' })), isUnchanged],
  act({ opened, order }) {
    sentSince.set(opened, [...(sentSince.get(opened) ?? []), order]);
    return saveOrder(order);
  },
};
export const auditing: Step<OpenDeposit> = {
  get text() {
    return $t({ defaultMessage: '审核' });
  },
  isOffered: ({ order }) => isDepositPending(order) && mayAuditDeposits(),
  checks: [asks(() => $t({ defaultMessage: '提交' })), isUnchanged],
  act: ({ order }) => auditOrder(order),
};
