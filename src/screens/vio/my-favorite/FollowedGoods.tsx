import type { ComponentProps } from 'react';
import { GoodsView } from '#/components/goods/GoodsView';
import type { GoodsRecord } from '#/services/goods/records';
import { $t } from '#/services/text/intl';

interface Props extends Pick<ComponentProps<typeof GoodsView>, 'bordered' | 'style'> {
  goods: GoodsRecord;
}

/** A product as the templates show it. */
export const FollowedGoods = ({ goods, ...look }: Props) => (
  <GoodsView
    {...look}
    itemName={goods.itemName}
    itemSpec={goods.itemSpec}
    posImageDTOS={goods.posImageDTOS}
    barcode={goods.itemBarcode}
    extra={[$t({ defaultMessage: '基本单位：{itemUnit}' }, { itemUnit: goods.itemUnit })]}
  />
);
