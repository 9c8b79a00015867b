import { grossProfitReport } from '#/screens/report/gross-profit-report/grossProfit';
import { type GrossProfitDrillParams, useDrill } from '#/screens/report/gross-profit-report/useDrill';
import type { ScreenProps } from '#/services/navigation/screenDefinition';
import { DetailScreen } from '#/trade/report/DetailScreen';

/** Shows the profit behind a pressed row, or a scanned product, by another dimension. */
export function DrillScreen(props: ScreenProps<GrossProfitDrillParams>) {
  const { hasOption = ['item'], showType = 'branch' } = props.route.params;
  const drilled = useDrill(props.navigation, hasOption);
  return (
    <DetailScreen
      {...props}
      report={grossProfitReport([drilled(showType)])}
      hideGroups
      hasFilter={false}
      keepsView={false}
    />
  );
}
