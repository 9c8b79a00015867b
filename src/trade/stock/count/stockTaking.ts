import { isDraft, original, type PayloadAction } from '@reduxjs/toolkit';
import type { LineImage } from '#/documents/photos';
import type { StorehouseRecord } from '#/services/branch/branches';
import { sentryLog } from '#/services/diagnostics/crashReport';
import { countedKey } from '#/services/documents/lineKey';
import type { Attempt } from '#/services/documents/orderFields';
import type { CategoryTreeNode } from '#/services/goods/categoryTree';
import type { OrderLine } from '#/services/goods/records';
import { rateOf } from '#/services/goods/units';
import { pick } from '#/services/http/pick';
import { product, quotient, round } from '#/services/numbers/round';
import { defineSlice, merge } from '#/services/session/slice';
import { $t } from '#/services/text/intl';

/** The goods that an order counts. */
export type CheckOrderScope =
  '' | '单品盘点' | '类别盘点' | '全场盘点' | '部门盘点' | '直销盘点' | '供应商盘点' | '自定义盘点';
export type CheckOrderUnit = '' | '配送单位' | '库存单位' | '采购单位' | '辅助单位' | '基本单位';

const LINE_FIELDS = [
  'itemNum',
  'itemName',
  'itemBarcode',
  'itemBarcodes',
  'itemGradeNum',
  'itemSpec',
  'originalItemUseQty',
  'originalItemUseUnit',
  'originalItemUseRate',
  'originalItemQty',
  'originalItemLotNumber',
  'originalItemProductDate',
  'originalItemMemo',
  'itemUseQty',
  'itemUseUnit',
  'itemUseRate',
  'itemQty',
  'itemUnit',
  'itemLotNumber',
  'itemProductDate',
  'orderDetailNum',
  'itemPinyin',
  'itemCode',
  'itemCostMode',
  'itemAssistUnit',
  'itemMemo',
  'hasUnitError',
  'itemType',
  'itemPrice',
  'itemUsePrice',
  'itemMoney',
  'itemPhaseQty',
  'itemInventoryUseQty',
] as const;

interface CountedLine extends Omit<OrderLine, 'itemUseQty' | 'itemQty' | 'itemPrice' | 'itemUsePrice'> {
  /** Undefined means not counted; 0 is a count. */
  itemUseQty?: number;
  itemQty?: number;
  /** The values last saved on the back office. A new line has none. */
  originalItemUseQty?: number;
  originalItemUseUnit?: string;
  originalItemUseRate?: number;
  originalItemQty?: number;
  originalItemLotNumber?: string;
  originalItemProductDate?: string;
  originalItemMemo?: string;
  hasUnitError?: boolean;
  /** The price of a saved line. */
  itemPrice?: number;
  itemUsePrice?: number;
  /** The difference between count and stock, and the stock itself, both in the use unit. Only saved lines have them. */
  itemPhaseQty?: number;
  itemInventoryUseQty?: number;
}
export type StockTakingLine = Pick<CountedLine, (typeof LINE_FIELDS)[number]>;

/** Returns the line without the rest of the product's record. Counts have thousands of lines, and are stored. */
const onlyLine = (line: StockTakingLine) => pick(line, LINE_FIELDS) as StockTakingLine;

/** The kinds of goods that a count leaves out. */
export interface LeftOutGoods {
  filterStockCease?: boolean;
  filterSaleCease?: boolean;
  filterSleep?: boolean;
  filterEliminative?: boolean;
}

export interface StockTakingOrder {
  /** The request id. Only the save sets it. */
  orderUuid?: string;
  /** Empty for an order that isn't saved yet. */
  orderFid: string;
  branchNum: number;
  branchName?: string;
  storehouseNum: number;
  storehouseName: string;
  checkOrderUnit: CheckOrderUnit;
  details: StockTakingLine[];
  /** "YYYY-MM-DD HH:mm:ss" */
  checkOrderLastEditTime: string;
  checkOrderScope: CheckOrderScope;
  orderMemo: string;
  /** The remark stored on the back office. A new order has none. */
  savedMemo?: string;
  checkOrderExtendParam: LeftOutGoods & {
    /** Category codes, or names of departments. */
    itemCategoryCodes?: string[];
  };
  /** The categories that the order is limited to. */
  category?: { categoryCode: string; categoryName?: string }[];
  /** The counting task that the order belongs to. */
  checkOrderMissionFid?: string;
  /** The goods of the task; empty where any goods can be counted. */
  itemNums: number[];
  checkOrderDepartments?: string;
  /** Whether the back office records the current stock, to compare the count with it. */
  checkOrderSnapshot?: boolean;
  snapshot?: { checkOrderSnapshotTime: string };
  orderState?: number;
  orderCreateTime?: string;
  orderCreator?: string;
  orderAuditor?: string;
  orderAuditTime?: string;
  attempt?: Attempt;
}

export const emptyCount: StockTakingOrder = {
  orderFid: '',
  branchNum: 0,
  storehouseNum: 0,
  storehouseName: '',
  checkOrderUnit: '',
  details: [],
  checkOrderLastEditTime: '',
  checkOrderScope: '',
  orderMemo: '',
  checkOrderExtendParam: {},
  itemNums: [],
};

/** An order that is counted, with its pictures. */
export interface CountState {
  order: StockTakingOrder;
  photos: LineImage[];
}

/** The unsaved part of an order: its changed lines, and all its current pictures. */
export type CountDraft = StockTakingOrder & Partial<Pick<CountState, 'photos'>>;

interface State extends CountState {
  drafts: CountDraft[];
  /** Whether the goods are being downloaded or the download was interrupted. */
  loading: boolean;
  /** The downloaded share of the goods, from 0 to 1. */
  count: number;
  categories: CategoryTreeNode[];
  storehouses: StorehouseRecord[];
}
const initialState: State = {
  drafts: [],
  order: emptyCount,
  photos: [],
  loading: false,
  count: 0,
  categories: [],
  storehouses: [],
};

/** Whether a line differs from its saved values. */
export const isChanged = (line: StockTakingLine): boolean =>
  line.itemUseQty !== line.originalItemUseQty ||
  line.itemUseUnit !== line.originalItemUseUnit ||
  line.itemUseRate !== line.originalItemUseRate ||
  // Goods may be weighed without counting their pieces.
  (line.originalItemQty !== undefined && line.itemQty !== line.originalItemQty) ||
  (line.itemLotNumber || '') !== (line.originalItemLotNumber || '') ||
  (line.itemMemo || '') !== (line.originalItemMemo || '');

/** Whether the back office has the line, even without a count. */
export const isStored = ({ originalItemUseUnit }: StockTakingLine): boolean => originalItemUseUnit !== undefined;

/** Whether a line has unsaved changes. A new line without a count has none. */
const isWorthKeeping = (line: StockTakingLine): boolean =>
  isChanged(line) && (line.itemUseQty !== undefined || isStored(line));

/** Returns a copy of the list with one item replaced by others. */
const replaced = <Item>(list: readonly Item[], at: number, items: readonly Item[]): Item[] => [
  ...list.slice(0, at),
  ...items,
  ...list.slice(at + 1),
];

/** Whether a picture was added or deleted on this device and isn't saved. */
const isUnsaved = ({ local, deleted }: LineImage): boolean => !!local || deleted;

/** Returns the state with another version of the order. Its unsaved changes replace the earlier draft. */
function withOrder(state: State, order: StockTakingOrder, photos = state.photos): State {
  const details = order.details.filter(isWorthKeeping);
  const isNoted = order.orderMemo !== (order.savedMemo ?? '') || photos.some(isUnsaved);
  // A new order gets its number while it is saved, so its draft is found by the old one.
  const at = state.drafts.findIndex(({ orderFid }) => orderFid === state.order.orderFid);
  const kept = details.length || isNoted ? [{ ...order, details, photos }] : [];
  const drafts = at < 0 ? [...state.drafts, ...kept] : replaced(state.drafts, at, kept);
  return { ...state, order, photos, drafts: at < 0 && !kept.length ? state.drafts : drafts };
}

const plainly = (state: State): State => (isDraft(state) ? (original(state) as State) : state);

/**
 * Returns a reducer that only changes the order. Counts with thousands of lines change with every scan, so it works on
 * plain records, which is faster than on Immer drafts.
 */
const ofOrder =
  <Payload>(change: (order: StockTakingOrder, payload: Payload) => StockTakingOrder) =>
  (state: State, { payload }: PayloadAction<Payload>): State => {
    const plain = plainly(state);
    const order = change(plain.order, payload);
    return order === plain.order ? plain : withOrder(plain, order);
  };

type LineKey = Pick<StockTakingLine, 'itemNum' | 'itemCode' | 'itemLotNumber'>;
const placeOf = ({ details }: StockTakingOrder, line: LineKey): number => {
  const key = countedKey(line);
  return details.findIndex((each) => each.itemNum === line.itemNum && countedKey(each) === key);
};

/** Returns the line with price, stock and difference converted to its new use unit. */
export function perUseUnit(line: StockTakingLine, before: StockTakingLine): StockTakingLine {
  if (rateOf(line) === rateOf(before)) return line;
  const { itemPrice, itemPhaseQty, itemInventoryUseQty } = line;
  const converted = (quantity: number | undefined) =>
    quantity && line.itemUseUnit !== before.itemUseUnit
      ? quotient(product(quantity, rateOf(before)), rateOf(line))
      : quantity;
  return {
    ...line,
    ...(typeof itemPrice === 'number' && { itemUsePrice: round(product(itemPrice, rateOf(line)), 4) }),
    itemPhaseQty: converted(itemPhaseQty),
    itemInventoryUseQty: converted(itemInventoryUseQty),
  };
}

/** Replaces the line of the same goods and lot, or adds one. An existing line whose count was emptied is removed. */
function put(order: StockTakingOrder, line: StockTakingLine): StockTakingOrder {
  const at = placeOf(order, line);
  if (at < 0) return { ...order, details: [...order.details, line] };
  const isCounted = line.itemUseQty !== undefined && line.itemUseQty !== null;
  return { ...order, details: replaced(order.details, at, isCounted ? [perUseUnit(line, order.details[at]!)] : []) };
}

/** Returns the line with its saved values. */
export function takenBack(line: StockTakingLine): StockTakingLine {
  const { originalItemUseQty, originalItemUseUnit, originalItemUseRate, originalItemQty } = line;
  const { originalItemLotNumber, originalItemProductDate, originalItemMemo } = line;
  const saved = {
    ...line,
    itemUseQty: originalItemUseQty,
    itemUseUnit: originalItemUseUnit ?? line.itemUseUnit,
    itemUseRate: originalItemUseRate ?? line.itemUseRate,
    itemLotNumber: originalItemLotNumber ?? line.itemLotNumber,
    itemProductDate: originalItemProductDate ?? line.itemProductDate,
    itemMemo: originalItemMemo ?? line.itemMemo,
    itemQty: originalItemQty ?? product(originalItemUseQty ?? 0, originalItemUseRate ?? line.itemUseRate),
  };
  return perUseUnit(saved, line);
}

export const stockTakingSlice = defineSlice({
  key: 'stockTaking',
  initialState,
  reducers: {
    /** Doesn't change the drafts, so that opening an order creates none. */
    setState: merge<State>,
    setCount(state: State, { payload: { order, photos } }: PayloadAction<CountState>): State {
      return withOrder(plainly(state), order, photos);
    },
    setPhotos(state: State, { payload }: PayloadAction<LineImage[]>): State {
      const plain = plainly(state);
      return withOrder(plain, plain.order, payload);
    },
    setOrder: ofOrder((order, changes: Partial<StockTakingOrder>) => ({ ...order, ...changes })),
    setItem: {
      prepare(line: StockTakingLine) {
        sentryLog(`盘点单设置商品: ${line.itemNum}|${line.itemName}`);
        return { payload: onlyLine(line) };
      },
      reducer: ofOrder(put),
    },
    /** Replaces a line in its place, also when its lot has changed. */
    replaceItem: {
      prepare: ({ from, to }: { from: LineKey; to: StockTakingLine }) => ({ payload: { from, to: onlyLine(to) } }),
      reducer: ofOrder((order, { from, to }: { from: LineKey; to: StockTakingLine }) => {
        const at = placeOf(order, from);
        if (at < 0) return put(order, to);
        return { ...order, details: replaced(order.details, at, [perUseUnit(to, order.details[at]!)]) };
      }),
    },
    removeItem: ofOrder((order, line: LineKey) => {
      const at = placeOf(order, line);
      return at < 0 ? order : { ...order, details: replaced(order.details, at, []) };
    }),
    /** Undoes all unsaved changes of the order. */
    resetOrder(state: State): State {
      const plain = plainly(state);
      const { details, savedMemo = '' } = plain.order;
      const saved = details.filter(isStored).map(takenBack);
      const photos = plain.photos.filter(({ local }) => !local).map((photo) => ({ ...photo, deleted: false }));
      return withOrder(plain, { ...plain.order, details: saved, orderMemo: savedMemo }, photos);
    },
    /** Drops the draft of an order that was saved or discarded. */
    finishOrder(state: State, { payload }: PayloadAction<string>) {
      state.drafts = state.drafts.filter(({ orderFid }) => orderFid !== payload);
      if (state.order.orderFid === payload) state.photos = [];
    },
  },
  work: ({ drafts }) => ({
    name: $t({ defaultMessage: '盘点单' }),
    lines: drafts.reduce((lines, { details }) => lines + details.length, 0),
    memo: drafts.map(({ orderMemo }) => orderMemo).join(''),
    pictures: drafts.flatMap(({ photos = [] }) => photos.filter(isUnsaved)),
  }),
});
