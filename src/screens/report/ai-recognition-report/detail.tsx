import { useMemo, useState } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { ChartSwitcher } from '#/components/chart/ChartSwitcher';
import { Queries } from '#/components/filter/Queries';
import { Page } from '#/components/page/Page';
import { whitespace_lg } from '#/components/theme/themeTokens';
import {
  CHANNELS,
  loadTerminal,
  type RecognitionFilters,
  recognitionColumns,
} from '#/screens/report/ai-recognition-report/recognition';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { inUnit } from '#/trade/report/figureText';
import type { GroupRow } from '#/trade/report/report';
import type { ReportQuery } from '#/trade/report/reportService';
import { useAnswer } from '#/trade/report/useAnswer';
import { LoadedCards } from '#/trade/report/ValueCards';

export interface Params extends ReportQuery, RecognitionFilters {
  /** The serial number and the name of the terminal. */
  data: Pick<GroupRow, 'key' | 'label'>;
}

/** The chart shows rates unrounded. */
const ALL_DIGITS = 10;

/** Shows the recognitions of one terminal by day. */
function Terminal({ route }: ScreenProps<Params>) {
  const { data: terminal, pos_ai_channel = CHANNELS[0], ...opened } = route.params;
  const [query, setQuery] = useState<ReportQuery>(opened);
  const [chosen, choose] = useState('allc');
  const from = useAnswer({ query }, () => loadTerminal(query, { pos_ai_channel }, terminal.key));
  const { data } = from;
  const columns = recognitionColumns();
  const charts = useMemo(() => {
    const column = recognitionColumns().find(({ key }) => key === chosen)!;
    const days = data?.days.map((day) => [day.date, inUnit(column, Number(day[chosen]) || 0)]) ?? [];
    const source = [['', $t({ defaultMessage: '本周期' })], ...days];
    return [
      { type: 'bar' as const, source },
      { type: 'line' as const, source },
    ];
  }, [data, chosen]);
  return (
    <Page>
      <Queries value={query} onChange={(period) => setQuery({ ...query, ...period })} />
      <ScrollView>
        <LoadedCards
          from={from}
          cards={(figures) =>
            columns.map(({ key, name, unit }) => {
              const value = figures?.totals[key] || 0;
              return { key, name, unit, value, precision: value ? undefined : 0 };
            })
          }
          active={chosen}
          onPress={choose}
        />
        {(data || from.isLoading) && (
          <View style={styles.chart}>
            <ChartSwitcher
              title={columns.find(({ key }) => key === chosen)?.name}
              titles={{ bar: $t({ defaultMessage: '周期图' }) }}
              runningSums={false}
              digits={ALL_DIGITS}
              data={charts}
              loading={!data}
            />
          </View>
        )}
      </ScrollView>
    </Page>
  );
}

const styles = StyleSheet.create({ chart: { marginHorizontal: whitespace_lg } });

export const StackScreen = defineScreen<Params>({
  name: 'report/ai-recognition-report/detail',
  component: Terminal,
  options: ({ route }) => ({ title: route.params?.data?.label || $t({ defaultMessage: 'AI识别分析' }) }),
});
