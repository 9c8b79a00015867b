import { ScrollView, StyleSheet, View } from 'react-native';
import { Card } from '#/components/page/Card';
import { NoData } from '#/components/page/NoData';
import { Page } from '#/components/page/Page';
import { Text } from '#/components/text/Text';
import { bottom_border_color, whitespace, whitespace_lg, whitespace_xs } from '#/components/theme/themeTokens';
import { quantityIn } from '#/services/documents/quantityText';
import { withYen, yuanText } from '#/services/numbers/moneyText';
import { $t } from '#/services/text/intl';
import type { ChainDataLine } from '#/trade/mall/group/groupSales';
import { variantName } from '#/trade/mall/variantName';
import { amountText, type NamedValue } from '#/trade/report/figureText';

interface Props<Line extends ChainDataLine> {
  totals: readonly NamedValue[];
  lines: readonly Line[];
  figuresOf: (line: Line) => readonly NamedValue[];
}

/** Money has decimals. Quantities have those that they were sold in, unless a total is rounded. */
const textOf = ({ value, precision }: NamedValue): string =>
  precision ? withYen(amountText(value ?? 0, undefined, precision)) : quantityIn(Number(value ?? 0), '', precision);

const nameOf = ({ show_name, product_name, variant }: ChainDataLine): string =>
  variantName(show_name || product_name, variant);

/** The results of a group activity: totals two to a row, and the goods below. */
export const GroupFigures = <Line extends ChainDataLine>({ totals, lines, figuresOf }: Props<Line>) => (
  <Page>
    <ScrollView>
      <View style={styles.totals}>
        {totals.map((total) => (
          <View key={total.name} style={styles.total}>
            <Text size="h4" color="grey">
              {total.name}
            </Text>
            <Text size="h1" color="dark" fontWeight="bold">
              {textOf(total)}
            </Text>
          </View>
        ))}
      </View>
      <Card header={$t({ defaultMessage: '商品明细' })}>
        {lines.length === 0 && <NoData />}
        {lines.map((line, place) => (
          <View key={place} style={[styles.line, place > 0 && styles.divided]}>
            <View style={styles.head}>
              <Text size="h3" color="dark" fontWeight="bold" style={styles.name}>
                {nameOf(line)}
              </Text>
              <Text size="h3" color="warning">
                {yuanText(line.price)}
              </Text>
            </View>
            <View style={styles.figures}>
              {figuresOf(line).map((figure) => (
                <Text key={figure.name} size="h4" color="grey" style={styles.figure}>
                  {$t({ defaultMessage: '{label}：{value}' }, { label: figure.name, value: textOf(figure) })}
                </Text>
              ))}
            </View>
          </View>
        ))}
      </Card>
    </ScrollView>
  </Page>
);

const styles = StyleSheet.create({
  totals: { flexDirection: 'row', flexWrap: 'wrap', gap: whitespace, padding: whitespace_lg },
  total: {
    flexBasis: '45%',
    flexGrow: 1,
    gap: whitespace_xs,
    padding: whitespace_lg,
    borderRadius: whitespace,
    backgroundColor: '#fff',
  },
  line: { gap: whitespace_xs, paddingVertical: whitespace },
  divided: { borderTopWidth: StyleSheet.hairlineWidth, borderTopColor: bottom_border_color },
  head: { flexDirection: 'row', justifyContent: 'space-between', gap: whitespace },
  name: { flex: 1 },
  figures: { flexDirection: 'row', flexWrap: 'wrap', rowGap: whitespace_xs },
  figure: { width: '50%' },
});
