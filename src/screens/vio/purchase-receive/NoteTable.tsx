import type { ReactNode } from 'react';
import { Pressable, ScrollView, StyleSheet, View } from 'react-native';
import { Check } from '#/components/input/Check';
import { VirtualList } from '#/components/list/VirtualList';
import { Icon } from '#/components/text/Icon';
import { Text } from '#/components/text/Text';
import { scaleSize } from '#/components/theme/sizeScale';
import { bottom_border_color, font_size_h4, grey_color, whitespace_xs } from '#/components/theme/themeTokens';
import { lineMoney } from '#/services/documents/lineMoney';
import { round, sum } from '#/services/numbers/round';
import { $t } from '#/services/text/intl';
import type { NoteColumn, RecognisedRow } from '#/trade/purchase/receipt/photoLines';

export type TableColumn = 'number' | NoteColumn | 'itemMoney';

interface ColumnLook {
  key: TableColumn;
  label: string;
  width: number;
}

export const tableColumns = (): ColumnLook[] => [
  { key: 'number', label: $t({ defaultMessage: '序号' }), width: 90 },
  { key: 'itemBarcode', label: $t({ defaultMessage: '条码' }), width: 260 },
  { key: 'itemName', label: $t({ defaultMessage: '名称' }), width: 300 },
  { key: 'itemQty', label: $t({ defaultMessage: '数量' }), width: 130 },
  { key: 'itemUnit', label: $t({ defaultMessage: '单位' }), width: 120 },
  { key: 'itemPrice', label: $t({ defaultMessage: '单价' }), width: 140 },
  { key: 'itemMoney', label: $t({ defaultMessage: '金额' }), width: 150 },
];

/** Whether the column is read from the note, instead of counted or calculated. */
export const isNoteColumn = (column: TableColumn): column is NoteColumn =>
  column !== 'number' && column !== 'itemMoney';

interface Props {
  rows: readonly RecognisedRow[];
  /** The columns that the receipt uses. */
  mapped: readonly TableColumn[];
  onHeader: (column: TableColumn) => void;
  onCell: (index: number, column: NoteColumn) => void;
  onCheck: (index: number, checked: boolean) => void;
  onCheckAll: (checked: boolean) => void;
}

/** Shows a recognised delivery note. The columns that the receipt uses are marked. */
export function NoteTable({ rows, mapped, onHeader, onCell, onCheck, onCheckAll }: Props) {
  const columns = tableColumns();
  const checked = rows.filter((row) => row.checked);
  const money = sum(checked.map(lineMoney));
  const hasAll = rows.length > 0 && checked.length === rows.length;
  const cell = ({ key, width }: ColumnLook) => [
    styles.cell,
    { width: scaleSize(width) },
    mapped.includes(key) && styles.mapped,
  ];

  return (
    <ScrollView horizontal contentContainerStyle={styles.table}>
      <View style={styles.table}>
        <View style={[styles.row, styles.header]}>
          <View style={styles.tick}>
            <Check checked={hasAll} aria-label={$t({ defaultMessage: '全选' })} onChange={onCheckAll} />
          </View>
          {columns.map((column) => (
            <Pressable key={column.key} role="button" onPress={() => onHeader(column.key)} style={cell(column)}>
              <Text size="h4" color="dark" fontWeight="bold">
                {column.label}
              </Text>
              {isNoteColumn(column.key) && <Icon name="arrow-down" size={font_size_h4} color={grey_color} />}
            </Pressable>
          ))}
        </View>
        <VirtualList
          data={rows}
          keyExtractor={(_, index) => String(index)}
          extraData={mapped}
          renderItem={({ item: row, index }) => (
            <View style={styles.row}>
              <View style={styles.tick}>
                <Check
                  checked={row.checked}
                  aria-label={$t({ defaultMessage: '第{place}行' }, { place: index + 1 })}
                  onChange={(isChecked) => onCheck(index, isChecked)}
                />
              </View>
              {columns.map((column) => {
                const { key } = column;
                if (!isNoteColumn(key)) {
                  return (
                    <View key={key} style={cell(column)}>
                      <Text size="h4" color="grey">
                        {key === 'number' ? index + 1 : row.itemMoney}
                      </Text>
                    </View>
                  );
                }
                return (
                  <Pressable key={key} role="button" onPress={() => onCell(index, key)} style={cell(column)}>
                    <Text size="h4" color="dark" numberOfLines={2}>
                      {row[key]}
                    </Text>
                  </Pressable>
                );
              })}
            </View>
          )}
        />
        <View style={[styles.row, styles.total]}>
          <Total label={$t({ defaultMessage: '总合计' })} />
          <Total label={$t({ defaultMessage: '商品数' })}>{checked.length}</Total>
          <Total label={$t({ defaultMessage: ', 总数' })}>{round(sum(checked.map(({ itemQty }) => itemQty)), 3)}</Total>
          <Total label={$t({ defaultMessage: ', 总金额' })}>{money}</Total>
        </View>
      </View>
    </ScrollView>
  );
}

const Total = ({ label, children }: { label: string; children?: ReactNode }) => (
  <Text size="h4" color="dark">
    {label}
    <Text size="h4" color="primary">
      {children}
    </Text>
  </Text>
);

const styles = StyleSheet.create({
  table: { flexGrow: 1, height: '100%' },
  row: {
    flexDirection: 'row',
    alignItems: 'stretch',
    minHeight: scaleSize(88),
    backgroundColor: '#fff',
    borderBottomWidth: StyleSheet.hairlineWidth,
    borderColor: bottom_border_color,
  },
  header: { minHeight: scaleSize(80) },
  total: { alignItems: 'center', paddingHorizontal: whitespace_xs * 4, gap: whitespace_xs },
  tick: { width: scaleSize(80), alignItems: 'center', justifyContent: 'center' },
  cell: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: whitespace_xs,
    padding: whitespace_xs,
    borderLeftWidth: StyleSheet.hairlineWidth,
    borderColor: bottom_border_color,
  },
  mapped: { backgroundColor: '#e6f7ee' },
});
