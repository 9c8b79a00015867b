import type { Fen } from '#/services/fund/money';
import { less, money, type Told, toYuan, twoDecimals } from '#/services/fund/money';
import type { ExpectedIncome, TradeSumTotal } from '#/services/fund/trelixPayLogService';
import { $t } from '#/services/text/intl';

export interface FigureCard {
  label: string;
  value: string;
  help?: string;
  /** The fee of the payment service, which some shops don't see. */
  isFee?: boolean;
}

const fixed = (amount: Told<Fen>): string => twoDecimals(toYuan(amount));
const written = (amount: Told<Fen>): string => money(toYuan(amount));
const count = (number = 0): string => String(number ?? 0);

/** The figures of the payments in a period. */
export const incomeCards = (income: ExpectedIncome = {}): FigureCard[] => [
  { label: $t({ defaultMessage: '收款金额' }), value: fixed(income.total_amount) },
  { label: $t({ defaultMessage: '收款笔数' }), value: count(income.count) },
  { label: $t({ defaultMessage: '退款金额' }), value: fixed(income.total_refund_amount) },
  { label: $t({ defaultMessage: '退款笔数' }), value: count(income.refund_count) },
  { label: $t({ defaultMessage: '预计手续费' }), value: fixed(income.total_fee), isFee: true },
  {
    label: $t({ defaultMessage: '今日预计商家实收' }),
    value: fixed(income.expected_income),
    help: $t({
      defaultMessage: '今日预计商家实收= 今日收款-退款金额-预计手续费；最终到账以通道方到账金额为准',
    }),
  },
];

/** The sums over the days of a period. */
export function tradeCards(total: TradeSumTotal = {}): FigureCard[] {
  const { pay_amount, refund_amount, fee, pay_count, refund_count } = total;
  const traded = less(pay_amount, refund_amount);
  return [
    {
      label: $t({ defaultMessage: '总收入' }),
      value: written(less(traded, fee)),
      help: $t({ defaultMessage: '总收入= 总交易金额-总手续费；最终到账以通道方到账金额为准' }),
    },
    {
      label: $t({ defaultMessage: '总交易金额' }),
      value: written(traded),
      help: $t({ defaultMessage: '总交易金额= 总收款金额-总退款金额' }),
    },
    { label: $t({ defaultMessage: '总手续费' }), value: written(fee), isFee: true },
    {
      label: $t({ defaultMessage: '总交易笔数' }),
      value: String((pay_count ?? 0) + (refund_count ?? 0)),
      help: $t({ defaultMessage: '总交易笔数= 总支付笔数+总退款笔数' }),
    },
    { label: $t({ defaultMessage: '总支付笔数' }), value: count(pay_count) },
    { label: $t({ defaultMessage: '总支付金额' }), value: written(pay_amount) },
    { label: $t({ defaultMessage: '总退款笔数' }), value: count(refund_count) },
    { label: $t({ defaultMessage: '总退款金额' }), value: written(refund_amount) },
  ];
}
