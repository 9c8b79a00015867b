import { useState } from 'react';
import { useDebounce } from '#/components/hooks/useDebounce';
import { List } from '#/components/list/List';
import { SearchBar } from '#/components/list/SearchBar';
import { SearchBarFilter } from '#/components/list/SearchBarFilter';
import { VirtualList } from '#/components/list/VirtualList';
import { Loaded } from '#/components/page/Loaded';
import { NoData } from '#/components/page/NoData';
import { Page } from '#/components/page/Page';
import { branchesField } from '#/documents/list/filterFields';
import { FigureRow } from '#/screens/report/branch-operation-report/FigureRow';
import type { RankingParams } from '#/screens/report/branch-operation-report/operationFigures';
import { loadRanking, type RankedBranch } from '#/screens/report/branch-operation-report/ranking';
import { useOperationPeriod } from '#/screens/report/branch-operation-report/useOperationPeriod';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { mentions } from '#/services/text/mentions';
import type { Option } from '#/services/text/sharedEnums';
import { useAnswer } from '#/trade/report/useAnswer';

export type Params = RankingParams;

/** The time between the last keystroke and the search, in milliseconds. */
const PAUSE = 500;
const NONE: Option<number>[] = [];

/** Ranks the branches by one figure, largest first. */
function Ranking({ navigation, route: { params } }: ScreenProps<Params>) {
  const { label, unit } = params.report;
  const { period, values, toggle, bar, panel } = useOperationPeriod({ date: params.date, branches: NONE }, [
    branchesField(),
  ]);
  const [words, setWords] = useState('');
  const search = useDebounce(setWords, PAUSE);
  const from = useAnswer({ query: params, period }, (question) => loadRanking(question.period, question.query));
  const isShown = ({ branchNum, branchName, branchCode }: RankedBranch) =>
    (!values.branches.length || values.branches.some(({ value }) => value === branchNum)) &&
    mentions(words, branchName, branchCode);
  const open = ({ branchNum, branchName }: RankedBranch) =>
    navigation.navigate('report/branch-operation-report/branch-detail', { branchNum, branchName, date: period.group });
  return (
    <Page>
      <SearchBar
        placeholder={$t({ defaultMessage: '输入门店名称，代码查询' })}
        onChange={search}
        right={<SearchBarFilter onPress={toggle} />}
      />
      {bar}
      <Loaded from={from}>
        {(branches) => (
          <VirtualList
            data={branches.filter(isShown)}
            keyExtractor={({ branchNum }) => String(branchNum)}
            renderItem={({ item, index }) => (
              <List renderHeader={`No.${index + 1}   ${item.label}`}>
                <FigureRow
                  label={label}
                  unit={unit}
                  current={item.current}
                  previous={item.previous}
                  onPress={() => open(item)}
                />
              </List>
            )}
            ListEmptyComponent={<NoData />}
          />
        )}
      </Loaded>
      {panel}
    </Page>
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'report/branch-operation-report/branch-data',
  component: Ranking,
  options: { title: $t({ defaultMessage: '门店经营分析' }) },
});
