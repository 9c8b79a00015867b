import { useRequest } from '#/components/hooks/useRequest';
import { Page } from '#/components/page/Page';
import { DocumentList, type DocumentQuery } from '#/documents/DocumentList';
import { DocumentRow } from '#/documents/DocumentRow';
import { UnitBalances } from '#/screens/fund/accounts/UnitBalances';
import { type FundAccount, getFundAccounts } from '#/services/fund/fundAccountService';
import { getRuleConfig } from '#/services/fund/fundPaymentService';
import { where } from '#/services/fund/fundQuery';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { moneyText } from '#/services/numbers/moneyText';
import { HEAD_OFFICE, WHOLESALE_USER } from '#/services/platform/appConstants';
import { useSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';

/** Whether the text is an account number: "F" and 11 characters. Other texts are searched in names. */
const isNumber = (text: string): boolean => /^F.{11}$/.test(text);

const findAccounts = ({ page, limit, keywords }: DocumentQuery): Promise<FundAccount[]> =>
  getFundAccounts({
    page,
    size: limit,
    query_dtos: [isNumber(keywords) ? where('id', 'EQUAL', keywords) : where('name', 'LIKE', keywords)],
  });

/** Shows the fund accounts of the user. Shops and clients also see the balances of their unit. */
function FundAccounts({ navigation }: ScreenProps) {
  const hasUnit = useSession(({ user }) => user.branchNum !== HEAD_OFFICE || user.userType === WHOLESALE_USER);
  const { run: open } = useRequest(async (order: FundAccount) => ({ order, rules: await getRuleConfig() }), {
    onSuccess: ({ order, rules }) =>
      navigation.navigate('fund/accounts/order', { order, enable_tamblo_pay: rules?.enable_tamblo_pay ?? false }),
  });
  return (
    <Page>
      {hasUnit && <UnitBalances />}
      <DocumentList<FundAccount>
        navigation={navigation}
        search={{ placeholder: $t({ defaultMessage: '输入资金账户名称、编号查询' }), delay: 800 }}
        limit={100}
        fetch={findAccounts}
        keyExtractor={({ id }) => id}
        renderItem={(account) => (
          <DocumentRow
            number={account.id}
            state={
              account.enable
                ? { type: 'process', text: $t({ defaultMessage: '启用', description: 'state' }) }
                : { type: 'warning', text: $t({ defaultMessage: '未启用' }) }
            }
            facts={[
              [$t({ defaultMessage: '账户名称：' }), account.name],
              [$t({ defaultMessage: '所属组织：' }), account.group?.name],
              [$t({ defaultMessage: '余额：' }), account.total_amount ? moneyText(account.total_amount) : '-'],
            ]}
            onPress={() => void open(account)}
          />
        )}
      />
    </Page>
  );
}

export const StackScreen = defineScreen({
  name: 'fund/accounts/orders',
  component: FundAccounts,
  options: { title: $t({ defaultMessage: '资金账户' }) },
});
