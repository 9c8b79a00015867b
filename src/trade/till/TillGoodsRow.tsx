import type { ReactNode } from 'react';
import { Touchable } from '#/components/button/Touchable';
import { GoodsView } from '#/components/goods/GoodsView';
import { Price } from '#/components/money/Price';
import { Modal } from '#/components/overlay/Modal';
import type { GoodsRecord } from '#/services/goods/records';
import { messageOf } from '#/services/http/reply';

/** Takes a product that was pressed, or scanned with this code. What it rejects with is shown. */
export type TakeGoods = (goods: GoodsRecord, code?: string) => Promise<void>;

interface Props {
  goods: GoodsRecord;
  take: TakeGoods;
  /** Lines under the name; the specification unless given. */
  facts?: ReactNode;
}

/** A product with its price at the till. */
export const TillGoodsRow = ({ goods, take, facts = goods.itemSpec ?? '' }: Props) => (
  <Touchable onPress={() => void take(goods).catch((error) => Modal.error(messageOf(error)))}>
    <GoodsView itemName={goods.itemName} posImageDTOS={goods.posImageDTOS} itemSpec={facts}>
      <Price price={goods.itemBranchSalePrice} unit={goods.itemUnit} />
    </GoodsView>
  </Touchable>
);
