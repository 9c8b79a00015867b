import dayjs from 'dayjs';
import { useMemo, useState } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { CardList } from '#/components/chart/CardList';
import { OptionCardChart } from '#/components/chart/OptionCardChart';
import { Queries } from '#/components/filter/Queries';
import { Loaded } from '#/components/page/Loaded';
import { Page } from '#/components/page/Page';
import { bottom_border_color, whitespace_lg } from '#/components/theme/themeTokens';
import { CommentCard } from '#/screens/crm/comment-analysis/CommentCard';
import { orderCommentPage, orderCommentSum } from '#/screens/crm/comment-analysis/commentService';
import { commentCards, commentQuery, gradesChart, WORST_FIRST } from '#/screens/crm/comment-analysis/comments';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { MoreLink } from '#/trade/report/MoreLink';
import { getDefaultReportParams, type ReportQuery } from '#/trade/report/reportService';
import { useAnswer } from '#/trade/report/useAnswer';
import { LoadedCards } from '#/trade/report/ValueCards';

const thisMonth = (): ReportQuery => ({
  ...getDefaultReportParams({ multiBranch: false }),
  start: dayjs().startOf('month').format('YYYY-MM-DD'),
  type: '月',
});

const FIRST = 10;

/** Shows the members' comments on their purchases in a branch. */
function Comments({ navigation }: ScreenProps) {
  const [query, setQuery] = useState(thisMonth);
  const summary = useAnswer({ query }, async () => (await orderCommentSum(commentQuery(query))) ?? {});
  const first = useAnswer({ query }, () =>
    orderCommentPage({ ...commentQuery(query), page_size: FIRST, page_number: 1, orders: WORST_FIRST }),
  );
  const grades = useMemo(() => gradesChart(summary.data), [summary.data]);
  return (
    <Page>
      <Queries.Branch value={query} onChange={setQuery} multiple={false} />
      <ScrollView>
        <LoadedCards from={summary} cards={commentCards} />
        <View style={styles.cards}>
          {(summary.data || summary.isLoading) && (
            <OptionCardChart title={$t({ defaultMessage: '评价占比明细' })} option={grades} loading={!summary.data} />
          )}
          <Loaded from={first}>
            {(comments) => (
              <CardList
                title={$t({ defaultMessage: '评价明细' })}
                headerRight={<MoreLink onPress={() => navigation.navigate('crm/comment-analysis/detail', query)} />}
                data={comments}
                renderItem={(item) => (
                  <View key={item.id} style={styles.comment}>
                    <CommentCard item={item} />
                  </View>
                )}
              />
            )}
          </Loaded>
        </View>
      </ScrollView>
    </Page>
  );
}

const styles = StyleSheet.create({
  cards: { gap: whitespace_lg, paddingHorizontal: whitespace_lg },
  comment: { borderBottomWidth: StyleSheet.hairlineWidth, borderBottomColor: bottom_border_color },
});

export const StackScreen = defineScreen({
  name: 'crm/comment-analysis/data',
  component: Comments,
  options: { title: $t({ defaultMessage: '会员评价' }) },
});
