import dayjs from 'dayjs';
import { checkBranchRangeEdit } from '#/components/filter/checkBranchRangeEdit';
import type { FormRow } from '#/components/form/formRows';
import { alike, holdsSent } from '#/documents/alike';
import type { Consequences } from '#/documents/auditQuestion';
import type { Fact } from '#/documents/DocumentRow';
import { type DocumentStore, draftOf, type SliceOf } from '#/documents/documentStore';
import { loadDraft } from '#/documents/loadDraft';
import { centerLock, type Opening, openedDocument, type TakeLock } from '#/documents/openDocument';
import type { DocumentCheck, SavedKind } from '#/documents/savedKind';
import { asksFirst } from '#/documents/useDocumentSubmit';
import { getBranchesRange, getDefaultBranches } from '#/services/branch/branchRange';
import { daysAround } from '#/services/dates/daysAround';
import { byKey, layOver, type Moments, type Parts } from '#/services/documents/changes';
import { lineKey } from '#/services/documents/lineKey';
import { may } from '#/services/rights/may';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import {
  noPromotion,
  type PromotedGoods,
  type Promotion,
  type PromotionDraft,
  type WireRecord,
} from '#/trade/till/promotion/promotion';
import { type PromotionRight, promotionCalls, promotionRight } from '#/trade/till/promotion/promotionCalls';
import { promotionEffect } from '#/trade/till/promotion/promotionEffect';
import { readPromotion, type Wire, writePromotion } from '#/trade/till/promotion/promotionWire';
import { createdBetween } from '#/trade/till/retailDays';

export type LineOf<Order extends Promotion> = Order['details'][number];

/** What a list of promotions is asked by. */
interface PromotionQuery {
  keywords: string;
  branches: number[];
  expired: boolean | '';
}

type Rows<Draft> = readonly (FormRow<Draft> | false)[];

/** What tells one kind of promotion from the others. */
interface PromotionRules<Order extends Promotion> {
  /** Names its rights and its locks. */
  name: '促销特价' | '超额折扣' | '超量特价';
  folder: 'pos-promote-activities' | 'pos-excess-price' | 'pos-excess-special';
  slice: SliceOf<PromotionDraft<Order>>;
  /** Stands in the names of its calls. */
  object: 'policypromotion' | 'policydiscount' | 'policypromotionquantity';
  wire: Wire;
  /** What a new one holds beside the dates and branches of every promotion. */
  begin: Omit<Order, keyof Promotion>;
  /** What a save says otherwise than `writePromotion`, in names of the wire. What is undefined isn't sent. */
  body: (order: Order) => WireRecord;

  typeName: (order: Order) => string | undefined;
  query: (asked: PromotionQuery) => WireRecord;
  /** The list can leave out those that are over. */
  knowsExpired?: boolean;
  /** Why the app can't show it. */
  refusal?: (order: Order) => string | undefined;
  isHidden?: (order: Order) => boolean;

  /** The first thing that is wrong with it. */
  problem: (order: Order) => string | undefined;
  /** What is in the way of its audit besides, wherever that is pressed. */
  auditProblem?: (order: Order) => string | undefined;
  /** Asks the back office about a saved one. Throws what is in the way; `Stopped` where the user has thought better. */
  beforeAudit?: (no: string) => Promise<void>;

  /** Whether its goods are exceptions from a wider range. */
  excepts: (order: Order) => boolean;
  /** Where the exceptions lie; in `exceptItem` unless given. */
  exceptionsIn?: 'details';
  /** What a new line holds besides its goods. */
  newLine?: (price: number | undefined, goods: PromotedGoods, order: Order) => Partial<LineOf<Order>>;
  /** The fields of one line. Without any, lines can't be opened. */
  lineRows?: (order: Order) => Rows<LineOf<Order>>;
  lineProblem?: (line: LineOf<Order>, order: Order) => string | undefined;
  /** What it gives, in words for the question before its audit. */
  gives: (order: Order) => readonly (string | false)[];
  /** The prices at which the goods that it names are sold then. */
  soldAt?: (line: LineOf<Order>, order: Order) => readonly (number | undefined)[];
  /** The quantity from which a product is sold so, where it has one of its own. */
  startsAt?: (line: LineOf<Order>, order: Order) => number | undefined;
  /** The special price that stands beside the name. */
  linePrice?: (line: LineOf<Order>, order: Order) => number | undefined;

  /** What it gives, and on what: the head of its form. */
  rows: (order: Order) => Rows<Order>;
  /** Further rows about when it runs, and about members. */
  timeRows?: (order: Order) => Rows<Order>;
  memberRows?: (order: Order) => Rows<Order>;
  /** Further rows for what is rarely changed. */
  otherRows?: (order: Order) => Rows<Order>;
  /** What its details say beside dates and times, about members, and about what it gives. */
  headFacts?: (order: Order) => readonly (Fact | false)[];
  memberFacts?: (order: Order) => readonly (Fact | false)[];
  facts: (order: Order) => readonly (Fact | false)[];
  lineFigures: (line: LineOf<Order>, order: Order) => readonly (readonly [string, string] | false)[];
  /** Whether single lines of an audited one can be stopped. */
  stopsLines?: (order: Order) => boolean;
}

/** Whether a row of the list has the header that was sent. Fields that the list doesn't tell don't count. */
const isAlike = (row: Promotion, sent: Promotion): boolean =>
  (['type', 'dateFrom', 'dateTo', 'timeFrom', 'timeTo'] as (keyof Promotion)[]).every(
    (field) => !row[field] || row[field] === sent[field],
  );

/** One kind of promotion, with all that its screens do with it. */
export function promotionKind<Order extends Promotion>(rules: PromotionRules<Order>) {
  const { slice, name, wire } = rules;
  const usual = { ...noPromotion, ...rules.begin } as Order;
  const calls = promotionCalls(rules, (record) => readPromotion(wire, usual, record));

  const holds = (right: PromotionRight): boolean => may(promotionRight(name, right));
  /** Whether it was made at, and applies to, branches of the user only. Says so where it doesn't. */
  const isOurs = (order: Order, { tips, quiet = false }: { tips?: string; quiet?: boolean } = {}): boolean =>
    checkBranchRangeEdit(order, { orderAppliedBranchsKey: 'appliedBranch', tips, needAlert: !quiet });

  const audit = async (no: string): Promise<unknown> => {
    await rules.beforeAudit?.(no);
    return calls.audit(no);
  };
  const bodyOf = (order: Order): WireRecord => ({ ...writePromotion(wire, order), ...rules.body(order) });
  /** What it gives on which goods. Their own prices change by themselves, and a colleague may have audited it already. */
  const promiseOf = (order: Order): WireRecord => {
    const details = order.details.map(({ posVariant: { itemNum, itemGradeNum = 0 }, ...line }) => ({
      ...line,
      posVariant: { itemNum, itemGradeNum },
    }));
    return { ...bodyOf({ ...order, details } as never), state: undefined };
  };

  const effectOf = (order: Order): Consequences =>
    promotionEffect(order, {
      gives: rules.gives,
      soldAt: (line, promotion) => rules.soldAt?.(line as LineOf<Order>, promotion) ?? [],
      startsAt: (line, promotion) => rules.startsAt?.(line as LineOf<Order>, promotion),
      promoted: rules.excepts(order) ? [] : order.details,
    });

  const lists = {
    details: byKey(({ posVariant }: LineOf<Order>) => lineKey(posVariant)),
    exceptItem: byKey<PromotedGoods>(lineKey),
    appliedBranch: byKey(({ branchNum }) => branchNum),
    levels: byKey(({ value }) => value),
    schedules: byKey(({ value }) => value),
    cardType: byKey(({ typeCode }) => typeCode),
    suppliers: byKey(({ supplierNum }) => supplierNum),
    itemCategory: byKey(({ posItemTypeCode }) => posItemTypeCode),
  } as Parts<Promotion> as Parts<Order>;
  const lay = (moments: Moments<Order>): Order =>
    layOver(moments, lists, [
      ['dateFrom', 'dateTo'],
      ['timeFrom', 'timeTo'],
    ]);
  /** Nobody audits what they haven't seen. The back office fills in what a new one leaves open. */
  const nextAfter = (shown: Order, order: Order): { next: 'goOn' | 'stop'; says?: string } =>
    holdsSent(promiseOf(order), promiseOf(shown))
      ? { next: 'goOn' }
      : { next: 'stop', says: $t({ defaultMessage: '单据已被修改，请核对后再审核' }) };
  /** For audits of a saved one that is only looked at. */
  const isAsShown: DocumentCheck<Order, void> = async (shown) => {
    const doc = await calls.read(shown.no);
    return { doc, ...nextAfter(shown, doc) };
  };
  /** What others have changed stays in a draft whose audit was refused, and that is saved by now. */
  const withOthersChanges: DocumentCheck<PromotionDraft<Order>> = async ({ order: held }, how) => {
    const { no, read, attempt } = held;
    // What has got no reply may not be there.
    const tried = attempt?.state === 'sent' ? undefined : (attempt?.tried as PromotionDraft<Order> | undefined);
    const opened = read ? readPromotion(wire, usual, read) : tried?.order;
    if (!no || !opened) return true;
    // The device drops fields that were emptied: in `usual` they are there, and so are taken for changed.
    const order = lay({ opened, held: { ...usual, ...held }, now: await calls.read(no) });
    // What has changed of an opened one since it was read stops its save, unless that is one's own.
    const isCompared = openedDocument(slice, no) && attempt?.state !== 'saved';
    return { doc: { order }, ...(how.audit && !isCompared ? nextAfter(held, order) : { next: 'goOn' }) };
  };

  const lockOf = (no: string): TakeLock => centerLock(`RETAIL-${name}`, no);
  /** A draft whose audit was refused is saved, so that a colleague may have it open by now. */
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
      withOthersChanges,
    ],
    send: ({ order }) => calls.save(bodyOf(order)),
    numberIn: (no) => no,
    async find({ order }, at) {
      // Goods that were named before the range grew stay in the form, and aren't sent.
      const [first] = rules.excepts(order) ? [] : order.details;
      const rows = await calls.find({
        ...rules.query({ keywords: '', branches: getBranchesRange(), expired: '' }),
        ...createdBetween(...daysAround(at)),
        // A colleague may have audited it already: every state counts.
        item_nums: first ? [first.posVariant.itemNum] : [],
        page_number: 1,
        page_size: 100,
        orders: [{ direction: 'DESC', property: `${wire.prefix}_create_time` }],
      });
      const sent = promiseOf(order);
      const similar = rows.filter((row) => isAlike(row, order));
      return alike(similar, 'no', async ({ no }) => holdsSent(promiseOf(await calls.read(no)), sent), 'creator');
    },
    audit,
    isAudited: async ({ order }) => (await calls.read(order.no)).state !== 'CREATED',
  };

  const opening = (id: string): Opening<PromotionDraft<Order>> => ({
    slice,
    key: id,
    read: async () => ({ order: await calls.read(id) }),
    lock: lockOf(id),
    isEditable: ({ order }) => order.state === 'CREATED',
    parts: { order: lay },
  });

  /** A new one: from today, for the user's branches. */
  const plan = (): Order => {
    const today = dayjs().format('YYYY-MM-DD');
    const appliedBranch = getDefaultBranches().map(({ branch_num, branch_name, branch_code }) => ({
      branchNum: branch_num,
      branchName: branch_name,
      branchCode: branch_code,
    }));
    return { ...usual, branchNum: getSession().user.branchNum, dateFrom: today, dateTo: today, appliedBranch };
  };
  /** Puts a new one into the draft. */
  const begin = (): void => draftOf(slice).set({ order: plan() });

  return {
    ...rules,
    calls,
    may: holds,
    isOurs,
    isAsShown,
    audit,
    effectOf,
    bodyOf,
    saved,
    opening,
    usual,
    plan,
    begin,
  };
}

export type PromotionKind<Order extends Promotion> = ReturnType<typeof promotionKind<Order>>;
export type PromotionDocument<Order extends Promotion> = DocumentStore<PromotionDraft<Order>>;
