import { Search } from '#/components/list/Search';
import { useLivePicks } from '#/components/picker/useLivePicks';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import {
  handleSelectGood,
  isDisabled,
  isSameVariant,
  type PickedGoods,
  type PickLimits,
} from '#/trade/mall/goods/promotionGoods';
import { VariantRow } from '#/trade/mall/goods/VariantRow';
import type { ZorvaneVariant } from '#/trade/mall/goods/zorvaneProduct';
import { getProducts } from '#/trade/mall/goods/zorvaneProductService';

export interface Params extends PickLimits {
  value: readonly PickedGoods[];
  onChange: (lines: PickedGoods[]) => void;
}

/** Finds the same variants by words. The list below hears of each tick. */
function SearchPromotionGoods({ route }: ScreenProps<Params>) {
  const { value, onChange, ...limits } = route.params;
  const { lines, toggle } = useLivePicks({ value, onChange, isSame: isSameVariant });
  return (
    <Search<ZorvaneVariant>
      autoFocus
      noFetchWhenNoKeywords
      renews={false}
      limit={10}
      placeholder={$t({ defaultMessage: '请输入商品名称|商品条码|商品代码' })}
      extraData={lines}
      keyExtractor={({ id }) => String(id)}
      fetch={({ keywords, page, limit }) =>
        getProducts({ name_or_code_or_barcode: keywords, page_number: page, page_size: limit, enable: true })
      }
      renderItem={({ item }) => (
        <VariantRow
          goods={item}
          checked={lines.some(({ variant_id }) => variant_id === item.id)}
          changeChecked={() => toggle(handleSelectGood(item))}
          disable={isDisabled(item, limits)}
        />
      )}
    />
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'zorvane/zorvane-fulldiscount-promotion/search',
  component: SearchPromotionGoods,
  options: () => ({ title: $t({ defaultMessage: '选择商品' }) }),
});
