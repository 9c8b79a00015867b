import { useState } from 'react';
import { View } from 'react-native';
import { Touchable } from '#/components/button/Touchable';
import { useLoad } from '#/components/hooks/useLoad';
import { tellFailure } from '#/components/overlay/tellFailure';
import type { FundSettlementUnit } from '#/services/fund/fundAccountService';
import { navigate } from '#/services/navigation/rootNavigation';
import { $t } from '#/services/text/intl';
import { Balance, BalanceRow, BalanceTable } from '#/trade/fund/BalanceTable';
import { UnitBar } from '#/trade/fund/UnitBar';
import { findBalances, unknownBalances } from '#/trade/fund/unitBalances';
import { findBalanceUnit } from '#/trade/payment/ownUnits';

/**
 * Shows the balances of the user's unit by business type. In companies with separate balances for each unit the user
 * chooses one.
 */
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
      <BalanceTable last={$t({ defaultMessage: '可用' })}>
        {rows.map(({ title, type, amount, frozen_amount, use_amount }) => (
          <Touchable key={type} onPress={() => navigate('fund/contact/list', { type })}>
            <BalanceRow name={title} amount={amount} frozen={frozen_amount}>
              <Balance color="error">{use_amount}</Balance>
            </BalanceRow>
          </Touchable>
        ))}
      </BalanceTable>
    </View>
  );
}
