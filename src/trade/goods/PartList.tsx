import type { ReactNode } from 'react';
import { type SwipeAction, SwipeRow } from '#/components/list/SwipeRow';
import { VirtualList } from '#/components/list/VirtualList';
import { NoData } from '#/components/page/NoData';
import { Page } from '#/components/page/Page';
import { whitespace } from '#/components/theme/themeTokens';
import { AddFooter } from '#/trade/goods/AddFooter';

interface Props<Line> {
  lines: Line[];
  keyOf: (line: Line) => string;
  draw: (line: Line, index: number) => ReactNode;
  /** Actions that appear when the user swipes a line. */
  actionsOf: (line: Line, index: number) => SwipeAction[];
  editable: boolean;
  onAdd: () => void;
  onConfirm: () => void;
}

/** A list that is part of a product, such as its specs. Each line has its own screen. */
export const PartList = <Line,>({ lines, keyOf, draw, actionsOf, editable, onAdd, onConfirm }: Props<Line>) => (
  <Page>
    <VirtualList
      data={lines}
      keyExtractor={keyOf}
      contentContainerStyle={{ gap: whitespace }}
      ListEmptyComponent={<NoData />}
      renderItem={({ item: line, index }) => <SwipeRow actions={actionsOf(line, index)}>{draw(line, index)}</SwipeRow>}
    />
    {editable && <AddFooter onAdd={onAdd} onConfirm={onConfirm} />}
  </Page>
);
