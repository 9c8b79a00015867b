import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { Touchable } from '#/components/button/Touchable';
import { useLoad } from '#/components/hooks/useLoad';
import { tellFailure } from '#/components/overlay/tellFailure';
import { Text } from '#/components/text/Text';
import { bottom_border_color, whitespace, whitespace_lg } from '#/components/theme/themeTokens';
import type { FundSettlementUnit } from '#/services/fund/fundAccountService';
import { navigate } from '#/services/navigation/rootNavigation';
import { $t } from '#/services/text/intl';
import { UnitBar } from '#/trade/fund/UnitBar';
import { findBalances, unknownBalances } from '#/trade/fund/unitBalances';
import { findBalanceUnit } from '#/trade/payment/ownUnits';

/** What the user's unit holds, by business type. Some companies keep balances unit by unit, and let the user choose. */
export function UnitBalances() {
  const own = useLoad(findBalanceUnit, [], { onError: tellFailure });
  const [chosen, setChosen] = useState<FundSettlementUnit>();
  const unit = chosen ?? own.data;
  const isSettled = !own.isLoading;
  const balances = useLoad(async () => (isSettled ? findBalances(unit, tellFailure) : undefined), [unit, isSettled], {
    onError: tellFailure,
  });
  const rows = balances.data ?? unknownBalances(balances.error ? '--' : '0');
  return (
    <View>
      {unit && <UnitBar unit={unit} onChange={setChosen} />}
      <View style={styles.table}>
        <View style={styles.row}>
          {[
            $t({ defaultMessage: '单位(元)' }),
            $t({ defaultMessage: '余额' }),
            $t({ defaultMessage: '冻结' }),
            $t({ defaultMessage: '可用' }),
          ].map((title) => (
            <Text key={title} size="h4" color="grey" style={styles.cell}>
              {title}
            </Text>
          ))}
        </View>
        {rows.map(({ title, type, amount, frozen_amount, use_amount }) => (
          <Touchable
            key={type}
            onPress={() => navigate('fund/contact/list', { type })}
            style={[styles.row, styles.line]}
          >
            <Text size="h4" color="dark" style={styles.cell}>
              {title}
            </Text>
            {[amount, frozen_amount].map((figure, place) => (
              <Text key={place} size="h4" color="dark" fontWeight="bold" style={styles.cell}>
                {figure}
              </Text>
            ))}
            <Text size="h4" color="error" fontWeight="bold" style={styles.cell}>
              {use_amount}
            </Text>
          </Touchable>
        ))}
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  table: { backgroundColor: '#fff', paddingHorizontal: whitespace_lg, marginBottom: whitespace },
  row: { flexDirection: 'row', paddingVertical: whitespace },
  line: { borderTopWidth: StyleSheet.hairlineWidth, borderTopColor: bottom_border_color },
  cell: { flex: 1 },
});
