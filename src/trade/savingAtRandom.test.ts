import { createDocument, type DocumentStore, type SliceOf } from '#/documents/documentStore';
import { type Opening, openDocument } from '#/documents/openDocument';
import { saveDocument } from '#/documents/saveDocument';
import type { SavedKind } from '#/documents/savedKind';
import { bindSession, getSession } from '#/services/session/session';
import { toState, toStored } from '#/services/session/slice';
import { purchaseReceiveSlice } from '#/trade/purchase/receipt/receipt';
import { freeReceipt, purchaseReceiptOpening } from '#/trade/purchase/receipt/receiptKind';
import { createReceiptLine } from '#/trade/purchase/receipt/receiptLines';
import { adjustmentKind, adjustmentOpening } from '#/trade/stock/adjustment/adjustmentKind';
import { inventoryAdjustSlice } from '#/trade/stock/adjustment/inventoryAdjust';
import { createAdjustmentLine } from '#/trade/stock/adjustment/inventoryAdjustService';
import { transferKind, transferOpening } from '#/trade/transfer/out/transferKind';
import { transferOutSlice } from '#/trade/transfer/out/transferOut';
import { createTransferLine } from '#/trade/transfer/out/transferPrices';
import type { WholesaleGoods } from '#/trade/wholesale/wholesaleLines';
import type { Fields } from '#backoffice/documents';
import { milkOf, openBackOffice, signInAs } from '#test/tradeOffice';
import { bindPlainSession } from '#test/wire';

/**
 * Two users press at random while the network fails: one has a draft, a colleague finds in the list what was saved of it.
 * Whatever happens, there is one document, and nobody's work is lost or replaced unseen. What goes wrong is printed as the
 * presses that lead there. For a long run: SAVING_RUNS=5000 SAVING_SEED=1 npx jest savingAtRandom
 */
const { SAVING_RUNS = '80', SAVING_SEED = '1' } = process.env;

interface Row {
  slice: unknown;
  kind: unknown;
  path: string;
  documents: string;
  opening: (row: never) => unknown;
  line: (goods: WholesaleGoods) => object;
  order: object;
}
const rows: Record<string, Row> = {
  调出单: {
    slice: transferOutSlice,
    kind: transferKind(),
    path: 'transferOutOrder/saveOrUpdate',
    documents: 'transferOut',
    opening: ({ orderFid }: Fields) => transferOpening(orderFid),
    line: (goods) => createTransferLine(goods, getSession().setting, 'transfer'),
    order: { outBranchNum: 2, branchNum: 11, storehouseNum: 21 },
  },
  收货单: {
    slice: purchaseReceiveSlice,
    kind: freeReceipt,
    path: 'receiveOrder/saveOrUpdate',
    documents: 'receive',
    opening: ({ orderFid }: Fields) => purchaseReceiptOpening(orderFid),
    line: (goods) => createReceiptLine(goods, false),
    order: { branchNum: 2, storehouseNum: 21, supplierNum: 101 },
  },
  // Has no request id.
  调整单: {
    slice: inventoryAdjustSlice,
    kind: adjustmentKind,
    path: 'adjustmentOrder/saveOrUpdate',
    documents: 'adjustment',
    opening: adjustmentOpening,
    line: (goods) => createAdjustmentLine(goods, false),
    order: { branchNum: 11, storehouseNum: 1101, adjustmentReasonCode: '01' },
  },
};

type Field = 'quantity' | 'remark';
type Fault = 'request' | 'reply';
type Press =
  | { who: 0 | 1; press: 'save' | 'audit'; lost?: Fault }
  | { who: 0 | 1; press: Field; value: number }
  | { who: 0 | 1; press: 'open' | 'restart' }
  | { press: 'wait'; minutes: number };

interface State {
  order: Fields;
}
/** What one of the users has in hand, and has typed there since it was last stored. */
interface Hand {
  document: DocumentStore<State>;
  typed: Set<Field>;
}

const told = ({ details: [line], orderMemo }: Fields): Record<Field, string> => ({
  quantity: String(line.itemUseQty),
  remark: orderMemo ?? '',
});
const FIELDS = ['quantity', 'remark'] as const;

function typedInto({ order }: State, field: Field, value: number): State {
  if (field === 'remark') return { order: { ...order, orderMemo: `${value}` } };
  const [line] = order.details;
  return { order: { ...order, details: [{ ...line, itemUseQty: value, itemQty: value * (line.itemUseRate || 1) }] } };
}

/** What came of one press to save. */
interface Outcome {
  before?: Fields;
  after: Fields[];
  /** What was on the screen. */
  shown: Record<Field, string>;
  typed: Hand['typed'];
  questions: string[];
  /** Nobody else has saved anything. */
  isAlone: boolean;
  /** What the user is told. */
  isSaved: boolean;
  isAudited: boolean;
}

function problemIn({ before, after: [now, second], shown, typed, questions, ...outcome }: Outcome): string | undefined {
  if (second) return 'there are two documents';
  const changed = before && now ? FIELDS.filter((field) => told(before)[field] !== told(now)[field]) : [];
  const unseen = changed.find((field) => !typed.has(field));
  if (unseen) return `the ${unseen} of a colleague is replaced by who hasn't touched it`;
  if (outcome.isAlone && questions.includes('replace')) return 'asked about changes of others, who have saved nothing';
  if (!outcome.isSaved) return undefined;
  if (!now) return 'told saved, and nothing is there';
  if (outcome.isAudited && now.orderState === 1) return 'told audited, and it is not';
  const missing = FIELDS.find((field) => (typed.has(field) || outcome.isAudited) && told(now)[field] !== shown[field]);
  return missing && !questions.length ? `told saved, without the ${missing}` : undefined;
}

/** A document that is open stays so, under its key. */
let opened = 0;

/** Makes the presses, and says what goes wrong. */
async function problemOf(row: Row, presses: readonly Press[]): Promise<string | undefined> {
  jest.useFakeTimers({ now: new Date('2026-12-24 10:00:00') });
  const office = openBackOffice();
  const slice = row.slice as SliceOf<State>;
  const kind = { ...(row.kind as SavedKind<State, unknown>), checks: [] };
  const documents = office.world.documents(row.documents);
  const known = new Set(documents.find({ limit: 10_000 }).map(({ orderFid }) => orderFid));
  const made = () =>
    documents.find({ limit: 10_000 }).flatMap(({ orderFid }) => (known.has(orderFid) ? [] : documents.read(orderFid)));

  const sessions = ['陈晨', '老钱'].map((name) => {
    signInAs(office, name, { branchNum: 2 });
    return bindPlainSession(getSession());
  });
  bindSession(sessions[0]!);
  const { order } = slice.initialState;
  const line = { ...row.line(milkOf(office)), itemUseQty: 1 };
  const draft = createDocument(slice, 'draft', {
    ...slice.initialState,
    order: { ...order, ...row.order, details: [line] },
  });
  const hands: (Hand | undefined)[] = [{ document: draft, typed: new Set(FIELDS) }, undefined];
  const savers = new Set<number>();

  async function submit(who: 0 | 1, audit: boolean, lost?: Fault): Promise<string | undefined> {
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
    savers.add(who);
    // Where different ones went out before a number came back, nobody can tell which one has arrived.
    const isAlone = savers.size === 1 && document.get().order.attempt?.contents !== '';
    const shown = told(document.get().order);
    let isOver = false;
    const saving = saveDocument(kind, document, { audit }, talk)
      .catch((error: Error) => error)
      .finally(() => {
        isOver = true;
      });
    while (!isOver) await jest.advanceTimersByTimeAsync(2000);
    const saved = await saving;
    office.faults.length = 0;

    const after = made();
    if (!before && after.length) typed.clear();
    const isSaved = !!saved && !(saved instanceof Error);
    if (isSaved || (before && questions.length)) hands[who] = undefined;
    return problemIn({
      before,
      after,
      shown,
      typed,
      questions,
      isAlone,
      isSaved,
      isAudited: isSaved && saved.how.audit,
    });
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
      const opening = row.opening(there as never) as Opening<State>;
      opened += 1;
      const document = await openDocument({ ...opening, lock: undefined, key: String(opened) });
      hands[who] = { document, typed: new Set() };
    } else if (step.press === 'restart') {
      // The device keeps a draft, and no opened document.
      const kept = who === 0 && hand?.document.key === 'draft';
      const stored = kept && JSON.parse(JSON.stringify(toStored(slice, hand.document.get())));
      hands[who] = kept
        ? { ...hand, document: createDocument(slice, 'draft', toState(slice, stored) as State) }
        : undefined;
    } else if (hand && 'value' in step) {
      hand.typed.add(step.press);
      hand.document.set({ ...hand.document.get(), ...typedInto(hand.document.get(), step.press, step.value) });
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

/** The same presses for the same seed. They begin with a save without a reply: after a good one there is little to go wrong. */
function pressesOf(seed: number): Press[] {
  let state = seed;
  const pick = <Value>(...values: Value[]): Value => {
    state = (Math.imul(state, 1664525) + 1013904223) >>> 0;
    return values[Math.floor((state / 4294967296) * values.length)]!;
  };
  const types = (who: 0 | 1): Press => ({ who, press: pick(...FIELDS), value: pick(2, 3, 4, 5, 6, 7) });
  const stores = (who: 0 | 1, ...lost: (Fault | undefined)[]): Press => ({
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
  return [stores(0, 'request', 'reply'), ...Array.from({ length: pick(2, 4, 6) }, some).flat()];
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
