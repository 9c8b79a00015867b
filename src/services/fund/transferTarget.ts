/** What a payer quotes on a transfer, so that the bank knows what the money is for. */
export interface TransferTarget {
  /** On one that recharges a balance. */
  code?: string | number;
  /** On one through 汇付. */
  in_acct_flag?: string;
}

/** The target in an answer, or in the order that has asked for it. Undefined where the text holds no data. */
export function transferTarget(text: string | null | undefined): TransferTarget | undefined {
  try {
    const data = JSON.parse(text || 'null');
    return data && typeof data === 'object' && Object.keys(data).length > 0 ? data : undefined;
  } catch {
    return undefined;
  }
}
