import { useGoodsLayout } from '#/components/hooks/useGoodsLayout';
import type { GoodsRecord } from '#/services/goods/records';
import { takePriced } from '#/trade/till/priceAdjustment/adjustableGoods';
import type { TillPriceAdjustment } from '#/trade/till/priceAdjustment/priceAdjustmentKind';
import { TillGoodsRow } from '#/trade/till/TillGoodsRow';

/** A product whose price can be adjusted. */
export function PricedGoodsRow({ adjustment, goods }: { adjustment: TillPriceAdjustment; goods: GoodsRecord }) {
  const facts = useGoodsLayout('adjustPrice', goods);
  return <TillGoodsRow goods={goods} facts={facts} take={(taken) => takePriced(adjustment, taken)} />;
}
