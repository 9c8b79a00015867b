export const cents = (money: number): number => Math.round(money * 100) / 100;

/** A multiple of an amount. It isn't rounded to the cent, so that rows add up to their total. */
export const times = (money: number, factor: number): number => Math.round(money * factor * 1_000_000) / 1_000_000;

export const average = (money: number, count: number): number => (count ? cents(money / count) : 0);

export const percent = (part: number, whole: number): number => (whole ? cents((part / whole) * 100) : 0);

/** A share as a part of 1. Four decimals are those of a percentage with two. */
export const fraction = (part: number, whole: number): number =>
  whole ? Math.round((part / whole) * 10_000) / 10_000 : 0;
