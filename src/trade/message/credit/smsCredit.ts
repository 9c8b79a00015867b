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

/** Returns the company's accounts for short messages, each with its newest secret. */
export const smsAccounts = (credentials: readonly SmsApplication[]): SmsApplication[] => [
  ...new Map(credentials.map((each) => [each.slug, each])).values(),
];

/** Whether a package has a price and a number of messages. Others can't be sold. */
const isWhole = ({ fee, amount }: SmsPackage): boolean => Number.isFinite(fee) && amount > 0;

/** Returns the packages that the user can buy, with prices in yuan. */
export const smsPackages = async ({ slug }: SmsApplication): Promise<SmsPackage[]> =>
  may(BUY_SMS)
    ? (await getShortMessageRechargeRule(slug))
        .filter(isWhole)
        .map((each) => ({ ...each, fee: percentToYuan(each.fee) }))
    : [];

/** Returns the price of one message, such as "0.050". */
export const unitPrice = ({ fee, amount }: SmsPackage): string => round(quotient(fee, amount), 3, 'halfUp').toFixed(3);

export interface SmsOrder {
  uuid: string;
  /** The page of the payment service. */
  html: string;
}

const PAID = 1;
const companyId = (): number => getSession().unionUser.company.id;

/** Checks whether the company's last order was paid, and closes it if so. */
export async function isLastOrderPaid(): Promise<boolean> {
  const order = draftOf(smsOrderSlice);
  const last = order.get();
  if (!last.uuid || last.company !== companyId()) return false;
  const isPaid = (await checkOrderHasOrNotPay(last.uuid)).pay_order_status === PAID;
  if (isPaid) order.set(smsOrderSlice.initialState);
  return isPaid;
}

/** Orders a package. If the last order turns out to be paid, nothing is ordered and undefined is returned. */
export async function orderSms(account: SmsApplication, { fee, amount }: SmsPackage): Promise<SmsOrder | undefined> {
  const isPaid = await isLastOrderPaid().catch((error) => {
    if (isUnanswered(error)) throw error;
    // The payment service no longer knows an old order.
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
