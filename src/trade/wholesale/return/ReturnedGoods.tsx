import type { ReactNode } from 'react';
import { CardPress } from '#/components/button/CardPress';
import { GoodsView } from '#/components/goods/GoodsView';
import { SetAmount } from '#/components/input/SetAmount';
import { Price } from '#/components/money/Price';
import { PricedAmount } from '#/documents/PricedAmount';
import type { QuantityBounds } from '#/services/documents/quantityBounds';
import { getWholeSaleUseUnit } from '#/services/goods/wholesale';
import { product } from '#/services/numbers/round';
import { useSession } from '#/services/session/session';
import { GiftTag } from '#/trade/wholesale/GiftTag';
import { WHOLESALE_RETURN_PRICE } from '#/trade/wholesale/return/returnDocument';
import type { WholesaleGoods, WholesaleLine } from '#/trade/wholesale/wholesaleLines';

interface Props {
  goods: WholesaleGoods;
  /** The limits of the returned quantity. */
  bounds: QuantityBounds;
  /** The line that the return or the application already has for the goods. */
  line?: WholesaleLine;
  /** Facts that replace the specification of the goods. */
  facts?: readonly ReactNode[];
  onChange: (quantity: number) => unknown;
  onPress: () => void;
}

/** Goods that can be returned, at today's price. */
export function ReturnedGoods({ goods, bounds, line, facts, onChange, onPress }: Props) {
  const setting = useSession((state) => state.setting);
  const user = useSession((state) => state.user);
  const { itemUseUnit, itemUseRate } = line ?? getWholeSaleUseUnit(goods, setting, user);
  return (
    <CardPress onPress={onPress}>
      <GoodsView
        itemName={goods.itemName}
        itemSpec={facts ? undefined : (goods.itemSpec ?? '')}
        extra={facts}
        newFlag={goods.newItem}
        posImageDTOS={goods.posImageDTOS}
      >
        <PricedAmount
          price={
            <Price
              price={product(goods.itemWholesalePrice ?? 0, itemUseRate)}
              unit={itemUseUnit}
              authority={WHOLESALE_RETURN_PRICE}
            />
          }
        >
          <SetAmount {...bounds} value={line?.itemUseQty ?? 0} onChange={onChange} />
        </PricedAmount>
        <GiftTag line={line} />
      </GoodsView>
    </CardPress>
  );
}
