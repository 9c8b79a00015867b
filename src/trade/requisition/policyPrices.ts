import { averagePrice } from '#/services/goods/averagePrice';
import { roundUsePrice } from '#/services/goods/priceRounding';
import { rateOf } from '#/services/goods/units';
import { difference, product, quotient, round } from '#/services/numbers/round';
import type { Setting } from '#/services/session/setting';
import { type RequestOrderLine, requestedQty } from '#/trade/requisition/requestLine';

/** One step of a policy that makes goods cheaper by the quantity. Quantities are in base units. */
export interface TransferPolicyTier {
  /** What the policy allows in all, 0 for any quantity, and what of it is used up. */
  limitQty?: number;
  saleQty?: number;
  minQty: number;
  policyNo: string;
  /** A price per base unit, or with type 1 a factor on the standard price. */
  itemPolicyPrice: number;
  policyType?: number;
}

/** By product, each product's tiers by the quantity at which they start. */
export type TransferPolicyMap = Map<number, TransferPolicyTier[]>;

const FACTOR = 1;

/** What the line costs under the policies; the standard price where none of them holds. */
function priceOf(quantity: number, standardPrice: number, tiers: TransferPolicyTier[]) {
  const standard = { itemPrice: standardPrice, policyNo: undefined };
  const tier = tiers.findLast(({ minQty }) => minQty <= quantity);
  if (!tier) return standard;
  const policyPrice = tier.policyType === FACTOR ? product(tier.itemPolicyPrice, standardPrice) : tier.itemPolicyPrice;
  if (policyPrice >= standardPrice) return standard;
  const isUnlimited = tier.limitQty === 0;
  const left = tier.limitQty && typeof tier.saleQty === 'number' ? difference(tier.limitQty, tier.saleQty) : 0;
  if (!isUnlimited && left <= 0) return standard;
  const isPartly = !isUnlimited && quantity >= left;
  return {
    policyNo: tier.policyNo,
    itemPrice: isPartly ? averagePrice(quantity, { limit: left, policyPrice, standardPrice }) : policyPrice,
  };
}

/** The line at its standard price, where a policy has given it another one. */
export const withoutPolicy = (line: RequestOrderLine): RequestOrderLine =>
  line.policyNo && line.itemStdPrice
    ? {
        ...line,
        policyNo: undefined,
        itemPrice: line.itemStdPrice,
        itemUsePrice: round(product(line.itemStdPrice, line.itemUseRate), 4),
      }
    : line;

/** The line at the price that the policies give it for its quantity. */
export function atRequestPolicyPrice(
  line: RequestOrderLine,
  policies?: TransferPolicyMap,
  setting?: Setting,
): RequestOrderLine {
  const rounded = (priced: RequestOrderLine): RequestOrderLine => {
    if (!setting?.transferPriceRounding || priced.itemUsePrice === undefined) return priced;
    const itemUsePrice = roundUsePrice(priced.itemUsePrice, setting);
    return { ...priced, itemUsePrice, itemPrice: quotient(itemUsePrice, rateOf(priced)) };
  };

  const tiers = policies?.get(line.itemNum);
  if (!tiers?.length || !line.itemStdPrice) return rounded(line);
  const { itemPrice, policyNo } = priceOf(requestedQty(line), line.itemStdPrice, tiers);
  if (itemPrice === line.itemPrice) return rounded(line);
  return rounded({ ...line, policyNo, itemPrice, itemUsePrice: product(itemPrice, line.itemUseRate) });
}
