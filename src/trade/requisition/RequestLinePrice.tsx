import { Price } from '#/components/money/Price';
import { roundUsePrice } from '#/services/goods/priceRounding';
import { product } from '#/services/numbers/round';
import { useSession } from '#/services/session/session';
import { priceInUnit, type RequestGoods, type RequestOrderLine } from '#/trade/requisition/requestLine';

interface Props {
  line: RequestOrderLine;
  authority: string;
}

/** The price per use unit. If a policy has lowered it, the standard price is shown struck through. */
export function RequestLinePrice({ line, authority }: Props) {
  const setting = useSession((state) => state.setting);
  const { itemUsePrice, itemUseUnit, itemUseRate, itemStdPrice, policyNo } = line;
  const price = itemUsePrice === undefined ? undefined : roundUsePrice(itemUsePrice, setting);
  return itemStdPrice && policyNo ? (
    <Price
      price={roundUsePrice(product(itemStdPrice, itemUseRate), setting)}
      policyPrice={price}
      unit={itemUseUnit}
      authority={authority}
    />
  ) : (
    <Price price={price} unit={itemUseUnit} authority={authority} />
  );
}

/** The price of goods that aren't in the cart yet, in the unit in which the centre sends them. */
export const RequestGoodsPrice = ({ goods, authority }: { goods: RequestGoods; authority: string }) => (
  <Price
    price={priceInUnit(goods.itemBranchTransferPrice, goods.itemTransferRate ?? 1)}
    unit={goods.itemTransferUnit}
    authority={authority}
  />
);
