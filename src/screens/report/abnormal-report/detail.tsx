import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { PressArea } from '#/components/button/PressArea';
import { Queries } from '#/components/filter/Queries';
import { useHeaderActions } from '#/components/header/useHeaderActions';
import { useFilter } from '#/components/hooks/useFilter';
import { VirtualList } from '#/components/list/VirtualList';
import { Modal } from '#/components/overlay/Modal';
import { Loaded } from '#/components/page/Loaded';
import { NoData } from '#/components/page/NoData';
import { Page } from '#/components/page/Page';
import { Text } from '#/components/text/Text';
import { whitespace } from '#/components/theme/themeTokens';
import { ABNORMAL_KINDS, usualKind } from '#/screens/report/abnormal-report/abnormal';
import { OperationCard } from '#/screens/report/abnormal-report/OperationCard';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { inWords, wordOptions } from '#/services/text/storedWords';
import type { ReportQuery } from '#/trade/report/reportService';
import { type AbnormalRecord, getAbnormalDetails } from '#/trade/report/summaries';
import { useAnswer } from '#/trade/report/useAnswer';

export interface Params extends ReportQuery {
  /** The listed kind of operations, by its name in the back office. */
  abnormalType: string;
}

const load = ({ query: { start, end, branches }, filters }: { query: ReportQuery; filters: { type: string } }) =>
  getAbnormalDetails({
    ...filters,
    branchNums: branches.map(({ branchNum }) => branchNum).join(),
    dateFrom: start,
    dateTo: end,
  });

/** Shows every operation of one kind in a period. */
function Operations({ navigation, route }: ScreenProps<Params>) {
  const { abnormalType, ...opened } = route.params;
  const [query, setQuery] = useState<ReportQuery>(opened);
  const { state, modal, toggleModal } = useFilter({
    defaultValue: { type: usualKind },
    initialValue: { type: abnormalType },
    data: [
      { key: 'type', type: 'radio', label: $t({ defaultMessage: '异常类型' }), group: wordOptions(ABNORMAL_KINDS) },
    ],
  });
  useHeaderActions(navigation, [{ title: inWords(state.type), onPress: toggleModal }]);
  const from = useAnswer({ query, filters: state }, load);

  const openReplay = (item: AbnormalRecord) => {
    const { posMachineTerminalId, orderMachine } = item;
    if (posMachineTerminalId || orderMachine)
      navigation.navigate('report/abnormal-report/video-preselect', { item, posMachineTerminalId, orderMachine });
    else Modal.alert($t({ defaultMessage: '提示' }), $t({ defaultMessage: '终端号或终端名称不存在，不支持查看视频' }));
  };
  return (
    <Page>
      <Queries.Branch value={query} onChange={setQuery} />
      <Loaded from={from} empty={<NoData text={$t({ defaultMessage: '暂无数据~' })} />}>
        {(operations) => (
          <VirtualList
            data={operations}
            keyExtractor={({ date }, index) => `${date} ${index}`}
            extraData={state.type}
            contentContainerStyle={styles.list}
            renderItem={({ item }) => (
              <OperationCard operation={item} showsPrices={state.type === '修改价格'}>
                <View style={styles.line}>
                  <Text size="h4" color="grey" numberOfLines={1} style={styles.goods}>
                    {item.details?.length ? item.details.map(({ name }) => name).join() : item.name}
                  </Text>
                  {item.type === '删除' && (item.details?.length ?? 0) > 1 && (
                    <Link
                      text={$t({ defaultMessage: '全部商品' })}
                      onPress={() => navigation.navigate('report/abnormal-report/goods-detail', { item })}
                    />
                  )}
                  <Link text={$t({ defaultMessage: '视频回放' })} onPress={() => openReplay(item)} />
                </View>
              </OperationCard>
            )}
          />
        )}
      </Loaded>
      {modal}
    </Page>
  );
}

const Link = ({ text, onPress }: { text: string; onPress: () => void }) => (
  <PressArea onPress={onPress}>
    <Text size="h4" color="primary">
      {text}
    </Text>
  </PressArea>
);

const styles = StyleSheet.create({
  list: { gap: whitespace },
  line: { flexDirection: 'row', alignItems: 'center', gap: whitespace * 2 },
  goods: { flex: 1 },
});

export const StackScreen = defineScreen<Params>({
  name: 'report/abnormal-report/detail',
  component: Operations,
  options: { title: $t({ defaultMessage: '异常收银明细' }) },
});
