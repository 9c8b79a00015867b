import { ScrollView } from 'react-native';
import { ConfirmFooter } from '#/components/button/ConfirmFooter';
import { FormFields } from '#/components/form/FormFields';
import { Form } from '#/components/input/Form';
import { during } from '#/components/overlay/during';
import { tellFailure } from '#/components/overlay/tellFailure';
import { draftOf } from '#/documents/documentStore';
import { InfoCard } from '#/documents/InfoCard';
import { useDocumentSubmit } from '#/documents/useDocumentSubmit';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { useSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { AccountRequest } from '#/trade/fund/account/AccountRequest';
import type { RechargeAccount } from '#/trade/fund/account/abcRechargeService';
import {
  accountRechargeKind,
  beginAccountRecharge,
  findRecharges,
  openPaymentPage,
} from '#/trade/fund/account/accountRecharge';
import { accountRechargeSlice } from '#/trade/fund/requestDrafts';

export interface Params {
  account: RechargeAccount;
}

/** Makes a recharge, which is paid on the bank's page. */
function NewRechargeOrder({ navigation, route }: ScreenProps<Params>) {
  const { account: chosen } = route.params;
  const branchName = useSession(({ user }) => user.branchName);
  /** Shows the new recharge, or closes the form if the fund server doesn't list it yet. */
  const show = async (id: string, clear: () => void, payment_url?: string) => {
    const [order] = await during($t({ defaultMessage: '请稍等' }), findRecharges({ id }));
    if (order) navigation.replace('fund/fund-accounts-recharge/order', { order });
    else navigation.goBack();
    clear();
    await openPaymentPage(payment_url);
  };
  const document = draftOf(accountRechargeSlice);
  const submit = useDocumentSubmit(accountRechargeKind, document, ({ number, reply, clear }) => {
    void show(number, clear, reply?.payment_url).catch(tellFailure);
  });
  return (
    <AccountRequest
      slice={accountRechargeSlice}
      account={chosen}
      begin={() => beginAccountRecharge(chosen)}
      unanswered={(name) => $t({ defaultMessage: '账户{name}上次充值未收到回复，请先确认结果' }, { name })}
      moneyOf={({ total_amount }) => total_amount}
    >
      {(record, change) => (
        <Form>
          <ScrollView keyboardShouldPersistTaps="handled">
            <InfoCard
              facts={[
                [$t({ defaultMessage: '门店名称' }), branchName],
                [$t({ defaultMessage: '充值账户' }), record.account.name || '--'],
                [$t({ defaultMessage: '收款账户' }), record.account.bank_account || '--'],
                [$t({ defaultMessage: '收款户名' }), record.account.bank_account_name || '--'],
              ]}
            />
            <FormFields
              draft={record}
              onChange={change}
              groups={[
                {
                  rows: [
                    { type: 'number', title: $t({ defaultMessage: '充值金额' }), field: 'total_amount', precision: 2 },
                    {
                      type: 'text',
                      title: $t({ defaultMessage: '备注' }),
                      field: 'desc',
                      placeholder: $t({ defaultMessage: '填写备注' }),
                      maxLength: 100,
                    },
                  ],
                },
              ]}
            />
          </ScrollView>
          <ConfirmFooter onPress={() => void submit({ audit: false })}>{$t({ defaultMessage: '提交' })}</ConfirmFooter>
        </Form>
      )}
    </AccountRequest>
  );
}

export const StackScreen = defineScreen({
  name: 'fund/fund-accounts-recharge/recharge',
  component: NewRechargeOrder,
  options: { title: $t({ defaultMessage: '充值单' }) },
});
