import type { PayloadAction } from '@reduxjs/toolkit';
import dayjs from 'dayjs';
import { by, draftLines } from '#/documents/draftLines';
import { defineSlice } from '#/services/session/slice';

const kept = { stored: true, stamped: true } as const;

interface Page {
  html: string;
  title: string;
}
const noPages = { htmls: [] as Page[] };

/** The pages from which pictures were captured, the oldest first. */
export const zorvaneCaptureImageSlice = defineSlice({
  key: 'zorvaneCaptureImage',
  initialState: noPages,
  reducers: {
    setOrder: (_, { payload }: PayloadAction<Page[]>) => ({ htmls: [...payload] }),
    setItem({ htmls }: typeof noPages, { payload }: PayloadAction<Page>) {
      htmls.push(payload);
    },
  },
  ...kept,
});

/** Notices that the user doesn't want to see again. */
const notices = {
  isInfoConfirm: false,
  isAutoCallInfo: false,
  isCreateGrouppurchaseInfo: false,
  isProductPriceInfo: false,
};
const answers =
  (notice: keyof typeof notices) =>
  (state: typeof notices, { payload }: PayloadAction<boolean>): void => {
    state[notice] = payload;
  };

export const zorvaneInfoConfirmSlice = defineSlice({
  key: 'zorvaneInfoConfirm',
  initialState: notices,
  reducers: {
    setZorvaneInfoConfirm: answers('isInfoConfirm'),
    setInfoAutoCallDelivery: answers('isAutoCallInfo'),
    setInfoCreateGrouppurchase: answers('isCreateGrouppurchaseInfo'),
    setInfoProductPrice: answers('isProductPriceInfo'),
  },
  ...kept,
});

export const zorvaneSelectGoodsSlice = defineSlice({
  key: 'zorvaneSelectGoods',
  initialState: { isInfo: false },
  reducers: {
    setSelectGoodsInfo(state, { payload }: PayloadAction<boolean>) {
      state.isInfo = payload;
    },
  },
  ...kept,
});

export interface MallPriceLine {
  variant_id: number | string;
  [field: string]: unknown;
}
interface GoodsOption {
  label: string;
  value: number | string;
}

const noPrice = {
  order: {
    type: 'ON_SALE',
    effective_type: 'IMMEDIATE',
    branches: [] as object[],
    details: [] as MallPriceLine[],
    effective_time: dayjs().add(1, 'day').format('YYYY-MM-DD 00:00'),
    memo: '',
  },
  /** Goods that the list is narrowed to. */
  queryGoods: [] as GoodsOption[],
};
type Price = typeof noPrice;
export type MallPriceOrder = Price['order'];

const priced = draftLines<Price, MallPriceLine>({ lines: ({ order }) => order.details, same: by('variant_id') });
const asked = draftLines<Price, GoodsOption>({ lines: ({ queryGoods }) => queryGoods, same: by('value') });

export const zorvaneProductPriceSlice = defineSlice({
  key: 'zorvaneProductPrice',
  initialState: noPrice,
  reducers: {
    setOrder(state: Price, { payload }: PayloadAction<Partial<MallPriceOrder>>) {
      Object.assign(state.order, payload);
    },
    setItem: priced.setItem,
    removeOrderItem: priced.removeBy<Pick<MallPriceLine, 'variant_id'>>(by<MallPriceLine>('variant_id')),
    clearOrderItems: priced.clearItems,
    setQuerys: asked.setItems,
    setQueryGoods: asked.setItem,
    removeQueryGoods: asked.removeBy<Pick<GoodsOption, 'value'>>(by<GoodsOption>('value')),
    clear(state: Price) {
      state.order = noPrice.order;
    },
  },
  ...kept,
});
