let last = Date.now();

/** Returns a unique number for a new line, also after a restart. */
export const nextDetailNum = (): number => {
  last += 1;
  return last;
};

/**
 * The back office keeps line numbers in 32 bits. Numbers made here are longer, and their last digits are as unique
 * within a document.
 */
const LARGEST = 2 ** 31 - 1;
const KEPT_DIGITS = 1_000_000_000;

export const formatOrderDetailNum = (orderDetailNum = 0): number =>
  orderDetailNum > LARGEST ? orderDetailNum % KEPT_DIGITS : orderDetailNum;
