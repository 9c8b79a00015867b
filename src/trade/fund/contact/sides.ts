/** The user's names for the documents of the current account. */
export type OrderType = '应收单' | '应付单' | '收款单' | '付款单';

/** The fund server's names for them. */
export type HeadOfficeOrder = 'PAYABLE_ORDER' | 'RECEIVABLE_ORDER' | 'PAYMENT_ORDER' | 'RECEIPT_ORDER';

interface Side {
  /** The fund server's name. It speaks for head office, where the user's receivables are payables. */
  there: HeadOfficeOrder;
  /** The name of the document on the other side. */
  mirrored: OrderType;
  /** The user's figure for a day. With "_sum" it is that of a period. */
  amount: 'receivable_amount' | 'payable_amount' | 'receipt_amount' | 'payment_amount';
  /** Whether the document adds to the user's balance. */
  isIn: boolean;
  /** The title of its list, by which the list is found. */
  list: string;
}

/** The only place that translates names between the two sides. */
const sides: Record<OrderType, Side> = {
  应收单: { there: 'PAYABLE_ORDER', mirrored: '应付单', amount: 'receivable_amount', isIn: true, list: '应收明细' },
  应付单: { there: 'RECEIVABLE_ORDER', mirrored: '应收单', amount: 'payable_amount', isIn: false, list: '应付明细' },
  收款单: { there: 'PAYMENT_ORDER', mirrored: '付款单', amount: 'receipt_amount', isIn: false, list: '收款明细' },
  付款单: { there: 'RECEIPT_ORDER', mirrored: '收款单', amount: 'payment_amount', isIn: true, list: '付款明细' },
};

export const orderTypes = Object.keys(sides) as OrderType[];

/** Absent for a document that the account doesn't know. */
export const sideOf = (orderType: string): Side | undefined =>
  Object.hasOwn(sides, orderType) ? sides[orderType as OrderType] : undefined;

/** Returns the type of documents that a figure adds up. */
export const behindAmount = (amount: string): OrderType | undefined =>
  orderTypes.find((type) => sides[type].amount === amount);
/** Returns the type of documents in the list with this title. */
export const behindTitle = (title: string): OrderType | undefined =>
  orderTypes.find((type) => sides[type].list === title);
