import { Pressable, StyleSheet, View } from 'react-native';
import { Button } from '#/components/button/Button';
import { Card } from '#/components/page/Card';
import { Text } from '#/components/text/Text';
import { whitespace, whitespace_xs } from '#/components/theme/themeTokens';
import { InfoCard } from '#/documents/InfoCard';
import type { FundReceiptOrder } from '#/services/fund/fundPaymentService';
import { transferTarget } from '#/services/fund/transferTarget';
import { $t } from '#/services/text/intl';
import { giveUpTransfer } from '#/trade/payment/appealing';
import { lastDigits } from '#/trade/payment/payerCard';
import { chooseCard } from '#/trade/payment/paying';
import type { Payment } from '#/trade/payment/payment';
import { mayGiveUp, payStateTag } from '#/trade/payment/paymentOrder';
import { copy } from '#/trade/payment/takeStep';

interface Props {
  payment: Payment;
  order: FundReceiptOrder;
}

/** Shows the last payment if it was a bank transfer. */
export function TransferSection({ payment, order }: Props) {
  const transfer = transferTarget(order.pay_outside_url);
  if (!transfer) return null;
  const { text, color } = payStateTag(order.pay_state);
  const { pay_start_at, pay_log_amount, pay_state } = order;
  const { code, in_acct_flag = code && String(code) } = transfer;
  const showDetails = () =>
    payment.set({
      dialog: code
        ? { kind: 'recharge', target: transfer }
        : { kind: 'transfer', data: transfer, amount: pay_log_amount },
    });
  return (
    <Card style={styles.card}>
      <View style={styles.row}>
        <Text size="h3" color="dark" fontWeight="bold">
          {$t({ defaultMessage: '银行转账付款' })}
        </Text>
        {pay_state !== 'FAILED' && (
          <Text role="button" size="h3" color="primary" onPress={showDetails}>
            {$t({ defaultMessage: '查看详情' })}
          </Text>
        )}
      </View>
      <View style={styles.row}>
        <Text size="h3" color="dark">
          {code ? $t({ defaultMessage: '充值码' }) : $t({ defaultMessage: '入账标识' })}
        </Text>
        <Text size="h3" color="grey">
          {pay_start_at ?? '--'}
        </Text>
      </View>
      <View style={styles.row}>
        <Text size="h3" color="dark" style={styles.long}>
          {in_acct_flag ?? '-'}
        </Text>
        {!!in_acct_flag && (
          <Text role="button" size="h3" color="primary" onPress={() => void copy(in_acct_flag)}>
            {$t({ defaultMessage: '复制' })}
          </Text>
        )}
      </View>
      <View style={styles.row}>
        <Text size="h3" color={color}>
          {text}
        </Text>
        {mayGiveUp(order) && (
          <Button size="xs" type="primary" onPress={() => void payment.run(giveUpTransfer)}>
            {$t({ defaultMessage: '手动失败' })}
          </Button>
        )}
      </View>
    </Card>
  );
}

/** Shows the card of the last payment. After a failure it can be changed. */
export function CardSection({ payment, order }: Props) {
  const { pay_extra: card, transfer_type, pay_state } = order;
  if (!card || Object.keys(card).length === 0 || transfer_type !== 'RECHARGE') return null;
  const facts = (
    <InfoCard
      facts={[
        [$t({ defaultMessage: '银行名称' }), card.bank_name],
        [$t({ defaultMessage: '付款方名称' }), card.certificate_name],
        [$t({ defaultMessage: '付款方银行卡号' }), lastDigits(card.bank_card_no)],
        pay_state === 'FAILED' && [
          '',
          <Text key="" size="h3" color="primary" style={styles.link}>
            {$t({ defaultMessage: '点击修改付款信息' })}
          </Text>,
        ],
      ]}
    />
  );
  if (pay_state !== 'FAILED') return facts;
  return (
    <Pressable role="button" onPress={() => chooseCard(payment, card)}>
      {facts}
    </Pressable>
  );
}

const styles = StyleSheet.create({
  card: { marginBottom: whitespace },
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    gap: whitespace,
    paddingVertical: whitespace_xs,
  },
  long: { flexShrink: 1 },
  link: { textDecorationLine: 'underline' },
});
