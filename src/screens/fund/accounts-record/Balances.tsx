import { Pressable, StyleSheet, View } from 'react-native';
import { type Load, useLoad } from '#/components/hooks/useLoad';
import { useRequest } from '#/components/hooks/useRequest';
import { Modal } from '#/components/overlay/Modal';
import { Card } from '#/components/page/Card';
import { Text } from '#/components/text/Text';
import { scaleFont } from '#/components/theme/sizeScale';
import { whitespace_xs } from '#/components/theme/themeTokens';
import { findAccount, getReadBalance } from '#/services/fund/fundAccountService';
import type { FlowSummary } from '#/services/fund/fundFlowService';
import { money } from '#/services/fund/money';
import { navigate } from '#/services/navigation/rootNavigation';
import { withYen } from '#/services/numbers/moneyText';
import { numberPrecision } from '#/services/numbers/numberPrecision';
import { fundRight, may } from '#/services/rights/may';
import { $t } from '#/services/text/intl';
import { FLOW_COLORS, InAndOut } from '#/trade/fund/flow/FlowRow';
import type { FlowTotal } from '#/trade/fund/flow/flow';

/** The balance of the account; null if it can't be read. */
type Balance = Load<number | null>;

export const useAvailableBalance = (account: string): Balance =>
  useLoad(
    () =>
      getReadBalance(account).then(
        (balance) => balance?.withdraw_available_amount ?? null,
        () => null,
      ),
    [account],
  );

/** Returns the function that opens the details of an account, for users who may see them. */
function useOpenAccount(account: string): () => void {
  const { run } = useRequest(findAccount, {
    onSuccess: (order) => order && navigate('fund/accounts/order', { order }),
    onError: () => {},
  });
  return () => {
    if (may(fundRight('资金账户'))) void run(account);
    else Modal.alert($t({ defaultMessage: '提示' }), $t({ defaultMessage: '资金账户模块无权限，请联系管理员处理' }));
  };
}

interface CardProps {
  account: string;
  balance: Balance;
  isLarge: boolean;
  /** The income and expense of the history. */
  summary?: FlowSummary;
}

export function BalanceCard({ account, balance: { data }, isLarge, summary }: CardProps) {
  const open = useOpenAccount(account);
  const amount =
    data === undefined ? '' : data === null ? $t({ defaultMessage: '查询余额失败' }) : numberPrecision(data);
  return (
    <Card>
      <Pressable role="button" onPress={open} style={isLarge ? styles.large : styles.line}>
        <Text size="h3" color="grey">
          {$t({ defaultMessage: '可用余额' })}
        </Text>
        <Text size={isLarge ? scaleFont(48) : 'h2'} color="dark" fontWeight="bold">
          {isLarge ? withYen(amount) : amount}
        </Text>
      </Pressable>
      {summary && <InAndOut income={summary.in_amount} expense={summary.out_amount} />}
    </Card>
  );
}

/** Shows the sums of a day, which the channel reports from the next day on. */
export function DayTotals({ account, day, totals }: { account: string; day: string; totals?: readonly FlowTotal[] }) {
  const open = useOpenAccount(account);
  return (
    <Card>
      <Text size="h4" color="grey">
        {day}
      </Text>
      <Pressable role="button" onPress={open}>
        {totals?.map(([name, amount, color]) => (
          <View key={name} style={styles.line}>
            <Text size="h3" color="dark">
              {name}
            </Text>
            <Text size="h3" color={FLOW_COLORS[color]}>
              {money(amount)}
            </Text>
          </View>
        ))}
      </Pressable>
      <Text size="sm" color="light">
        {$t({ defaultMessage: '注:汇总数据仅统计D-1的数据，不包含当日交易数据' })}
      </Text>
    </Card>
  );
}

const styles = StyleSheet.create({
  large: { alignItems: 'center', gap: whitespace_xs },
  line: { flexDirection: 'row', justifyContent: 'space-between', alignItems: 'center', paddingVertical: whitespace_xs },
});
