import { Price } from '#/components/money/Price';
import { roundUsePrice } from '#/services/goods/priceRounding';
import { product } from '#/services/numbers/round';
import { useSession } from '#/services/session/session';
import type { RequestOrderLine } from '#/trade/requisition/requestLine';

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
