import type { PayloadAction } from '@reduxjs/toolkit';
import { draftLines, type Named, named } from '#/documents/draftLines';
import type { StorehouseRecord } from '#/services/commonService/branches';
import type { CategoryTreeNode } from '#/services/goods/categoryTree';
import { countedKey } from '#/services/goods/lineKey';
import type { GoodsRecord, OrderLine } from '#/services/goods/records';
import { pick } from '#/services/http/pick';
import { product } from '#/services/numbers/round';
import { sentryLog } from '#/services/reporting/crashReport';
import { defineSlice, merge } from '#/services/session/slice';
import type { LineImage } from '#/trade/internalApply/internalApply';

/** Which goods an order counts. */
export type CheckOrderScope = '' | '单品盘点' | '类别盘点' | '全场盘点' | '部门盘点' | '直销盘点' | '自定义盘点';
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
] as const;

interface CountedLine extends Omit<OrderLine, 'itemUseQty' | 'itemQty'> {
  /** Nothing means not counted; 0 is a count. */
  itemUseQty?: number;
  itemQty?: number;
  /** As last saved on the back office; a line added here has none of them. */
  originalItemUseQty?: number;
  originalItemUseUnit?: string;
  originalItemUseRate?: number;
  originalItemQty?: number;
  hasUnitError?: boolean;
}
export type StockTakingLine = Pick<CountedLine, (typeof LINE_FIELDS)[number]>;

export interface StockTakingOrder {
  /** Names what the lines are now, so that a save that is sent twice counts once. */
  orderUuid: string;
  /** Empty while the back office doesn't know the order. */
  orderFid: string;
  branchNum: number;
  storehouseNum: number;
  storehouseName: string;
  checkOrderUnit: CheckOrderUnit;
  /** The first page to send. */
  pc: number;
  details: StockTakingLine[];
  /** "YYYY-MM-DD HH:mm:ss" */
  checkOrderLastEditTime: string;
  checkOrderScope: CheckOrderScope;
  orderMemo: string;
  checkOrderExtendParam: {
    /** Goods that are left out of the lists. */
    filterStockCease?: boolean;
    filterSaleCease?: boolean;
    filterSleep?: boolean;
    filterEliminative?: boolean;
    /** Category codes, or names of departments. */
    itemCategoryCodes?: string[];
  };
  category?: { categoryCode: string; categoryName?: string }[];
  /** The counting task that the order belongs to. */
  checkOrderMissionFid?: string;
  checkOrderDepartments?: string;
  checkOrderSnapshot?: unknown;
  snapshot?: unknown;
  orderCreateTime?: string;
  orderCreator?: string;
}

const order: StockTakingOrder = {
  orderUuid: '',
  orderFid: '',
  branchNum: 0,
  storehouseNum: 0,
  storehouseName: '',
  checkOrderUnit: '',
  pc: 1,
  details: [],
  checkOrderLastEditTime: '',
  checkOrderScope: '',
  orderMemo: '',
  checkOrderExtendParam: {},
};

interface State {
  /** Orders with counts that the back office doesn't have, each with its changed lines only. */
  drafts: StockTakingOrder[];
  order: StockTakingOrder;
  /** The goods are being downloaded, or were interrupted. */
  loading: boolean;
  /** How much of them is here, from 0 to 1. */
  count: number;
  categories: CategoryTreeNode[];
  storehouses: StorehouseRecord[];
  /** The goods of the order's task; none when it has no task. */
  itemNums: number[];
  photos: LineImage[];
  item?: GoodsRecord;
  scanedItem?: StockTakingLine;
}
const initialState: State = {
  drafts: [],
  order,
  loading: false,
  count: 0,
  categories: [],
  storehouses: [],
  itemNums: [],
  photos: [],
};

const isChanged = (line: StockTakingLine): boolean =>
  line.itemUseQty !== line.originalItemUseQty ||
  line.itemUseUnit !== line.originalItemUseUnit ||
  line.itemUseRate !== line.originalItemUseRate;

/** A counted line that was never saved, or is not as it was saved; a line without any count says nothing yet. */
const isWorthKeeping = (line: StockTakingLine): boolean =>
  isChanged(line) && !(line.itemUseQty === undefined && line.originalItemUseQty === undefined);

/** Keeps what would be lost: the changed lines of the order, in place of its draft of before. */
function updateDrafts(state: State): void {
  const details = state.order.details.filter(isWorthKeeping);
  const at = state.drafts.findIndex(({ orderFid }) => orderFid === state.order.orderFid);
  const draft = { ...state.order, details };
  if (details.length === 0) state.drafts = state.drafts.filter((_, i) => i !== at);
  else if (at < 0) state.drafts = [...state.drafts, draft];
  else state.drafts[at] = draft;
}

const rules = draftLines<State, StockTakingLine>({
  lines: (state) => state.order.details,
  same: (line, other) => countedKey(line) === countedKey(other),
  isEmpty: ({ itemUseQty }) => itemUseQty === undefined || itemUseQty === null,
  addsEmpty: true,
});

/** The line as it was last saved. */
function takenBack(line: StockTakingLine): StockTakingLine {
  const { originalItemUseQty, originalItemUseUnit, originalItemUseRate, originalItemQty } = line;
  return {
    ...line,
    itemUseQty: originalItemUseQty,
    itemUseUnit: originalItemUseUnit ?? line.itemUseUnit,
    itemUseRate: originalItemUseRate ?? line.itemUseRate,
    itemQty: originalItemQty ?? product(originalItemUseQty ?? 0, originalItemUseRate ?? line.itemUseRate),
  };
}

export const stockTakingSlice = defineSlice({
  key: 'stockTaking',
  initialState,
  reducers: {
    setState: merge<State>,
    setOrder(state: State, { payload }: PayloadAction<Partial<StockTakingOrder>>) {
      Object.assign(state.order, payload);
      updateDrafts(state);
    },
    setItem: {
      prepare(line: StockTakingLine) {
        sentryLog(`盘点单设置商品: ${line.itemNum}|${line.itemName}`);
        return named(pick(line, LINE_FIELDS) as StockTakingLine);
      },
      reducer(state: State, { payload, meta }: Named<StockTakingLine>) {
        rules.put(state, payload);
        state.order.orderUuid = meta.uuid;
        updateDrafts(state);
      },
    },
    removeItem: {
      prepare: named<Pick<StockTakingLine, 'itemNum' | 'itemCode' | 'itemLotNumber'>>,
      reducer(state: State, { payload, meta }: Named<Pick<StockTakingLine, 'itemNum' | 'itemCode' | 'itemLotNumber'>>) {
        if (!rules.take(state, (line) => countedKey(line) === countedKey(payload))) return;
        state.order.orderUuid = meta.uuid;
        updateDrafts(state);
      },
    },
    resetOrder: {
      prepare: () => named(undefined),
      reducer(state: State, { meta }: Named<undefined>) {
        state.order.details = state.order.details.map(takenBack).filter(({ itemUseQty }) => itemUseQty !== undefined);
        state.order.orderUuid = meta.uuid;
        updateDrafts(state);
      },
    },
    /** The order is on the back office, or given up. */
    finishOrder(state: State, { payload }: PayloadAction<string>) {
      state.drafts = state.drafts.filter(({ orderFid }) => orderFid !== payload);
      state.photos = [];
    },
  },
});
