import { StyleSheet, View } from 'react-native';
import { Button } from '#/components/button/Button';
import { useLoad } from '#/components/hooks/useLoad';
import { useReturn } from '#/components/hooks/useReturn';
import { Modal } from '#/components/overlay/Modal';
import { tellFailure } from '#/components/overlay/tellFailure';
import { Text } from '#/components/text/Text';
import { bottom_border_color, whitespace, whitespace_lg } from '#/components/theme/themeTokens';
import { twoDecimals } from '#/services/fund/money';
import type { ScreenNavigation } from '#/services/navigation/screenDefinition';
import { useSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { findRechargeAccounts, type RechargeAccount } from '#/trade/fund/account/abcRechargeService';
import { rechargeRefusal } from '#/trade/fund/account/accountRecharge';
import { findOwnUnits } from '#/trade/payment/ownUnits';

/** The accounts of the user's shop that can be recharged. */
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
    <View style={styles.table}>
      <Text size="h3" color="dark" fontWeight="bold" style={styles.branch}>
        {branchName}
      </Text>
      <View style={styles.row}>
        {[
          $t({ defaultMessage: '单位(元)' }),
          $t({ defaultMessage: '余额' }),
          $t({ defaultMessage: '冻结' }),
          $t({ defaultMessage: '操作' }),
        ].map((title, place) => (
          <Text key={title} size="h4" color="grey" style={place ? styles.cell : styles.name}>
            {title}
          </Text>
        ))}
      </View>
      {accounts.data?.map((account) => (
        <View key={account.id} style={[styles.row, styles.line]}>
          {[account.name, twoDecimals(account.amount), twoDecimals(account.frozen_amount)].map((text, place) => (
            <Text key={place} size="h4" color="dark" fontWeight="bold" style={place ? styles.cell : styles.name}>
              {text}
            </Text>
          ))}
          <View style={styles.button}>
            <Button size="xs" type="primary" onPress={() => recharge(account)}>
              {$t({ defaultMessage: '充值' })}
            </Button>
          </View>
        </View>
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  table: { backgroundColor: '#fff', paddingHorizontal: whitespace_lg, marginBottom: whitespace },
  branch: { paddingTop: whitespace },
  row: { flexDirection: 'row', alignItems: 'center', paddingVertical: whitespace },
  line: { borderTopWidth: StyleSheet.hairlineWidth, borderTopColor: bottom_border_color },
  name: { flex: 2 },
  button: { flex: 1, alignItems: 'center' },
  cell: { flex: 1, textAlign: 'center' },
});
