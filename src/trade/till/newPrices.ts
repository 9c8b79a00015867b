import type { Booked } from '#/documents/auditQuestion';
import { unusualIn } from '#/documents/unusual';
import { $t } from '#/services/text/intl';
import { priceText, seesPurchasePrice } from '#/trade/till/priceTexts';

/** The old and the new price of a product. */
export interface NewPrice {
  itemNum: number;
  itemName: string;
  /** Absent if several shops have different prices. */
  before?: number;
  price?: number;
  /** The cost for the shop. */
  cost?: number;
  /** The quantity from which the price applies. */
  startsAt?: number;
}

/** The question lists this number of prices at most. */
const MOST_PRICES = 10;

/**
 * Returns the new prices for the question before a save, with warnings about unusual ones. `heading` describes the
 * prices.
 */
export function newPrices(prices: readonly NewPrice[], heading?: string): Required<Pick<Booked, 'facts' | 'warnings'>> {
  const judged = prices.map((each) => ({ ...each, itemQty: 1, itemPrice: each.price }));
  // Unchanged prices come last, as a long list is cut.
  const stays = ({ before, price }: NewPrice) => Number(before === price);
  const changesFirst = [...prices].sort((one, other) => stays(one) - stays(other));
  // The set removes repeated texts, as several levels or steps may have the same price.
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
