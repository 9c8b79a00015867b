import { attemptIn } from '#/documents/attempt';
import { createDocument, type DocumentStore, type SliceOf } from '#/documents/documentStore';
import { type Opening, openDocument, renewOpened } from '#/documents/openDocument';
import { FollowError, saveDocument } from '#/documents/saveDocument';
import type { SavedKind } from '#/documents/savedKind';
import { changeLine } from '#/services/documents/changeLine';
import type { LineSubject } from '#/services/documents/lineOptions';
import type { OrderLine, UnitOption } from '#/services/goods/records';
import { isUnanswered } from '#/services/http/reply';
import { bindSession, getSession } from '#/services/session/session';
import { toState, toStored } from '#/services/session/slice';
import { purchaseKind, purchaseOpening } from '#/trade/purchase/order/purchaseKind';
import { purchaseOrderSlice } from '#/trade/purchase/order/purchaseOrder';
import { createPurchaseLine } from '#/trade/purchase/purchaseLines';
import { purchaseReceiveSlice } from '#/trade/purchase/receipt/receipt';
import { freeReceipt, purchaseReceiptOpening } from '#/trade/purchase/receipt/receiptKind';
import { createReceiptLine } from '#/trade/purchase/receipt/receiptLines';
import { purchaseBackSlice } from '#/trade/purchase/return/purchaseReturn';
import { freeReturn, purchaseReturnOpening } from '#/trade/purchase/return/returnKind';
import { createReturnLine } from '#/trade/purchase/return/returnLines';
import { type Cart, cartSlice, numbered } from '#/trade/requisition/cart';
import { createRequestLine, priceInUnit, type RequestOrderLine } from '#/trade/requisition/requestLine';
import { putLines } from '#/trade/requisition/requisition';
import { requisitionKind } from '#/trade/requisition/requisitionKind';
import { requisitionOpening } from '#/trade/requisition/savedRequisition';
import { adjustmentKind, adjustmentOpening } from '#/trade/stock/adjustment/adjustmentKind';
import { inventoryAdjustSlice } from '#/trade/stock/adjustment/inventoryAdjust';
import { createAdjustmentLine } from '#/trade/stock/adjustment/inventoryAdjustService';
import { transferKind, transferOpening } from '#/trade/transfer/out/transferKind';
import { transferOutSlice } from '#/trade/transfer/out/transferOut';
import { createTransferLine } from '#/trade/transfer/out/transferPrices';
import { bookingSlice } from '#/trade/wholesale/booking/wholesaleDrafts';
import { bookingKind, bookingOpening } from '#/trade/wholesale/booking/wholesaleKinds';
import { wholesaleOutSlice } from '#/trade/wholesale/sale/saleDraft';
import { saleKind, saleOpening } from '#/trade/wholesale/sale/saleKind';
import { createSaleLine, createWholesaleLine, type WholesaleGoods } from '#/trade/wholesale/wholesaleLines';
import type { Fields } from '#backoffice/documents';
import { openBackOffice, signInAs } from '#test/tradeOffice';
import { bindPlainSession } from '#test/wire';

/**
 * Two users press at random while the network fails: one has a draft, a colleague finds in the list what was saved of it.
 * Whatever happens, there is one document, and nobody's work is lost or replaced unseen. What goes wrong is printed as the
 * presses that lead there. For a long run: SAVING_RUNS=5000 SAVING_SEED=1 npx jest savingAtRandom -t 要货单
 */
const { SAVING_RUNS = '20', SAVING_SEED = '1' } = process.env;

/** What is typed into a document of two lines. */
type Typed =
  | { line: 0 | 1; field: 'quantity'; value: number }
  | { line: 0 | 1; field: 'unit'; value: 'base' | 'pack' }
  | { line: 0 | 1; field: 'notes'; value: string }
  | { line?: undefined; field: 'remark'; value: string };

/** Quantity and unit say together how much it is. */
const partOf = ({ line, field }: Typed): string =>
  line === undefined ? field : `${field === 'notes' ? field : 'amount'} of line ${line + 1}`;

/** What a document says, by the parts that are typed. The names are those of the back office. */
const saidIn = ({ details, orderMemo }: Fields): Record<string, string> => ({
  remark: orderMemo ?? '',
  ...Object.fromEntries(
    details.flatMap(({ itemUseQty, itemUseUnit, itemMemo }: OrderLine, i: number) => [
      [`amount of line ${i + 1}`, itemUseQty + itemUseUnit],
      [`notes of line ${i + 1}`, itemMemo ?? ''],
    ]),
  ),
});

interface Row<State = never> {
  slice: unknown;
  kind: unknown;
  /** Part of the path of its save. */
  path: string;
  /** What the back office calls its documents. */
  documents: string;
  opening: (row: never) => unknown;
  /** A new document with a line for each of the goods. */
  begin: (goods: WholesaleGoods[]) => State;
  type: (document: DocumentStore<State>, typed: Typed) => void;
  /** The document under the names of the back office. */
  read: (state: State) => Fields;
}
const one = <State>(row: Row<State>): Row => row as unknown as Row;

const unitOf = ({ itemUnit }: Pick<OrderLine, 'itemUnit'>, value: 'base' | 'pack'): UnitOption =>
  value === 'base' ? { label: itemUnit, value: 1 } : { label: '箱', value: 24 };

interface WithOrder {
  order: { orderMemo: string; details: OrderLine[] };
}
interface Usual extends Pick<Row, 'kind' | 'path' | 'documents' | 'opening'> {
  /** By which rules its lines are changed. */
  rules: LineSubject['kind'];
  line: (goods: WholesaleGoods) => object;
  /** Places and partner. */
  order: object;
}
/** A kind whose draft is an order with details and a remark. */
function usual(slice: unknown, { rules, line: lineFor, order: own, ...row }: Usual): Row {
  const { initialState } = slice as SliceOf<WithOrder>;
  const changed = (line: OrderLine, { field, value }: Typed): OrderLine => {
    if (field === 'notes') return { ...line, itemMemo: value };
    const change = field === 'unit' ? { unit: unitOf(line, value) } : { useQty: value as number };
    return changeLine(line, change, { kind: rules }).line;
  };
  return one<WithOrder>({
    ...row,
    slice,
    begin(goods) {
      const details = goods.map((each) =>
        changed(lineFor(each) as OrderLine, { line: 0, field: 'quantity', value: 1 }),
      );
      return { ...initialState, order: { ...initialState.order, ...own, details } };
    },
    type({ get, set }, typed) {
      const { order, ...rest } = get();
      const details = order.details.map((line, i) => (i === typed.line ? changed(line, typed) : line));
      set({ ...rest, order: typed.field === 'remark' ? { ...order, orderMemo: typed.value } : { ...order, details } });
    },
    read: ({ order }) => order,
  });
}

const requisition = one<Cart>({
  slice: cartSlice,
  kind: requisitionKind,
  path: 'requestOrder/saveOrUpdate',
  documents: 'request',
  opening: ({ orderFid }: Fields) => requisitionOpening(orderFid),
  begin: (goods) => ({
    ...cartSlice.initialState,
    branchNum: 11,
    outBranchNum: 2,
    details: numbered(goods.map((each) => ({ ...createRequestLine(each), count: 1 }))),
  }),
  type(document, { line, field, value }) {
    if (line === undefined) return document.set({ ...document.get(), orderMemo: value });
    const held = document.get().details[line]!;
    const inUnit = ({ label, value: rate }: UnitOption): Partial<RequestOrderLine> => ({
      itemUseUnit: label,
      itemUseRate: rate,
      itemUsePrice: priceInUnit(held.itemPrice, rate),
    });
    const change = { quantity: { count: value }, notes: { notes: value }, unit: {} }[field];
    putLines(document, { ...held, ...(field === 'unit' ? inUnit(unitOf(held, value)) : change) } as RequestOrderLine);
  },
  read: ({ details, ...cart }) => ({
    ...cart,
    details: details.map(({ count, notes, ...line }) => ({ ...line, itemUseQty: count, itemMemo: notes })),
  }),
});

const shop = { branchNum: 11, storehouseNum: 1101 };
const fromSupplier = { branchNum: 2, storehouseNum: 21, supplierNum: 101 };
const toClient = { branchNum: 2, clientFid: 'C001' };
const byNumber =
  (opening: (orderFid: string) => unknown) =>
  ({ orderFid }: Fields) =>
    opening(orderFid);

const rows: Record<string, Row> = {
  要货单: requisition,
  调出单: usual(transferOutSlice, {
    kind: transferKind(),
    path: 'transferOutOrder/saveOrUpdate',
    documents: 'transferOut',
    opening: byNumber(transferOpening),
    rules: 'transfer',
    line: (goods) => createTransferLine(goods, getSession().setting, 'transfer'),
    order: { outBranchNum: 2, branchNum: 11, storehouseNum: 21 },
  }),
  采购订单: usual(purchaseOrderSlice, {
    kind: purchaseKind,
    path: 'purchaseOrder/saveOrAudit',
    documents: 'purchase',
    opening: byNumber(purchaseOpening),
    rules: 'purchase',
    line: (goods) => createPurchaseLine(goods, false),
    order: fromSupplier,
  }),
  收货单: usual(purchaseReceiveSlice, {
    kind: freeReceipt,
    path: 'receiveOrder/saveOrUpdate',
    documents: 'receive',
    opening: byNumber(purchaseReceiptOpening),
    rules: 'receipt',
    line: (goods) => createReceiptLine(goods, false),
    order: fromSupplier,
  }),
  采购退货单: usual(purchaseBackSlice, {
    kind: freeReturn,
    path: 'returnOrder/',
    documents: 'return',
    opening: byNumber(purchaseReturnOpening),
    rules: 'purchaseReturn',
    line: (goods) => createReturnLine(goods, false),
    order: fromSupplier,
  }),
  批发订单: usual(bookingSlice, {
    kind: bookingKind,
    path: 'wholesalebook.saveoraudit',
    documents: 'wholesale',
    opening: ({ orderFid }: Fields) => bookingOpening({ orderFid: orderFid }),
    rules: 'wholesale',
    line: (goods) => createWholesaleLine(goods, getSession().setting, getSession().user),
    order: toClient,
  }),
  批发销售单: usual(wholesaleOutSlice, {
    kind: saleKind,
    path: 'wholesaleorder.saveoraudit',
    documents: 'sale',
    opening: ({ orderFid }: Fields) => saleOpening({ orderFid: orderFid }),
    rules: 'wholesale',
    line: (goods) => createSaleLine(goods, getSession().setting, getSession().user),
    order: toClient,
  }),
  // Has no request id.
  调整单: usual(inventoryAdjustSlice, {
    kind: adjustmentKind,
    path: 'adjustmentOrder/saveOrUpdate',
    documents: 'adjustment',
    opening: adjustmentOpening,
    rules: 'adjustment',
    line: (goods) => createAdjustmentLine(goods, false),
    order: { ...shop, adjustmentReasonCode: '01' },
  }),
};

type Who = 0 | 1;
type Fault = 'request' | 'reply';
type Press =
  | { who: Who; press: 'save' | 'audit'; lost?: Fault }
  | { who: Who; press: 'type'; typed: Typed }
  | { who: Who; press: 'open' | 'restart' }
  | { press: 'wait'; minutes: number };

/** What one of the users has in hand. */
interface Hand {
  document: DocumentStore<never>;
  /** What was typed there since it was last stored. */
  typed: Set<string>;
  /** The other one has changed the record since it was last read or saved here. */
  isOvertaken: boolean;
}

/** What came of one press to save. */
interface Outcome extends Hand {
  before?: Fields;
  after: Fields[];
  /** What was on the screen. */
  shown: Record<string, string>;
  questions: string[];
  /** What the user is told. */
  isSaved: boolean;
  isAudited: boolean;
}

function problemIn({ before, after: [now, second], shown, typed, questions, ...outcome }: Outcome): string | undefined {
  if (second) return 'there are two documents';
  const [old, said] = [before, now].map((each) => each && saidIn(each));
  const unseen = Object.keys((old && said) ?? {}).find((part) => old![part] !== said![part] && !typed.has(part));
  if (unseen) return `the ${unseen} of a colleague is replaced by who hasn't touched it`;
  if (!outcome.isOvertaken && questions.some((each) => /replace|别处修改/.test(each)))
    return 'asked about changes of others, who have saved nothing';
  const others = Object.keys(shown).filter((part) => said && said[part] !== shown[part]);
  if (before?.orderState === 1 && now?.orderState !== 1 && others.length)
    return `audited with another ${others[0]} than the user has seen`;
  if (!outcome.isSaved) return undefined;
  if (!now) return 'told saved, and nothing is there';
  if (outcome.isAudited && now.orderState === 1) return 'told audited, and it is not';
  const missing = others.find((part) => typed.has(part));
  return missing && !questions.length ? `told saved, without the ${missing}` : undefined;
}

/** A document that is open stays so, under its key. */
let opened = 0;

/** Makes the presses, and says what goes wrong. */
async function problemOf(row: Row, presses: readonly Press[]): Promise<string | undefined> {
  jest.useFakeTimers({ now: new Date('2026-12-24 10:00:00') });
  const office = openBackOffice();
  const slice = row.slice as SliceOf<never>;
  const kind = { ...(row.kind as SavedKind<never, unknown>), checks: [] };
  const documents = office.world.documents(row.documents);
  const known = new Set(documents.find({ limit: 10_000 }).map(({ orderFid }) => orderFid));
  const made = (): Fields[] =>
    documents.find({ limit: 10_000 }).flatMap(({ orderFid }) => (known.has(orderFid) ? [] : documents.read(orderFid)));

  const sessions = ['陈晨', '老钱'].map((name) => {
    signInAs(office, name, { branchNum: 2 });
    return bindPlainSession(getSession());
  });
  bindSession(sessions[0]!);
  const goods = office.world.goods.filter(({ itemName }) => /^(纯牛奶|酸奶)200ml$/.test(itemName));
  const draft = createDocument(slice, 'draft', row.begin(goods as WholesaleGoods[]));
  const shownIn = ({ get }: DocumentStore<never>) => saidIn(row.read(get()));
  const hands: (Hand | undefined)[] = [
    { document: draft, typed: new Set(Object.keys(shownIn(draft))), isOvertaken: false },
    undefined,
  ];

  async function submit(who: Who, audit: boolean, lost?: Fault): Promise<string | undefined> {
    const hand = hands[who];
    if (!hand) return undefined;
    const { document, typed } = hand;
    const questions: string[] = [];
    const ask = (question: string, answer: boolean) => async () => {
      questions.push(question);
      return answer;
    };
    const [before] = made();
    const talk = {
      say: (text: string) => void questions.push(text),
      // Who is asked looks into the list, and finds the document there.
      saveAgain: ask('saveAgain', !before),
      dropChanges: ask('dropChanges', true),
      replace: ask('replace', false),
    };
    if (lost) office.faults.push({ path: row.path, drop: lost, times: 1 });
    const shown = shownIn(document);
    const { contents } = attemptIn(document.get()).get(document.get()) ?? {};
    let isOver = false;
    const saving = saveDocument(kind, document, { audit }, talk)
      .catch((error: Error) => error)
      .finally(() => {
        isOver = true;
      });
    while (!isOver) await jest.advanceTimersByTimeAsync(2000);
    const saved = await saving;
    office.faults.length = 0;

    if (saved instanceof Error) questions.push(saved.message);

    const after = made();
    const isSaved = !!saved && !(saved instanceof Error);
    const isAudited = isSaved && saved.how.audit;
    // Where different ones went out before a number came back, nobody can tell which one has arrived.
    const isOvertaken = hand.isOvertaken || contents === '';
    const problem = problemIn({ ...hand, isOvertaken, before, after, shown, questions, isSaved, isAudited });
    if (problem) return problem;

    const other = hands[1 - who];
    if (other && JSON.stringify(before) !== JSON.stringify(after[0])) other.isOvertaken = true;
    if (!before && after.length) typed.clear();
    if (saved instanceof Error) {
      if (isUnanswered(saved) || saved instanceof FollowError) return undefined;
      await renewOpened(document);
      hand.isOvertaken = false;
    } else if (saved || (before && questions.length)) hands[who] = undefined;
    return undefined;
  }

  async function make(step: Press): Promise<string | undefined> {
    if (step.press === 'wait') {
      await jest.advanceTimersByTimeAsync(step.minutes * 60_000);
      return undefined;
    }
    const { who } = step;
    bindSession(sessions[who]!);
    const hand = hands[who];
    if (step.press === 'save' || step.press === 'audit') return submit(who, step.press === 'audit', step.lost);
    if (step.press === 'open') {
      const [there] = made();
      if (hand || !there) return undefined;
      const opening = row.opening(there as never) as Opening<never>;
      opened += 1;
      const document = await openDocument({ ...opening, lock: undefined, key: String(opened) });
      hands[who] = { document, typed: new Set(), isOvertaken: false };
    } else if (step.press === 'restart') {
      // The device keeps a draft, and no opened document.
      const kept = who === 0 && hand?.document.key === 'draft';
      const stored = kept && JSON.parse(JSON.stringify(toStored(slice, hand.document.get())));
      hands[who] = kept
        ? { ...hand, document: createDocument(slice, 'draft', toState(slice, stored) as never) }
        : undefined;
    } else if (hand && step.press === 'type') {
      const part = partOf(step.typed);
      const before = shownIn(hand.document)[part];
      row.type(hand.document, step.typed);
      if (shownIn(hand.document)[part] !== before) hand.typed.add(part);
    }
    return undefined;
  }

  const calm: Press[] = [{ press: 'wait', minutes: 6 }, ...[0, 0, 0].map((): Press => ({ who: 0, press: 'save' }))];
  try {
    for (const step of [...presses, ...calm]) {
      const problem = await make(step);
      if (problem) return problem;
    }
    return made().length ? undefined : 'nothing is saved';
  } finally {
    jest.useRealTimers();
  }
}

/** The same presses for the same seed. Either the first save gets no reply, or both users open what it has made. */
function pressesOf(seed: number): Press[] {
  let state = seed;
  const pick = <Value>(...values: Value[]): Value => {
    state = (Math.imul(state, 1664525) + 1013904223) >>> 0;
    return values[Math.floor((state / 4294967296) * values.length)]!;
  };
  const types = (who: Who): Press => {
    const line = pick<0 | 1>(0, 1);
    const [quantity, text] = [pick(2, 3, 4, 5, 6, 7), pick('a', 'b', 'c', 'd')];
    const typed = pick<Typed>(
      { line, field: 'quantity', value: quantity },
      { line, field: 'unit', value: pick('base', 'pack') },
      { line, field: 'notes', value: text },
      { field: 'remark', value: text },
    );
    return { who, press: 'type', typed };
  };
  const stores = (who: Who, ...lost: (Fault | undefined)[]): Press => ({
    who,
    press: pick('save', 'save', 'audit'),
    lost: pick(...lost),
  });
  const some = (): Press[] =>
    pick<() => Press[]>(
      () => [stores(0, undefined, 'request', 'reply')],
      () => [types(0)],
      () => [{ who: 1, press: 'open' }, types(1), stores(1, undefined, undefined, 'reply')],
      () => [{ who: 0, press: pick('open', 'restart') }],
      () => [{ press: 'wait', minutes: pick(0.1, 6) }],
    )();
  const bothOpen: Press[] = [
    { who: 0, press: 'save' },
    { who: 0, press: 'open' },
    { who: 1, press: 'open' },
  ];
  const begin = pick([stores(0, 'request', 'reply')], bothOpen);
  return [...begin, ...Array.from({ length: pick(2, 4, 6) }, some).flat()];
}

/** The shortest way to the same problem. */
async function shortened(row: Row, presses: Press[], problem: string): Promise<Press[]> {
  for (const left of presses) {
    const fewer = presses.filter((each) => each !== left);
    if ((await problemOf(row, fewer)) === problem) return shortened(row, fewer, problem);
  }
  return presses;
}

test.each(Object.entries(rows))(
  '%s: there is one, with the work of both',
  async (_, row) => {
    for (let seed = Number(SAVING_SEED); seed < Number(SAVING_SEED) + Number(SAVING_RUNS); seed += 1) {
      const presses = pressesOf(seed);
      const problem = await problemOf(row, presses);
      if (!problem) continue;
      const lines = (await shortened(row, presses, problem)).map((press) => JSON.stringify(press));
      throw new Error(`${problem} (seed ${seed})\n${lines.join('\n')}`);
    }
  },
  3_600_000,
);
