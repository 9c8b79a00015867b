import { type ReactNode, useEffect, useState } from 'react';
import { StyleSheet, useWindowDimensions, View } from 'react-native';
import { Button } from '#/components/button/Button';
import { SMSCode } from '#/components/button/SMSCode';
import { InputItem } from '#/components/input/InputItem';
import { ListItem } from '#/components/list/ListItem';
import { QrCode } from '#/components/media/QrCode';
import { confirm } from '#/components/overlay/ask';
import { Popup } from '#/components/overlay/Popup';
import { Text } from '#/components/text/Text';
import { scaleSize } from '#/components/theme/sizeScale';
import { whitespace, whitespace_lg } from '#/components/theme/themeTokens';
import { sendSms } from '#/services/fund/fundPaymentService';
import { moneyText } from '#/services/numbers/moneyText';
import { quickAppealBookCodes } from '#/services/platform/bookLists';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { appeal, confirmFailure, quickAppeal } from '#/trade/payment/appealing';
import { BankPage } from '#/trade/payment/BankPage';
import { openCardRecharge } from '#/trade/payment/openCardRecharge';
import { choosePayType, confirmCode, pay, watchResult } from '#/trade/payment/paying';
import { closeDialog, orderOf, type Payment, type PaymentDialog, say, usePaymentState } from '#/trade/payment/payment';
import { amountDue, availableOf } from '#/trade/payment/paymentOrder';
import { comesFromAccount } from '#/trade/payment/payTypes';
import { copy, openPaymentLink } from '#/trade/payment/takeStep';

type Kind = PaymentDialog['kind'];
type Of<Name extends Kind> = Extract<PaymentDialog, { kind: Name }>;

interface Content<Name extends Kind> {
  title: string;
  draw: (dialog: Of<Name>, payment: Payment) => ReactNode;
}

/** What each step asks of the payer. */
const contents = (): { [Name in Kind]: Content<Name> } => ({
  code: {
    title: $t({ defaultMessage: '扫码付款' }),
    draw: (dialog, payment) => <PaymentCode payment={payment} {...dialog} />,
  },
  recharge: {
    title: $t({ defaultMessage: '充值转账' }),
    draw: ({ target }, payment) => (
      <Quoted
        payment={payment}
        label={$t({ defaultMessage: '充值码' })}
        text={target.code ? String(target.code) : undefined}
        hint={$t({ defaultMessage: '请用网上银行支付，转账时填写充值码' })}
      />
    ),
  },
  transfer: {
    title: $t({ defaultMessage: '银行转账付款' }),
    draw: ({ data, amount }, payment) => (
      <Quoted
        payment={payment}
        amount={amount}
        label={$t({ defaultMessage: '入账标识' })}
        text={data.in_acct_flag}
        hint={$t({ defaultMessage: '请在银行转账时填写入账标识，到账后自动付款' })}
      />
    ),
  },
  underWay: {
    title: $t({ defaultMessage: '转账处理中' }),
    draw: ({ isUnheard }, payment) => (
      <>
        <Choice
          text={$t({ defaultMessage: '转账仍在进行中，银行还没有返回结果。请稍后再查询，不要重复付款。' })}
          action={$t({ defaultMessage: '查询结果' })}
          onPress={() => void askResult(payment)}
        />
        {isUnheard && (
          <Choice
            text={$t({ defaultMessage: '银行没有这笔付款。如果账户的钱没有扣除，可以确认支付失败，然后重新付款。' })}
            action={$t({ defaultMessage: '确认支付失败' })}
            onPress={() => confirmFailure(payment)}
          />
        )}
      </>
    ),
  },
  sms: {
    title: $t({ defaultMessage: '短信验证' }),
    draw: (_, payment) => <SmsForm payment={payment} />,
  },
  bankPage: {
    title: $t({ defaultMessage: '银行付款' }),
    draw: ({ html }, payment) => <BankStep payment={payment} html={html} />,
  },
  payTypes: {
    title: $t({ defaultMessage: '选择付款方式' }),
    draw: ({ options }, payment) => (
      <>
        {options.some(({ value }) => comesFromAccount(value)) && (
          <Text size="h4" color="grey" style={styles.account}>
            {$t(
              { defaultMessage: '用余额付款时，从资金账户“{account}”扣款。记账户余额已经抵扣。' },
              { account: orderOf(payment).dst_account_name ?? '--' },
            )}
          </Text>
        )}
        {options.map(({ label, value }) => (
          <ListItem
            key={value}
            title={label}
            arrow
            onPress={() => void payment.run(() => choosePayType(payment, value))}
          />
        ))}
        <Text role="button" size="h3" color="primary" onPress={() => recharge(payment)} style={styles.recharge}>
          {$t({ defaultMessage: '余额不足？前往充值' })}
        </Text>
      </>
    ),
  },
  link: {
    title: $t({ defaultMessage: '打开付款页面' }),
    draw: ({ url }, payment) => (
      <View style={styles.block}>
        <Text size="h3" color="dark">
          {$t({ defaultMessage: '请在打开的页面中付款，付款后回到这里查询结果' })}
        </Text>
        <Button type="primary" onPress={() => void openPaymentLink(url).catch(say)}>
          {$t({ defaultMessage: '打开付款页面' })}
        </Button>
        <Button type="ghost" onPress={() => void askResult(payment)}>
          {$t({ defaultMessage: '查询结果' })}
        </Button>
      </View>
    ),
  },
  newFigures: {
    title: $t({ defaultMessage: '请核对付款金额' }),
    draw: (_, payment) => <NewFigures payment={payment} />,
  },
  appealFailed: {
    title: $t({ defaultMessage: '申诉失败' }),
    draw: (_, payment) => (
      <Choice
        text={$t({
          defaultMessage: '没有查到这笔付款。请先核对账户：如果钱没有扣除，可以确认支付失败，然后重新付款。',
        })}
        action={$t({ defaultMessage: '确认支付失败' })}
        onPress={() => confirmFailure(payment)}
      />
    ),
  },
});

function askResult(payment: Payment): Promise<void> {
  payment.set({ dialog: undefined });
  return payment.run(appeal);
}

function recharge(payment: Payment): void {
  payment.set({ dialog: undefined });
  void payment.run(() => openCardRecharge(orderOf(payment).dst_account_id!));
}

/** After these nothing has happened yet, so the order is as it was. */
const CHANGES_NOTHING: Kind[] = ['payTypes', 'newFigures'];

/** The step that a payment has come to, over its screen. */
export function PaymentDialogs({ payment }: { payment: Payment }) {
  const { height } = useWindowDimensions();
  const { dialog } = usePaymentState(payment);
  // The sheet keeps its content while it sinks.
  const [last, setLast] = useState(dialog);
  if (dialog && dialog !== last) setLast(dialog);
  const shown = dialog ?? last;
  if (!shown) return null;

  const close = () => {
    if (CHANGES_NOTHING.includes(shown.kind)) payment.set({ dialog: undefined });
    else void payment.run(closeDialog);
  };
  const { title, draw } = contents()[shown.kind] as Content<Kind>;
  return (
    <Popup visible={!!dialog} title={title} closeIcon maskClosable={false} height={0.75} onClose={close}>
      <View style={{ minHeight: height * 0.25 }}>{draw(shown as never, payment)}</View>
    </Popup>
  );
}

/** The payer says that the bank's page has done its work. */
async function leaveBank(payment: Payment): Promise<void> {
  if (!(await confirm($t({ defaultMessage: '请确认是否支付完成?' })))) return;
  payment.set({ dialog: undefined });
  const isQuick = quickAppealBookCodes.includes(String(getSession().user.bookCode));
  await (isQuick ? quickAppeal(payment) : closeDialog(payment));
}

function BankStep({ payment, html }: { payment: Payment; html: string }) {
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

function PaymentCode({ payment, text, app }: Of<'code'> & { payment: Payment }) {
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
    ¥{moneyText(amount ?? amountDue({ ...payment.get(), order: orderOf(payment) }))}
  </Text>
);

interface QuotedProps {
  payment: Payment;
  amount?: number;
  label: string;
  text?: string;
  hint: string;
}

/** Something that the payer writes on a transfer. */
const Quoted = ({ payment, amount, label, text, hint }: QuotedProps) => (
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

const Choice = ({ text, action, onPress }: { text: string; action: string; onPress: () => void }) => (
  <View style={styles.block}>
    <Text size="h3" color="dark">
      {text}
    </Text>
    <Button type="primary" onPress={onPress}>
      {action}
    </Button>
  </View>
);

function NewFigures({ payment }: { payment: Payment }) {
  const figures = usePaymentState(payment);
  const order = orderOf(payment);
  const { total_amount, amount_lock } = order;
  const values = {
    total: moneyText(total_amount),
    available: moneyText(availableOf(figures.balance)),
    cash: moneyText(amountDue({ ...figures, order })),
  };
  return (
    <Choice
      text={
        amount_lock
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

/** The payer confirms with the code that the payment has sent to them. */
function SmsForm({ payment }: { payment: Payment }) {
  const [code, setCode] = useState('');
  const [timing, setTiming] = useState(true);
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
  recharge: { padding: whitespace_lg, textAlign: 'center' },
  account: { paddingHorizontal: whitespace_lg, paddingVertical: whitespace },
});
