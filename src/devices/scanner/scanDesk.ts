import { isCovered } from '#/components/overlay/Layer';
import { Toast } from '#/components/overlay/Toast';
import { scanError, tellRefusal } from '#/devices/scanner/scanVoice';
import { deviceEvents } from '#/services/platform/deviceEvents';
import { $t } from '#/services/text/intl';

/** A screen that takes codes, with its queue. */
interface Taker {
  /** Whether the screen is in front. */
  isInFront: () => boolean;
  /** Whether the open dialog asks for a code. Other dialogs have to be answered first. */
  isAskedFor: () => boolean;
  isBusy: () => boolean;
  push: (code: string) => unknown;
}

/** Milliseconds within which one pull of the trigger may read a code twice. */
export const TREMBLE = 200;
const PAUSE = 1000;

/** The screens that take codes, the newest last. */
const takers: Taker[] = [];
let last = { code: '', at: Number.NEGATIVE_INFINITY };
let complainedAt = Number.NEGATIVE_INFINITY;

export function addTaker(taker: Taker): () => void {
  takers.push(taker);
  return () => void takers.splice(takers.indexOf(taker), 1);
}

const inFront = (): Taker | undefined => takers.findLast((taker) => taker.isInFront());
/** Whether the screen takes a code now. Codes may wait behind earlier ones, even if these have opened a dialog. */
const mayTake = (taker: Taker): boolean => taker.isBusy() || !isCovered() || taker.isAskedFor();

/** Whether a screen takes codes now. */
function isWaitedFor(): boolean {
  const taker = inFront();
  return !!taker && mayTake(taker);
}

/** Removes the line ends and the "start of text" character that readers add. */
const clean = (text: string): string => text.trim().replaceAll('\u0002', '');

function refuse(why: string): void {
  void scanError();
  tellRefusal(why);
}

/** Passes a scanned code to the screen in front, or refuses it with a sound. */
function receive(text: string): void {
  const code = clean(text);
  const now = performance.now();
  const isAgain = code === last.code && now - last.at < TREMBLE;
  last = { code, at: now };
  if (!code || isAgain) return;
  const taker = inFront();
  if (!taker) refuse($t({ defaultMessage: '当前页面不能扫码' }));
  else if (!mayTake(taker)) refuse($t({ defaultMessage: '请先处理当前提示，再扫码' }));
  else taker.push(code);
}

/** Reports that a handheld couldn't read a code. */
function complain(text: string): void {
  const now = performance.now();
  if (!inFront() || now - complainedAt < PAUSE) return;
  complainedAt = now;
  Toast.info(text);
  void scanError();
}

deviceEvents.listen('onScanSuccess', receive, isWaitedFor);
deviceEvents.listen('onScanError', complain);
