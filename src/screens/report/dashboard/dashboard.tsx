import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { PressArea } from '#/components/button/PressArea';
import { useLoad } from '#/components/hooks/useLoad';
import { Footer } from '#/components/page/Footer';
import { TabBar } from '#/components/page/TabBar';
import { Icon } from '#/components/text/Icon';
import { Text } from '#/components/text/Text';
import { scaleFont } from '#/components/theme/sizeScale';
import { grey_color, primary_color, whitespace, whitespace_xs } from '#/components/theme/themeTokens';
import { useUnsureSaves } from '#/documents/unsureSaves';
import { navigate } from '#/services/navigation/rootNavigation';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { HEAD_OFFICE } from '#/services/platform/appConstants';
import { may } from '#/services/rights/may';
import { useSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { BUILT_IN, builtInCards, formatBlocks } from '#/trade/report/dashboard/cards';
import { DashboardView } from '#/trade/report/dashboard/DashboardView';
import { EDIT_DASHBOARDS, getDashboardDetails, getDashboards } from '#/trade/report/dashboard/dashboardService';
import { keepDashboards, withDashboard } from '#/trade/report/dashboard/savedDashboards';

export interface Params {
  /** The dashboard that is open first. */
  dashboardId?: number;
}

/** Shows the built-in dashboard and the user's own ones as tabs. */
function Dashboards({ route }: ScreenProps<Params>) {
  const user = useSession((state) => state.user);
  const known = useSession(({ basicData }) => basicData.dashboards);
  const own = known.filter(({ appUserNum }) => appUserNum === Number(user.userId));
  const tabs = [
    { key: BUILT_IN, title: $t({ defaultMessage: '默认仪表盘' }) },
    ...own.map(({ dashboardId, dashboardName }) => ({ key: dashboardId, title: dashboardName })),
  ];
  // Adds the tab of a dashboard that was saved without a reply, or after the user had left.
  useUnsureSaves(() => void getDashboards(user.userId).then((all) => keepDashboards(() => all), console.warn));
  const [chosen, setChosen] = useState(route.params?.dashboardId ?? BUILT_IN);
  const activeTab = Math.max(
    0,
    tabs.findIndex(({ key }) => key === chosen),
  );
  const dashboardId = tabs[activeTab]!.key;
  const isHeadOffice = user.branchNum === HEAD_OFFICE;
  const cards = useLoad(
    async () =>
      formatBlocks(dashboardId === BUILT_IN ? builtInCards(isHeadOffice) : await getDashboardDetails(dashboardId)),
    // A saved dashboard is a new object, and may have other cards.
    [dashboardId, isHeadOffice, known],
  );

  const add = () =>
    navigate('report/dashboard/edit', {
      onSave: (saved) => keepDashboards((dashboards) => withDashboard(dashboards, saved, true)),
    });
  const openList = (title: '热门' | '我的') => () => navigate('report/dashboard/dashboards', { title });

  return (
    <DashboardView
      cards={cards}
      bar={<TabBar scrollable tabs={tabs} activeTab={activeTab} onChange={({ key }) => setChosen(key)} />}
      footer={
        <Footer>
          <View style={styles.footer}>
            <PressArea onPress={openList('热门')} style={styles.way}>
              <Icon name="trophy" size={scaleFont(44)} color={grey_color} />
              <Text size="sm" color="grey" style={styles.name}>
                {$t({ defaultMessage: '热门仪表盘' })}
              </Text>
            </PressArea>
            {may(EDIT_DASHBOARDS) && (
              <PressArea onPress={add} aria-label={$t({ defaultMessage: '新建仪表盘' })} style={styles.way}>
                <Icon name="plus-circle" size={scaleFont(70)} color={primary_color} />
              </PressArea>
            )}
            <PressArea onPress={openList('我的')} style={styles.way}>
              <Icon name="gauge" size={scaleFont(44)} color={grey_color} />
              <Text size="sm" color="grey" style={styles.name}>
                {$t({ defaultMessage: '我的仪表盘' })}
              </Text>
            </PressArea>
          </View>
        </Footer>
      }
    />
  );
}

const styles = StyleSheet.create({
  footer: { flexDirection: 'row', paddingVertical: whitespace, backgroundColor: '#fff' },
  way: { flex: 1, alignItems: 'center', justifyContent: 'center', gap: whitespace_xs },
  name: { textAlign: 'center' },
});

export const StackScreen = defineScreen<Params>({
  name: 'report/dashboard/dashboard',
  component: Dashboards,
  options: { title: $t({ defaultMessage: '仪表盘' }) },
});
