import { useState } from 'react';
import { ScrollView } from 'react-native';
import { ConfirmFooter } from '#/components/button/ConfirmFooter';
import { Queries } from '#/components/filter/Queries';
import { useWorkingCopy } from '#/components/form/useWorkingCopy';
import { Page } from '#/components/page/Page';
import { whitespace, whitespace_lg } from '#/components/theme/themeTokens';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { formatBlocks, placedCards } from '#/trade/report/dashboard/cards';
import { DashboardGrid } from '#/trade/report/dashboard/DashboardGrid';
import type { DashboardDetail } from '#/trade/report/dashboard/dashboardService';
import { LoadingCover } from '#/trade/report/dashboard/LoadingCover';
import { getDefaultReportParams } from '#/trade/report/reportService';

export interface Params {
  value: readonly DashboardDetail[];
  onChange: (cards: DashboardDetail[]) => void;
}

/** Shows the cards with today's figures, and lets the user move and remove them. */
function ArrangeCards({ navigation, route }: ScreenProps<Params>) {
  const { value, onChange } = route.params;
  const [query, setQuery] = useState(getDefaultReportParams);
  const [rows, setRows, handBack] = useWorkingCopy(navigation, {
    value: formatBlocks(value),
    onChange: (placed) => onChange(placedCards(placed, value)),
  });
  const [isDragging, setDragging] = useState(false);
  return (
    <Page>
      <LoadingCover>
        <Queries.Branch value={query} onChange={setQuery} />
        <ScrollView
          scrollEnabled={!isDragging}
          contentContainerStyle={{ paddingHorizontal: whitespace_lg, paddingTop: whitespace, paddingBottom: 34 }}
        >
          <DashboardGrid
            rows={rows}
            query={query}
            arranging={{
              onChange: setRows,
              onDragStart: () => setDragging(true),
              onDragEnd: () => setDragging(false),
            }}
          />
        </ScrollView>
        <ConfirmFooter onPress={handBack}>{$t({ defaultMessage: '完成' })}</ConfirmFooter>
      </LoadingCover>
    </Page>
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'report/dashboard/preview',
  component: ArrangeCards,
  options: { title: $t({ defaultMessage: '调整样式' }) },
});
