import { createDocument, type DocumentStore, type SliceOf } from '#/documents/documentStore';
import { type Opening, openDocument, renewOpened } from '#/documents/openDocument';
import { FollowError, saveDocument } from '#/documents/saveDocument';
import type { SavedKind } from '#/documents/savedKind';
import { isUnanswered } from '#/services/http/reply';
import { bindSession, getSession } from '#/services/session/session';
import { toState, toStored } from '#/services/session/slice';
import type { WholesaleGoods } from '#/trade/wholesale/wholesaleLines';
import type { Fields } from '#backoffice/documents';
import { atRandom, type Random } from '#test/atRandom';
import { openBackOffice, signInAs } from '#test/tradeOffice';
import { saidIn, type Typed, type TypedDocument, typedDocuments } from '#test/typedDocuments';
import { bindPlainSession } from '#test/wire';

/**
 * Two users press at random while the network fails: one has a draft, and both find in the list what was saved of it. Whatever
 * happens, there is one document, nobody's work is lost or replaced unseen, and nobody is asked without need. What goes wrong
 * is printed as the presses that lead there. For a long run of one kind: RUNS=5000 npx jest savingAtRandom -t 要货单
 */

type Who = 0 | 1;
type Fault = 'request' | 'reply';
type Press =
  | { who: Who; press: 'save' | 'audit'; lost?: Fault }
  | { who: Who; press: 'type'; typed: Typed }
  | { who: Who; press: 'add' | 'open' | 'restart' }
  | { press: 'wait'; minutes: number };

/** What one of the users has in hand. */
interface Hand {
  document: DocumentStore<never>;
  /** The parts that were typed there and aren't stored, with what they were before. */
  typed: Map<string, string | undefined>;
  /** What was sent from there. A colleague who types the same again can't be told from a try without a reply. */
  sent: Set<string>;
  /** The other one has changed the record since it was last read here. */
  isOvertaken: boolean;
}

/** What came of one press to save. */
interface Outcome extends Hand {
  before?: Fields;
  after: Fields[];
  /** What was on the screen. */
  shown: Record<string, string>;
  /** What the user was asked or told on the way. */
  heard: string[];
  /** How it ended, where the user is told that it is saved. */
  saved?: { audit: boolean };
}

function problemIn({ before, after, shown, heard, saved, typed, sent, isOvertaken }: Outcome): string | undefined {
  const [now, second] = after;
  if (second) return 'there are two documents';
  if (!now) return saved && 'told saved, and nothing is there';

  const said = saidIn(now);
  const old = before ? saidIn(before) : said;
  const replaced = Object.keys(said).find(
    (part) => said[part] !== old[part] && !typed.has(part) && !sent.has(`${part} ${old[part]}`),
  );
  if (replaced) return `the ${replaced} of a colleague is replaced by who hasn't touched it`;
  if (!isOvertaken && heard.some((text) => /^replace$|别处修改|不能修改/.test(text)))
    return 'stopped for the work of others, who have saved nothing';

  const unlike = Object.keys(said).filter((part) => said[part] !== shown[part]);
  const isAuditedNow = before?.orderState === 1 && now.orderState !== 1;
  if (isAuditedNow && unlike.length) return `audited with another ${unlike[0]} than the user has seen`;
  if (saved?.audit && now.orderState === 1) return 'told audited, and it is not';
  const missing = unlike.find((part) => typed.has(part));
  return saved && missing && !heard.length ? `told saved, without the ${missing}` : undefined;
}

/** Both users with what they have in hand, and the back office. */
function begin(kind: TypedDocument) {
  const office = openBackOffice();
  const documents = office.world.documents(kind.documents);
  const all = () => documents.find({ limit: 10_000 }).map(({ orderFid }) => orderFid);
  const known = new Set(all());
  const sessions = ['陈晨', '老钱'].map((name) => {
    signInAs(office, name, { branchNum: 2, branchRdc: true });
    return bindPlainSession(getSession());
  });
  bindSession(sessions[0]!);
  const [milk, yoghurt, more] = ['纯牛奶200ml', '酸奶200ml', '高钙奶200ml'].map(
    (name) => office.world.goods.find(({ itemName }) => itemName === name) as WholesaleGoods,
  );
  const document = createDocument(kind.slice as SliceOf<never>, 'draft', kind.begin([milk!, yoghurt!]));
  const typed = new Map(Object.keys(saidIn(kind.read(document.get()))).map((part) => [part, undefined]));
  const hands: (Hand | undefined)[] = [{ document, typed, sent: new Set(), isOvertaken: false }, undefined];
  return {
    kind,
    office,
    sessions,
    hands,
    /** What can be added. */
    more: more!,
    made: (): Fields[] => all().flatMap((orderFid) => (known.has(orderFid) ? [] : documents.read(orderFid))),
  };
}
type Scene = ReturnType<typeof begin>;

/** A document that is open stays so, under its key. */
let opened = 0;

async function open({ kind, hands, made }: Scene, who: Who): Promise<void> {
  const [there] = made();
  if (hands[who] || !there) return;
  const opening = kind.opening(there as never) as Opening<never>;
  opened += 1;
  const document = await openDocument({ ...opening, lock: undefined, key: String(opened) });
  hands[who] = { document, typed: new Map(), sent: new Set(), isOvertaken: false };
}

/** The device keeps a draft, and no opened document. */
function restart({ hands }: Scene, who: Who): void {
  const hand = hands[who];
  hands[who] = undefined;
  if (hand?.document.key !== 'draft') return;
  const { slice, get } = hand.document;
  const stored = JSON.parse(JSON.stringify(toStored(slice, get())));
  hands[who] = { ...hand, document: createDocument(slice, 'draft', toState(slice, stored) as never) };
}

function change({ kind, hands, more }: Scene, who: Who, typed?: Typed): void {
  const hand = hands[who];
  if (!hand) return;
  const { document } = hand;
  const before = kind.read(document.get());
  if (typed) kind.type(document, typed);
  else if (before.details.length < 3) kind.add(document, more);
  const [was, is] = [before, kind.read(document.get())].map(saidIn);
  for (const part of Object.keys(is!)) {
    if (is![part] === was![part]) continue;
    // What is put back is no change.
    if (hand.typed.get(part) === is![part]) hand.typed.delete(part);
    else if (!hand.typed.has(part)) hand.typed.set(part, was![part]);
  }
}

/** Saves what a user has in hand, and says what goes wrong. */
async function save(
  { kind, office, hands, made }: Scene,
  who: Who,
  audit: boolean,
  lost?: Fault,
): Promise<string | undefined> {
  const hand = hands[who];
  if (!hand) return undefined;
  const { document, typed } = hand;
  const [before] = made();
  const opening = before && (kind.opening(before as never) as Opening<never>);
  // Who sees that it is audited can't save it.
  if (document.key !== 'draft' && !opening?.isEditable(document.get())) return undefined;
  const shown = saidIn(kind.read(document.get()));

  const heard: string[] = [];
  const hear = (question: string, answer: boolean) => async () => {
    heard.push(question);
    return answer;
  };
  const talk = {
    say: (text: string) => void heard.push(text),
    // Who is asked looks into the list, and finds the document there.
    saveAgain: hear('saveAgain', !before),
    dropChanges: hear('dropChanges', true),
    replace: hear('replace', false),
  };
  const declared = (document.key !== 'draft' && kind.openedKind) || kind.kind;
  if (lost) office.faults.push({ path: kind.path, method: 'POST', drop: lost, times: 1 });
  let isOver = false;
  const saving = saveDocument({ ...(declared as SavedKind<never, unknown>), checks: [] }, document, { audit }, talk)
    .catch((error: Error) => error)
    .finally(() => {
      isOver = true;
    });
  while (!isOver) await jest.advanceTimersByTimeAsync(2000);
  const reply = await saving;
  office.faults.length = 0;
  const error = reply instanceof Error ? reply : undefined;
  if (error) heard.push(error.message);

  const after = made();
  const saved = reply instanceof Error ? undefined : reply?.how;
  const problem = problemIn({ ...hand, before, after, shown, heard, saved });
  if (problem) return problem;

  const other = hands[1 - who];
  if (other && JSON.stringify(before) !== JSON.stringify(after[0])) other.isOvertaken = true;
  const stored = after[0] && saidIn(after[0]);
  for (const part of typed.keys()) if (stored?.[part] === shown[part]) typed.delete(part);
  for (const [part, value] of Object.entries(shown)) hand.sent.add(`${part} ${value}`);
  if (error && !isUnanswered(error) && !(error instanceof FollowError)) {
    // As the screen does after a refusal. The user keeps what was typed. A draft shows no changes of others.
    await renewOpened(document);
    hand.isOvertaken &&= document.key === 'draft';
    // The screen names what both have changed. Who saves again means it.
    const kept = saidIn(kind.read(document.get()));
    for (const part of Object.keys(kept))
      if (stored && kept[part] !== stored[part] && !typed.has(part)) typed.set(part, stored[part]);
  }
  // Who is told that it is saved, or has refused to replace something, goes on from the list.
  if (saved || (!error && before && heard.length)) hands[who] = undefined;
  return undefined;
}

async function make(scene: Scene, step: Press): Promise<string | undefined> {
  if (step.press === 'wait') {
    await jest.advanceTimersByTimeAsync(step.minutes * 60_000);
    return undefined;
  }
  const { who } = step;
  bindSession(scene.sessions[who]!);
  if (step.press === 'save' || step.press === 'audit') return save(scene, who, step.press === 'audit', step.lost);
  if (step.press === 'type') change(scene, who, step.typed);
  else if (step.press === 'add') change(scene, who);
  else if (step.press === 'open') await open(scene, who);
  else restart(scene, who);
  return undefined;
}

/** At last the network is good, and the first user saves what is left in hand. */
const CALM: Press[] = [{ press: 'wait', minutes: 6 }, ...[0, 0, 0].map((): Press => ({ who: 0, press: 'save' }))];

/** Makes the presses, and says what goes wrong. */
async function problemOf(kind: TypedDocument, presses: readonly Press[]): Promise<string | undefined> {
  jest.useFakeTimers({ now: new Date('2026-12-24 10:00:00') });
  try {
    const scene = begin(kind);
    for (const step of [...presses, ...CALM]) {
      const problem = await make(scene, step);
      if (problem) return problem;
    }
    return scene.made().length ? undefined : 'nothing is saved';
  } finally {
    jest.useRealTimers();
  }
}

/** The same presses for the same seed. Either the first save gets no reply, or both users open what it has made. */
function pressesOf(random: Random): Press[] {
  const pick = <Value>(...values: Value[]): Value => random.pick(values);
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
      () => [types(0), stores(0, 'request', 'reply')],
      () => [{ who: 0, press: 'add' }, stores(0, undefined, 'reply')],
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
async function shortened(kind: TypedDocument, presses: Press[], problem: string): Promise<Press[]> {
  for (const left of presses) {
    const fewer = presses.filter((each) => each !== left);
    if ((await problemOf(kind, fewer)) === problem) return shortened(kind, fewer, problem);
  }
  return presses;
}

const saves = (who: Who, lost?: Fault): Press => ({ who, press: 'save', lost });
const opens = (who: Who): Press => ({ who, press: 'open' });
const types = (who: Who, value: string): Press => ({ who, press: 'type', typed: { field: 'remark', value } });
const adds = (who: Who): Press => ({ who, press: 'add' });
const alone = [types(0, 'a'), saves(0, 'reply'), types(0, 'b')];
const known: Record<string, Press[]> = {
  'who changes a saved one alone is asked about no colleague': [saves(0), opens(0), ...alone, saves(0, 'request')],
  'who changes a new one alone is asked about no colleague': [saves(0, 'request'), ...alone],
  'what a colleague adds after a lost reply stays': [
    saves(0),
    opens(0),
    opens(1),
    types(1, 'a'),
    saves(1, 'reply'),
    saves(0),
    adds(0),
    saves(0, 'reply'),
    types(1, 'b'),
    saves(1),
  ],
};
describe.each(Object.entries(known))('%s', (_, presses) => {
  test.each(Object.entries(typedDocuments))('%s', async (__, kind) => {
    expect(await problemOf(kind, presses)).toBeUndefined();
  });
});

test.each(Object.entries(typedDocuments))(
  '%s: there is one, with the work of both',
  (_, kind) =>
    atRandom(15, async (random) => {
      const presses = pressesOf(random);
      const problem = await problemOf(kind, presses);
      if (!problem) return;
      const lines = (await shortened(kind, presses, problem)).map((press) => JSON.stringify(press));
      throw new Error([problem, ...lines].join('\n'));
    }),
  3_600_000,
);
