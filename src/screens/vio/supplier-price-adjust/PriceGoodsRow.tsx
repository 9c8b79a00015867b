import { Pressable } from 'react-native';
import { GoodsView } from '#/components/goods/GoodsView';
import { Price } from '#/components/money/Price';
import { openLine } from '#/documents/openLine';
import type { GoodsRecord } from '#/services/goods/records';
import { unitPriceText } from '#/services/numbers/unitPriceText';
import { $t } from '#/services/text/intl';
import { type PriceAdjustment, priceLineOf } from '#/trade/purchase/priceAdjustment/priceAdjustDocument';

/** Opens the line of the goods. It is stored once it is confirmed. */
export const openSupplierPriceLine = (adjustment: PriceAdjustment, goods: GoodsRecord): void =>
  openLine('vio/supplier-price-adjust/edit', { item: priceLineOf(adjustment, goods), goods, doc: adjustment.key });

/** A product with the price at which the supplier delivers it. */
export const PriceGoodsRow = ({ adjustment, goods }: { adjustment: PriceAdjustment; goods: GoodsRecord }) => (
  <Pressable role="button" onPress={() => openSupplierPriceLine(adjustment, goods)}>
    <GoodsView
      itemName={goods.itemName}
      itemSpec={goods.itemSpec ?? ''}
      posImageDTOS={goods.posImageDTOS}
      extra={[$t({ defaultMessage: '条码：{barcode}' }, { barcode: goods.itemBarcode ?? '' })]}
    >
      <Price price={unitPriceText(goods.storeItemSupplierCost ?? 0)} unit={goods.itemUnit} />
    </GoodsView>
  </Pressable>
);
