import type { PartsParams } from '#/screens/report/branch-operation-report/operationFigures';
import type { OperationPeriod } from '#/screens/report/branch-operation-report/operationPeriod';
import { PeriodFigures } from '#/screens/report/branch-operation-report/PeriodFigures';
import {
  loadWays,
  type PaidFigure,
  type PaidMoney,
  rankingOf,
} from '#/screens/report/branch-operation-report/waysToPay';
import type { ScreenProps } from '#/services/navigation/screenDefinition';

interface Props extends ScreenProps<PartsParams> {
  money: PaidMoney;
}

/** Shows the money of all branches by way to pay. A press opens the branches behind it. */
export function WayParts({ navigation, route, money }: Props) {
  const load = async (period: OperationPeriod) => {
    const open = (row: PaidFigure) =>
      navigation.navigate('report/branch-operation-report/branch-data', {
        ...rankingOf(money, row),
        date: period.group,
      });
    const rows = await loadWays(money, period);
    // A way without a name can't be opened, as the request would cover all ways.
    return [{ rows: rows.map((row) => ({ ...row, onPress: row.way === '' ? undefined : () => open(row) })) }];
  };
  return <PeriodFigures navigation={navigation} date={route.params.date} load={load} />;
}
