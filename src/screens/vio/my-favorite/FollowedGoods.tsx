import type { ComponentProps } from 'react';
import { GoodsView, ofGoods } from '#/components/goods/GoodsView';
import type { GoodsRecord } from '#/services/goods/records';
import { $t } from '#/services/text/intl';

interface Props extends Pick<ComponentProps<typeof GoodsView>, 'bordered' | 'style'> {
  goods: GoodsRecord;
}

/** Shows a product of a template. */
export const FollowedGoods = ({ goods, ...look }: Props) => (
  <GoodsView
    {...ofGoods(goods)}
    {...look}
    extra={[$t({ defaultMessage: '基本单位：{itemUnit}' }, { itemUnit: goods.itemUnit })]}
  />
);
