import { confirm, Stopped } from '#/components/overlay/ask';
import { Toast } from '#/components/overlay/Toast';
import type { SliceOf } from '#/documents/documentStore';
import { holdsTyped } from '#/documents/readings';
import { unsureSaves } from '#/documents/unsureSaves';
import type { Attempt } from '#/services/documents/orderFields';
import { isUnanswered, noNetwork, RequestError, saysTimeout } from '#/services/http/reply';
import { serverNow } from '#/services/http/serverClock';
import { delay } from '#/services/platform/delay';
import { type OpenTry, openTriesSlice } from '#/services/session/openTries';
import { dispatch, flushState, stateOf } from '#/services/session/session';
import { toState } from '#/services/session/slice';
import { $t } from '#/services/text/intl';

/**
 * How long a request without a reply may still be carried out. Gateways and services that wait for others give up after
 * a minute each, so after five minutes none is at work on it.
 */
export const UNDER_WAY = 300_000;
/** Whether a try is too old to be carried out. False without a time, and where the clock was set back. */
export const isOver = ({ at }: OpenTry): boolean => serverNow() - at >= UNDER_WAY;
/** Late requests mostly arrive within seconds. While a try is younger than this, the app looks again by itself. */
const SOON = 15_000;

/** The facts by which `nextMove` decides. */
export interface Facts {
  /** How the last try went: "sent" still has no reply. */
  last?: Attempt['state'];
  /** Milliseconds since it may last have left the device. */
  age?: number;
  /** Whether the records show that the last try has worked. Undefined where they can't tell. */
  isSeen?: boolean;
  /** Whether it had the same contents, and was an audit. */
  isSame?: boolean;
  wasAudit?: boolean;
  audit?: boolean;
  hasNumber?: boolean;
  /** The document has no number yet, but its request id returns it. */
  hasId?: boolean;
  /** A saved document can't be changed. */
  isFinal?: boolean;
  isChecked?: boolean;
  /** The user has agreed to another try. The last one may have been seen since. */
  isAgreed?: boolean;
}

/**
 * "take": the last try has worked. "wait": look again. "ask": let the user decide whether to try again. "check": make
 * the checks. "recall": get the number by the old request id. "drop": the changes came too late. "finish": store what
 * belongs to the saved document.
 */
export type Move = 'take' | 'wait' | 'ask' | 'check' | 'recall' | 'send' | 'drop' | 'finish';

/** Returns the next move. A try without a reply stays open until it is seen, or is too old to be under way. */
export function nextMove(facts: Facts): Move {
  const { last, age = 0, isSeen, isSame, wasAudit, audit, hasNumber, hasId, isFinal, isChecked, isAgreed } = facts;
  if (last === 'saved') {
    if (!isSame && (isFinal || wasAudit)) return 'drop';
    if (isSame && (wasAudit || !audit || isFinal)) return 'finish';
  }
  if (last === 'sent' && !hasId) {
    if (isSeen) return 'take';
    // The same contents may be sent twice under one number. A late request would overwrite other contents.
    const mayFollow = isAgreed || (hasNumber && isSame);
    // The clock of the device may have been set back.
    const isOver = (hasNumber || isSeen === false) && age >= UNDER_WAY;
    if (!isOver && !mayFollow) return isSeen === false && age >= 0 && age < SOON ? 'wait' : 'ask';
  }
  if (!isChecked) return 'check';
  return last === 'sent' && hasId && !(isSame && wasAudit === audit) ? 'recall' : 'send';
}

/** Says that the last try got no reply, and asks whether to try again. */
export const askToRepeat = (): Promise<boolean> =>
  confirm($t({ defaultMessage: '上次操作未收到回复，结果尚不明确，后台可能仍在处理。是否再次操作？' }));

/** Says that the last try is being looked for, and waits before the next look. The notice lasts until the next one. */
export function lookSoon(): Promise<void> {
  Toast.loading($t({ defaultMessage: '正在确认上次操作的结果' }), 2.5);
  return delay(2000);
}

/** True when a try without a reply has done its work by now. Where that can't be told, the user decides. */
export async function lookOrAsk(
  { at }: OpenTry,
  look: () => Promise<boolean | undefined>,
  isAgreed = false,
): Promise<boolean> {
  const isSeen = await look();
  const move = nextMove({ last: 'sent', age: serverNow() - at, isSeen, isAgreed });
  if (move === 'wait') await lookSoon();
  else if (move !== 'ask') return move === 'take';
  else if (!(await askToRepeat())) throw new Stopped();
  return lookOrAsk({ at }, look, move === 'ask');
}

/** Names the try to save a document: equal documents of one kind share it. */
export const tryName = ({ slice }: { slice: { key: string } }, contents: string): string => `${slice.key}/${contents}`;

/** The last request of this name, where its reply is missing. */
export const openTry = <Note extends OpenTry>(name: string): Note | undefined =>
  stateOf(openTriesSlice)[name] as Note | undefined;

export const noteTry = (name: string, note: OpenTry | undefined): void =>
  dispatch(openTriesSlice.actions.note([name, note]));

/** Forgets the open try that has made an opened document, as an equal one after that is meant as a second document. */
export function forgetTryOf<State>(slice: SliceOf<State>, document: State): void {
  for (const [name, { tried }] of Object.entries(stateOf(openTriesSlice) as Record<string, Partial<Attempt>>))
    if (tried && name.startsWith(tryName({ slice }, '')) && holdsTyped(document, toState(slice, tried)))
      noteTry(name, undefined);
}

/**
 * Rewords the failure of a change where the network was lost, or a gateway or service didn't wait for the reply: the
 * change may have been made, and the next press finds out.
 */
export function errorOfChange(error: unknown): unknown {
  if (!(error instanceof RequestError)) return error;
  if (error.message === noNetwork())
    return new RequestError($t({ defaultMessage: '网络连接异常，请检查网络。操作可能已提交，再按一次可确认结果' }));
  const { response } = error;
  const isLate = response && (saysTimeout(response) || ([502, 504].includes(response.status) && !response.data?.msg));
  return isLate
    ? new RequestError($t({ defaultMessage: '服务端未及时回复。操作可能已提交，再按一次可确认结果' }), response)
    : error;
}

/** Sends a request that is noted on the device until its reply comes: the app may end at any moment. */
export async function sendNoted<Reply>(name: string, more: object, send: () => Promise<Reply>): Promise<Reply> {
  const before = openTry(name);
  const noteNow = () => noteTry(name, { ...more, at: serverNow() });
  noteNow();
  await flushState().catch(() => {});
  try {
    const reply = await send();
    noteTry(name, undefined);
    return reply;
  } catch (error) {
    if (isUnanswered(error)) {
      noteNow();
      unsureSaves.next();
    } else noteTry(name, before);
    throw errorOfChange(error);
  }
}
