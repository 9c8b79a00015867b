import { memberCenter, ofSomeBranches } from '#/trade/report/memberCalls';

/** A deposit to a member's card, or a payment with it. */
export interface CardOperationRecord {
  operate_fid: string;
  /** In server time. */
  operate_date: string;
  operate_money?: number;
  /** The part that the member has paid. The rest was a gift of the shop. */
  operate_cash?: number | null;
  /** "ONLINE" for the mall. */
  operate_channel?: string;
  branch_name?: string;
  customer_phone?: string;
  card_printed_num?: string;
  deposit_payment_type_name?: string;
  deposit_channel_no?: string;
  consume_bill_num?: string;
  /** The till bill that the card has paid. */
  consume_order_no?: string;
}

export interface CardOperationQuery {
  operate_channel?: string;
  /** In server time. */
  date_time_from: string;
  date_time_to: string;
  branch_ids: readonly number[];
}
interface CardOperationPage extends CardOperationQuery {
  page_number: number;
  page_size: number;
  /** The whole number of a card. */
  card_printed_num?: string;
  /** The whole number of a phone. */
  customer_phone?: string;
}
type Total = { operate_money_sum?: number | null } | undefined;

const operations = (path: string) =>
  ofSomeBranches(memberCenter.postList<CardOperationRecord, CardOperationPage>(path), []);
const total = (path: string) => ofSomeBranches(memberCenter.post<Total, CardOperationQuery>(path), undefined);

export const crmCardDepositPage = operations('carddeposit.page');
export const crmCardConsumePage = operations('cardconsume.page');
export const crmCardDepositSum = total('carddeposit.sum');
export const crmCardConsumeSum = total('cardconsume.sum');
