import { Fragment, type ReactNode, useState } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { DateTab, periodTabs } from '#/components/filter/DateTab';
import { useHeaderHeight } from '#/components/header/useHeaderHeight';
import { useAppInfo } from '#/components/hooks/useAppInfo';
import { useShown } from '#/components/hooks/useShown';
import { PullToRefresh } from '#/components/list/PullToRefresh';
import { Page } from '#/components/page/Page';
import { Branch } from '#/components/picker/Branch';
import { pickBranches } from '#/components/picker/pickers';
import { usePicker } from '#/components/picker/usePicker';
import { scaleSize } from '#/components/theme/sizeScale';
import { background_color, primary_color, whitespace, whitespace_lg } from '#/components/theme/themeTokens';
import { type Period, periods } from '#/screens/homepage/home/figures';
import { HomeSummary } from '#/screens/homepage/home/HomeSummary';
import { type HomeCardName, renewHomeCards, shownCards } from '#/screens/homepage/home/homeCards';
import { Mails } from '#/screens/homepage/home/Mails';
import { MessageCard } from '#/screens/homepage/home/MessageCard';
import { NoticeCard } from '#/screens/homepage/home/NoticeCard';
import { TilesCard } from '#/screens/homepage/home/TilesCard';
import { ToDoCard } from '#/screens/homepage/home/ToDoCard';
import { chosenToDos, type ToDo, toDoParams } from '#/screens/homepage/home/toDos';
import { useHomeFigures } from '#/screens/homepage/home/useHomeFigures';
import { getUsalApps, getUsalReports } from '#/screens/homepage/tiles/appMap';
import { presetRange } from '#/services/dates/duration';
import { navigate } from '#/services/navigation/rootNavigation';
import type { RouteName } from '#/services/navigation/routes';
import type { ScreenNavigation } from '#/services/navigation/screenDefinition';
import { may } from '#/services/rights/may';
import { keepsShops } from '#/services/session/unionUser';
import { $t } from '#/services/text/intl';
import { openTile } from '#/trade/tiles/openTile';

/** The first tab of the home page, with figures, to-dos and notices. */
export function Home({ navigation }: { navigation: ScreenNavigation }) {
  const state = useAppInfo(({ user, unionUser, setting, basicData, preferences }) => ({
    user,
    unionUser,
    setting,
    basicData,
    preferences,
  }));
  const { user, unionUser, preferences } = state;
  const [period, setPeriod] = useState<Period>('日');
  const { day, branches, chooseBranches, figures, counts, load, refresh, isRefreshing } = useHomeFigures(
    period,
    navigation,
  );
  const pickShown = usePicker(pickBranches, chooseBranches);
  const { height, statusBarHeight } = useHeaderHeight();

  useShown(navigation, () => {
    load(period);
    renewHomeCards().catch(console.warn);
  });

  const openReport = (path: RouteName, params?: object) => {
    const [start, end] = presetRange(period).map((date) => date.format('YYYY-MM-DD'));
    navigate(path, { branches, start, end, type: period, ...params });
  };

  const handleToDoPress = (toDo: ToDo) => openTile(toDo.tile, toDoParams(toDo, period, user));

  const hasShops = keepsShops(unionUser);
  const cards: Record<HomeCardName, () => ReactNode> = {
    待办事项: () => hasShops && <ToDoCard toDos={chosenToDos(state)} counts={counts} onPress={handleToDoPress} />,
    常用应用: () => (
      <TilesCard
        title={$t({ defaultMessage: '常用应用' })}
        editor="homepage/edit-usal-apps"
        tiles={getUsalApps(state)}
      />
    ),
    常用数据: () => (
      <TilesCard
        title={$t({ defaultMessage: '常用数据' })}
        editor="homepage/edit-usal-reports"
        tiles={getUsalReports(state)}
      />
    ),
    公告: () => hasShops && <NoticeCard navigation={navigation} />,
    通知: () => hasShops && may('留言查看') && <MessageCard navigation={navigation} />,
  };

  return (
    <Page>
      <View style={[styles.top, { height, paddingTop: statusBarHeight }]}>
        <View style={styles.branch}>
          <Branch branches={branches} user={user} onPress={() => void pickShown({ value: branches })} />
        </View>
        <DateTab
          tabs={periodTabs().slice(0, periods.length)}
          // The figures and to-dos open the chosen period, even before its numbers are there.
          onChoose={({ value }) => setPeriod(value as Period)}
          onPress={({ value }) => load(value as Period)}
        />
        <Mails user={user} navigation={navigation} />
      </View>
      <View style={styles.body}>
        {/* The green band continues above the page when it is pulled down. */}
        <View style={styles.behind} />
        <ScrollView refreshControl={<PullToRefresh refreshing={isRefreshing} onRefresh={refresh} tintColor="#fff" />}>
          {/* The compared days change with the day, so the summary starts anew. */}
          <HomeSummary key={day} period={period} data={figures} onPress={openReport} />
          <View style={styles.cards}>
            {shownCards(preferences.homeCards).map((name) => (
              <Fragment key={name}>{cards[name]()}</Fragment>
            ))}
          </View>
        </ScrollView>
      </View>
    </Page>
  );
}

const styles = StyleSheet.create({
  top: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: whitespace_lg,
    paddingHorizontal: whitespace_lg,
    backgroundColor: primary_color,
  },
  branch: { flex: 1, height: scaleSize(60) },
  body: { flex: 1 },
  behind: { position: 'absolute', top: 0, left: 0, right: 0, height: '40%', backgroundColor: primary_color },
  cards: { flexGrow: 1, gap: whitespace, padding: whitespace_lg, backgroundColor: background_color },
});
