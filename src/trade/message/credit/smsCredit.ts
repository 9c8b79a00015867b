import { draftOf } from '#/documents/documentStore';
import { isUnanswered } from '#/services/http/reply';
import { percentToYuan } from '#/services/numbers/numberPrecision';
import { quotient, round } from '#/services/numbers/round';
import { may } from '#/services/rights/may';
import { flushState, getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import {
  BUY_SMS,
  checkOrderHasOrNotPay,
  getShortMessageRechargeRule,
  paySmsRecharge,
  type SmsApplication,
  type SmsPackage,
} from '#/services/user/userCenterService';
import { smsOrderSlice } from '#/trade/message/credit/smsOrder';
import { decodeHtml } from '#/trade/payment/nextStep';

/** The accounts for short messages that a company has, each with the newest of its secrets. */
export const smsAccounts = (credentials: readonly SmsApplication[]): SmsApplication[] => [
  ...new Map(credentials.map((each) => [each.slug, each])).values(),
];

/** Nobody buys a package that doesn't say how many messages it holds, or what it costs. */
const isWhole = ({ fee, amount }: SmsPackage): boolean => Number.isFinite(fee) && amount > 0;

/** What can be bought, priced in yuan. */
export const smsPackages = async ({ slug }: SmsApplication): Promise<SmsPackage[]> =>
  may(BUY_SMS)
    ? (await getShortMessageRechargeRule(slug))
        .filter(isWhole)
        .map((each) => ({ ...each, fee: percentToYuan(each.fee) }))
    : [];

/** What one message costs, such as "0.050". */
export const unitPrice = ({ fee, amount }: SmsPackage): string => round(quotient(fee, amount), 3, 'halfUp').toFixed(3);

export interface SmsOrder {
  uuid: string;
  /** The page of the payment service. */
  html: string;
}

const PAID = 1;
const companyId = (): number => getSession().unionUser.company.id;

/** Looks whether the last order of the company has been paid. Then it is closed. */
export async function isLastOrderPaid(): Promise<boolean> {
  const order = draftOf(smsOrderSlice);
  const last = order.get();
  if (!last.uuid || last.company !== companyId()) return false;
  const isPaid = (await checkOrderHasOrNotPay(last.uuid)).pay_order_status === PAID;
  if (isPaid) order.set(smsOrderSlice.initialState);
  return isPaid;
}

/** Orders a package. Nothing is ordered, and nothing returned, where the last order turns out to be paid. */
export async function orderSms(account: SmsApplication, { fee, amount }: SmsPackage): Promise<SmsOrder | undefined> {
  const isPaid = await isLastOrderPaid().catch((error) => {
    if (isUnanswered(error)) throw error;
    // The payment service has forgotten an old order.
    return false;
  });
  if (isPaid) return undefined;
  const { uuid, alipay_form } = await paySmsRecharge(account.slug, account.secret, {
    money: fee,
    num: amount,
    name: `${amount}条`,
    operator: getSession().user.userName,
  });
  const order = draftOf(smsOrderSlice);
  order.set({ company: companyId(), uuid });
  await flushState();
  return { uuid, html: decodeHtml(alipay_form) };
}

export const paidEarlier = (): string => $t({ defaultMessage: '上次的充值订单已经支付，没有重复下单' });
