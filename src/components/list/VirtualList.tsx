import { createContext, memo, type ReactNode, type Ref, use } from 'react';
import { type CellRendererProps, FlatList, type FlatListProps, View } from 'react-native';
import { useSteady } from '#/components/hooks/useSteady';

export interface VirtualRow<Item> {
  item: Item;
  index: number;
}

export interface RowGroups<Item> {
  /** The group of a record, such as the day of a document. */
  of: (item: Item) => string;
  heading: (group: string) => ReactNode;
}

export interface VirtualListProps<Item> extends Omit<FlatListProps<Item>, 'renderItem' | 'CellRendererComponent'> {
  ref?: Ref<FlatList<Item>>;
  renderItem: (row: VirtualRow<Item>) => ReactNode;
  groups?: RowGroups<Item>;
  /** The row that is drawn above its neighbours, such as one that is dragged. */
  raisedRow?: number;
}

interface RowProps extends VirtualRow<unknown> {
  renderItem: (row: VirtualRow<never>) => ReactNode;
  /** Not read: a change makes `memo` draw the row again. */
  extraData: unknown;
  /** The group that begins with this row. */
  group?: string;
  heading?: (group: string) => ReactNode;
}

/** A row. It is only drawn again when its own record changes. */
const Row = memo(function Row({ renderItem, item, index, group, heading }: RowProps) {
  const row = renderItem({ item: item as never, index });
  if (group === undefined) return row;
  return (
    <>
      {heading?.(group)}
      {row}
    </>
  );
});

const RaisedRow = createContext<number | undefined>(undefined);

function Cell({ index, style, onLayout, onFocusCapture, children }: CellRendererProps<unknown>) {
  const isRaised = use(RaisedRow) === index;
  return (
    <View role="listitem" style={[style, isRaised && { zIndex: 1 }]} onLayout={onLayout} {...{ onFocusCapture }}>
      {children}
    </View>
  );
}

/** A list that only mounts the rows around its visible part. */
export function VirtualList<Item>({ renderItem, extraData, groups, raisedRow, ...rest }: VirtualListProps<Item>) {
  const extra: unknown = useSteady(extraData);
  const groupAt = (index: number) => {
    const item = rest.data?.[index];
    return item === undefined ? undefined : groups?.of(item);
  };
  const list = (
    <FlatList
      role="list"
      windowSize={3}
      // Phones would use the first press after typing only to close the keyboard.
      keyboardShouldPersistTaps="handled"
      {...rest}
      renderItem={({ item, index }) => {
        const group = groupAt(index);
        return (
          <Row
            item={item}
            index={index}
            renderItem={renderItem}
            extraData={extra}
            group={group === groupAt(index - 1) ? undefined : group}
            heading={groups?.heading}
          />
        );
      }}
      CellRendererComponent={Cell}
      extraData={extra}
    />
  );
  return <RaisedRow value={raisedRow}>{list}</RaisedRow>;
}
