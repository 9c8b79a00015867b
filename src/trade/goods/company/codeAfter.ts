/** Returns the next code with leading zeros, or an empty text while the largest code is unknown. */
export const codeAfter = (largest: number | string | undefined): string =>
  largest === undefined ? '' : String(Number(largest) + 1).padStart(String(largest).length, '0');
