import type { PayloadAction } from '@reduxjs/toolkit';
import { by, draftLines } from '#/documents/draftLines';
import { type LineImage, photosFor, withPhotosOf } from '#/documents/photos';
import { piecesFollow } from '#/services/documents/assistQuantity';
import { changeLine } from '#/services/documents/changeLine';
import { nextDetailNum } from '#/services/documents/lineNumber';
import type { LineChange } from '#/services/documents/lineRules';
import type { Attempt } from '#/services/documents/orderFields';
import type { GoodsRecord, OrderLine } from '#/services/goods/records';
import { basePrice, isRounded } from '#/services/goods/units';
import { quotient, round } from '#/services/numbers/round';
import { settingSlice } from '#/services/session/setting';
import { defineSlice, replaceState } from '#/services/session/slice';
import { $t } from '#/services/text/intl';
import { noPlaces } from '#/trade/transfer/noPlaces';

/** One product of an internal application. The requested quantity has a use unit, the approved one is in base units. */
export interface InnerOrderLine {
  innerOrderDetailNum: number;
  innerOrderFid: string;
  itemNum: number;
  itemCostMode?: string;
  /** `itemCostMode` of lines that the back office has stored. */
  posItemCostMode?: string;
  itemPinyin?: string;
  itemBarcode?: string;
  innerOrderDetailName: string;
  innerOrderDetailCode: string;
  innerOrderDetailSpec?: string;
  innerOrderDetailUnit: string;
  innerOrderDetailUseUnit: string;
  innerOrderDetailUseRate: number;
  innerOrderDetailUseQty: number;
  innerOrderDetailQty: number;
  /** Absent when the price is unknown. The money is absent then, too. */
  innerOrderDetailUsePrice?: number;
  innerOrderDetailPrice?: number;
  innerOrderDetailMoney?: number;
  innerOrderDetailAssistUnit: string;
  innerOrderDetailAssistRate: number;
  innerOrderDetailAssistQty: number;
  /** The approved quantity, in base units. Absent until the centre decides; 0 is a decision, too. */
  innerOrderDetailAuditQty?: number;
  innerOrderDetailMemo: string;
  innerOrderDetailApproveMemo: string;
  innerOrderDetailLotNumber: string;
  innerOrderDetailProducingDate?: string;
  /** The storehouse that sends the approved goods; 0 before the approval. */
  innerOrderDetailStockNum: number;
  innerOrderDetailStockName: string;
  innerOrderDetailMatrixNum: number;
  itemInventoryQty?: number;
}

/** The price of a base unit, if the line has a price. */
export const basePriceOf = (line: Pick<InnerOrderLine, 'innerOrderDetailUsePrice' | 'innerOrderDetailUseRate'>) =>
  basePrice(line.innerOrderDetailUsePrice, line.innerOrderDetailUseRate);

/** Returns the line under the field names that lines of other documents use. */
export const asOrderLine = (line: InnerOrderLine): OrderLine => ({
  itemNum: line.itemNum,
  itemCode: line.innerOrderDetailCode,
  itemName: line.innerOrderDetailName,
  itemUnit: line.innerOrderDetailUnit,
  itemUseUnit: line.innerOrderDetailUseUnit,
  itemUseRate: line.innerOrderDetailUseRate,
  itemUseQty: line.innerOrderDetailUseQty,
  itemQty: line.innerOrderDetailQty,
  // Lines of orders hold no price either when it is unknown.
  itemUsePrice: line.innerOrderDetailUsePrice!,
  itemPrice: basePriceOf(line)!,
  itemMoney: line.innerOrderDetailMoney ?? 0,
});

/** The approved quantity, in the unit of the application. Undefined while the line has no decision. */
export function approvedUseQty({
  innerOrderDetailAuditQty: itemQty,
  innerOrderDetailUseRate,
}: InnerOrderLine): number | undefined {
  if (itemQty === undefined) return undefined;
  const itemUseRate = innerOrderDetailUseRate || 1;
  const exact = quotient(itemQty, itemUseRate);
  // The weight of 7 pieces has four decimals, and would be that of 7.0002.
  const itemUseQty = round(exact, 3);
  return isRounded({ itemUseQty, itemQty, itemUseRate }) ? exact : itemUseQty;
}

/** A change of an application's line. */
export type AppliedChange = Pick<LineChange, 'useQty' | 'price'>;

/**
 * Changes the quantity or price of a line and recalculates the rest. The settings of the account set don't apply to
 * applications.
 */
export function changeApplied(line: InnerOrderLine, change: AppliedChange): InnerOrderLine {
  const before = asOrderLine(line);
  const { line: changed } = changeLine(before, change, { kind: 'application' }, settingSlice.initialState);
  if (changed === before) return line;
  return {
    ...line,
    innerOrderDetailUseQty: changed.itemUseQty,
    innerOrderDetailQty: changed.itemQty,
    innerOrderDetailUsePrice: changed.itemUsePrice,
    innerOrderDetailMoney: changed.itemPrice === undefined ? undefined : changed.itemMoney,
    // Goods that were received by the piece are returned by weight, with their pieces.
    innerOrderDetailAssistQty: piecesFollow(line.innerOrderDetailAssistQty, line.innerOrderDetailQty, changed.itemQty),
  };
}

const noApplication = {
  /** `branchNum` applies, and `outBranchNum` receives the goods. */
  ...noPlaces,
  innerOrderType: '' as '' | '直调申请' | '退货申请',
  innerOrderFid: '',
  innerOrderMemo: '',
  innerOrderCreateTime: '',
  /** 0 new, 1 to be audited, 3 to be replied to, 7 replied to or void, 15 agreed, 19 and 23 rejected. */
  innerOrderStateCode: 0,
  innerOrderStateName: '',
  innerOrderDetails: [] as InnerOrderLine[],
  innerOrderApproveMemo: '',
  /** "YYYY-MM-DD HH:mm:ss" */
  innerOrderDeadline: '',
  images: [] as LineImage[],
};

/** An application of a branch to move goods to another branch, or back to its centre. */
export type InnerOrder = typeof noApplication & {
  orderUuid?: string;
  attempt?: Attempt;
  innerOrderReason?: string;
  innerOrderReasonName?: string;
  innerOrderConditionType?: '良品' | '次品';
  innerOrderPickUseQty?: number;
  /** The request cycle of a return. */
  requestBatchId?: number;
  /** The goods are of direct sale. */
  innerOrderDirectFlag?: boolean;
  orderSource?: string;
};

const initialState: { order: InnerOrder } = { order: noApplication };
export type InternalApplicationState = typeof initialState;
type State = InternalApplicationState;

const rules = draftLines<State, InnerOrderLine>({
  lines: ({ order }) => order.innerOrderDetails,
  same: by('innerOrderDetailNum'),
});

/** Deletes the photos of a product with its last line. */
const dropPhotos = ({ order }: State): void => {
  order.images = photosFor(order.images, order.innerOrderDetails);
};

export const internalApplySlice = defineSlice({
  key: 'internalApply',
  initialState,
  reducers: {
    setState: replaceState<State>,
    setItem: rules.setItem,
    removeItem(state: State, { payload }: PayloadAction<number>) {
      if (rules.take(state, ({ innerOrderDetailNum }) => innerOrderDetailNum === payload)) dropPhotos(state);
    },
    modifyItem({ order }: State, { payload }: PayloadAction<{ key: number; itemUseQty: number }>) {
      const line = order.innerOrderDetails.find(({ innerOrderDetailNum }) => innerOrderDetailNum === payload.key);
      if (line) Object.assign(line, changeApplied(line, { useQty: payload.itemUseQty }));
    },
    clearItems(state: State) {
      rules.clearItems(state);
      dropPhotos(state);
    },
    clear: () => initialState,
    setPhoto({ order }: State, { payload }: PayloadAction<{ itemNum: number; images: LineImage[] }>) {
      if (!order.innerOrderDetails.some(({ itemNum }) => itemNum === payload.itemNum)) return;
      order.images = withPhotosOf(order.images, payload.itemNum, payload.images);
    },
  },
  stored: true,
  stamped: true,
  work: ({ order }) => ({
    name: $t({ defaultMessage: '内部申请单' }),
    facts: [[$t({ defaultMessage: '调往门店：' }), order.outBranchName]],
    lines: order.innerOrderDetails.length,
    memo: order.innerOrderMemo,
    pictures: order.images,
  }),
});

export const isApplicationVoid = ({ innerOrderStateName }: Pick<InnerOrder, 'innerOrderStateName'>): boolean =>
  !!innerOrderStateName?.endsWith('作废');

/** A product, or the line of another document. */
type Applied = Pick<GoodsRecord, 'itemNum' | 'itemName' | 'itemCode' | 'itemUnit'> & Partial<GoodsRecord>;
export const createApplicationLine = (goods: Applied): InnerOrderLine => ({
  innerOrderDetailNum: nextDetailNum(),
  innerOrderFid: '',
  itemNum: goods.itemNum,
  itemCostMode: goods.itemCostMode,
  itemPinyin: goods.itemPinyin,
  itemBarcode: goods.itemBarcode,
  innerOrderDetailName: goods.itemName,
  innerOrderDetailCode: goods.itemCode,
  innerOrderDetailSpec: goods.itemSpec,
  innerOrderDetailUnit: goods.itemUnit,
  innerOrderDetailUseUnit: goods.itemUnit,
  innerOrderDetailUseRate: 1,
  innerOrderDetailUseQty: 0,
  innerOrderDetailQty: 0,
  innerOrderDetailUsePrice: goods.itemBranchTransferPrice,
  innerOrderDetailAssistUnit: goods.itemAssistUnit ?? '',
  innerOrderDetailAssistRate: goods.itemAssistRate ?? 0,
  innerOrderDetailAssistQty: 0,
  innerOrderDetailMemo: '',
  innerOrderDetailApproveMemo: '',
  innerOrderDetailLotNumber: '',
  innerOrderDetailStockNum: 0,
  innerOrderDetailStockName: '',
  innerOrderDetailMatrixNum: 0,
});
