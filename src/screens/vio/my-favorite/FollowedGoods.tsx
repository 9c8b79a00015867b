import type { ReactNode } from 'react';
import { GoodsView } from '#/components/goods/GoodsView';
import type { GoodsRecord } from '#/services/goods/records';
import { $t } from '#/services/text/intl';

/** A goods as the templates show it. */
export const FollowedGoods = ({ goods, children }: { goods: GoodsRecord; children?: ReactNode }) => (
  <GoodsView
    itemName={goods.itemName}
    itemSpec={goods.itemSpec}
    posImageDTOS={goods.posImageDTOS}
    extra={[
      $t({ defaultMessage: '条码：{barcode}' }, { barcode: goods.itemBarcode ?? '' }),
      $t({ defaultMessage: '基本单位：{itemUnit}' }, { itemUnit: goods.itemUnit }),
    ]}
  >
    {children}
  </GoodsView>
);
