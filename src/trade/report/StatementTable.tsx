import { StyleSheet, View } from 'react-native';
import { FitText } from '#/components/text/FitText';
import { Text } from '#/components/text/Text';
import { scaleSize } from '#/components/theme/sizeScale';
import { bottom_border_color, whitespace, whitespace_lg, whitespace_xs } from '#/components/theme/themeTokens';

export interface StatementLine {
  name: string;
  /** The texts of the other columns, in their order. */
  cells: readonly string[];
}

interface StatementSection {
  /** The heads of the columns. The first column has the names of the lines. */
  heads: StatementLine;
  lines: readonly StatementLine[];
  subtotal?: StatementLine;
}

interface Props {
  sections: readonly StatementSection[];
  total?: StatementLine;
}

/** A table of amounts like a bank statement. The screen works out the totals. */
export const StatementTable = ({ sections, total }: Props) => (
  <View role="table" style={styles.table}>
    {sections.map(({ heads, lines, subtotal }) => (
      <View key={heads.name} role="rowgroup">
        <Line {...heads} kind="heads" />
        {lines.map((line, index) => (
          <Line key={index} {...line} />
        ))}
        {subtotal && <Line {...subtotal} kind="subtotal" />}
      </View>
    ))}
    {total && <Line {...total} kind="total" />}
  </View>
);

interface LineProps extends StatementLine {
  kind?: 'heads' | 'subtotal' | 'total';
}

function Line({ name, cells, kind }: LineProps) {
  const look = { size: 'h4', color: 'dark', fontWeight: kind && 'bold' } as const;
  return (
    <View role="row" style={[styles.line, kind && kind !== 'subtotal' && styles.grey]}>
      <View role={kind === 'heads' ? 'columnheader' : 'rowheader'} style={styles.name}>
        <Text {...look}>{name}</Text>
      </View>
      {cells.map((cell, index) => (
        <View key={index} role={kind === 'heads' ? 'columnheader' : 'cell'} style={styles.cell}>
          <FitText {...look} style={styles.amount}>
            {cell}
          </FitText>
        </View>
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  table: { gap: whitespace },
  line: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: whitespace_xs,
    minHeight: scaleSize(80),
    paddingHorizontal: whitespace_lg,
    paddingVertical: whitespace_xs,
    borderBottomWidth: StyleSheet.hairlineWidth,
    borderBottomColor: bottom_border_color,
    backgroundColor: '#fff',
  },
  grey: { backgroundColor: '#e5e5e5' },
  name: { flex: 3 },
  cell: { flex: 2.33 },
  amount: { textAlign: 'right' },
});
