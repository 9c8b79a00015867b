import { isCovered } from '#/components/overlay/Layer';
import { Toast } from '#/components/overlay/Toast';
import { scanError, tellRefusal } from '#/devices/scanner/scanVoice';
import { deviceEvents } from '#/services/platform/deviceEvents';
import { $t } from '#/services/text/intl';

/** A screen that takes codes, with the codes that wait for their turn. */
interface Taker {
  /** Whether the user is where its codes are read. */
  isInFront: () => boolean;
  /** Whether the open dialog asks for a code. Any other question is answered first. */
  isAskedFor: () => boolean;
  isBusy: () => boolean;
  push: (code: string) => unknown;
}

/** Within this one pull of the trigger may read a code twice. */
export const TREMBLE = 200;
const PAUSE = 1000;

/** The newest last. */
const takers: Taker[] = [];
let last = { code: '', at: Number.NEGATIVE_INFINITY };
let complainedAt = Number.NEGATIVE_INFINITY;

export function addTaker(taker: Taker): () => void {
  takers.push(taker);
  return () => void takers.splice(takers.indexOf(taker), 1);
}

const inFront = (): Taker | undefined => takers.findLast((taker) => taker.isInFront());
/** Codes wait behind those that are being taken, also where these ask something. */
const mayTake = (taker: Taker): boolean => taker.isBusy() || !isCovered() || taker.isAskedFor();

/** Whether a screen waits for codes. */
function isWaitedFor(): boolean {
  const taker = inFront();
  return !!taker && mayTake(taker);
}

/** Readers put line ends and the sign for "start of text" around a code. */
const clean = (text: string): string => text.trim().replaceAll('\u0002', '');

function refuse(why: string): void {
  void scanError();
  tellRefusal(why);
}

/** Decides about a scanned code: a screen takes it in its turn, or it is refused with a sound. */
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

/** A handheld could not read what it was held to. */
function complain(text: string): void {
  const now = performance.now();
  if (!inFront() || now - complainedAt < PAUSE) return;
  complainedAt = now;
  Toast.info(text);
  void scanError();
}

deviceEvents.listen('onScanSuccess', receive, isWaitedFor);
deviceEvents.listen('onScanError', complain);
