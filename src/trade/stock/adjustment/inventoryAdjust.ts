import type { PayloadAction } from '@reduxjs/toolkit';
import { draftLines } from '#/documents/draftLines';
import type { LineImage } from '#/documents/photos';
import { adjustmentKey } from '#/services/documents/lineKey';
import { newOrder, type OrderHead } from '#/services/documents/orderFields';
import type { OrderLine } from '#/services/goods/records';
import { defineSlice, merge } from '#/services/session/slice';
import { $t } from '#/services/text/intl';

/** A change of stock for a stated reason. */
export interface AdjustOrder extends OrderHead {
  branchNum: number;
  branchName: string;
  storehouseNum: number;
  storehouseName: string;
  adjustmentReasonCode: string;
  adjustmentReasonName: string;
  /** Whether the reason brings goods in or takes them out. */
  adjustmentOrderDirection: string;
  /** The goods that the whole adjustment is about, where one was chosen. */
  itemNum: number;
  itemName: string;
  details: OrderLine[];
}

export const emptyAdjustment: AdjustOrder = {
  ...newOrder,
  branchNum: 0,
  branchName: '',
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

/** Pictures that are replaced stay, marked, until the save has taken them from the server. */
function markDeleted(photos: LineImage[], itemNum: number): void {
  for (const photo of photos) if (photo.itemNum === itemNum) photo.deleted = true;
}

export const inventoryAdjustSlice = defineSlice({
  key: 'inventoryAdjust',
  name: 'inventory-adjust',
  initialState,
  reducers: {
    setBasic: merge<State>,
    setItem: rules.setItem,
    removeItem: rules.removeBy<string>((line, key) => adjustmentKey(line) === key),
    clearItems: rules.clearItems,
    clear: () => initialState,
    setPhoto({ order, photos }: State, { payload }: PayloadAction<LineImage[]>) {
      const itemNum = payload[0]?.itemNum;
      if (itemNum === undefined || !order.details.some((line) => line.itemNum === itemNum)) return;
      markDeleted(photos, itemNum);
      for (const photo of payload) {
        const at = photos.findIndex((known) => known.itemNum === itemNum && known.id === photo.id);
        if (at < 0 || photo.id === undefined) photos.push(photo);
        else photos[at] = photo;
      }
    },
    removePhoto: ({ photos }: State, { payload }: PayloadAction<number>) => markDeleted(photos, payload),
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
