import { useState } from 'react';
import { useDebounce } from '#/components/hooks/useDebounce';
import { useLoad } from '#/components/hooks/useLoad';
import { useRequest } from '#/components/hooks/useRequest';
import { SearchBar } from '#/components/list/SearchBar';
import { VirtualList } from '#/components/list/VirtualList';
import { confirm, leaveIt } from '#/components/overlay/ask';
import { Modal } from '#/components/overlay/Modal';
import { Loaded } from '#/components/page/Loaded';
import { NoData } from '#/components/page/NoData';
import { Page } from '#/components/page/Page';
import { TabBar } from '#/components/page/TabBar';
import { useUnsureSaves } from '#/documents/unsureSaves';
import { DashboardItem } from '#/screens/report/dashboard/DashboardItem';
import { navigate } from '#/services/navigation/rootNavigation';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { may } from '#/services/rights/may';
import type { Dashboard } from '#/services/session/basicData';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { dashboardShareRule, isCreator } from '#/trade/report/dashboard/cards';
import {
  EDIT_DASHBOARDS,
  getDashboardDetails,
  getDashboards,
  getHotDashboards,
  removeDashboard,
  searchDashboards,
  subscribeDashboard,
  unsubscribeDashboard,
} from '#/trade/report/dashboard/dashboardService';
import { keepDashboards, withDashboard, withoutDashboard } from '#/trade/report/dashboard/savedDashboards';

export interface Params {
  /** The tab that is open first. */
  title?: '热门' | '我的';
}

const tabs = () => [
  { key: '热门' as const, title: $t({ defaultMessage: '热门' }) },
  { key: '我的' as const, title: $t({ defaultMessage: '我的' }) },
];

/** Searches the dashboards of others, or reads the list of the open tab. */
function findDashboards(title: '热门' | '我的', words: string): Promise<Dashboard[]> {
  const { userId } = getSession().user;
  if (words) return searchDashboards({ appUserNum: Number(userId), dashboardName: words });
  return title === '热门' ? getHotDashboards({ appUserNum: Number(userId) }) : getDashboards(userId);
}

/** Shows shared dashboards. Users can subscribe to them, and change their own. */
function SharedDashboards({ route }: ScreenProps<Params>) {
  const [title, setTitle] = useState(route.params?.title ?? '热门');
  const [words, setWords] = useState('');
  const search = useDebounce(setWords, 500);
  const found = useLoad(() => findDashboards(title, words), [title, words]);

  // Reads the list again after a save without a reply.
  useUnsureSaves(() => void found.reload());
  /** Changes also apply to the home page. */
  const changed = (change: Parameters<typeof keepDashboards>[0]) => {
    keepDashboards(change);
    void found.reload();
  };
  const { run: subscribe } = useRequest(async (dashboard: Dashboard) => {
    const { dashboardId } = dashboard;
    if (dashboard.subscribe) {
      await unsubscribeDashboard({ dashboardId });
      changed((list) => withoutDashboard(list, dashboard));
    } else {
      await subscribeDashboard({ dashboardId });
      changed((list) => withDashboard(list, { ...dashboard, subscribe: true }, true));
    }
  });
  const askToSubscribe = async (dashboard: Dashboard) => {
    if (isCreator(dashboard)) return Modal.error($t({ defaultMessage: '当前用户创建的仪表无法取消订阅' }));
    if (!dashboardShareRule(dashboard)) return Modal.error($t({ defaultMessage: '当前用户不在查询组内，无法订阅' }));
    const agrees = dashboard.subscribe
      ? await confirm($t({ defaultMessage: '确定取消该仪表盘?' }), {
          title: $t({ defaultMessage: '取消订阅' }),
          cancel: leaveIt(),
        })
      : await confirm($t({ defaultMessage: '确定订阅该仪表盘{name}?' }, { name: dashboard.dashboardName }), {
          title: $t({ defaultMessage: '订阅' }),
        });
    if (agrees) void subscribe(dashboard);
  };

  const open = (dashboard: Dashboard) => {
    if (dashboardShareRule(dashboard)) navigate('report/dashboard/single-dashboard', { dashboard });
    else Modal.error($t({ defaultMessage: '当前用户不在查询组内，不允许查看' }));
  };
  const { run: edit } = useRequest(async (dashboard: Dashboard) => {
    const details = await getDashboardDetails(dashboard.dashboardId);
    navigate('report/dashboard/edit', {
      dashboard,
      details,
      onSave: (saved) => changed((list) => withDashboard(list, saved)),
    });
  });
  const { run: remove } = useRequest(async (dashboard: Dashboard) => {
    await removeDashboard({ dashboardId: dashboard.dashboardId });
    changed((list) => withoutDashboard(list, dashboard));
  });
  const askToRemove = async (dashboard: Dashboard) => {
    const question = $t({ defaultMessage: '确定删除仪表盘{name}?' }, { name: dashboard.dashboardName });
    if (await confirm(question)) void remove(dashboard);
  };

  return (
    <Page>
      <SearchBar placeholder={$t({ defaultMessage: '输入仪表盘名称搜索' })} onChange={search} />
      {!words && (
        <TabBar
          tabs={tabs()}
          activeTab={tabs().findIndex(({ key }) => key === title)}
          onChange={({ key }) => setTitle(key)}
        />
      )}
      <Loaded from={found}>
        {(dashboards) => (
          <VirtualList
            data={dashboards}
            keyExtractor={({ dashboardId }) => String(dashboardId)}
            ListEmptyComponent={<NoData />}
            renderItem={({ item }) => (
              <DashboardItem
                data={item}
                editable={isCreator(item) && may(EDIT_DASHBOARDS)}
                onPress={open}
                onSubscribe={(dashboard) => void askToSubscribe(dashboard)}
                onEdit={(dashboard) => void edit(dashboard)}
                onDelete={(dashboard) => void askToRemove(dashboard)}
              />
            )}
          />
        )}
      </Loaded>
    </Page>
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'report/dashboard/dashboards',
  component: SharedDashboards,
  options: { title: $t({ defaultMessage: '仪表盘' }) },
});
