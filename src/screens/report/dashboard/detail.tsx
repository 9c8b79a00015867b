import { useEffect, useRef, useState } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { PressArea } from '#/components/button/PressArea';
import { CardChart } from '#/components/chart/CardChart';
import { CardList } from '#/components/chart/CardList';
import { Queries } from '#/components/filter/Queries';
import { useLoad } from '#/components/hooks/useLoad';
import { ListItem } from '#/components/list/ListItem';
import { Modal } from '#/components/overlay/Modal';
import { Page } from '#/components/page/Page';
import { usePicker } from '#/components/picker/usePicker';
import { Icon } from '#/components/text/Icon';
import { Text } from '#/components/text/Text';
import { commonStyles } from '#/components/theme/commonStyles';
import { scaleSize } from '#/components/theme/sizeScale';
import { font_size_h1, whitespace, whitespace_lg } from '#/components/theme/themeTokens';
import { messageOf } from '#/services/http/reply';
import { navigate } from '#/services/navigation/rootNavigation';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { useSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { periodNames } from '#/trade/report/chartLegend';
import { type BlockCode, blockCodeOf } from '#/trade/report/dashboard/cards';
import { DataBlock } from '#/trade/report/dashboard/DataBlock';
import { getDataBlockDateSummary } from '#/trade/report/dashboard/dataBlocks';
import { DataBlockType } from '#/trade/report/dashboard/grid';
import { LoadingCover, useLoadingCover } from '#/trade/report/dashboard/LoadingCover';
import { pickBlock } from '#/trade/report/dashboard/openDashboard';
import { periodForm } from '#/trade/report/dashboard/periodForm';
import { relatedBlocks } from '#/trade/report/dashboard/relatedBlocks';
import type { ReportQuery } from '#/trade/report/reportService';
import { openAfterEnd, openFromNow } from '#/trade/report/shaping';

export interface Params extends ReportQuery {
  /** The id of the shown figure. */
  id: number;
  code?: BlockCode;
  name?: string;
}

/** Shows one business figure in detail, with links to related ones. */
function BlockDetail({ navigation, route }: ScreenProps<Params>) {
  const { id, code, name } = route.params;
  const [query, setQuery] = useState<ReportQuery>(() => {
    const { start, end, type, branches } = route.params;
    return { start, end, type, branches };
  });
  const hasBranches = useSession(({ user }) => user.branchs.length > 1);
  const page = useRef<ScrollView>(null);
  // Scrolls to the top for another figure or period.
  useEffect(() => page.current?.scrollTo({ y: 0, animated: false }), [id, code, query]);

  const openBranches = () => navigate('report/dashboard/branches-data-block', { ...query, id, code });

  return (
    <Page>
      <LoadingCover>
        <Queries.Branch value={query} onChange={setQuery} />
        <ScrollView ref={page} contentContainerStyle={styles.page}>
          <View>
            <DataBlock id={id} code={code} name={name} query={query} type={DataBlockType.Big} />
            {hasBranches && (
              <PressArea onPress={openBranches} style={styles.more}>
                <Text size="h3" color="dark">
                  {$t({ defaultMessage: '查看更多' })}
                </Text>
              </PressArea>
            )}
          </View>
          <Comparison id={id} code={code} query={query} />
          <Related
            id={id}
            code={code}
            name={name}
            query={query}
            onChoose={(other) => navigation.setParams({ id: other })}
          />
        </ScrollView>
      </LoadingCover>
    </Page>
  );
}

type Shown = Pick<Params, 'id' | 'code' | 'name'> & { query: ReportQuery };

/** Compares the period with the one before. */
function Comparison({ id, code, query }: Shown) {
  const { data, isLoading } = useLoad(
    () => getDataBlockDateSummary({ ...periodForm(query, id, code), queryMonth: true }),
    [id, code, query],
    { onError: (error) => Modal.error($t({ defaultMessage: '获取周期对比数据错误' }), messageOf(error)) },
  );
  useLoadingCover(isLoading);
  const points = data?.map(({ date, prevValue, value }): [string, number, number] => [String(date), prevValue, value]);
  const rows = openFromNow(openAfterEnd(points ?? [], query), query);
  return (
    <CardChart
      type="line"
      loading={isLoading}
      title={$t({ defaultMessage: '周期对比图' })}
      source={[['', ...periodNames(query)], ...rows]}
    />
  );
}

function Related({ id, onChoose, ...rest }: Shown & { onChoose: (id: number) => void }) {
  const related = relatedBlocks(id);
  if (!related.length) return null;
  return (
    <CardList
      title={$t({ defaultMessage: '联想指标' })}
      data={related}
      renderItem={(other) => (
        <ListItem key={other}>
          <DataBlock {...rest} id={other} type={DataBlockType.Line} shadow={false} onPress={onChoose} />
        </ListItem>
      )}
    />
  );
}

/** The search for another figure in the title bar. */
function FindBlock({ navigation }: Pick<ScreenProps<Params>, 'navigation'>) {
  const search = usePicker(pickBlock, (found) =>
    navigation.setParams({ id: found.dataBlockKey, code: blockCodeOf(found), name: found.name }),
  );
  return (
    <PressArea onPress={() => void search()} style={styles.find}>
      <Icon name="search" size={font_size_h1} color="#fff" />
      <Text size="h4" color="rgba(255,255,255,0.8)">
        {$t({ defaultMessage: '搜索数据卡片' })}
      </Text>
    </PressArea>
  );
}

const styles = StyleSheet.create({
  find: {
    height: scaleSize(60),
    flexDirection: 'row',
    alignItems: 'center',
    gap: whitespace,
    paddingHorizontal: scaleSize(10),
    borderRadius: scaleSize(30),
    backgroundColor: 'rgba(255,255,255,0.3)',
  },
  page: { gap: whitespace, paddingHorizontal: whitespace_lg, paddingTop: whitespace, paddingBottom: 34 },
  more: { position: 'absolute', top: whitespace_lg, right: whitespace_lg },
});

export const StackScreen = defineScreen<Params>({
  name: 'report/dashboard/detail',
  component: BlockDetail,
  options: ({ navigation }) => ({
    headerTitleContainerStyle: commonStyles.titleField,
    headerTitle: () => <FindBlock navigation={navigation} />,
  }),
});
