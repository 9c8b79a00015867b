import { StyleSheet, View } from 'react-native';
import { ListItem } from '#/components/list/ListItem';
import { Gallery } from '#/components/media/Gallery';
import { Text } from '#/components/text/Text';
import { whitespace_lg, whitespace_xs } from '#/components/theme/themeTokens';
import { unitPriceText } from '#/services/numbers/unitPriceText';
import { may, useMay } from '#/services/rights/may';
import { useSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { BOOKING_PRICE } from '#/trade/wholesale/booking/booking';
import { LinePrice } from '#/trade/wholesale/booking/WholesaleGoodsCard';
import { wholesaleStockText } from '#/trade/wholesale/goodsFacts';
import type { WholesaleGoods, WholesaleLine } from '#/trade/wholesale/wholesaleLines';

interface Props {
  goods: WholesaleGoods;
  line: WholesaleLine;
}

/** Shows the pictures and the price of a product. */
export function GoodsIntro({ goods, line }: Props) {
  const mayPrice = useMay(BOOKING_PRICE);
  const price = mayPrice ? unitPriceText(goods.itemWholesalePrice) : '***';
  return (
    <>
      <Gallery images={goods.posImageDTOS} />
      <View style={styles.head}>
        <Text size="h1" color="dark" fontWeight="bold">
          {line.itemName}
        </Text>
        <Text size="h4" color="grey">
          {$t({ defaultMessage: '规格：{itemSpec}' }, { itemSpec: line.itemSpec ?? '' })}
        </Text>
        <Text size="h4" color="grey">
          {$t({ defaultMessage: '批发价：¥{price}/{unit}' }, { price, unit: goods.itemUnit })}
        </Text>
        <LinePrice line={line} />
      </View>
    </>
  );
}

/** Shows the stock and the shelf life of a product. */
export function GoodsRows({ goods, line }: Props) {
  const setting = useSession((state) => state.setting);
  const user = useSession((state) => state.user);
  const showsStock = setting.centerInvenoryIgnore === false && may('库存查询');
  return (
    <>
      {showsStock && (
        <ListItem title={$t({ defaultMessage: '库存' })} extra={wholesaleStockText({ goods, line, setting, user })} />
      )}
      {setting.wholesaleBookShowProductingDate && !!goods.itemProductingDate && (
        <ListItem title={$t({ defaultMessage: '生产日期' })} extra={goods.itemProductingDate} />
      )}
      {!!goods.itemValidPeriod && (
        <ListItem title={$t({ defaultMessage: '保质期(天)' })} extra={goods.itemValidPeriod} />
      )}
    </>
  );
}

const styles = StyleSheet.create({
  head: { gap: whitespace_xs, padding: whitespace_lg, backgroundColor: '#fff' },
});
