/** The code after the largest one; empty while that isn't known. */
export const codeAfter = (largest: number | string | null | undefined): string =>
  largest === undefined ? '' : String(Number(largest) + 1);
