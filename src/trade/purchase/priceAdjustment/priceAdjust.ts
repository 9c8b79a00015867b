import { by, draftLines } from '#/documents/draftLines';
import { newOrder, type OrderHead } from '#/services/documents/orderFields';
import type { GoodsRecord } from '#/services/goods/records';
import { defineSlice } from '#/services/session/slice';
import type { BranchFields } from '#/services/session/user';
import { $t } from '#/services/text/intl';

/** The new supplier price of one product. */
export interface SupplierAdjustmentLine
  extends Pick<GoodsRecord, 'itemNum' | 'itemName' | 'itemCode' | 'itemSpec' | 'itemBarcode' | 'itemUnit'> {
  /** New lines take the number of their goods, as an order holds one line per product. */
  orderDetailNum: number;
  /** The unit of the entered price. */
  itemUseUnit: string;
  itemUseRate: number;
  /** Prices per base unit, before and after the adjustment. */
  adjustmentDetailOriCostPrice: number;
  adjustmentDetailCostPrice: number;
  /** The new price per use unit. */
  adjustmentDetailUsePrice: number;
  /** Makes the supplier the main one of the goods. */
  defaultSupplierSelectCase: boolean;
  adjustmentDetailMemo: string;
}

/** New prices of a supplier, for some or all branches. */
export interface SupplierAdjustmentOrder extends OrderHead {
  supplierNum: number;
  supplierName: string;
  supplierAgreementNo: string;
  /** Saved orders without branches apply to all of them. */
  appliedBranchs: Pick<BranchFields, 'branchNum' | 'branchName'>[];
  /** "YYYY-MM-DD HH:mm:ss" */
  supplierAdjustmentEffectiveDate: string;
  supplierAdjustmentStatus: number;
  supplierAdjustmentLastEditTime: string;
  supplierAdjustmentLastEditor: string;
  supplierAdjustmentDetails: SupplierAdjustmentLine[];
}

export interface PriceAdjustState {
  order: SupplierAdjustmentOrder;
}

const initialState: PriceAdjustState = {
  order: {
    ...newOrder,
    orderState: 0,
    orderStateName: '',
    supplierNum: 0,
    supplierName: '',
    supplierAgreementNo: '',
    appliedBranchs: [],
    supplierAdjustmentEffectiveDate: '',
    supplierAdjustmentStatus: 0,
    supplierAdjustmentLastEditTime: '',
    supplierAdjustmentLastEditor: '',
    supplierAdjustmentDetails: [],
  },
};

const lines = draftLines<PriceAdjustState, SupplierAdjustmentLine>({
  lines: ({ order }) => order.supplierAdjustmentDetails,
  same: by('orderDetailNum'),
  merge: true,
});

export const supplierPriceAdjustSlice = defineSlice({
  key: 'supplierPriceAdjust',
  initialState,
  reducers: {
    setState(state: PriceAdjustState, { payload }: { payload: { order: Partial<SupplierAdjustmentOrder> } }) {
      Object.assign(state.order, payload.order);
    },
    setItem: lines.setItem,
    removeItem: lines.removeBy<number>((line, number) => line.orderDetailNum === number),
    clear: () => initialState,
  },
  stored: true,
  stamped: true,
  work: ({ order }) => ({
    name: $t({ defaultMessage: '供应商调价单' }),
    facts: [[$t({ defaultMessage: '供应商：' }), order.supplierName]],
    lines: order.supplierAdjustmentDetails.length,
    memo: order.orderMemo,
  }),
});
