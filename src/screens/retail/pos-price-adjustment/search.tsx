import { CameraScanner } from '#/components/media/CameraScanner';
import { GoodsSearch } from '#/documents/GoodsSearch';
import { defineScreen } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { useShownGoods } from '#/trade/till/goodsSwitches';
import { adjustmentSwitches, priceScope } from '#/trade/till/priceAdjustment/adjustableGoods';
import { PricedGoodsRow } from '#/trade/till/priceAdjustment/PricedGoodsRow';
import { useTillPrices } from '#/trade/till/priceAdjustment/priceAdjustmentKind';
import { adjustableGoods } from '#/trade/till/priceAdjustment/priceAdjustmentService';

export type { DocumentParams as Params } from '#/services/navigation/routes';

/** Finds goods by words. Scans go to the list of goods below. */
function PriceGoodsSearch() {
  const adjustment = useTillPrices();
  return (
    <GoodsSearch
      limit={10}
      searchItems={adjustableGoods.searchItems}
      query={{ ...priceScope(adjustment.get()), ...useShownGoods(adjustmentSwitches) }}
      renderItem={(goods) => <PricedGoodsRow adjustment={adjustment} goods={goods} />}
    />
  );
}

export const StackScreen = defineScreen({
  name: 'retail/pos-price-adjustment/search',
  component: PriceGoodsSearch,
  options: { title: $t({ defaultMessage: '商品查询' }), headerRight: () => <CameraScanner /> },
});
