import type { Booked } from '#/documents/auditQuestion';
import { unusualIn } from '#/documents/unusual';
import { $t } from '#/services/text/intl';
import { priceText, seesPurchasePrice } from '#/trade/till/costSide';

/** What a product costs so far, and from now on. */
export interface NewPrice {
  itemNum: number;
  itemName: string;
  /** Absent where several shops ask prices of their own. */
  before?: number;
  price?: number;
  /** What the shop pays for it. */
  cost?: number;
  /** How many of it a customer takes for this price. */
  startsAt?: number;
}

/** More prices than these are left to the document itself. */
const MOST_PRICES = 10;

/**
 * New prices at the tills, for the question before they count, and what is odd about them. `heading` says which prices they
 * are.
 */
export function newPrices(prices: readonly NewPrice[], heading?: string): Required<Pick<Booked, 'facts' | 'warnings'>> {
  const judged = prices.map((each) => ({ ...each, itemQty: 1, itemPrice: each.price }));
  // A long list is cut, so those that stay as they are come last.
  const stays = ({ before, price }: NewPrice) => Number(before === price);
  const changesFirst = [...prices].sort((one, other) => stays(one) - stays(other));
  // Several levels or steps may have one price.
  const texts = new Set(
    changesFirst.map(({ itemName, before, price, startsAt }) => {
      const start = startsAt ? `  ${$t({ defaultMessage: '起始数量' })} ${startsAt}` : '';
      const was = before === undefined ? '' : `¥${priceText(before)} → `;
      return `${itemName}  ${was}¥${priceText(price)}${start}`;
    }),
  );
  return {
    warnings: unusualIn(judged, { cost: ({ cost }) => (seesPurchasePrice() ? cost : undefined), isPriced: true }),
    facts: [
      prices.length > 0 &&
        $t({ defaultMessage: '品项：{count}' }, { count: new Set(prices.map(({ itemName }) => itemName)).size }),
      prices.length > 0 && heading,
      ...[...texts].slice(0, MOST_PRICES),
    ],
  };
}
