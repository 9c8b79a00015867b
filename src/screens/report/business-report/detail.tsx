import { businessReport, usePreferences } from '#/screens/report/business-report/businessReport';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { DetailScreen } from '#/trade/report/DetailScreen';
import type { ShownReport } from '#/trade/report/report';

export type Params = Partial<ShownReport>;

function AnalysisDetail(props: ScreenProps<Params>) {
  const preferences = usePreferences();
  const report = businessReport(preferences);
  const { compareType, filterOffline } = preferences;
  // The first screen of the report passes its filters on. Without it the user's preferences apply.
  const preferredParams = props.route.params.otherParams
    ? {}
    : { compareType, ...(filterOffline && { filterOffline }) };
  // The table has enough space for all columns.
  const columns = report.columns.map((column) => ({ ...column, defaultHidden: false }));
  return <DetailScreen {...props} report={{ ...report, columns, params: { ...report.params, ...preferredParams } }} />;
}

export const StackScreen = defineScreen<Params>({
  name: 'report/business-report/detail',
  component: AnalysisDetail,
  options: { title: $t({ defaultMessage: '营业明细' }) },
});
