import { GoodsChoice } from '#/components/goods/GoodsChoice';
import { Price } from '#/components/money/Price';
import { openLine } from '#/documents/openLine';
import type { GoodsRecord } from '#/services/goods/records';
import { type PriceAdjustment, priceLineOf } from '#/trade/purchase/priceAdjustment/priceAdjustDocument';

/** Opens the editor on the line of the goods. It is only stored when it is confirmed. */
export const openSupplierPriceLine = (adjustment: PriceAdjustment, goods: GoodsRecord): void =>
  openLine('vio/supplier-price-adjust/edit', { item: priceLineOf(adjustment, goods), goods, doc: adjustment.key });

/** Shows a product with the price of the supplier. */
export const PriceGoodsRow = ({ adjustment, goods }: { adjustment: PriceAdjustment; goods: GoodsRecord }) => (
  <GoodsChoice goods={goods} onPress={() => openSupplierPriceLine(adjustment, goods)}>
    <Price price={goods.storeItemSupplierCost ?? 0} unit={goods.itemUnit} />
  </GoodsChoice>
);
