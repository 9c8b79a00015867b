import { type ReactNode, useState } from 'react';
import { StyleSheet, useWindowDimensions, View } from 'react-native';
import { ListItem } from '#/components/list/ListItem';
import { Popup } from '#/components/overlay/Popup';
import { Text } from '#/components/text/Text';
import { whitespace, whitespace_lg } from '#/components/theme/themeTokens';
import {
  BankStep,
  Choice,
  LinkStep,
  NewFigures,
  PaymentCode,
  Quoted,
  SmsForm,
} from '#/screens/fund/receipts/PaymentSteps';
import { $t } from '#/services/text/intl';
import { appeal, confirmFailure } from '#/trade/payment/appealing';
import { openCardRecharge } from '#/trade/payment/openCardRecharge';
import { choosePayType } from '#/trade/payment/paying';
import { closeDialog, orderOf, type Payment, type PaymentDialog, usePaymentState } from '#/trade/payment/payment';
import { comesFromAccount } from '#/trade/payment/payTypes';

type Kind = PaymentDialog['kind'];
type Of<Name extends Kind> = Extract<PaymentDialog, { kind: Name }>;

interface Content<Name extends Kind> {
  title: string;
  draw: (dialog: Of<Name>, payment: Payment) => ReactNode;
}

/** The dialogs of the payment steps. */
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
              { defaultMessage: '用余额付款时，从资金账户“{account}”扣款。' },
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
    draw: ({ url }, payment) => <LinkStep url={url} onReturn={() => void askResult(payment)} />,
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

/** These dialogs send nothing, so the order needn't be read again after them. */
const CHANGES_NOTHING: Kind[] = ['payTypes', 'newFigures'];

/** Shows the dialog of the current payment step. */
export function PaymentDialogs({ payment }: { payment: Payment }) {
  const { height } = useWindowDimensions();
  const { dialog } = usePaymentState(payment);
  // The sheet keeps its content while it closes.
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

const styles = StyleSheet.create({
  recharge: { padding: whitespace_lg, textAlign: 'center' },
  account: { paddingHorizontal: whitespace_lg, paddingVertical: whitespace },
});
