import { StyleSheet, View } from 'react-native';
import { Price } from '#/components/money/Price';
import { Card } from '#/components/page/Card';
import { Text } from '#/components/text/Text';
import { whitespace } from '#/components/theme/themeTokens';
import { $t } from '#/services/text/intl';
import { componentCost } from '#/trade/goods/company/combination';
import type { CombineItem } from '#/trade/goods/company/companyGoods';

const SEES_COST = '商品档案进货价格查看';

/** Shows one component of combined goods. */
export function ComponentCard({ component, onPress }: { component: CombineItem; onPress: () => void }) {
  const goods = component.item?.[0];
  const weight = component.unfixed_weight_flag ? $t({ defaultMessage: '不固定' }) : $t({ defaultMessage: '固定' });
  const facts = [
    $t({ defaultMessage: '条码：{code}' }, { code: goods?.bar_code ?? '' }),
    $t({ defaultMessage: '规格名称：{name}' }, { name: component.item_spec?.[0]?.spec_name ?? '' }),
    $t({ defaultMessage: '是否固定重量：{weight}' }, { weight }),
  ];
  return (
    <Card onPress={onPress} header={goods?.item_name}>
      {facts.map((fact) => (
        <Text key={fact} size="h4" color="grey">
          {fact}
        </Text>
      ))}
      <View style={styles.row}>
        <Price price={component.item_cost_price ?? 0} unit={goods?.unit_name} authority={SEES_COST} />
        <View style={styles.row}>
          <Price price={componentCost(component)} authority={SEES_COST} />
          <Text size="h3" color="dark" fontWeight="bold">
            ×{component.quantity}
          </Text>
        </View>
      </View>
    </Card>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', justifyContent: 'space-between', alignItems: 'center', gap: whitespace },
});
