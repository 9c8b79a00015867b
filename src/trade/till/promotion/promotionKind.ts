import dayjs from 'dayjs';
import { checkBranchRangeEdit } from '#/components/filter/checkBranchRangeEdit';
import type { Booked } from '#/documents/auditQuestion';
import { type DocumentStore, draftOf } from '#/documents/documentStore';
import { loadDraft } from '#/documents/loadDraft';
import { centerLock, type Opening, type TakeLock } from '#/documents/openDocument';
import type { DocumentCheck, SavedKind } from '#/documents/savedKind';
import { asksFirst } from '#/documents/useDocumentSubmit';
import { getDefaultBranches, isInBranchRange } from '#/services/branch/branchRange';
import { serverNow } from '#/services/http/serverClock';
import { may } from '#/services/rights/may';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { findPromotion } from '#/trade/till/promotion/findPromotion';
import { noPromotion, onlyBranches, type Promotion, type PromotionDraft } from '#/trade/till/promotion/promotion';
import { type PromotionRight, promotionCalls, promotionRight } from '#/trade/till/promotion/promotionCalls';
import { auditAsShown, layPromotion, withOthersChanges } from '#/trade/till/promotion/promotionChanges';
import { promotionEffect } from '#/trade/till/promotion/promotionEffect';
import { bodyOf, type LineOf, type PromotionRules } from '#/trade/till/promotion/promotionRules';
import { readPromotion } from '#/trade/till/promotion/promotionWire';

/** Where a promotion was created, and the branches that it applies to. */
const rangeOf = (order: Promotion) => ({ branchNum: order.branchNum, branchs: onlyBranches(order) });

/** Returns a new promotion that begins today, for the user's branches. */
function newPromotion<Order extends Promotion>(usual: Order): Order {
  const today = dayjs(serverNow()).format('YYYY-MM-DD');
  const appliedBranch = getDefaultBranches().map(({ branch_num, branch_name, branch_code }) => ({
    branchNum: branch_num,
    branchName: branch_name,
    branchCode: branch_code,
  }));
  return { ...usual, branchNum: getSession().user.branchNum, dateFrom: today, dateTo: today, appliedBranch };
}

/** Returns the rules and functions of one kind of promotion. */
export function promotionKind<Order extends Promotion>(rules: PromotionRules<Order>) {
  const { slice, name, wire } = rules;
  const usual = { ...noPromotion, ...rules.begin } as Order;
  const calls = promotionCalls(rules, (record) => readPromotion(wire, usual, record));
  const lockOf = (no: string): TakeLock => centerLock(`RETAIL-${name}`, no);

  const audit = async (no: string): Promise<unknown> => {
    await rules.beforeAudit?.(no);
    return calls.audit(no);
  };
  const effectOf = (order: Order): Booked =>
    promotionEffect(order, {
      gives: rules.gives,
      soldAt: (line, promotion) => rules.soldAt?.(line as LineOf<Order>, promotion) ?? [],
      startsAt: (line, promotion) => rules.startsAt?.(line as LineOf<Order>, promotion),
      promoted: rules.excepts(order) ? [] : order.details,
    });
  /** Checks a saved promotion that is audited from its details. */
  const isAsShown: DocumentCheck<Order, void> = async (shown) => {
    const doc = await calls.read(shown.no);
    return { doc, ...auditAsShown(rules, shown, doc) };
  };
  /** A draft whose audit was refused is saved, so others may have opened it. */
  const holdsSaved: DocumentCheck<PromotionDraft<Order>> = async ({ order: { no, read } }) => {
    if (no && !read) await loadDraft({ slice, lock: lockOf(no), screens: [`retail/${rules.folder}/edit`] });
  };

  const saved: SavedKind<PromotionDraft<Order>, string | number> = {
    number: { get: ({ order }) => order.no, set: ({ order }, no = '') => ({ order: { ...order, no } }) },
    checks: [
      ({ order }) => rules.problem(order),
      ({ order }, how) => (how.audit ? rules.auditProblem?.(order) : undefined),
      holdsSaved,
      asksFirst(
        () => $t({ defaultMessage: '促销活动' }),
        ({ order }) => effectOf(order),
      ),
      withOthersChanges(rules, usual, calls.read),
    ],
    send: ({ order }) => calls.save(bodyOf(rules, order)),
    numberIn: (no) => no,
    find: ({ order }, at) => findPromotion(rules, calls, order, at),
    audit,
    isAudited: async ({ order }) => (await calls.read(order.no)).state !== 'CREATED',
  };

  const opening = (id: string): Opening<PromotionDraft<Order>> => ({
    slice,
    key: id,
    read: async () => ({ order: await calls.read(id) }),
    lock: lockOf(id),
    isEditable: ({ order }) => order.state === 'CREATED',
    parts: { order: layPromotion },
  });

  return {
    ...rules,
    calls,
    may: (right: PromotionRight): boolean => may(promotionRight(name, right)),
    /** Returns whether the promotion was created at a branch of the user and only applies to the user's branches. */
    isOurs: (order: Order): boolean => isInBranchRange(rangeOf(order)),
    /** Returns the same, and shows a message if it is false. */
    checkOurs: (order: Order, tips?: string): boolean => checkBranchRangeEdit(rangeOf(order), { tips }),
    isAsShown,
    audit,
    effectOf,
    bodyOf: (order: Order) => bodyOf(rules, order),
    saved,
    opening,
    usual,
    plan: () => newPromotion(usual),
    /** Begins a new promotion in the draft. */
    begin: () => draftOf(slice).set({ order: newPromotion(usual) }),
  };
}

export type PromotionKind<Order extends Promotion> = ReturnType<typeof promotionKind<Order>>;
export type PromotionDocument<Order extends Promotion> = DocumentStore<PromotionDraft<Order>>;
