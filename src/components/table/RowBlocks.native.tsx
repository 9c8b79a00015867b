import { memo } from 'react';
import { Text as Figure, StyleSheet, View } from 'react-native';
import { Touchable } from '#/components/button/Touchable';
import { Held } from '#/components/table/sideways';
import { BLOCK, cellText, type MountedRows, pressOf, rowsOf, type TableRow, tint } from '#/components/table/tableRow';
import { Icon } from '#/components/text/Icon';
import { Text } from '#/components/text/Text';
import { scaleSize } from '#/components/theme/sizeScale';
import {
  bottom_border_color,
  font_color_dark,
  font_size,
  grey_color,
  primary_color,
  whitespace_xs,
} from '#/components/theme/themeTokens';

interface LineProps extends Omit<MountedRows, 'rows' | 'blocks'> {
  row: TableRow;
}

const Line = memo(function Line({ row, sizes, figureSizes, onFold, from, to }: LineProps) {
  const { name, place, cells, level, isOpen } = row;
  const backgroundColor = tint(level);
  const [width, height] = [sizes.cell, sizes.row];
  const onPress = pressOf(row, sizes, onFold);
  const title = (
    <>
      {place !== undefined && (
        <Text size={scaleSize(20)} color="#fff" style={styles.place}>
          {place}
        </Text>
      )}
      <Text size={sizes.nameText} color={row.onPress ? 'primary' : 'dark'} numberOfLines={2} style={styles.name}>
        {name}
      </Text>
      {isOpen !== undefined && <Icon name={isOpen ? 'arrow-up' : 'arrow-down'} size={font_size} color={grey_color} />}
    </>
  );
  return (
    <View role="row" style={[styles.row, { height, backgroundColor }]}>
      <Held role="rowheader" style={[styles.head, { width: sizes.name, backgroundColor }]}>
        {onPress ? (
          <Touchable aria-expanded={isOpen} onPress={onPress} style={styles.press}>
            {title}
          </Touchable>
        ) : (
          title
        )}
      </Held>
      {from > 0 && <View style={{ width: from * width }} />}
      {cells.slice(from, to).map((text, column) => {
        const { lines, ...size } = cellText(figureSizes[from + column]!, sizes, text);
        return (
          <Figure key={from + column} role="cell" numberOfLines={lines} style={[styles.figure, { width, ...size }]}>
            {text}
          </Figure>
        );
      })}
    </View>
  );
});

/** The rows that are mounted. */
export function RowBlocks({ rows, blocks, ...rest }: MountedRows) {
  const height = rest.sizes.row;
  return (
    <View style={{ height: height * rows.length }}>
      {blocks.map((block, slot) => (
        <View key={slot} style={[styles.block, { top: block * BLOCK * height }]}>
          {rowsOf(rows, block).map(([row, index]) => (
            <Line key={index % BLOCK} row={row} {...rest} />
          ))}
        </View>
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  block: { position: 'absolute', left: 0, right: 0 },
  row: { flexDirection: 'row', borderColor: bottom_border_color, borderBottomWidth: StyleSheet.hairlineWidth },
  head: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: whitespace_xs,
    paddingHorizontal: whitespace_xs,
    borderColor: bottom_border_color,
    borderRightWidth: StyleSheet.hairlineWidth,
  },
  press: { flex: 1, flexDirection: 'row', alignItems: 'center', gap: whitespace_xs, height: '100%' },
  place: {
    minWidth: scaleSize(30),
    textAlign: 'center',
    borderRadius: scaleSize(2),
    overflow: 'hidden',
    backgroundColor: primary_color,
  },
  name: { flexShrink: 1 },
  figure: {
    paddingHorizontal: whitespace_xs,
    borderRightWidth: StyleSheet.hairlineWidth,
    borderColor: bottom_border_color,
    color: font_color_dark,
    textAlign: 'right',
  },
});
