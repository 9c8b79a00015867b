import { StyleSheet, View } from 'react-native';
import { Card } from '#/components/page/Card';
import { Text } from '#/components/text/Text';
import { whitespace } from '#/components/theme/themeTokens';
import { unitPriceText } from '#/services/numbers/unitPriceText';
import { $t } from '#/services/text/intl';
import type { ItemSpec } from '#/trade/goods/company/companyGoods';
import { mayPrice } from '#/trade/goods/company/productContext';
import { sceneNames } from '#/trade/goods/company/productKinds';

interface Props {
  spec: ItemSpec;
  baseUnit?: string;
  itemApplication?: boolean;
  onPress: () => void;
}

export function SpecCard({ spec, baseUnit = '', itemApplication, onPress }: Props) {
  const { spec_unit_name: unit = '', convert_rate: rate = 0, scene_list = [] } = spec;
  const scenes = sceneNames();
  const facts = [
    $t({ defaultMessage: '条码：{code}' }, { code: spec.bar_code ?? '' }),
    unit === baseUnit && rate === 1 ? unit : `1${unit}=${rate}${baseUnit}`,
    scene_list.map((scene) => scenes[scene]).join($t({ defaultMessage: '、' })),
  ];
  return (
    <Card onPress={onPress} header={[spec.spec_code, spec.spec_name].filter(Boolean).join('|')}>
      <View style={styles.row}>
        {spec.main_spec_flag && (
          <Text size="h4" color="primary">
            {$t({ defaultMessage: '主规格' })}
          </Text>
        )}
        {facts.filter(Boolean).map((fact) => (
          <Text key={fact} size="h4" color="grey">
            {fact}
          </Text>
        ))}
        {mayPrice('零售价', '查询', { itemApplication }) && (
          <Text size="h4" color="dark">
            {$t({ defaultMessage: '标准售价' })}{' '}
            <Text color="primary">¥{unitPriceText(spec.item_grade_regular_price)}</Text>
          </Text>
        )}
      </View>
    </Card>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', flexWrap: 'wrap', columnGap: whitespace * 2, rowGap: whitespace },
});
