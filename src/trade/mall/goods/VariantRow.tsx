import { GoodsItem } from '#/components/goods/GoodsItem';
import { Check } from '#/components/input/Check';
import { ListItem } from '#/components/list/ListItem';
import { Price } from '#/components/money/Price';
import { Text } from '#/components/text/Text';
import { round } from '#/services/numbers/round';
import type { ZorvaneVariant } from '#/trade/mall/goods/zorvaneProduct';

interface Props {
  goods: ZorvaneVariant;
  checked: boolean;
  changeChecked: () => void;
  /** The variant can be neither added nor removed. */
  disable?: boolean;
}

/** A variant that is picked by a press. */
export function VariantRow({ goods, checked, changeChecked, disable = false }: Props) {
  const { product, variant, weight, image, std_price, mix_product_name } = goods;
  return (
    <ListItem
      role="checkbox"
      aria-checked={checked}
      aria-disabled={disable}
      onPress={disable ? undefined : changeChecked}
      extra={disable ? undefined : <Check checked={checked} />}
    >
      <GoodsItem
        size="md"
        itemName={product.name}
        url={image?.url || product.images?.[0]?.url}
        itemSpec={
          <>
            {!!mix_product_name && (
              <Text size="sm" color="grey">
                {mix_product_name}
              </Text>
            )}
            <Text size="sm" color="grey">
              {`${variant ?? ''}/${round(weight ?? 0, 3)}`}
            </Text>
          </>
        }
      >
        <Price price={std_price ?? undefined} />
      </GoodsItem>
    </ListItem>
  );
}
