import { getDuration } from '#/components/filter/getDuration';
import { useHeaderActions } from '#/components/header/useHeaderActions';
import { useFilter } from '#/components/hooks/useFilter';
import { useLoad } from '#/components/hooks/useLoad';
import { ListItem } from '#/components/list/ListItem';
import { VirtualList } from '#/components/list/VirtualList';
import { Loaded } from '#/components/page/Loaded';
import { NoData } from '#/components/page/NoData';
import { Page } from '#/components/page/Page';
import { Tabs } from '#/components/page/Tabs';
import { Text } from '#/components/text/Text';
import { PRESET } from '#/services/dates/presets';
import { quantityIn } from '#/services/documents/quantityText';
import { backOffice } from '#/services/http/calls';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { dateTypes } from '#/services/text/sharedEnums';
import { branchLabel } from '#/trade/report/groups';

interface CardRank {
  branchName: string;
  outBranchName?: string;
  /** The number of cards that the branch has issued. */
  count?: number;
}

/** Reads the branches with the most issued member cards first. */
const findDeliverCardRank = backOffice('/vireon-center/v2/card', 'content').postList<
  CardRank,
  { dateFrom: string; dateTo: string }
>('/findDeliverCardRank');

const periods = () => [{ value: PRESET.yesterday, label: $t({ defaultMessage: '昨天' }) }, ...dateTypes()];

const SHORT = 10;

/** Returns the rows of the user's branches. The ranking only holds the names of branches. */
function ownRows(rows: readonly CardRank[]): CardRank[] {
  const names = new Set(getSession().user.branchs.map(({ branchName }) => branchName));
  return rows.filter(({ branchName }) => names.has(branchName));
}

/** Ranks the branches by their issued member cards. */
function CardRanking({ navigation }: ScreenProps) {
  const { state, modal, toggleModal } = useFilter({
    defaultValue: { date: PRESET.yesterday },
    data: [{ key: 'date', type: 'radio', label: $t({ defaultMessage: '日期范围' }), group: periods() }],
  });
  useHeaderActions(navigation, [{ title: $t({ defaultMessage: '筛选' }), icon: 'filter', onPress: toggleModal }]);
  const ranking = useLoad(() => {
    const [start, end] = getDuration(state.date);
    return findDeliverCardRank({ dateFrom: `${start} 00:00:00`, dateTo: `${end} 23:59:59` });
  }, [state.date]);
  return (
    <Page>
      <Loaded from={ranking}>
        {(rows) => (
          <Tabs
            tabs={[{ title: $t({ defaultMessage: '门店排行(TOP10)' }) }, { title: $t({ defaultMessage: '分组排行' }) }]}
          >
            <Ranks rows={rows.slice(0, SHORT)} />
            <Ranks rows={ownRows(rows)} />
          </Tabs>
        )}
      </Loaded>
      {modal}
    </Page>
  );
}

const Ranks = ({ rows }: { rows: readonly CardRank[] }) =>
  rows.length ? (
    <VirtualList
      data={rows}
      keyExtractor={(_, index) => String(index)}
      renderItem={({ item, index }) => (
        <ListItem
          title={
            <Text size="h1" color="primary" fontWeight="bold">
              {index + 1}
            </Text>
          }
          extra={quantityIn(item.count)}
        >
          <Text size="h3" color="dark">
            {branchLabel(item.branchName, { outBranchName: item.outBranchName })}
          </Text>
        </ListItem>
      )}
    />
  ) : (
    <NoData text={$t({ defaultMessage: '暂无数据' })} />
  );

export const StackScreen = defineScreen({
  name: 'report/card-rank-report/index',
  component: CardRanking,
  options: { title: $t({ defaultMessage: '发卡排行' }) },
});
