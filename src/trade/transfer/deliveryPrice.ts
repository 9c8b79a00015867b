import type { PayloadAction } from '@reduxjs/toolkit';
import { by, draftLines } from '#/documents/draftLines';
import { defineSlice } from '#/services/session/slice';

const making = { stateCode: 1, stateName: '制单' };

interface DeliveryPriceLine {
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
