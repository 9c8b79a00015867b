import { ScrollView, StyleSheet, View } from 'react-native';
import { ConfirmFooter } from '#/components/button/ConfirmFooter';
import { useEdited } from '#/components/form/useEdited';
import { useLoad } from '#/components/hooks/useLoad';
import { useRequest } from '#/components/hooks/useRequest';
import { Form } from '#/components/input/Form';
import { InputItem } from '#/components/input/InputItem';
import { List } from '#/components/list/List';
import { Modal } from '#/components/overlay/Modal';
import { Toast } from '#/components/overlay/Toast';
import { DashedBorder } from '#/components/page/DashedBorder';
import { Loaded } from '#/components/page/Loaded';
import { PickerItem } from '#/components/picker/PickerItem';
import { Text } from '#/components/text/Text';
import { whitespace, whitespace_lg } from '#/components/theme/themeTokens';
import { processError } from '#/services/diagnostics/crashReport';
import type { PayerCardRecord } from '#/services/fund/fundPaymentService';
import { messageOf } from '#/services/http/reply';
import { closeScreen } from '#/services/navigation/closeScreen';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { openCardRecharge } from '#/trade/payment/openCardRecharge';
import {
  BANKS,
  cardFault,
  cardOf,
  noCard,
  type PayerBankCard,
  recallPayerCard,
  rememberPayerCard,
} from '#/trade/payment/payerCard';

export interface Params {
  /** The card of an earlier attempt, which can be changed. */
  bankInfo?: PayerCardRecord;
  /** The paying fund account. */
  dst_account_id?: string;
  submitBankInfo: (card: PayerBankCard) => void;
}

function PayerCard(props: ScreenProps<Params>) {
  const { bankInfo } = props.route.params;
  const known = useLoad(async () => (bankInfo ? cardOf(bankInfo) : ((await recallPayerCard()) ?? noCard)), [bankInfo]);
  return <Loaded from={known}>{(card) => <CardForm {...props} known={card} />}</Loaded>;
}

function CardForm({ navigation, route, known }: ScreenProps<Params> & { known: PayerBankCard }) {
  const { dst_account_id, submitBankInfo } = route.params;
  const [card, setCard, letGo] = useEdited(known);
  const change = (part: Partial<PayerBankCard>) => setCard((before) => ({ ...before, ...part }));
  const { run: recharge } = useRequest(openCardRecharge, {
    onError: (error) => void Toast.info(messageOf(error), 1.5),
  });
  const { run: confirm } = useRequest(async () => {
    const typed = { ...card, pay_bankcard_no: card.pay_bankcard_no.replace(/\s/g, '') };
    const fault = cardFault(typed);
    if (fault) return Modal.error(fault);
    // The payment continues even if the phone can't store the card.
    await rememberPayerCard(typed).catch((error) => processError(error, '付款银行卡保存异常'));
    letGo();
    closeScreen(navigation, route);
    submitBankInfo(typed);
  });

  return (
    <Form>
      <ScrollView keyboardShouldPersistTaps="handled">
        <Text size="h4" color="error" style={styles.notice}>
          {$t({ defaultMessage: '1.仅支持以下可选银行转账. 2.输入银行卡号后只能用该卡充值转账.' })}
        </Text>
        <DashedBorder />
        <List>
          <PickerItem
            required
            title={$t({ defaultMessage: '银行名称' })}
            data={BANKS.map((name) => ({ label: name, value: name }))}
            value={card.bank_name}
            onChange={(bank_name) => change({ bank_name })}
          />
          <InputItem
            required
            selectTextOnFocus
            title={$t({ defaultMessage: '付款方名称' })}
            placeholder={$t({ defaultMessage: '填写付款方名称' })}
            value={card.pay_name}
            onChangeText={(pay_name) => change({ pay_name })}
          />
          <InputItem
            required
            selectTextOnFocus
            title={$t({ defaultMessage: '付款方银行卡号' })}
            placeholder={$t({ defaultMessage: '填写付款方银行卡号' })}
            keyboardType="number-pad"
            maxLength={50}
            value={card.pay_bankcard_no}
            onChangeText={(pay_bankcard_no) => change({ pay_bankcard_no })}
          />
        </List>
        {!!dst_account_id && (
          <View style={styles.recharge}>
            <Text size="h4" color="error" style={styles.news}>
              {$t({ defaultMessage: '好消息：汇付目前已经支持绑卡充值' })}
            </Text>
            <Text role="button" size="h4" color="primary" onPress={() => void recharge(dst_account_id)}>
              {$t({ defaultMessage: '前往绑卡充值' })}
            </Text>
          </View>
        )}
      </ScrollView>
      <ConfirmFooter onPress={() => void confirm()} />
    </Form>
  );
}

const styles = StyleSheet.create({
  notice: { paddingHorizontal: whitespace_lg, paddingVertical: whitespace, backgroundColor: '#fff' },
  recharge: {
    flexDirection: 'row',
    justifyContent: 'space-between',
    gap: whitespace,
    paddingHorizontal: whitespace_lg,
    paddingVertical: whitespace,
  },
  news: { flexShrink: 1 },
});

export const StackScreen = defineScreen({
  name: 'fund/receipts/select-bank',
  component: PayerCard,
  options: { title: $t({ defaultMessage: '付款银行卡信息' }) },
});
