import type {
  CardOperationQuery,
  CardOperationRecord,
} from '#/screens/crm/analysis-member-deposit-consume/cardDepositConsumeService';
import { withYen } from '#/services/numbers/moneyText';
import { difference, round } from '#/services/numbers/round';
import { $t } from '#/services/text/intl';
import { type ReportQuery, userCenterIds } from '#/trade/report/reportService';
import { datetimeutc, wholeDaysToServer } from '#/trade/report/serverTime';

export type CardOperationKind = 'deposit' | 'consume';

export const operationKinds = (): Record<CardOperationKind, string> => ({
  deposit: $t({ defaultMessage: '存款明细' }),
  consume: $t({ defaultMessage: '消费明细' }),
});

export const cardOperationQuery = (
  query: ReportQuery,
  filters: Pick<CardOperationQuery, 'operate_channel'>,
): CardOperationQuery => {
  const [date_time_from, date_time_to] = wholeDaysToServer(query);
  return {
    ...filters,
    date_time_from,
    date_time_to,
    branch_ids: userCenterIds(query.branches),
  };
};

/** Returns the gift of the shop. */
export const giftOf = ({ operate_money, operate_cash }: CardOperationRecord): number =>
  round(difference(operate_money ?? 0, operate_cash ?? 0), 2);

/** Returns 12.5 as "￥12.5", a loss with the sign in front. */
export const currencyText = (money: number | null | undefined): string => withYen(round(money ?? 0, 2), '￥');

/** Returns the till bill that the operation has paid, if there is one. */
export const billOf = (kind: CardOperationKind, { operate_channel, consume_order_no }: CardOperationRecord) =>
  kind === 'consume' && operate_channel !== 'ONLINE' ? consume_order_no : undefined;

type Fact = [label: string, value: string];

export function operationFacts(kind: CardOperationKind, record: CardOperationRecord): Fact[] {
  const text = (value: string | number | null | undefined) => String(value ?? '');
  const phone: Fact = [$t({ defaultMessage: '会员手机号' }), text(record.customer_phone)];
  const card: Fact = [$t({ defaultMessage: '会员卡号' }), text(record.card_printed_num)];
  const shared: Fact[] = [
    [$t({ defaultMessage: '合计' }), text(record.operate_money)],
    [
      $t({ defaultMessage: '渠道' }),
      record.operate_channel === 'ONLINE' ? $t({ defaultMessage: '线上商城' }) : $t({ defaultMessage: '线下门店' }),
    ],
    [$t({ defaultMessage: '门店' }), text(record.branch_name)],
    [$t({ defaultMessage: '操作时间' }), datetimeutc(record.operate_date)],
  ];
  if (kind === 'deposit')
    return [
      [$t({ defaultMessage: '单据类型' }), $t({ defaultMessage: '卡储值' })],
      [$t({ defaultMessage: '卡储值单据号' }), record.operate_fid],
      [$t({ defaultMessage: '本金储值' }), text(record.operate_cash)],
      [$t({ defaultMessage: '赠金储值' }), text(giftOf(record))],
      ...shared,
      [$t({ defaultMessage: '支付方式' }), text(record.deposit_payment_type_name)],
      [$t({ defaultMessage: '支付单号' }), text(record.deposit_channel_no)],
      phone,
      card,
    ];
  return [
    [$t({ defaultMessage: '单据类型' }), $t({ defaultMessage: '卡消费' })],
    [$t({ defaultMessage: '卡消费单据号' }), record.operate_fid],
    [$t({ defaultMessage: '本金扣除' }), text(record.operate_cash)],
    [$t({ defaultMessage: '赠金扣除' }), text(giftOf(record))],
    ...shared,
    [$t({ defaultMessage: '单据号' }), text(record.consume_bill_num)],
    phone,
    card,
  ];
}
