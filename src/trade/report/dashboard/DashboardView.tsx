import { type ReactNode, useState } from 'react';
import { ScrollView, StyleSheet } from 'react-native';
import { Touchable } from '#/components/button/Touchable';
import { Queries } from '#/components/filter/Queries';
import type { Load } from '#/components/hooks/useLoad';
import { Loaded } from '#/components/page/Loaded';
import { Page } from '#/components/page/Page';
import { Text } from '#/components/text/Text';
import { scaleSize } from '#/components/theme/sizeScale';
import { whitespace, whitespace_lg } from '#/components/theme/themeTokens';
import { navigate } from '#/services/navigation/rootNavigation';
import { $t } from '#/services/text/intl';
import type { CardRows } from '#/trade/report/dashboard/cards';
import { DashboardGrid } from '#/trade/report/dashboard/DashboardGrid';
import { LoadingCover } from '#/trade/report/dashboard/LoadingCover';
import { getDefaultReportParams } from '#/trade/report/reportService';

interface Props {
  cards: Load<CardRows>;
  /** Content below dates and branches, such as tabs. */
  bar?: ReactNode;
  footer?: ReactNode;
}

/** The cards of a dashboard for a period and some branches, with a link to the same figures as a table. */
export function DashboardView({ cards, bar, footer }: Props) {
  const [query, setQuery] = useState(getDefaultReportParams);
  const openTable = () => navigate('report/dashboard/table-report', { ...query, data: cards.data?.flat() ?? [] });
  return (
    <Page>
      <LoadingCover>
        <Queries.Branch value={query} onChange={setQuery} />
        {bar}
        <Touchable disabled={!cards.data} onPress={openTable} style={styles.table}>
          <Text size="h3" color="primary" style={styles.link}>
            {$t({ defaultMessage: '查看报表明细（仅适用非商品数据卡片）' })}
          </Text>
        </Touchable>
        <Loaded from={cards}>
          {(rows) => (
            <ScrollView contentContainerStyle={styles.cards}>
              <DashboardGrid rows={rows} query={query} />
            </ScrollView>
          )}
        </Loaded>
        {footer}
      </LoadingCover>
    </Page>
  );
}

const styles = StyleSheet.create({
  table: {
    minHeight: scaleSize(60),
    alignItems: 'center',
    justifyContent: 'center',
    marginHorizontal: whitespace_lg,
    marginTop: whitespace,
    borderRadius: scaleSize(10),
    backgroundColor: '#C9DFD5',
  },
  link: { paddingHorizontal: whitespace, textAlign: 'center' },
  cards: { paddingHorizontal: whitespace_lg, paddingTop: whitespace, paddingBottom: 34 },
});
