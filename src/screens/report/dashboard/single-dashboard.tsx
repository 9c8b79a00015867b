import { useLoad } from '#/components/hooks/useLoad';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import type { Dashboard } from '#/services/session/basicData';
import { $t } from '#/services/text/intl';
import { formatBlocks } from '#/trade/report/dashboard/cards';
import { DashboardView } from '#/trade/report/dashboard/DashboardView';
import { getDashboardDetails } from '#/trade/report/dashboard/dashboardService';

export interface Params {
  dashboard: Dashboard;
}

/** Shows one dashboard, such as one made by another user. */
function SingleDashboard({ route }: ScreenProps<Params>) {
  const { dashboardId } = route.params.dashboard;
  const cards = useLoad(async () => formatBlocks(await getDashboardDetails(dashboardId)), [dashboardId]);
  return <DashboardView cards={cards} />;
}

export const StackScreen = defineScreen<Params>({
  name: 'report/dashboard/single-dashboard',
  component: SingleDashboard,
  options: { title: $t({ defaultMessage: '仪表盘' }) },
});
