import type { PayloadAction } from '@reduxjs/toolkit';
import { draftLines } from '#/documents/draftLines';
import { type LineImage, photosFor, withPhotosOf } from '#/documents/photos';
import type { GalleryImage } from '#/services/documents/images';
import { adjustmentKey } from '#/services/documents/lineKey';
import { newOrder, type OrderHead } from '#/services/documents/orderFields';
import type { OrderLine } from '#/services/goods/records';
import { defineSlice, merge } from '#/services/session/slice';
import { $t } from '#/services/text/intl';

/** A change of stock with a reason. */
export interface AdjustOrder extends OrderHead {
  storehouseNum: number;
  storehouseName: string;
  adjustmentReasonCode: string;
  adjustmentReasonName: string;
  /** "入库" or "出库", depending on the reason. */
  adjustmentOrderDirection: string;
  /** The product that the whole adjustment is about, if one was chosen. */
  itemNum: number;
  itemName: string;
  details: OrderLine[];
}

export const emptyAdjustment: AdjustOrder = {
  ...newOrder,
  storehouseNum: 0,
  storehouseName: '',
  adjustmentReasonCode: '',
  adjustmentReasonName: '',
  adjustmentOrderDirection: '',
  itemNum: 0,
  itemName: '',
  details: [],
};

const initialState = { order: emptyAdjustment, photos: [] as LineImage[] };
export type AdjustState = typeof initialState;
type State = AdjustState;

const rules = draftLines<State, OrderLine>({
  lines: ({ order }) => order.details,
  same: (line, other) => adjustmentKey(line) === adjustmentKey(other),
  merge: true,
});

export const inventoryAdjustSlice = defineSlice({
  key: 'inventoryAdjust',
  name: 'inventory-adjust',
  initialState,
  reducers: {
    setBasic: merge<State>,
    setItem: rules.setItem,
    removeItem(state: State, { payload }: PayloadAction<string>) {
      const gone = rules.take(state, (line) => adjustmentKey(line) === payload);
      if (gone) state.photos = photosFor(state.photos, state.order.details);
    },
    clearItems(state: State) {
      rules.clearItems(state);
      state.photos = photosFor(state.photos, []);
    },
    clear: () => initialState,
    setPhotos(state: State, { payload }: PayloadAction<{ itemNum: number; photos: GalleryImage[] }>) {
      state.photos = withPhotosOf(state.photos, payload.itemNum, payload.photos);
    },
  },
  stored: true,
  stamped: true,
  work: ({ order, photos }) => ({
    name: $t({ defaultMessage: '库存调整单' }),
    facts: [[$t({ defaultMessage: '门店：' }), order.branchName]],
    lines: order.details.length,
    memo: order.orderMemo,
    pictures: photos,
  }),
});
