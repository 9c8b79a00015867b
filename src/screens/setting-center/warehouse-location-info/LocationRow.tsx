import { StyleSheet, View } from 'react-native';
import { Card } from '#/components/page/Card';
import { Text } from '#/components/text/Text';
import { whitespace, whitespace_xs } from '#/components/theme/themeTokens';
import { $t } from '#/services/text/intl';
import type { LocationDraft } from '#/trade/goods/company/locationDraft';

/** Shows a storage location. Locations of removed goods and specs have no names. */
export function LocationRow({ item, item_spec, branch_dto, store_location = '' }: LocationDraft) {
  const branch = [branch_dto?.system_id, branch_dto?.name].filter((known) => known !== undefined).join(' | ');
  const facts = [
    [
      $t({ defaultMessage: '商品代码：{code}' }, { code: item?.item_code ?? '' }),
      $t({ defaultMessage: '速记码：{code}' }, { code: item?.pinyin ?? '' }),
    ],
    [
      $t({ defaultMessage: '规格名称：{name}' }, { name: item_spec?.spec_name ?? '' }),
      $t({ defaultMessage: '规格代码：{code}' }, { code: item_spec?.spec_code ?? '' }),
    ],
    [$t({ defaultMessage: '门店名称：{name}' }, { name: branch })],
  ];
  return (
    <Card styles={{ body: styles.lines }}>
      <Text size="h3" color="dark" fontWeight="bold" numberOfLines={2}>
        {item?.item_name}
      </Text>
      {facts.map((line) => (
        <View key={line[0]} style={styles.line}>
          {line.map((fact) => (
            <Text key={fact} size="h4" color="grey" style={styles.fact}>
              {fact}
            </Text>
          ))}
        </View>
      ))}
      <Text size="h3" color="primary" numberOfLines={4}>
        {$t({ defaultMessage: '库位信息：{location}' }, { location: store_location })}
      </Text>
    </Card>
  );
}

const styles = StyleSheet.create({
  lines: { gap: whitespace_xs },
  line: { flexDirection: 'row', gap: whitespace },
  fact: { flex: 1 },
});
