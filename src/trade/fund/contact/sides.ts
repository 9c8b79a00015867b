/** What the user calls the documents of the current account. */
export type OrderType = '应收单' | '应付单' | '收款单' | '付款单';

/** What the fund server calls them. */
export type HeadOfficeOrder = 'PAYABLE_ORDER' | 'RECEIVABLE_ORDER' | 'PAYMENT_ORDER' | 'RECEIPT_ORDER';

interface Side {
  /** The fund server speaks from the side of head office: what is payable here is receivable there. */
  there: HeadOfficeOrder;
  /** What the other side calls the document. */
  mirrored: OrderType;
  /** The user's own figure: of a day, and with "_sum" of a period. */
  amount: 'receivable_amount' | 'payable_amount' | 'receipt_amount' | 'payment_amount';
  /** Whether it adds to what the user has. */
  isIn: boolean;
  /** The title of its list, by which the list is chosen. */
  list: string;
}

/** The only place where names cross from one side to the other. */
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

/** The documents behind a figure of the account. */
export const behindAmount = (amount: string): OrderType | undefined =>
  orderTypes.find((type) => sides[type].amount === amount);
/** The documents that a list of this title shows. */
export const behindTitle = (title: string): OrderType | undefined =>
  orderTypes.find((type) => sides[type].list === title);
