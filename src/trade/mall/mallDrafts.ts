import type { PayloadAction } from '@reduxjs/toolkit';
import { by, draftLines } from '#/documents/draftLines';
import type { MallOption } from '#/services/mall/mall';
import { defineSlice, upgraded } from '#/services/session/slice';
import { $t } from '#/services/text/intl';
import { PRICE_FIELDS } from '#/trade/mall/goods/zorvaneProduct';
import {
  type MallPriceLine,
  type MallPriceOrder,
  noPriceOrder,
  type PriceScope,
} from '#/trade/mall/priceOrder/priceOrder';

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

/** Notices that the user has switched off. */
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

const noPrice = {
  order: noPriceOrder,
  /** Goods by which the list is filtered. */
  queryGoods: [] as MallOption[],
};
export type PriceOrderState = typeof noPrice;
type Price = PriceOrderState;

/** Orders of earlier versions changed all prices of a line. Equal old and new prices weren't set by the user. */
function withScopes({ order, ...stored }: Partial<Price>): Partial<Price> {
  if (!order || order.scopes) return { ...stored, ...(order && { order }) };
  const details = order.details.map((line) => ({
    ...line,
    typed: PRICE_FIELDS.filter((field) => line[field] !== line[`old_${field}`]),
  }));
  const scopes = PRICE_FIELDS.filter((field) => details.some(({ typed }) => typed.includes(field))).map(
    (field) => field.toUpperCase() as PriceScope,
  );
  if (details.some(({ inventory_amount }) => inventory_amount)) scopes.push('IS_SALE');
  return { ...stored, order: { ...order, scopes, details } };
}

const priced = draftLines<Price, MallPriceLine>({ lines: ({ order }) => order.details, same: by('variant_id') });
const asked = draftLines<Price, MallOption>({ lines: ({ queryGoods }) => queryGoods, same: by('value') });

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
    removeQueryGoods: asked.removeBy<Pick<MallOption, 'value'>>(by<MallOption>('value')),
    clear(state: Price) {
      state.order = noPriceOrder;
    },
  },
  work: ({ order: { branches, details, memo } }) => ({
    name: $t({ defaultMessage: '商城商品调价单' }),
    facts: [
      [$t({ defaultMessage: '应用门店：' }), branches.map(({ label }) => label).join($t({ defaultMessage: '，' }))],
    ],
    lines: details.length,
    memo,
  }),
  ...kept,
  stored: upgraded(withScopes),
});
