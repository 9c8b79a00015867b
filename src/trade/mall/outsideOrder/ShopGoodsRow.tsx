import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { Touchable } from '#/components/button/Touchable';
import { Card } from '#/components/page/Card';
import { Text } from '#/components/text/Text';
import { whitespace, whitespace_xs } from '#/components/theme/themeTokens';
import { quotient } from '#/services/numbers/round';
import { $t } from '#/services/text/intl';
import { GoodsPicture } from '#/trade/mall/outsideOrder/GoodsPicture';
import type { OmsShopGoods } from '#/trade/mall/outsideOrder/omsService';

const specOf = ({ spec_name, spec_value }: OmsShopGoods): string => spec_name || spec_value || '';
export const shopGoodsPrice = ({ price }: OmsShopGoods): number => quotient(price ?? 0, 100);

interface Props {
  goods: OmsShopGoods;
  onPress?: () => void;
  /** Prices, stock or a button, at the foot. */
  children?: ReactNode;
}

/** Goods of a platform store in a list. */
export function ShopGoodsRow({ goods, onPress, children }: Props) {
  const texts = (
    <>
      <Text size="h3" color="dark" fontWeight="bold" numberOfLines={2}>
        {goods.title}
      </Text>
      <Text size="h4" color="grey">
        {$t({ defaultMessage: '规格：' })}
        {specOf(goods)}
      </Text>
      {!!goods.upc && (
        <Text size="h4" color="grey">
          {goods.upc}
        </Text>
      )}
      <View style={styles.foot}>{children}</View>
    </>
  );
  return (
    <Card>
      <View style={styles.row}>
        <GoodsPicture urls={goods.image_urls ?? []} />
        {onPress ? (
          <Touchable onPress={onPress} style={styles.texts}>
            {texts}
          </Touchable>
        ) : (
          <View style={styles.texts}>{texts}</View>
        )}
      </View>
    </Card>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', gap: whitespace },
  texts: { flex: 1, gap: whitespace_xs },
  foot: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
});
