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

/** What a rate leaves to pay. "0.2" reads like 20% off, and takes 80% off. */
export const rateEffect = (rate: number | undefined): string | false =>
  !!rate && $t({ defaultMessage: '原价¥100的商品，售价¥{price}' }, { price: moneyText(product(100, rate)) });

interface Effect<Order extends Promotion> {
  /** What it gives, in words for the user. */
  gives: (order: Order) => readonly (string | false)[];
  /** The prices that a product is sold at. */
  soldAt: (line: PromotionLine, order: Order) => readonly (number | undefined)[];
  /** The quantity from which a product is sold so, where it has one of its own. */
  startsAt: (line: PromotionLine, order: Order) => number | undefined;
  promoted: readonly PromotionLine[];
}

/** What a promotion does once it is audited, and what is odd about it. */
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
  // Shops may sell at prices of their own.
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
