import { useState } from 'react';
import { Pressable, ScrollView, StyleSheet, View } from 'react-native';
import { CardView } from '#/components/page/CardView';
import { useCentring } from '#/components/page/useCentring';
import { Text, type TextColor } from '#/components/text/Text';
import { scaleFont, scaleSize } from '#/components/theme/sizeScale';
import { border_radius, bottom_border_color, whitespace, whitespace_lg } from '#/components/theme/themeTokens';

type Value = string | number | null | undefined;

export interface FundColumn<Field extends string = string> {
  title: string;
  /** The field of the records that the column lists. */
  dataIndex: Field;
  color?: TextColor;
}

interface Props<Field extends string> {
  title?: string;
  data?: readonly { [Key in Field]?: Value }[];
  columns?: readonly FundColumn<Field>[];
  /** Rows are counted from 0. */
  cellTouch?: (value: Value, dataIndex: Field, row: number) => void;
}

/** A table with a card for each column, for more columns than a phone is wide. */
export function FundTable<Field extends string>({ title, data = [], columns = [], cellTouch }: Props<Field>) {
  const { row, place, centre } = useCentring();
  const [marked, setMarked] = useState<number>();

  const touch = (column: number, line: number, value: Value) => {
    centre(column);
    setMarked((current) => (current === line ? undefined : line));
    cellTouch?.(value, columns[column]!.dataIndex, line);
  };
  return (
    <View>
      {title ? (
        <View style={styles.header}>
          <Text role="heading" size={scaleFont(34)} color="dark">
            {title}
          </Text>
        </View>
      ) : null}
      <ScrollView {...row} contentContainerStyle={styles.cards}>
        {columns.map(({ title: name, dataIndex, color = 'dark' }, column) => (
          <View key={name} onLayout={place(column)}>
            <CardView>
              <View style={styles.cell}>
                <Text size="h3" color="grey">
                  {name}
                </Text>
              </View>
              {data.map(({ [dataIndex]: value }, line) => (
                <Pressable
                  key={line}
                  role="button"
                  aria-pressed={line === marked}
                  aria-label={`${name} ${value ?? ''}`}
                  onPress={() => touch(column, line, value)}
                  style={[styles.cell, line === marked && styles.marked]}
                >
                  <Text size={scaleFont(34)} color={color}>
                    {value}
                  </Text>
                </Pressable>
              ))}
            </CardView>
          </View>
        ))}
      </ScrollView>
    </View>
  );
}

const styles = StyleSheet.create({
  header: {
    alignItems: 'center',
    padding: whitespace,
    borderTopLeftRadius: border_radius,
    borderTopRightRadius: border_radius,
    backgroundColor: '#fff',
  },
  cards: { gap: whitespace, paddingHorizontal: whitespace / 2, paddingVertical: whitespace / 2 },
  cell: {
    height: scaleSize(90),
    minWidth: scaleSize(200),
    alignItems: 'center',
    justifyContent: 'center',
    paddingHorizontal: whitespace_lg,
    borderBottomWidth: StyleSheet.hairlineWidth,
    borderBottomColor: bottom_border_color,
  },
  marked: { backgroundColor: '#eee' },
});
