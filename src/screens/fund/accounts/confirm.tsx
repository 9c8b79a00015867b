import { ScrollView } from 'react-native';
import { ConfirmFooter } from '#/components/button/ConfirmFooter';
import { FormFields } from '#/components/form/FormFields';
import { Page } from '#/components/page/Page';
import { draftOf, useDocumentState } from '#/documents/documentStore';
import { InfoCard } from '#/documents/InfoCard';
import { useDocumentSubmit } from '#/documents/useDocumentSubmit';
import type { FundAccount } from '#/services/fund/fundAccountService';
import { twoDecimals, yuanOrZero } from '#/services/fund/money';
import { isUnanswered } from '#/services/http/reply';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { difference } from '#/services/numbers/round';
import { $t } from '#/services/text/intl';
import { AccountRequest } from '#/trade/fund/account/AccountRequest';
import { beginWithdrawal, mostAtOnce, renewBalance, withdrawalKind } from '#/trade/fund/account/withdrawal';
import { isUnsure, withdrawalSlice } from '#/trade/fund/requestDrafts';

export interface Params {
  order: FundAccount;
  /** The last known balance. */
  balance: { withdraw_available_amount?: number };
}

/** Requests a withdrawal from a fund account. */
function Withdraw({ navigation, route }: ScreenProps<Params>) {
  const { order, balance } = route.params;
  const document = draftOf(withdrawalSlice);
  const isOpen = useDocumentState(document, isUnsure);
  const submit = useDocumentSubmit(
    withdrawalKind,
    document,
    ({ doc: { record }, clear }) => {
      navigation.replace('fund/accounts/result', {
        type: 'success',
        title: $t({ defaultMessage: '操作成功' }),
        message: `${record.account.name} ¥${twoDecimals(record.money)}`,
      });
      clear();
    },
    (error) => {
      if (!isUnanswered(error)) void renewBalance();
      return false;
    },
  );
  return (
    <AccountRequest
      slice={withdrawalSlice}
      account={order}
      begin={() => beginWithdrawal(order, balance?.withdraw_available_amount ?? 0)}
      unanswered={(name) => $t({ defaultMessage: '账户{name}上次提现未收到回复，请先确认结果' }, { name })}
      moneyOf={({ money }) => money}
    >
      {(record, change) => (
        <Page>
          <ScrollView keyboardShouldPersistTaps="handled">
            <InfoCard
              title={$t({ defaultMessage: '详情' })}
              facts={[
                [$t({ defaultMessage: '账户编号' }), record.account.id],
                [$t({ defaultMessage: '账户名称' }), record.account.name],
                [$t({ defaultMessage: '所属组织' }), record.account.group?.name],
              ]}
            />
            <InfoCard
              facts={[
                [$t({ defaultMessage: '可用提现余额' }), yuanOrZero(record.available)],
                [$t({ defaultMessage: '提现后余额' }), yuanOrZero(difference(record.available, record.money))],
              ]}
            />
            <FormFields
              draft={record}
              onChange={change}
              groups={[
                {
                  rows: [
                    {
                      type: 'number',
                      title: $t({ defaultMessage: '提现金额(¥)' }),
                      field: 'money',
                      precision: 2,
                      help: mostAtOnce(),
                    },
                    {
                      type: 'text',
                      title: $t({ defaultMessage: '备注' }),
                      field: 'remark',
                      placeholder: $t({ defaultMessage: '请输入备注' }),
                      maxLength: 256,
                    },
                  ],
                },
              ]}
            />
          </ScrollView>
          <ConfirmFooter onPress={() => void submit({ audit: false })}>
            {isOpen ? $t({ defaultMessage: '查询结果' }) : $t({ defaultMessage: '确认提现' })}
          </ConfirmFooter>
        </Page>
      )}
    </AccountRequest>
  );
}

export const StackScreen = defineScreen({
  name: 'fund/accounts/confirm',
  component: Withdraw,
  options: { title: $t({ defaultMessage: '资金账户' }) },
});
