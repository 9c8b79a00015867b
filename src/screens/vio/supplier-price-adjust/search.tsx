import { CameraScanner } from '#/components/media/CameraScanner';
import { GoodsSearch } from '#/documents/GoodsSearch';
import { PriceGoodsRow } from '#/screens/vio/supplier-price-adjust/PriceGoodsRow';
import { defineScreen } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { usePriceAdjustment } from '#/trade/purchase/priceAdjustment/priceAdjustDocument';
import { adjustedGoodsScope, searchGoodsToAdjust } from '#/trade/purchase/priceAdjustment/priceAdjustService';

function PriceGoodsSearch() {
  const adjustment = usePriceAdjustment();
  return (
    <GoodsSearch
      searchItems={searchGoodsToAdjust}
      query={adjustedGoodsScope(adjustment.get().order)}
      renderItem={(goods) => <PriceGoodsRow adjustment={adjustment} goods={goods} />}
    />
  );
}

export const StackScreen = defineScreen({
  name: 'vio/supplier-price-adjust/search',
  component: PriceGoodsSearch,
  options: { title: $t({ defaultMessage: '选择商品' }), headerRight: () => <CameraScanner /> },
});
