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

/** Lays what was changed here over what others have made of a promotion. */
export const layPromotion = <Order extends Promotion>(moments: Moments<Order>): Order =>
  layOver(moments, lists as Parts<Order>, [
    ['dateFrom', 'dateTo'],
    ['timeFrom', 'timeTo'],
  ]);

/** Nobody audits what they haven't seen. The back office fills in what a new one leaves open. */
export const auditAsShown = <Order extends Promotion>(
  rules: PromotionRules<Order>,
  shown: Order,
  now: Order,
): { next: 'goOn' | 'stop'; says?: string } =>
  holdsSent(promiseOf(rules, now), promiseOf(rules, shown))
    ? { next: 'goOn' }
    : { next: 'stop', says: $t({ defaultMessage: '单据已被修改，请核对后再审核' }) };

/** What others have changed stays in a draft whose audit was refused, and that is saved by now. */
export const withOthersChanges =
  <Order extends Promotion>(
    rules: PromotionRules<Order>,
    usual: Order,
    read: (no: string) => Promise<Order>,
  ): DocumentCheck<PromotionDraft<Order>> =>
  async ({ order: held }, how) => {
    const { no, read: record, attempt } = held;
    // What has changed of an opened one since it was read stops its save, unless that is one's own.
    if (!no || (openedDocument(rules.slice, no) && attempt?.state !== 'saved')) return true;
    // What has got no reply may not be there.
    const tried = attempt?.state === 'sent' ? undefined : (attempt?.tried as PromotionDraft<Order> | undefined);
    const opened = record ? readPromotion(rules.wire, usual, record) : tried?.order;
    if (!opened) return true;
    // The device drops fields that were emptied: in `usual` they are there, and so are taken for changed.
    const order = layPromotion({ opened, held: { ...usual, ...held }, now: await read(no) });
    return { doc: { order }, ...(how.audit ? auditAsShown(rules, held, order) : { next: 'goOn' }) };
  };
