/** The reference that a payer quotes on a transfer, so that the bank can assign the money. */
export interface TransferTarget {
  /** For a transfer that recharges a balance. */
  code?: string | number;
  /** For a transfer through 汇付. */
  in_acct_flag?: string;
}

/** Returns the target in an answer, or in the order that has asked for it. Undefined where the text holds no data. */
export function transferTarget(text: string | null | undefined): TransferTarget | undefined {
  try {
    const data = JSON.parse(text || 'null');
    return data && typeof data === 'object' && Object.keys(data).length > 0 ? data : undefined;
  } catch {
    return undefined;
  }
}
