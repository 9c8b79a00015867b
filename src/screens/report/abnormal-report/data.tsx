import { useState } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { CardList } from '#/components/chart/CardList';
import { Queries } from '#/components/filter/Queries';
import { useLastKnown } from '#/components/hooks/useLastKnown';
import { ListItem } from '#/components/list/ListItem';
import { Page } from '#/components/page/Page';
import { Text } from '#/components/text/Text';
import { whitespace_lg, whitespace_xs } from '#/components/theme/themeTokens';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { inWords } from '#/services/text/storedWords';
import { amountText } from '#/trade/report/figureText';
import { MoreLink } from '#/trade/report/MoreLink';
import { Overview } from '#/trade/report/Overview';
import type { Figure } from '#/trade/report/report';
import { getDefaultReportParams, type ReportQuery } from '#/trade/report/reportService';
import { type DatedEntry, formatComparison, openAfterEnd } from '#/trade/report/shaping';
import { getAbnormalDateSummary } from '#/trade/report/summaries';
import { onTheHour, wholeDay } from '#/trade/report/timeRows';
import { useAnswer } from '#/trade/report/useAnswer';

/** The money or the number of the operations of one kind. */
interface KindFigure extends Figure {
  kind: string;
  entries: readonly DatedEntry[];
}

async function load({ start, end, type, branches }: ReportQuery): Promise<KindFigure[]> {
  const isDay = type === '日';
  const kinds = await getAbnormalDateSummary({
    branchNums: branches.map(({ branchNum }) => branchNum).join(),
    dateFrom: start,
    dateTo: end,
    dateType: isDay ? '小时' : '天',
    dateRange: isDay ? '天' : type,
    queryMonth: true,
  });
  return kinds.flatMap((summary) => {
    const kind = String(summary.type);
    const names = [$t({ defaultMessage: '金额' }), $t({ defaultMessage: '次数' })];
    return formatComparison(['money', 'count'], summary, start, end, type).map((series, index) => ({
      ...series,
      prev: series.prev || 0,
      source: openAfterEnd(series.source, { start, end }),
      key: `${kind}${index}`,
      name: $t({ defaultMessage: '{kind}{figure}' }, { kind: inWords(kind), figure: names[index]! }),
      kind,
      entries: summary.details,
    }));
  });
}

/** Placeholders for the cards while they load. */
const PLACES: readonly KindFigure[] = Array.from({ length: 4 }, (_, index) => ({
  key: String(index),
  name: '',
  prev: 0,
  current: 0,
  source: [],
  kind: '',
  entries: [],
}));

/** Returns "09:00" for an hour, "2026-05-17" for a day. */
const timeText = (date: string | number): string => (Number(date) <= 99 ? onTheHour(date) : wholeDay(date));

/** Shows the number and the money of unusual operations at the tills. */
function AbnormalOperations({ navigation }: ScreenProps) {
  const [query, setQuery] = useState(getDefaultReportParams);
  const [chosen, choose] = useState<string>();
  const from = useAnswer({ query }, (question) => load(question.query));
  const cards = useLastKnown(from.data) ?? PLACES;

  const active = cards.find(({ key }) => key === chosen) ?? cards[0];
  const openDetails = () =>
    active?.kind && navigation.navigate('report/abnormal-report/detail', { ...query, abnormalType: active.kind });
  return (
    <Page>
      <Queries.Branch value={query} onChange={setQuery} />
      <ScrollView>
        <Overview query={query} from={from} cards={cards} active={active?.key} onActive={choose} />
        {(from.data || from.isLoading) && (
          <View style={styles.list}>
            <CardList
              title={active?.kind ? $t({ defaultMessage: '{kind}明细' }, { kind: inWords(active.kind) }) : ''}
              headerRight={<MoreLink onPress={openDetails}>{$t({ defaultMessage: '查看明细' })}</MoreLink>}
              data={from.data && (active?.entries ?? [])}
              renderItem={({ date, money, count }) => (
                <ListItem key={date} title={timeText(date)}>
                  <View style={styles.figures}>
                    <Captioned text={amountText(money)} caption={$t({ defaultMessage: '金额' })} />
                    <Captioned text={amountText(count, undefined, 0)} caption={$t({ defaultMessage: '次数' })} />
                  </View>
                </ListItem>
              )}
            />
          </View>
        )}
      </ScrollView>
    </Page>
  );
}

const Captioned = ({ text, caption }: { text: string; caption: string }) => (
  <View style={styles.figure}>
    <Text size="h3" color="dark">
      {text}
    </Text>
    <Text size="sm" color="grey">
      {caption}
    </Text>
  </View>
);

const styles = StyleSheet.create({
  list: { padding: whitespace_lg },
  figures: { flexDirection: 'row' },
  figure: { flex: 1, alignItems: 'flex-end', gap: whitespace_xs / 2 },
});

export const StackScreen = defineScreen({
  name: 'report/abnormal-report/data',
  component: AbnormalOperations,
  options: { title: $t({ defaultMessage: '异常收银分析' }) },
});
