import type { ComponentProps } from 'react';
import type { OmsStockGoods } from '#/trade/mall/outsideOrder/omsService';
import { ShopGoodsRow } from '#/trade/mall/outsideOrder/ShopGoodsRow';

interface Props extends Omit<ComponentProps<typeof ShopGoodsRow>, 'goods'> {
  goods: OmsStockGoods;
}

/** Goods that a store offers to all platforms. */
export const StockGoodsRow = ({ goods: { id, title, picture, spec_value }, ...row }: Props) => (
  <ShopGoodsRow {...row} goods={{ id, title, image_urls: picture ? [picture] : [], spec_value }} />
);
