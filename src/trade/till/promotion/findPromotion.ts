import { alike, holdsSent } from '#/documents/alike';
import { getBranchesRange } from '#/services/branch/branchRange';
import { daysAround } from '#/services/dates/daysAround';
import type { Promotion } from '#/trade/till/promotion/promotion';
import type { promotionCalls } from '#/trade/till/promotion/promotionCalls';
import { type PromotionRules, promiseOf } from '#/trade/till/promotion/promotionRules';
import { createdBetween } from '#/trade/till/retailDays';

/**
 * Returns whether a row of the list matches the header that was sent. Fields that are missing in the row are ignored.
 */
const hasHeadOf = (sent: Promotion, row: Promotion): boolean =>
  (['type', 'dateFrom', 'dateTo', 'timeFrom', 'timeTo'] as (keyof Promotion)[]).every(
    (field) => !row[field] || row[field] === sent[field],
  );

/** Finds promotions that a save without a reply may have created. */
export async function findPromotion<Order extends Promotion>(
  rules: PromotionRules<Order>,
  { find, read }: Pick<ReturnType<typeof promotionCalls<Order>>, 'find' | 'read'>,
  order: Order,
  at?: number,
) {
  // Goods that were chosen before the range was widened stay in the form, but aren't sent.
  const [first] = rules.excepts(order) ? [] : order.details;
  const rows = await find({
    ...rules.query({ keywords: '', branches: getBranchesRange(), expired: '' }),
    ...createdBetween(...daysAround(at)),
    // All states are searched, as the promotion may have been audited already.
    item_nums: first ? [first.posVariant.itemNum] : [],
    page_number: 1,
    page_size: 100,
    orders: [{ direction: 'DESC', property: `${rules.wire.prefix}_create_time` }],
  });
  const sent = promiseOf(rules, order);
  const similar = rows.filter((row) => hasHeadOf(order, row));
  return alike(similar, 'no', async ({ no }) => holdsSent(promiseOf(rules, await read(no)), sent), 'creator');
}
