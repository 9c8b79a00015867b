import { GoodsItem } from '#/components/goods/GoodsItem';
import { ListItem } from '#/components/list/ListItem';
import { Text } from '#/components/text/Text';
import { moneyText } from '#/services/numbers/moneyText';
import { $t } from '#/services/text/intl';
import type { ZorvanePromotionGoods } from '#/trade/mall/goods/promotionGoods';
import { addressOf } from '#/trade/mall/media/uploads';

interface Props {
  goodItem: ZorvanePromotionGoods;
  /** Opens the settings of the line. Absent where the activity has no prices for single goods. */
  onPress?: () => void;
  /** The name of the activity's price; "秒杀价" unless given. */
  activityTag?: string;
  /** Goods that belong to the activity alone have no usual price. */
  isSelfCreate?: boolean;
}

/** A line of goods in the editor of an activity. */
export function PromotionGoodsItem({
  goodItem,
  onPress,
  activityTag = $t({ defaultMessage: '秒杀价' }),
  isSelfCreate = false,
}: Props) {
  const { show_images, image_url, images, show_name, product_name, price, variant, variant_name } = goodItem;
  const std_price = goodItem.std_price ?? goodItem.current_std_price ?? 0;
  return (
    <ListItem arrow={!!onPress} onPress={onPress} extra={onPress && $t({ defaultMessage: '设置' })}>
      <GoodsItem
        numberOfLines={2}
        itemName={show_name || product_name}
        url={addressOf(show_images?.[0] ?? '') || image_url || images?.[0]?.url}
        itemSpec={
          !isSelfCreate && (
            <Text size="sm" color="grey">
              {$t(
                { defaultMessage: '标准售价：￥{price}/{variant}' },
                { price: moneyText(std_price), variant: variant_name || variant || '' },
              )}
            </Text>
          )
        }
      >
        {onPress && (
          <Text size="sm" color="warning">
            {$t(
              { defaultMessage: '{label}：{value}' },
              { label: activityTag, value: `￥${moneyText(price ?? std_price)}` },
            )}
          </Text>
        )}
      </GoodsItem>
    </ListItem>
  );
}
