import { StyleSheet, View } from 'react-native';
import { Card } from '#/components/page/Card';
import { Text } from '#/components/text/Text';
import { whitespace, whitespace_xs } from '#/components/theme/themeTokens';
import { $t } from '#/services/text/intl';
import type { ProductRecord } from '#/trade/goods/company/companyGoods';
import { UNITS, unitLabels } from '#/trade/goods/company/productChecks';

const Row = ({ cells, isHead = false }: { cells: [string, string]; isHead?: boolean }) => (
  <View style={styles.row}>
    {cells.map((cell, at) => (
      <Text key={at} size="h3" color={isHead ? 'grey' : 'dark'} style={styles.cell}>
        {cell}
      </Text>
    ))}
  </View>
);

/** Shows the units of a product with their rates. */
export function UnitTable({ item }: { item: ProductRecord }) {
  const labels = unitLabels();
  const base: [string, string | undefined, number] = [$t({ defaultMessage: '基本单位' }), item.unit_name, 1];
  const others = ([...UNITS, 'assist'] as const).map(
    (kind) => [labels[kind], item[`item_${kind}_unit`], item[`item_${kind}_rate`] ?? 1] as const,
  );
  return (
    <Card header={$t({ defaultMessage: '单位' })} style={styles.card}>
      <Row isHead cells={[$t({ defaultMessage: '单位' }), $t({ defaultMessage: '换算率' })]} />
      {[base, ...others].map(
        ([label, unit, rate]) =>
          unit && (
            <Row
              key={label}
              cells={[$t({ defaultMessage: '{label}：{value}' }, { label, value: unit }), String(rate)]}
            />
          ),
      )}
    </Card>
  );
}

const styles = StyleSheet.create({
  card: { marginBottom: whitespace },
  row: { flexDirection: 'row', paddingVertical: whitespace_xs },
  cell: { flex: 1, textAlign: 'center' },
});
