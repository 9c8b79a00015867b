import { holdsSent } from '#/documents/alike';
import { openedDocument } from '#/documents/openDocument';
import type { DocumentCheck } from '#/documents/savedKind';
import { byKey, layOver, type Moments, type Parts } from '#/services/documents/changes';
import { lineKey } from '#/services/documents/lineKey';
import { $t } from '#/services/text/intl';
import type { PromotedGoods, Promotion, PromotionDraft } from '#/trade/till/promotion/promotion';
import { type LineOf, type PromotionRules, promiseOf } from '#/trade/till/promotion/promotionRules';
import { readPromotion } from '#/trade/till/promotion/promotionWire';

const lists: Parts<Promotion> = {
  details: byKey(({ posVariant }: LineOf<Promotion>) => lineKey(posVariant)),
  exceptItem: byKey<PromotedGoods>(lineKey),
  appliedBranch: byKey(({ branchNum }) => branchNum),
  levels: byKey(({ value }) => value),
  schedules: byKey(({ value }) => value),
  cardType: byKey(({ typeCode }) => typeCode),
  suppliers: byKey(({ supplierNum }) => supplierNum),
  itemCategory: byKey(({ posItemTypeCode }) => posItemTypeCode),
};

/** Merges changes of this device with changes that others made to the promotion. */
export const layPromotion = <Order extends Promotion>(moments: Moments<Order>): Order =>
  layOver(moments, lists as Parts<Order>, [
    ['dateFrom', 'dateTo'],
    ['timeFrom', 'timeTo'],
    ['exceptBranch', 'appliedBranch'],
  ]);

/**
 * Continues the audit if the promotion is still as shown, or else stops it with a message. Fields that the back office
 * fills in for a new promotion don't count.
 */
export const auditAsShown = <Order extends Promotion>(
  rules: PromotionRules<Order>,
  shown: Order,
  now: Order,
): { next: 'goOn' | 'stop'; says?: string } =>
  holdsSent(promiseOf(rules, now), promiseOf(rules, shown))
    ? { next: 'goOn' }
    : { next: 'stop', says: $t({ defaultMessage: '单据已被修改，请核对后再审核' }) };

/** Merges changes of others into a draft that was saved, but whose audit was refused. */
export const withOthersChanges =
  <Order extends Promotion>(
    rules: PromotionRules<Order>,
    usual: Order,
    read: (no: string) => Promise<Order>,
  ): DocumentCheck<PromotionDraft<Order>> =>
  async ({ order: held }, how) => {
    const { no, read: record, attempt } = held;
    // For an opened promotion another check stops the save after changes of others. After an own save the changes are
    // merged here.
    if (!no || (openedDocument(rules.slice, no) && attempt?.state !== 'saved')) return true;
    // After a save without a reply the record may not exist.
    const tried = attempt?.state === 'sent' ? undefined : (attempt?.tried as PromotionDraft<Order> | undefined);
    const opened = record ? readPromotion(rules.wire, usual, record) : tried?.order;
    if (!opened) return true;
    // The device doesn't store emptied fields. `usual` adds them, so that they count as changed.
    const order = layPromotion({ opened, held: { ...usual, ...held }, now: await read(no) });
    return { doc: { order }, ...(how.audit ? auditAsShown(rules, held, order) : { next: 'goOn' }) };
  };
