import { scaleBlock } from '#/components/theme/sizeScale';
import { navigate } from '#/services/navigation/rootNavigation';
import { blockCodeOf, type CardRows, keyExtractor } from '#/trade/report/dashboard/cards';
import { DataBlock } from '#/trade/report/dashboard/DataBlock';
import { DraggableList } from '#/trade/report/dashboard/DraggableList';
import type { DashboardDetail } from '#/trade/report/dashboard/dashboardService';
import { Shape } from '#/trade/report/dashboard/grid';
import type { ReportQuery } from '#/trade/report/reportService';

interface Props {
  rows: CardRows;
  query: ReportQuery;
  /** Set while the cards are being arranged. Otherwise a press opens the figure of a card. */
  arranging?: {
    onChange: (rows: CardRows) => void;
    onDragStart: () => void;
    onDragEnd: () => void;
  };
}

const openCard = (card: DashboardDetail, query: ReportQuery) =>
  navigate('report/dashboard/detail', {
    ...query,
    id: card.dataBlockKey,
    code: blockCodeOf(card),
    name: card.dashboardDetailName,
  });

/** The cards of a dashboard, with at most two in a row. */
export const DashboardGrid = ({ rows, query, arranging }: Props) => (
  <DraggableList
    {...arranging}
    editable={!!arranging}
    data={rows}
    columns={2}
    keyExtractor={keyExtractor}
    heightOf={(shape) => scaleBlock(shape === Shape.Rect ? 278 : 140)}
    renderItem={(card, shape) => (
      <DataBlock
        id={card.dataBlockKey}
        code={blockCodeOf(card)}
        name={card.dashboardDetailName}
        query={query}
        type={shape}
        onPress={arranging ? undefined : () => openCard(card, query)}
      />
    )}
  />
);
