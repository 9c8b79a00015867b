import type { ReactNode } from 'react';
import { Touchable } from '#/components/button/Touchable';
import { GoodsView } from '#/components/goods/GoodsView';
import { Price } from '#/components/money/Price';
import { tellFailure } from '#/components/overlay/tellFailure';
import type { GoodsRecord } from '#/services/goods/records';

/** Takes a pressed product, or a scanned one and its code. Errors are shown to the user. */
export type TakeGoods = (goods: GoodsRecord, code?: string) => Promise<void>;

interface Props {
  goods: GoodsRecord;
  take: TakeGoods;
  /** Lines under the name. Default: the specification. */
  facts?: ReactNode;
}

/** A product with its price at the till. */
export const TillGoodsRow = ({ goods, take, facts = goods.itemSpec ?? '' }: Props) => (
  <Touchable onPress={() => void take(goods).catch(tellFailure)}>
    <GoodsView itemName={goods.itemName} posImageDTOS={goods.posImageDTOS} itemSpec={facts}>
      <Price price={goods.itemBranchSalePrice} unit={goods.itemUnit} />
    </GoodsView>
  </Touchable>
);
