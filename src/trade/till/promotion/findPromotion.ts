import { alike, holdsSent } from '#/documents/alike';
import { getBranchesRange } from '#/services/branch/branchRange';
import { daysAround } from '#/services/dates/daysAround';
import type { Promotion } from '#/trade/till/promotion/promotion';
import type { promotionCalls } from '#/trade/till/promotion/promotionCalls';
import { type PromotionRules, promiseOf } from '#/trade/till/promotion/promotionRules';
import { createdBetween } from '#/trade/till/retailDays';

/** Whether a row of the list has the header that was sent. Fields that the list doesn't tell don't count. */
const hasHeadOf = (sent: Promotion, row: Promotion): boolean =>
  (['type', 'dateFrom', 'dateTo', 'timeFrom', 'timeTo'] as (keyof Promotion)[]).every(
    (field) => !row[field] || row[field] === sent[field],
  );

/** Finds the promotions that a save without a reply may have made. */
export async function findPromotion<Order extends Promotion>(
  rules: PromotionRules<Order>,
  { find, read }: Pick<ReturnType<typeof promotionCalls<Order>>, 'find' | 'read'>,
  order: Order,
  at?: number,
) {
  // Goods that were named before the range grew stay in the form, and aren't sent.
  const [first] = rules.excepts(order) ? [] : order.details;
  const rows = await find({
    ...rules.query({ keywords: '', branches: getBranchesRange(), expired: '' }),
    ...createdBetween(...daysAround(at)),
    // A colleague may have audited it already: every state counts.
    item_nums: first ? [first.posVariant.itemNum] : [],
    page_number: 1,
    page_size: 100,
    orders: [{ direction: 'DESC', property: `${rules.wire.prefix}_create_time` }],
  });
  const sent = promiseOf(rules, order);
  const similar = rows.filter((row) => hasHeadOf(order, row));
  return alike(similar, 'no', async ({ no }) => holdsSent(promiseOf(rules, await read(no)), sent), 'creator');
}
