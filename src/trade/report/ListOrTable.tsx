import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { PressArea } from '#/components/button/PressArea';
import type { PageQuery } from '#/components/list/loadedPages';
import { Icon } from '#/components/text/Icon';
import { Text } from '#/components/text/Text';
import { scaleSize } from '#/components/theme/sizeScale';
import { grey_color, primary_color, whitespace_lg } from '#/components/theme/themeTokens';
import { $t } from '#/services/text/intl';
import { DataTable } from '#/trade/report/DataTable';
import type { FigureColumn } from '#/trade/report/figureText';
import type { ColumnSort } from '#/trade/report/report';
import type { ReportRecord } from '#/trade/report/reportService';
import { SortedList } from '#/trade/report/SortedList';
import { ValueRow } from '#/trade/report/ValueRow';

interface Props<Row> {
  title: string;
  /** The field with the names of the rows, which is the first column of the table. */
  rowName: { key: string; name: string; text: (row: Row) => string };
  columns: readonly FigureColumn[];
  isTable: boolean;
  onTable: (isTable: boolean) => void;
  /** Everything that determines the rows except their order. */
  question: { query: object; [other: string]: unknown };
  /** Loads a page. Without `sort` the back office decides the order. */
  load: (question: PageQuery & { sort?: ColumnSort }) => Promise<readonly Row[]>;
  /** The number of rows per page of the list. */
  limit?: number;
  /** False means that only the table can be sorted. */
  sortsList?: boolean;
  onPress?: (row: Row) => void;
  /** Receives the shown rows, for totals that they contain. */
  onRecords?: (rows: readonly Row[]) => void;
}

/** A report that the user can switch between a list and a table. */
export function ListOrTable<Row extends ReportRecord>({
  title,
  rowName,
  columns,
  isTable,
  onTable,
  question,
  load,
  limit = 10,
  sortsList = true,
  onPress,
  onRecords,
}: Props<Row>) {
  const [chosen, setSort] = useState<ColumnSort>();
  const first = columns[0] && ([columns[0].key, 'DESC'] as const);
  const sort = sortsList ? (columns.some(({ key }) => key === chosen?.[0]) ? chosen : first) : undefined;
  const ordered = { ...question, sort };
  const look = (name: 'menu' | 'table', label: string) => {
    const isShown = isTable === (name === 'table');
    return (
      <PressArea role="button" aria-label={label} aria-pressed={isShown} onPress={() => onTable(name === 'table')}>
        <Icon name={name} size={scaleSize(40)} color={isShown ? primary_color : grey_color} />
      </PressArea>
    );
  };
  return (
    <>
      <View style={styles.head}>
        <Text role="heading" size="h2" color="dark" fontWeight="bold" style={styles.title}>
          {title}
        </Text>
        {look('menu', $t({ defaultMessage: '列表' }))}
        {look('table', $t({ defaultMessage: '表格' }))}
      </View>
      {isTable ? (
        <DataTable
          titleCol={{ ...rowName, onPress }}
          cols={columns}
          question={question}
          fetch={load}
          limit={20}
          onRecords={onRecords}
        />
      ) : (
        <SortedList
          question={ordered}
          fetch={(page) => load({ ...page, sort })}
          limit={limit}
          columns={sortsList ? columns : []}
          sort={sort}
          onSort={setSort}
          mayBeUnsorted={false}
          onRecords={onRecords}
          renderRow={(row) => (
            <ValueRow
              name={rowName.text(row)}
              figures={columns.map((column) => ({ ...column, value: row[column.key] }))}
              onPress={onPress && (() => onPress(row))}
            />
          )}
        />
      )}
    </>
  );
}

const styles = StyleSheet.create({
  head: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: whitespace_lg,
    paddingHorizontal: whitespace_lg,
    minHeight: scaleSize(88),
    backgroundColor: '#fff',
  },
  title: { flex: 1 },
});
