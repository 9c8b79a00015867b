import { averagePrice } from '#/services/goods/averagePrice';
import { roundUsePrice } from '#/services/goods/priceRounding';
import { rateOf } from '#/services/goods/units';
import { difference, product, quotient, round } from '#/services/numbers/round';
import type { Setting } from '#/services/session/setting';
import { type RequestOrderLine, requestedQty } from '#/trade/requisition/requestLine';

/** A price step of a policy. Quantities are in base units. */
export interface TransferPolicyTier {
  /** The total quantity of the policy, 0 for any, and the used part of it. */
  limitQty?: number;
  saleQty?: number;
  minQty: number;
  policyNo: string;
  /** A price per base unit, or with type 1 a factor for the standard price. */
  itemPolicyPrice: number;
  policyType?: number;
}

/** The steps of each product, sorted by their first quantity. */
export type TransferPolicyMap = Map<number, TransferPolicyTier[]>;

const FACTOR = 1;

/** Returns the policy price of a line, or the standard price if no policy applies. */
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

/** Returns the line with its standard price. */
export const withoutPolicy = (line: RequestOrderLine): RequestOrderLine =>
  line.policyNo && line.itemStdPrice
    ? {
        ...line,
        policyNo: undefined,
        itemPrice: line.itemStdPrice,
        itemUsePrice: round(product(line.itemStdPrice, line.itemUseRate), 4),
      }
    : line;

/** Returns the line with the policy price for its quantity. */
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
