import { memo, type ReactNode, type Ref, useState } from 'react';
import { type CellRendererProps, FlatList, type FlatListProps, View } from 'react-native';

export interface ListRow<Item> {
  item: Item;
  index: number;
}

export interface VirtualListProps<Item> extends Omit<FlatListProps<Item>, 'renderItem' | 'CellRendererComponent'> {
  ref?: Ref<FlatList<Item>>;
  renderItem: (row: ListRow<Item>) => ReactNode;
}

const sameValues = (a: unknown, b: unknown): boolean =>
  Object.is(a, b) ||
  (Array.isArray(a) &&
    Array.isArray(b) &&
    a.length === b.length &&
    a.every((value, index) => Object.is(value, b[index])));

/** A list of values that is written anew on every drawing counts as the same until one of them changes. */
export function useSteady<Value>(values: Value): Value {
  const [held, setHeld] = useState(() => values);
  if (sameValues(held, values)) return held;
  setHeld(() => values);
  return values;
}

interface RowProps extends ListRow<unknown> {
  renderItem: (row: ListRow<never>) => ReactNode;
  /** Not read here: a change of it draws the row again. */
  extraData: unknown;
}

/** Drawn again only when its own record changes, however long the list. */
const Row = memo(function Row({ renderItem, item, index }: RowProps) {
  return renderItem({ item: item as never, index });
});

const Cell = ({ style, onLayout, onFocusCapture, children }: CellRendererProps<unknown>) => (
  <View role="listitem" style={style} onLayout={onLayout} {...{ onFocusCapture }}>
    {children}
  </View>
);

/** Rows of which only those around the visible part exist. */
export function VirtualList<Item>({ renderItem, extraData, ...rest }: VirtualListProps<Item>) {
  const extra: unknown = useSteady(extraData);
  return (
    <FlatList
      role="list"
      windowSize={3}
      {...rest}
      renderItem={({ item, index }) => <Row item={item} index={index} renderItem={renderItem} extraData={extra} />}
      CellRendererComponent={Cell}
      extraData={extra}
    />
  );
}
