import { StyleSheet, View } from 'react-native';
import { Button } from '#/components/button/Button';
import { useLoad } from '#/components/hooks/useLoad';
import { useReturn } from '#/components/hooks/useReturn';
import { Modal } from '#/components/overlay/Modal';
import { tellFailure } from '#/components/overlay/tellFailure';
import { Text } from '#/components/text/Text';
import { whitespace, whitespace_lg } from '#/components/theme/themeTokens';
import { twoDecimals } from '#/services/fund/money';
import type { ScreenNavigation } from '#/services/navigation/screenDefinition';
import { useSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { findRechargeAccounts, type RechargeAccount } from '#/trade/fund/account/abcRechargeService';
import { rechargeRefusal } from '#/trade/fund/account/accountRecharge';
import { BalanceRow, BalanceTable } from '#/trade/fund/BalanceTable';
import { findOwnUnits } from '#/trade/payment/ownUnits';

/** Returns the accounts of the user's shop that can be recharged. */
async function findOwnAccounts(): Promise<RechargeAccount[]> {
  const [unit] = await findOwnUnits();
  return findRechargeAccounts({ dst_unit_id: unit?.id ?? '' });
}

export function AccountTable({ navigation }: { navigation: ScreenNavigation }) {
  const branchName = useSession(({ user }) => user.branchName);
  const accounts = useLoad(findOwnAccounts, [], { onError: tellFailure });
  useReturn(navigation, accounts.reload);
  const recharge = (account: RechargeAccount) => {
    const refusal = rechargeRefusal();
    if (refusal) Modal.alert($t({ defaultMessage: '提示' }), refusal);
    else navigation.navigate('fund/fund-accounts-recharge/recharge', { account });
  };
  return (
    <View>
      <Text size="h3" color="dark" fontWeight="bold" style={styles.branch}>
        {branchName}
      </Text>
      <BalanceTable last={$t({ defaultMessage: '操作' })}>
        {accounts.data?.map((account) => (
          <BalanceRow
            key={account.id}
            name={account.name}
            amount={twoDecimals(account.amount)}
            frozen={twoDecimals(account.frozen_amount)}
          >
            <View style={styles.button}>
              <Button size="xs" type="primary" onPress={() => recharge(account)}>
                {$t({ defaultMessage: '充值' })}
              </Button>
            </View>
          </BalanceRow>
        ))}
      </BalanceTable>
    </View>
  );
}

const styles = StyleSheet.create({
  branch: { backgroundColor: '#fff', paddingHorizontal: whitespace_lg, paddingTop: whitespace },
  button: { flex: 1, flexDirection: 'row' },
});
