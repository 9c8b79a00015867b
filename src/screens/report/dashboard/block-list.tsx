import { Pressable, StyleSheet } from 'react-native';
import { ConfirmFooter } from '#/components/button/ConfirmFooter';
import { useWorkingCopy } from '#/components/form/useWorkingCopy';
import { ListItem } from '#/components/list/ListItem';
import { SwipeRow } from '#/components/list/SwipeRow';
import { VirtualList } from '#/components/list/VirtualList';
import { Page } from '#/components/page/Page';
import { usePicker } from '#/components/picker/usePicker';
import { Icon } from '#/components/text/Icon';
import { Text } from '#/components/text/Text';
import { scaleSize } from '#/components/theme/sizeScale';
import { dark_color, font_size_h1, whitespace, whitespace_lg, whitespace_xs } from '#/components/theme/themeTokens';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { getBlockName, keyExtractor } from '#/trade/report/dashboard/cards';
import type { DashboardDetail } from '#/trade/report/dashboard/dashboardService';
import { pickCards } from '#/trade/report/dashboard/openDashboard';

export interface Params {
  value: readonly DashboardDetail[];
  onChange: (cards: readonly DashboardDetail[]) => void;
}

/** Finds the cards of a dashboard by name. */
function BlockList({ navigation, route }: ScreenProps<Params>) {
  const [cards, setCards, handBack] = useWorkingCopy(navigation, route.params);
  // Figures that this user may not see have no name. Their cards stay in the dashboard.
  const shown = cards.filter(getBlockName);
  const add = usePicker(pickCards, setCards);
  return (
    <Page>
      <Pressable role="button" onPress={() => void add(cards)} style={styles.search}>
        <Icon name="search" size={font_size_h1} color={dark_color} />
        <Text color="light">{$t({ defaultMessage: '点击搜索数据卡片并添加' })}</Text>
      </Pressable>
      <VirtualList
        data={shown}
        keyExtractor={keyExtractor}
        ListHeaderComponent={
          shown.length ? (
            <Text size="h4" color="grey" style={styles.title}>
              {$t({ defaultMessage: '已选择数据卡片({count})' }, { count: shown.length })}
            </Text>
          ) : undefined
        }
        renderItem={({ item }) => (
          <SwipeRow onRemove={() => setCards(cards.filter((each) => each !== item))}>
            <ListItem title={getBlockName(item)} />
          </SwipeRow>
        )}
      />
      <ConfirmFooter onPress={handBack}>{$t({ defaultMessage: '保存' })}</ConfirmFooter>
    </Page>
  );
}

const styles = StyleSheet.create({
  search: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: whitespace_xs,
    height: scaleSize(60),
    margin: whitespace_lg,
    marginTop: whitespace,
    paddingHorizontal: whitespace,
    borderRadius: scaleSize(30),
    backgroundColor: '#fff',
  },
  title: { paddingHorizontal: whitespace_lg, paddingBottom: whitespace },
});

export const StackScreen = defineScreen<Params>({
  name: 'report/dashboard/block-list',
  component: BlockList,
  options: { title: $t({ defaultMessage: '选择数据卡片' }) },
});
