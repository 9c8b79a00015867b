import { lineKey } from '#/services/documents/lineKey';
import type { GradedGoods } from '#/trade/goods/pickGrade';
import type { ChosenGoods } from '#/trade/till/goodsSelection';
import type { PromotedGoods, Promotion, PromotionLine } from '#/trade/till/promotion/promotion';
import type { PromotionDocument, PromotionKind } from '#/trade/till/promotion/promotionKind';
import type { LineOf } from '#/trade/till/promotion/promotionRules';
import type { PricedGoods } from '#/trade/till/retailGoods';

/**
 * Functions for the screens that choose goods. They write into the open document, so that leaving a screen loses no
 * goods.
 */

export const promotedKey = ({ posVariant }: PromotionLine): string => lineKey(posVariant);

/** Returns the list that the current range uses. The other list is kept for a change of the range. */
export const goodsList = <Order extends Promotion>(
  { excepts, exceptionsIn }: PromotionKind<Order>,
  order: Order,
): 'details' | 'exceptItem' => (excepts(order) && exceptionsIn !== 'details' ? 'exceptItem' : 'details');

const change = <Order extends Promotion>(
  promotion: PromotionDocument<Order>,
  changes: (order: Order) => Partial<Promotion>,
): void => {
  const { order } = promotion.get();
  promotion.set({ order: { ...order, ...changes(order) } });
};

/** Returns "红富士苹果(特级)", or one of the names if it contains the other. */
export const gradedName = (itemName: string, gradeName: string | undefined): string => {
  if (!gradeName || itemName.includes(gradeName)) return itemName;
  return gradeName.includes(itemName) ? gradeName : `${itemName}(${gradeName})`;
};

/** Adds a product with its current prices. Returns nothing if the promotion contains it already. */
export function addPromoted<Order extends Promotion>(
  kind: PromotionKind<Order>,
  promotion: PromotionDocument<Order>,
  { goods, grade }: GradedGoods<PricedGoods>,
): LineOf<Order> | undefined {
  const price = (grade ? grade.itemGradeRegularPrice : goods.itemBranchSalePrice) ?? undefined;
  const posVariant: PromotedGoods = {
    itemNum: goods.itemNum,
    itemName: gradedName(goods.itemName, grade?.itemGradeName),
    itemGradeNum: grade?.itemGradeNum,
    itemRegularPrice: price,
    itemTransferPrice: goods.itemTransferPrice,
    itemCostPrice: goods.itemLatestInPrice || goods.itemCostPrice,
  };
  const { order } = promotion.get();
  const line = { posVariant, ...kind.newLine?.(price, posVariant, order) } as LineOf<Order>;
  if (order.details.some((each) => promotedKey(each) === promotedKey(line))) return undefined;
  change(promotion, ({ details }) => ({ details: [...details, line] }));
  return line;
}

export const replacePromoted = <Order extends Promotion>(promotion: PromotionDocument<Order>, line: LineOf<Order>) =>
  change(promotion, ({ details }) => ({
    details: details.map((each) => (promotedKey(each) === promotedKey(line) ? line : each)),
  }));

export const removePromoted = <Order extends Promotion>(
  kind: PromotionKind<Order>,
  promotion: PromotionDocument<Order>,
  key: string,
) =>
  change(promotion, (order) =>
    goodsList(kind, order) === 'details'
      ? { details: order.details.filter((each) => promotedKey(each) !== key) }
      : { exceptItem: order.exceptItem.filter((each) => lineKey(each) !== key) },
  );

export const clearPromoted = <Order extends Promotion>(
  kind: PromotionKind<Order>,
  promotion: PromotionDocument<Order>,
) => change(promotion, (order) => ({ [goodsList(kind, order)]: [] }));

/** Returns the goods that are excluded from a wider range. */
export const exceptionsOf = <Order extends Promotion>(
  { exceptionsIn }: PromotionKind<Order>,
  { details, exceptItem }: Order,
): PromotedGoods[] => (exceptionsIn === 'details' ? details.map(({ posVariant }) => posVariant) : exceptItem);

export const setExceptions = <Order extends Promotion>(
  { exceptionsIn }: PromotionKind<Order>,
  promotion: PromotionDocument<Order>,
  goods: readonly ChosenGoods[],
) =>
  change(promotion, ({ details }) => {
    if (exceptionsIn !== 'details') return { exceptItem: [...goods] };
    // Existing lines keep their remarks.
    const held = new Map(details.map((line) => [promotedKey(line), line]));
    return { details: goods.map((posVariant) => held.get(lineKey(posVariant)) ?? { posVariant }) };
  });
