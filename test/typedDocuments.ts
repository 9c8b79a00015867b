import type { DocumentStore } from '#/documents/documentStore';
import { changeLine } from '#/services/documents/changeLine';
import type { OrderLine, UnitOption } from '#/services/goods/records';
import { type Cart, cartSlice, numbered } from '#/trade/requisition/cart';
import { createRequestLine, priceInUnit, type RequestOrderLine } from '#/trade/requisition/requestLine';
import { putLines } from '#/trade/requisition/requisition';
import { requisitionKind } from '#/trade/requisition/requisitionKind';
import { requisitionOpening } from '#/trade/requisition/savedRequisition';
import { savedCountSlice } from '#/trade/stock/count/countDocument';
import { countKind, savedCountKind } from '#/trade/stock/count/countKind';
import { savedCountOpening } from '#/trade/stock/count/openCount';
import { createCountLine } from '#/trade/stock/count/stockTakingLines';
import type { WholesaleGoods } from '#/trade/wholesale/wholesaleLines';
import type { Fields } from '#backoffice/documents';
import { beginWith, type GoodsDocument, goodsDocuments, type WithOrder } from '#test/goodsDocuments';

/** A change that users type into a document of two lines. */
export type Typed =
  | { line: 0 | 1; field: 'quantity'; value: number }
  | { line: 0 | 1; field: 'unit'; value: 'base' | 'pack' }
  | { line: 0 | 1; field: 'notes'; value: string }
  | { line?: undefined; field: 'remark'; value: string };

/** Returns the texts of a document's parts, from the fields of the back office. */
export const saidIn = ({ details, orderMemo }: Fields): Record<string, string> => ({
  remark: orderMemo ?? '',
  ...Object.fromEntries(
    details.flatMap(({ itemUseQty, itemUseUnit, itemMemo }: OrderLine, i: number) => [
      [`amount of line ${i + 1}`, itemUseQty + itemUseUnit],
      [`notes of line ${i + 1}`, itemMemo ?? ''],
    ]),
  ),
});

export interface TypedDocument<State = never>
  extends Pick<GoodsDocument, 'slice' | 'kind' | 'path' | 'documents' | 'opening'> {
  /** The kind that saves an opened document, if it isn't that of a draft. */
  openedKind?: unknown;
  /** A new document with one of each of the goods. */
  begin: (goods: WholesaleGoods[]) => State;
  type: (document: DocumentStore<State>, typed: Typed) => void;
  /** Adds one of the goods. */
  add: (document: DocumentStore<State>, goods: WholesaleGoods) => void;
  /** Returns the document with the field names of the back office. */
  read: (state: State) => Fields;
}
const one = <State>(document: TypedDocument<State>): TypedDocument => document as unknown as TypedDocument;

const unitOf = ({ itemUnit }: Pick<OrderLine, 'itemUnit'>, value: 'base' | 'pack'): UnitOption =>
  value === 'base' ? { label: itemUnit, value: 1 } : { label: '箱', value: 24 };

function usual(declared: GoodsDocument & Pick<TypedDocument, 'openedKind'>): TypedDocument {
  const changed = (line: OrderLine, { field, value }: Typed): OrderLine => {
    if (field === 'notes') return { ...line, itemMemo: value };
    const change = field === 'unit' ? { unit: unitOf(line, value) } : { useQty: value as number };
    return changeLine(line, change, { kind: declared.rules }).line;
  };
  return one<WithOrder>({
    ...declared,
    begin: (goods) => beginWith(declared, goods),
    type({ get, set }, typed) {
      const { order, ...rest } = get();
      const details = order.details.map((line, i) => (i === typed.line ? changed(line, typed) : line));
      set({ ...rest, order: typed.field === 'remark' ? { ...order, orderMemo: typed.value } : { ...order, details } });
    },
    add({ get, set }, goods) {
      const { order, ...rest } = get();
      set({ ...rest, order: { ...order, details: [...order.details, ...beginWith(declared, [goods]).order.details] } });
    },
    read: ({ order }) => order,
  });
}

/** Requisitions have other field names for quantity and remark, and a price that depends on the quantity. */
const requisition = one<Cart>({
  slice: cartSlice,
  kind: requisitionKind,
  path: 'requestOrder/saveOrUpdate',
  documents: 'request',
  opening: ({ orderFid }: Fields) => requisitionOpening(orderFid),
  begin: (goods) => ({
    ...cartSlice.initialState,
    branchNum: 11,
    outBranchNum: 2,
    details: numbered(goods.map((each) => ({ ...createRequestLine(each), count: 1 }))),
  }),
  type(document, typed) {
    if (typed.field === 'remark') return document.set({ ...document.get(), orderMemo: typed.value });
    const line = document.get().details[typed.line]!;
    const put = (changes: Partial<RequestOrderLine>) => putLines(document, { ...line, ...changes });
    if (typed.field === 'quantity') return put({ count: typed.value });
    if (typed.field === 'notes') return put({ notes: typed.value });
    const { label: itemUseUnit, value: itemUseRate } = unitOf(line, typed.value);
    if (itemUseUnit !== line.itemUseUnit)
      put({ itemUseUnit, itemUseRate, itemUsePrice: priceInUnit(line.itemPrice, itemUseRate) });
  },
  add: (document, goods) => putLines(document, { ...createRequestLine(goods), count: 1 }),
  read: ({ details, ...cart }) => ({
    ...cart,
    details: details.map(({ count, notes, ...line }) => ({ ...line, itemUseQty: count, itemMemo: notes })),
  }),
});

export const typedDocuments: Record<string, TypedDocument> = {
  要货单: requisition,
  ...Object.fromEntries(Object.entries(goodsDocuments).map(([name, declared]) => [name, usual(declared)])),
  盘点单: usual({
    slice: savedCountSlice,
    kind: countKind,
    openedKind: savedCountKind,
    path: 'checkOrder/saveList',
    documents: 'stockTaking',
    opening: savedCountOpening,
    rules: 'adjustment',
    line: (goods) => createCountLine(goods, '库存单位'),
    order: { branchNum: 11, storehouseNum: 1101 },
  }),
};
