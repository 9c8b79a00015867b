import { useEffect, useState } from 'react';
import { StyleSheet, useWindowDimensions, View } from 'react-native';
import { Button } from '#/components/button/Button';
import { SMSCode } from '#/components/button/SMSCode';
import { InputItem } from '#/components/input/InputItem';
import { QrCode } from '#/components/media/QrCode';
import { confirm } from '#/components/overlay/ask';
import { Text } from '#/components/text/Text';
import { scaleSize } from '#/components/theme/sizeScale';
import { whitespace, whitespace_lg } from '#/components/theme/themeTokens';
import { sendSms } from '#/services/fund/fundPaymentService';
import { moneyText, yuanText } from '#/services/numbers/moneyText';
import { hasFeature } from '#/services/session/features';
import { $t } from '#/services/text/intl';
import { quickAppeal } from '#/trade/payment/appealing';
import { BankPage } from '#/trade/payment/BankPage';
import { confirmCode, pay, watchResult } from '#/trade/payment/paying';
import { closeDialog, orderOf, type Payment, say, usePaymentState } from '#/trade/payment/payment';
import { amountDue, availableOf, isPaidOutside } from '#/trade/payment/paymentOrder';
import { copy, openPaymentLink } from '#/trade/payment/takeStep';

/** Asks whether the payment on the bank's page is complete, and continues. */
async function leaveBank(payment: Payment): Promise<void> {
  if (!(await confirm($t({ defaultMessage: '请确认是否支付完成?' })))) return;
  payment.set({ dialog: undefined });
  const isQuick = hasFeature('quickAppeal');
  await (isQuick ? quickAppeal(payment) : closeDialog(payment));
}

export function BankStep({ payment, html }: { payment: Payment; html: string }) {
  const { height } = useWindowDimensions();
  return (
    <>
      <BankPage html={html} height={height * 0.6} />
      <View style={styles.block}>
        <Button type="primary" onPress={() => void payment.run(leaveBank)}>
          {$t({ defaultMessage: '已完成付款' })}
        </Button>
      </View>
    </>
  );
}

interface CodeProps {
  payment: Payment;
  text: string;
  app?: 'wechat';
}

export function PaymentCode({ payment, text, app }: CodeProps) {
  useEffect(() => watchResult(payment), [payment]);
  return (
    <View style={styles.centred}>
      <Amount payment={payment} />
      <QrCode text={text} size={scaleSize(420)} aria-label={$t({ defaultMessage: '付款码' })} />
      <Text size="h3" color="dark">
        {app === 'wechat'
          ? $t({ defaultMessage: '请用微信扫码支付' })
          : $t({ defaultMessage: '请用支付宝，微信或云闪付扫码支付' })}
      </Text>
      <Text size="h4" color="grey">
        {$t({ defaultMessage: '付款成功后会自动显示结果' })}
      </Text>
    </View>
  );
}

const Amount = ({ payment, amount }: { payment: Payment; amount?: number }) => (
  <Text size="h1" color="error" fontWeight="bold">
    {yuanText(amount ?? amountDue({ ...payment.get(), order: orderOf(payment) }))}
  </Text>
);

interface QuotedProps {
  payment: Payment;
  amount?: number;
  label: string;
  text?: string;
  hint: string;
}

/** Shows a text that the payer has to quote on a transfer. */
export const Quoted = ({ payment, amount, label, text, hint }: QuotedProps) => (
  <View style={styles.centred}>
    <Amount payment={payment} amount={amount} />
    <Text size="h3" color="grey">
      {label}
    </Text>
    <Text size="h1" color="dark" fontWeight="bold" selectable>
      {text ?? '-'}
    </Text>
    {!!text && (
      <Button size="xs" type="primary" onPress={() => void copy(text)}>
        {$t({ defaultMessage: '复制' })}
      </Button>
    )}
    <Text size="h4" color="grey">
      {$t({ defaultMessage: '收款账户：' })}
      {orderOf(payment).src_account_name ?? '-'}
    </Text>
    <Text size="h4" color="grey" style={styles.text}>
      {hint}
    </Text>
  </View>
);

/** Opens the page on which the payment is completed. */
export const LinkStep = ({ url, onReturn }: { url: string; onReturn: () => void }) => (
  <View style={styles.block}>
    <Text size="h3" color="dark">
      {$t({ defaultMessage: '请在打开的页面中付款，付款后回到这里查询结果' })}
    </Text>
    <Button type="primary" onPress={() => void openPaymentLink(url).catch(say)}>
      {$t({ defaultMessage: '打开付款页面' })}
    </Button>
    <Button type="ghost" onPress={onReturn}>
      {$t({ defaultMessage: '查询结果' })}
    </Button>
  </View>
);

export const Choice = ({ text, action, onPress }: { text: string; action: string; onPress: () => void }) => (
  <View style={styles.block}>
    <Text size="h3" color="dark">
      {text}
    </Text>
    <Button type="primary" onPress={onPress}>
      {action}
    </Button>
  </View>
);

export function NewFigures({ payment }: { payment: Payment }) {
  const figures = usePaymentState(payment);
  const order = orderOf(payment);
  const values = {
    total: moneyText(order.total_amount),
    available: moneyText(availableOf(figures.balance)),
    cash: moneyText(amountDue({ ...figures, order })),
  };
  return (
    <Choice
      text={
        isPaidOutside(order)
          ? $t({ defaultMessage: '单据金额{total}元，本次需支付{cash}元，请确认是否付款？' }, values)
          : $t(
              {
                defaultMessage: '单据金额{total}元，记账户可用余额{available}元，本次需支付{cash}元，请确认是否付款？',
              },
              values,
            )
      }
      action={$t({ defaultMessage: '继续付款' })}
      onPress={() => void payment.run(pay)}
    />
  );
}

/** Asks for the code that the payer has received by short message. */
export function SmsForm({ payment }: { payment: Payment }) {
  const [code, setCode] = useState('');
  // A payment that was started earlier is continued without a new code.
  const [timing, setTiming] = useState(!orderOf(payment).pay_start_at);
  const sendAgain = async () => {
    await sendSms({ order_id: payment.id, order_type: '收款单' });
    setTiming(true);
  };
  return (
    <>
      <InputItem
        autoFocus
        title={$t({ defaultMessage: '验证码' })}
        placeholder={$t({ defaultMessage: '输入短信验证码' })}
        keyboardType="number-pad"
        maxLength={10}
        value={code}
        onChangeText={setCode}
        extra={
          <SMSCode timing={timing} onTimingEnd={() => setTiming(false)} onClick={() => void payment.run(sendAgain)} />
        }
      />
      <View style={styles.block}>
        <Button type="primary" onPress={() => void payment.run(() => confirmCode(payment, code.trim()))}>
          {$t({ defaultMessage: '确定' })}
        </Button>
      </View>
    </>
  );
}

const styles = StyleSheet.create({
  block: { gap: whitespace_lg, padding: whitespace_lg },
  centred: { alignItems: 'center', gap: whitespace, padding: whitespace_lg },
  text: { textAlign: 'center' },
});
