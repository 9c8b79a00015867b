import { difference, sum } from '#/services/numbers/round';
import { groupBy } from '#/services/platform/groupBy';
import {
  type CardFlowInfo,
  type DocumentLine,
  type FundDocument,
  inOrderFindRefOrderInfo,
  outOrderFindRefOrderInfo,
  type RefOrderInfo,
  readPayableorderServer,
  readReceivableorderServer,
} from '#/trade/fund/contact/contactService';
import { sideOf } from '#/trade/fund/contact/sides';

export const TRANSFER_OUT = '调出单';
export const TRANSFER_IN = '调入单';
const STORE_SETTLEMENT = '门店结算';
const CARDS = '储值卡';
const GOODS = '商品';
const CARD_ORDERS = ['卡存款单', '卡消费单'];
const MALL_ORDERS = ['微商城销售单V2', '微商城退货单V2'];

/** The parts of a document, each with its own tab. */
export type DocumentPart = 'sources' | 'goods' | 'settlement' | 'freeze' | 'cards';

const ofGoods: DocumentPart[] = ['sources', 'goods', 'settlement'];
const parts: Record<string, DocumentPart[]> = {
  ITEM_BRANCH: ofGoods,
  ITEM_CLIENT: ofGoods,
  ITEM_MARKET: ofGoods,
  CARD: ['sources', 'goods'],
  FEE: ['goods'],
};

const isCardOrder = ({ quick_order_type }: FundDocument): boolean => CARD_ORDERS.includes(quick_order_type ?? '');
const isMallOrder = ({ quick_order_type }: FundDocument): boolean => MALL_ORDERS.includes(quick_order_type ?? '');

/** Whether a document was made from deposits to cards or payments with them. */
export const isAboutCards = (document: FundDocument): boolean =>
  document.business_type === CARDS || isCardOrder(document);

/** Returns the parts that a document has. */
export function partsOf(document: FundDocument): DocumentPart[] {
  const known = parts[document.show_business_type ?? ''];
  if (known) return known;
  const all: (DocumentPart | false)[] = [
    'sources',
    (!!document.order_details?.length || isCardOrder(document)) && 'goods',
    !!document.confirmed_id && 'freeze',
    isAboutCards(document) && 'cards',
  ];
  return all.filter((part) => part !== false);
}

/** Whether the document is about deposits. The user owes these to head office, but is owed payments with cards. */
export const isDeposit = ({ order_type }: FundDocument): boolean => order_type === '应付单';

/** Reads the deposits or payments of a document at head office. */
export async function readCardFlows(document: FundDocument): Promise<CardFlowInfo[]> {
  const isOwedThere = sideOf(document.order_type)?.there === 'RECEIVABLE_ORDER';
  const order = await (isOwedThere ? readReceivableorderServer : readPayableorderServer)(document.id);
  const { card_deposit_infos, card_consume_infos } = order?.quick_order_info ?? {};
  return (isOwedThere ? card_deposit_infos : card_consume_infos) ?? [];
}

/** Adds up the entries of each day, in the order of the days. */
export function flowsByDay(flows: readonly CardFlowInfo[]): CardFlowInfo[] {
  const days = groupBy(flows, ({ bizday }) => bizday);
  return [...days.values()].map((entries) => ({
    ...entries[0]!,
    consume_money: sum(entries.map(({ consume_money }) => consume_money)),
    deposit_cash: sum(entries.map(({ deposit_cash }) => deposit_cash)),
    deposit_money: sum(entries.map(({ deposit_money }) => deposit_money)),
  }));
}

/** Returns how the goods of a document are drawn. */
export function goodsLookOf(document: FundDocument): 'cardFlows' | 'cardLines' | 'goods' | 'fees' {
  if (isCardOrder(document)) return document.show_business_type === 'CARD' ? 'cardLines' : 'cardFlows';
  return document.business_type === GOODS || isMallOrder(document) ? 'goods' : 'fees';
}

/** Adds the data of the deposits to the lines of a card document, by place. */
export const cardLines = ({ order_details, quick_order_info }: FundDocument): DocumentLine[] =>
  (order_details ?? []).map((line, index) => ({ ...line, ...quick_order_info?.card_deposit_infos?.[index] }));

/** Returns the settled amount after the discount. */
export const settledAmount = ({ initial_amount, discount_amount }: DocumentLine): number =>
  difference(initial_amount ?? 0, discount_amount ?? 0);

/** The documents that a document of the account was made from. */
type Sources =
  | { kind: 'settlement'; documents: { id: string; order_type: string; money?: number }[] }
  | { kind: 'cards' }
  | { kind: 'documents'; documents: { id: string; memo?: string }[] };

export function sourcesOf(document: FundDocument): Sources {
  const { quick_order_type, quick_order_info, business_type, ref_bill_nos } = document;
  const told = quick_order_info?.common_business_infos ?? [];
  if (quick_order_type === STORE_SETTLEMENT && quick_order_info) return { kind: 'settlement', documents: told };
  if (business_type === CARDS && !isMallOrder(document)) return { kind: 'cards' };
  // Some documents come with remarks.
  const documents = told.some(({ memo }) => memo) ? told : (ref_bill_nos ?? []).map((id) => ({ id }));
  return { kind: 'documents', documents };
}

/** Whether related documents can be looked up. */
export const hasRelated = ({ quick_order_type }: FundDocument): boolean =>
  quick_order_type === TRANSFER_OUT || quick_order_type === TRANSFER_IN;

export const readRelated = async (type: string, number: string): Promise<RefOrderInfo> =>
  (await (type === TRANSFER_IN ? inOrderFindRefOrderInfo : outOrderFindRefOrderInfo)(number)) ?? {};
