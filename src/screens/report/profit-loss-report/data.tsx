import { useState } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { CardList } from '#/components/chart/CardList';
import { Queries } from '#/components/filter/Queries';
import { SortedItem } from '#/components/money/SortedItem';
import { Page } from '#/components/page/Page';
import { whitespace_lg } from '#/components/theme/themeTokens';
import { type LossType, loadLosses, lossColumns, lossTypes } from '#/screens/report/profit-loss-report/profitLoss';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { againstOf } from '#/trade/report/chartLegend';
import { permittedColumns } from '#/trade/report/columns';
import { sortKeyOf } from '#/trade/report/figureText';
import { comparisonOf } from '#/trade/report/loadReport';
import { MoreLink } from '#/trade/report/MoreLink';
import { Overview } from '#/trade/report/Overview';
import { useDateBasis } from '#/trade/report/reportPreferences';
import { getDefaultReportParams } from '#/trade/report/reportService';
import { monthAndDay } from '#/trade/report/timeRows';
import { useAnswer } from '#/trade/report/useAnswer';

/** Shows gains and losses of stock outside sales. */
function ProfitLoss({ navigation }: ScreenProps) {
  const { dateType } = useDateBasis();
  const [query, setQuery] = useState(getDefaultReportParams);
  const [active, setActive] = useState<LossType['key']>('profit');
  const from = useAnswer({ query }, (question) => loadLosses(question.query, dateType));

  const types = lossTypes();
  const { name, params } = types.find(({ key }) => key === active)!;
  const openWhole = () =>
    navigation.navigate('report/profit-loss-report/detail', {
      ...query,
      lossType: active,
      title: name,
      otherParams: { ...params, dateType },
    });
  return (
    <Page>
      <Queries.Branch value={query} onChange={setQuery} />
      <ScrollView>
        <Overview
          query={query}
          from={from}
          cards={types.map((type) => ({ ...type, precision: 2 }))}
          active={active}
          onActive={(key) => setActive(key as LossType['key'])}
          against={againstOf(query, comparisonOf({}, lossColumns()))}
        />
        {(from.data || from.isLoading) && (
          <View style={styles.list}>
            <CardList
              title={name}
              headerRight={<MoreLink onPress={openWhole} />}
              data={from.data?.find(({ key }) => key === active)?.days}
              renderItem={(day) => (
                <SortedItem
                  key={String(day.bizday)}
                  item={day}
                  name={monthAndDay(day.bizday)}
                  sort={permittedColumns(lossColumns()).map(sortKeyOf)}
                  active={0}
                  sortable={false}
                />
              )}
            />
          </View>
        )}
      </ScrollView>
    </Page>
  );
}

const styles = StyleSheet.create({ list: { padding: whitespace_lg } });

export const StackScreen = defineScreen({
  name: 'report/profit-loss-report/data',
  component: ProfitLoss,
  options: { title: $t({ defaultMessage: '损益分析' }) },
});
