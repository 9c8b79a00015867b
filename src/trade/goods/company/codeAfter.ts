/** The code after the largest one, with its zeros in front; empty while that isn't known. */
export const codeAfter = (largest: number | string | undefined): string =>
  largest === undefined ? '' : String(Number(largest) + 1).padStart(String(largest).length, '0');
