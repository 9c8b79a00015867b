import Big from 'big.js';
import { round } from '#/services/numbers/round';

export type Amount = number | string | null | undefined;

export interface NumberRules {
  /** How many decimals can be typed. 0 means whole numbers. Any number of them without it. */
  precision?: number;
  /** `false` refuses negative numbers. */
  enableNegtive?: boolean;
}

/** Past this many decimals a number holds only the noise of its binary form. */
const CLEAN = 10;

/** Chinese keyboards type full-width digits and "。", others have a comma where the point should be. */
function halfWidth(raw: string): string {
  const text = raw.normalize('NFKC').replace(/\s/g, '').replace(/。/g, '.').replace(/[−–—]/g, '-');
  const grouped = /^-?\d{1,3}(,\d{3})+(\.\d*)?$/.test(text);
  return text.replace(/,/g, grouped ? '' : '.');
}

/** What stands in the field after typing: the new text, or the previous one when no such number may be entered. */
export function typeOver(previous: string, raw: string, { precision, enableNegtive }: NumberRules): string {
  const text = halfWidth(raw);
  const [, sign, decimals = ''] = /^(-?)\d*\.?(\d*)$/.exec(text) ?? [];
  if (sign === undefined) return previous;
  // A negative number that is already there can still be deleted.
  const deletes = previous.startsWith('-') && text.length < previous.length;
  if (sign && enableNegtive === false && !deletes) return previous;
  // The point itself may stand even in a whole number: without it "1.5" would become 15.
  if (precision !== undefined && decimals.length > precision) return previous;
  return text;
}

/** The number that a typed text stands for. "", "-" and "." stand for none yet. */
export const readNumber = (text: string): number | undefined => (/\d/.test(text) ? Number(text) + 0 : undefined);

/** How a number stands in a field that is not being typed into. */
export function writeNumber(amount: Amount, precision = CLEAN): string {
  if (amount === null || amount === undefined || amount === '' || Number.isNaN(amount)) return '';
  return Number.isFinite(Number(amount)) ? new Big(round(amount, precision)).toFixed() : String(amount);
}

/** What a person typed, and the value that the field's owner held when it was last looked at. */
export interface Typing {
  text: string;
  held: Amount;
  /** The owner has not answered this text yet. */
  fresh: boolean;
}

/**
 * Typed text stays while the owner holds the number it stands for, or has not taken it up. It gives way when the owner
 * sets another value. Only an emptied field waits with that: whoever clears 5 to type 8 must not find the 1 that the
 * owner puts in place of nothing.
 */
export function follow(typing: Typing, held: Amount): Typing | undefined {
  const unmoved = Object.is(typing.held, held);
  if (unmoved && !typing.fresh) return typing;
  const number = readNumber(typing.text);
  const stays = unmoved || Number(held ?? 0) === (number ?? 0) || (typing.fresh && number === undefined);
  return stays ? { text: typing.text, held, fresh: false } : undefined;
}
