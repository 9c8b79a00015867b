import { ActionFooter } from '#/components/button/ActionFooter';
import { HeaderSearch } from '#/components/header/HeaderSearch';
import { GoodsEntry } from '#/documents/GoodsEntry';
import { LineCount } from '#/documents/LineCount';
import { openSupplierPriceLine, PriceGoodsRow } from '#/screens/vio/supplier-price-adjust/PriceGoodsRow';
import { navigate } from '#/services/navigation/rootNavigation';
import { defineScreen } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { usePriceAdjustment, usePriceOrder } from '#/trade/purchase/priceAdjustment/priceAdjustDocument';
import {
  adjustedGoodsScope,
  getGoodsToAdjust,
  getScannedGoodsToAdjust,
} from '#/trade/purchase/priceAdjustment/priceAdjustService';

/** Chooses goods for new prices. */
function PriceGoods() {
  const adjustment = usePriceAdjustment();
  const order = usePriceOrder(adjustment);
  return (
    <GoodsEntry
      takesFirst
      getItems={getGoodsToAdjust}
      getItemByScan={(code) => getScannedGoodsToAdjust(code, adjustedGoodsScope(order))}
      query={adjustedGoodsScope(order)}
      lines={[]}
      renderItem={(goods) => <PriceGoodsRow adjustment={adjustment} goods={goods} />}
      onScan={(goods) => openSupplierPriceLine(adjustment, goods)}
      hearsFor={['vio/supplier-price-adjust/search']}
      footer={
        <ActionFooter
          left={<LineCount count={order.supplierAdjustmentDetails.length} />}
          actions={[
            {
              text: $t({ defaultMessage: '清单' }),
              type: 'primary',
              onPress: () => navigate('vio/supplier-price-adjust/order', { doc: adjustment.key }),
            },
          ]}
        />
      }
    />
  );
}

export const StackScreen = defineScreen({
  name: 'vio/supplier-price-adjust/goods',
  component: PriceGoods,
  options: {
    title: $t({ defaultMessage: '选择商品' }),
    headerRight: () => <HeaderSearch onPress={() => navigate('vio/supplier-price-adjust/search')} />,
  },
});
