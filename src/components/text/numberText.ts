import Big from 'big.js';
import { round } from '#/services/numbers/round';

export type FieldNumber = number | string | null | undefined;

export interface NumberRules {
  /** The largest number of decimals. 0 allows whole numbers only. Default: no limit. */
  precision?: number;
  /** `false` refuses negative numbers. */
  enableNegative?: boolean;
}

/** Further decimals of a binary number are rounding errors. */
const CLEAN = 10;

/** Converts full-width digits and "。" of Chinese keyboards, and a comma in place of a point. Leaves out "¥". */
function halfWidth(raw: string): string {
  const text = raw.normalize('NFKC').replace(/[\s¥]/g, '').replace(/。/g, '.').replace(/[−–—]/g, '-');
  const grouped = /^-?\d{1,3}(,\d{3})+(\.\d*)?$/.test(text);
  return text.replace(/,/g, grouped ? '' : '.');
}

/** Converts what a Chinese keyboard types in full width into a code, or a number that is checked as a text. */
export const plainCode = (typed: string): string =>
  typed.replace(/[０-９Ａ-Ｚａ-ｚ．－]/g, (letter) => letter.normalize('NFKC')).replace(/。/g, '.');

/** Returns the text of the field after typing: the new text, or the previous one when the new one is not allowed. */
export function typeOver(previous: string, raw: string, { precision, enableNegative }: NumberRules): string {
  const text = halfWidth(raw);
  const [, sign, decimals = ''] = /^(-?)\d*\.?(\d*)$/.exec(text) ?? [];
  if (sign === undefined) return previous;
  // A negative number that is already there can still be deleted.
  const deletes = previous.startsWith('-') && text.length < previous.length;
  if (sign && enableNegative === false && !deletes) return previous;
  // A point is accepted even for whole numbers. Otherwise typing "1.5" would give 15.
  if (precision !== undefined && decimals.length > precision) return previous;
  return text;
}

/** Returns the number of a typed text. Undefined for "", "-" and ".". */
const readNumber = (text: string): number | undefined => (/\d/.test(text) ? Number(text) + 0 : undefined);

/** Returns the text of a number in a field without the focus. */
export function writeNumber(amount: FieldNumber, precision = CLEAN): string {
  if (amount === null || amount === undefined || amount === '' || Number.isNaN(amount)) return '';
  return Number.isFinite(Number(amount)) ? new Big(round(amount, precision)).toFixed() : String(amount);
}

/** A typed text, and the value of the field's owner at the latest render. */
export interface Typing {
  text: string;
  held: FieldNumber;
  /** The value of the owner before the first key. */
  before: FieldNumber;
  /** The owner has not rendered since the text was typed. */
  fresh: boolean;
}

/**
 * Returns the number of a typed text. The number that the field showed before the typing means the exact value, of which
 * it may show only some decimals.
 */
export function typedValue({ text, before }: Pick<Typing, 'text' | 'before'>, precision?: number): number | undefined {
  const number = readNumber(text);
  const isPutBack = number && writeNumber(number) === writeNumber(before, precision);
  return isPutBack ? Number(before) : number;
}

/**
 * Keeps the typed text while the owner's value equals its number or is unchanged. Returns undefined when the owner has
 * set another value, which then replaces the text. An emptied field stays empty at first: an owner may replace the
 * missing value by 1, which must not appear while the user clears 5 to type 8.
 */
export function follow(typing: Typing, held: FieldNumber, precision?: number): Typing | undefined {
  const unmoved = Object.is(typing.held, held);
  if (unmoved && !typing.fresh) return typing;
  const number = typedValue(typing, precision);
  const stays = unmoved || Number(held ?? 0) === (number ?? 0) || (typing.fresh && number === undefined);
  return stays ? { ...typing, held, fresh: false } : undefined;
}
