import { moneyText, yuanText } from '#/services/numbers/moneyText';
import { numberPrecision } from '#/services/numbers/numberPrecision';
import { difference, quotient, round } from '#/services/numbers/round';

declare const unit: unique symbol;

/** An amount in fen, as payment channels count. `toYuan` converts it before it is shown. */
export type Fen = { readonly [unit]: 'fen' };
export type Yuan = { readonly [unit]: 'yuan' };

/** An amount in a reply. Null and an empty text are 0. */
export type Told<Amount> = Amount | null | undefined;

const raw = (amount: Told<Fen | Yuan>): number => Number(amount ?? 0) || 0;

export const toYuan = (amount: Told<Fen>): Yuan => quotient(raw(amount), 100) as unknown as Yuan;
export const less = <Amount extends Fen | Yuan>(one: Told<Amount>, other: Told<Amount>): Amount =>
  difference(raw(one), raw(other)) as unknown as Amount;
export const signOf = (amount: Told<Fen | Yuan>): number => Math.sign(raw(amount));

/** "1,234.50", also for yuan from the company's own books and the fund server. A missing amount is 0. */
export const twoDecimals = (amount: number | Told<Yuan>): string => moneyText(Number(amount ?? 0) || 0);
/** "¥1,234.50". A missing amount is 0. */
export const yuanOrZero = (amount: number | Told<Yuan>): string => yuanText(Number(amount ?? 0) || 0);

/** Returns the part of a balance that can be paid out, rounded down to the cent. */
export const wholeCents = (balance: number): number => round(balance, 2, 'down');

/** "1,234.50" */
export const money = (amount: Told<Yuan>): string => numberPrecision(raw(amount));
/** "1234.5" */
export const plain = (amount: Told<Yuan>): string => String(raw(amount));
/** Returns the amount as the server has written it. */
export const unchanged = (amount: Told<Yuan>): string => (amount === null || amount === undefined ? '' : `${amount}`);
