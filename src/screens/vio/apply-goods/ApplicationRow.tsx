import { Pressable, StyleSheet, View } from 'react-native';
import { Card } from '#/components/page/Card';
import { Tag } from '#/components/text/Tag';
import { Text } from '#/components/text/Text';
import { whitespace, whitespace_xs } from '#/components/theme/themeTokens';
import { itemTypes } from '#/services/constants/sharedEnums';
import { $t } from '#/services/text/intl';
import type { NewGoodsApplication } from '#/trade/goods/application';

interface Props {
  order: NewGoodsApplication;
  onPress: () => void;
}

/** One application in its list. */
export function ApplicationRow({ order, onPress }: Props) {
  const { branchName, applyPositemCreateTime, posItemV2DTO: goods } = order;
  const { itemName = '', itemPinyin, itemType, itemCode = '', itemBarcode = '', itemMemo } = goods;
  const type = itemTypes()[itemType ?? 0];
  return (
    <Pressable role="button" onPress={onPress} style={({ pressed }) => pressed && styles.pressed}>
      <Card>
        <View style={styles.lines}>
          <View style={styles.head}>
            <Text size="h3" color="dark" fontWeight="bold">
              {itemName}
            </Text>
            {itemPinyin ? <Tag type="primary">{itemPinyin}</Tag> : null}
            {type ? <Tag type="primary">{type}</Tag> : null}
          </View>
          <Text size="h4" color="grey">
            {$t({ defaultMessage: '商品代码：' })}
            {itemCode}
          </Text>
          <Text size="h4" color="grey">
            {$t({ defaultMessage: '商品条码：' })}
            {itemBarcode}
          </Text>
          <View style={[styles.head, styles.foot]}>
            <Text size="h4" color="grey">
              {branchName}
            </Text>
            <Text size="h4" color="light">
              {applyPositemCreateTime}
            </Text>
          </View>
          {itemMemo ? (
            <Text size="h4" color="error">
              {$t({ defaultMessage: '未通过备注：' })}
              {itemMemo}
            </Text>
          ) : null}
        </View>
      </Card>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  lines: { gap: whitespace_xs },
  head: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: whitespace },
  foot: { justifyContent: 'space-between' },
  pressed: { opacity: 0.7 },
});
