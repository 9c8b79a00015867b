import { View } from 'react-native';
import { pickSettlementUnit } from '#/components/picker/pickers';
import { usePicker } from '#/components/picker/usePicker';
import { StoreName } from '#/components/text/StoreName';
import { toolbarStyles } from '#/components/theme/toolbarStyles';
import type { FundSettlementUnit } from '#/services/fund/fundAccountService';
import { useSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';

interface Props {
  unit: FundSettlementUnit;
  onChange: (unit: FundSettlementUnit) => void;
}

/** The settlement unit whose balances are shown. A press lets the user choose another one. */
export function SelectUnit({ unit, onChange }: Props) {
  const unionUser = useSession((session) => session.unionUser);
  const pick = usePicker(pickSettlementUnit, onChange);
  return (
    <StoreName label={$t({ defaultMessage: '选择往来单位' })} onPress={() => void pick({ value: unit, unionUser })}>
      {unit.name}
    </StoreName>
  );
}

/** A bar with the settlement unit whose balances are shown. */
export const UnitBar = (props: Props) => (
  <View style={toolbarStyles.toolbar}>
    <SelectUnit {...props} />
  </View>
);
