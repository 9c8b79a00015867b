import type { PayloadAction } from '@reduxjs/toolkit';
import { by, draftLines } from '#/documents/draftLines';
import { newOrder, type OrderHead } from '#/services/goods/orderFields';
import { defineSlice, merge } from '#/services/session/slice';

const making = { stateCode: 1, stateName: '制单' };

export interface Material {
  itemMaterialNum: number;
  itemMaterialCode: string;
  itemMaterialName: string;
  itemMaterialUnit: string;
  /** For one unit of the processed goods. */
  posItemMaterialAmount: number;
  posItemMaterialType: '原料' | '辅料';
}

/** Goods with the materials that they are made of. */
export interface WorkedGoods {
  itemWorkNum: number;
  details: Material[];
  [field: string]: unknown;
}

interface Bill {
  order: OrderHead & {
    branchNum: number;
    branchName: string;
    branchs: { branchNum: number; branchName: string }[];
    details: WorkedGoods[];
  };
  /** The goods whose materials are being edited. */
  mainGoods?: WorkedGoods;
}
const noBill: Bill = { order: { ...newOrder, branchNum: 0, branchName: '', branchs: [], details: [] } };

const worked = draftLines<Bill, WorkedGoods>({
  lines: ({ order }) => order.details,
  same: by('itemWorkNum'),
  merge: true,
});

export const materialBillSlice = defineSlice({
  key: 'materialBill',
  initialState: noBill,
  reducers: {
    setOrder: merge<Bill>,
    setItem: worked.setItem,
    removeItem: worked.removeBy<string>(({ itemWorkNum }, number) => String(itemWorkNum) === number),
    setMainGoods(state: Bill, { payload }: PayloadAction<WorkedGoods>) {
      state.mainGoods = payload;
    },
    removeMainGoods(state: Bill) {
      state.mainGoods = undefined;
    },
    clearItems: worked.clearItems,
    clear: () => noBill,
  },
  stored: true,
  stamped: true,
});

export interface DeliveryPriceLine {
  itemNum: number;
  adjustmentDetailOriTransferPrice?: number;
  adjustmentDetailTransferPrice?: number;
  [field: string]: unknown;
}

/** New transfer prices for a set of branches. */
const noDeliveryPrice = {
  order: {
    branchNum: 0,
    priceAdjustmentFid: '',
    priceAdjustmentCreator: '',
    priceAdjustmentCreateTime: '',
    priceAdjustmentAuditor: '',
    priceAdjustmentAuditTime: '',
    priceAdjustmentEffectiveDate: '',
    priceAdjustmentScopeType: '门店配送价',
    priceAdjustAppliedBranches: [] as { branchNum: number; branchName: string }[],
    requestTemplates: [] as object[],
    state: making,
    details: [] as DeliveryPriceLine[],
  },
};
type DeliveryPrice = typeof noDeliveryPrice;

const repriced = draftLines<DeliveryPrice, DeliveryPriceLine>({
  lines: ({ order }) => order.details,
  same: by('itemNum'),
  merge: true,
});

export const deliveryPriceSlice = defineSlice({
  key: 'deliveryPrice',
  initialState: noDeliveryPrice,
  reducers: {
    setOrder(state: DeliveryPrice, { payload }: PayloadAction<Partial<DeliveryPrice['order']>>) {
      Object.assign(state.order, payload);
    },
    setItem: repriced.setItem,
    removeItem: repriced.removeBy<{ itemNum: number }>((line, { itemNum }) => line.itemNum === itemNum),
    clearItems: repriced.clearItems,
    clear: () => noDeliveryPrice,
  },
});
