import { type PriceRange, sortedRange } from '#/components/filter/PriceInterval';
import type { StateTag } from '#/documents/DocumentRow';
import { withYen } from '#/services/numbers/moneyText';
import { difference, round } from '#/services/numbers/round';
import { $t } from '#/services/text/intl';

export interface ClosedPosBill {
  order_no: string;
  order_pay_money: number;
  order_time: string;
  state: string;
}

/** Totals of all bills found. */
export type PosBillSummary = Partial<
  Record<
    | 'receive_money_sum'
    | 'sale_money_sum'
    | 'sale_count_sum'
    | 'return_money_sum'
    | 'return_count_sum'
    | 'order_mgr_discount_money_sum'
    | 'order_coupon_total_money_sum',
    number | null
  >
>;

export interface PosBillPayment {
  payment_pay_by: string;
  payment_paid: number;
  /** For cash: the received money and the change. */
  payment_receive?: number;
  payment_change?: number;
  /** The part of the payment that the buyer has paid. */
  payment_buyer_money?: number;
}

export interface PosBillLine {
  /** The text of the product. "【退】" marks a returned one. */
  order_detail_item: string;
  order_detail_money: number;
  order_detail_price: number;
  order_detail_amount: number;
  order_detail_memo?: string;
  pos_variant_dto?: { item_num: number; item_unit?: string };
}

/** One bill. The service needn't repeat what its row in the list says. */
export interface PosBill extends Partial<ClosedPosBill> {
  /** The number or name of the till. */
  order_machine?: string;
  branch?: { branch_num: number } | null;
  order_mgr_discount_money?: number;
  payments?: PosBillPayment[];
  order_details?: PosBillLine[];
}

export const billStates = (): Record<string, string> => ({
  CREATED: $t({ defaultMessage: '制单' }),
  ORDERED: $t({ defaultMessage: '订购' }),
  FINISHED: $t({ defaultMessage: '完成', description: 'state' }),
  REPAID: $t({ defaultMessage: '反结账' }),
  CANCELED: $t({ defaultMessage: '取消', description: 'state' }),
});
export const billState = (code = ''): string => billStates()[code] ?? $t({ defaultMessage: '未知' });

const COLORS: Record<string, StateTag['type']> = { FINISHED: 'success', REPAID: 'danger', CANCELED: 'disabled' };
export const billTag = ({ state }: ClosedPosBill): StateTag => ({
  type: COLORS[state] ?? 'process',
  text: billState(state),
});

/** Rounds to cents. */
const billMoney = (money: number | null | undefined): number => round(money ?? 0, 2, 'halfUp');
/** Returns the money as "¥12.5", or "--" if it is unknown. Refunds have the minus before the sign. */
export const billYuan = (money: number | undefined): string => (money === undefined ? '--' : withYen(billMoney(money)));

/** Returns both prices of the range, or nothing, as the query needs both. */
export function completeRange(price: PriceRange): number[] | undefined {
  const [lowest, highest] = sortedRange(price);
  return typeof lowest === 'number' && typeof highest === 'number' ? [lowest, highest] : undefined;
}

/** Returns the texts of a payment: its kind, its amount, and the buyer's part if that differs. */
export function paymentTexts(payment: PosBillPayment, bill: Pick<PosBill, 'order_mgr_discount_money'>) {
  const { payment_pay_by: name, payment_paid: paid, payment_buyer_money: buyer } = payment;
  const isCash = name === '现金';
  const isLess = typeof buyer === 'number' && buyer !== 0 && billMoney(difference(paid, buyer)) > 0;
  return {
    name: name === '签单' ? $t({ defaultMessage: '签单（买家实付）' }) : name,
    cash: isCash
      ? $t(
          { defaultMessage: '(收款¥{received} 找零¥{change})' },
          { received: billMoney(payment.payment_receive), change: billMoney(payment.payment_change) },
        )
      : undefined,
    paid: billYuan(paid),
    buyer: isLess
      ? {
          paid: $t({ defaultMessage: '{name}实付¥{money}' }, { name, money: billMoney(buyer) }),
          saved: $t(
            { defaultMessage: '{name}优惠¥{money}' },
            { name, money: billMoney(difference(difference(paid, buyer), bill.order_mgr_discount_money ?? 0)) },
          ),
        }
      : undefined,
  };
}
