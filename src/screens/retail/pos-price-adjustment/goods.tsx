import { useLoad } from '#/components/hooks/useLoad';
import { Loaded } from '#/components/page/Loaded';
import { extendedCategoryTree } from '#/services/goods/categoryTree';
import { navigate } from '#/services/navigation/rootNavigation';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { useShownGoods } from '#/trade/till/goodsSwitches';
import { adjustmentSwitches, priceScope, takePriced } from '#/trade/till/priceAdjustment/adjustableGoods';
import { PricedGoodsRow } from '#/trade/till/priceAdjustment/PricedGoodsRow';
import { useTillPriceOrder, useTillPrices } from '#/trade/till/priceAdjustment/priceAdjustmentKind';
import { adjustableGoods, priceItemCategory } from '#/trade/till/priceAdjustment/priceAdjustmentService';
import { TillGoodsEntry } from '#/trade/till/TillGoodsEntry';

export type { DocumentParams as Params } from '#/services/navigation/routes';

/** Chooses the goods of a price adjustment. */
function PriceGoods({ navigation }: ScreenProps) {
  const adjustment = useTillPrices();
  const order = useTillPriceOrder(adjustment);
  const query = { ...priceScope(order), ...useShownGoods(adjustmentSwitches) };
  const { key } = adjustment;
  // The switches hide goods, but no categories.
  const found = useLoad(async () => extendedCategoryTree(await priceItemCategory(query)));
  return (
    <Loaded from={found}>
      {(categories) => (
        <TillGoodsEntry
          navigation={navigation}
          categories={categories}
          getItems={adjustableGoods.getItems}
          getItemByScan={(code) => adjustableGoods.getItemByScan(code, query)}
          query={query}
          switches={adjustmentSwitches}
          take={(goods, code) => takePriced(adjustment, goods, code)}
          renderItem={(goods) => <PricedGoodsRow adjustment={adjustment} goods={goods} />}
          hearsFor={['retail/pos-price-adjustment/search']}
          count={order.details.length}
          openSearch={() => navigate('retail/pos-price-adjustment/search', { doc: key })}
          openList={() =>
            key === undefined
              ? navigate('retail/pos-price-adjustment/order')
              : navigate('retail/pos-price-adjustment/process-order', { id: key })
          }
        />
      )}
    </Loaded>
  );
}

export const StackScreen = defineScreen({
  name: 'retail/pos-price-adjustment/goods',
  component: PriceGoods,
  options: { title: $t({ defaultMessage: '商品调价' }) },
});
