import dayjs from 'dayjs';
import type { Booked } from '#/documents/auditQuestion';
import { goodsNamed } from '#/documents/unusual';
import { serverNow } from '#/services/http/serverClock';
import { moneyText } from '#/services/numbers/moneyText';
import { product } from '#/services/numbers/round';
import { $t } from '#/services/text/intl';
import { newPrices } from '#/trade/till/newPrices';
import type { Promotion, PromotionLine } from '#/trade/till/promotion/promotion';
import { hasEnded, isNightly, neverRuns } from '#/trade/till/promotion/promotionChecks';

/** Shows the price after a rate, as users may type 0.2 for a discount of 20%. */
export const rateEffect = (rate: number | undefined): string | false =>
  !!rate && $t({ defaultMessage: '原价¥100的商品，售价¥{price}' }, { price: moneyText(product(100, rate)) });

interface Effect<Order extends Promotion> {
  /** Returns texts about the benefits. */
  gives: (order: Order) => readonly (string | false)[];
  /** Returns the sale prices of a product. */
  soldAt: (line: PromotionLine, order: Order) => readonly (number | undefined)[];
  /** Returns the quantity from which the prices apply, if the product has one. */
  startsAt: (line: PromotionLine, order: Order) => number | undefined;
  promoted: readonly PromotionLine[];
}

/** Returns the effects of a promotion for the question before its audit, with warnings about unusual ones. */
export function promotionEffect<Order extends Promotion>(
  order: Order,
  { gives, soldAt, startsAt, promoted }: Effect<Order>,
): Booked {
  const prices = promoted.flatMap((line) => {
    const { itemNum, itemName, itemRegularPrice: before, itemCostPrice: cost } = line.posVariant;
    return soldAt(line, order).flatMap((price) =>
      price === undefined ? [] : [{ itemNum, itemName, before, price, cost, startsAt: startsAt(line, order) }],
    );
  });
  // The standard price may differ from that of a shop.
  const { warnings, facts } = newPrices(prices, $t({ defaultMessage: '标准价 → 促销价：' }));
  const dear = prices.filter(({ before, price }) => !!before && price > before);
  return {
    warnings: [
      hasEnded(order, dayjs(serverNow()).format('YYYY-MM-DD HH:mm')) &&
        $t({ defaultMessage: '活动的结束时间已过，审核后不会生效' }),
      isNightly(order) && $t({ defaultMessage: '每天的开始时间晚于结束时间，活动可能不会生效' }),
      neverRuns(order) && $t({ defaultMessage: '活动日期内没有选中的星期，活动不会生效' }),
      ...warnings,
      dear.length > 0 && $t({ defaultMessage: '高于标准价：{goods}' }, { goods: goodsNamed(dear) }),
    ],
    facts: [[$t({ defaultMessage: '活动日期：' }), `${order.dateFrom} ~ ${order.dateTo}`], ...gives(order), ...facts],
  };
}
