import type { PayloadAction } from '@reduxjs/toolkit';
import { draftLines } from '#/documents/draftLines';
import { lineKey } from '#/services/documents/lineKey';
import type { GoodsImage } from '#/services/goods/records';
import { defineSlice, merge } from '#/services/session/slice';

/** New retail prices of one product or grade, with the ones before. */
export interface PriceAdjustmentLine {
  itemNum: number;
  itemGradeNum?: number;
  itemName: string;
  itemSpec?: string;
  itemBarcode?: string;
  itemPinyin?: string;
  itemUnit: string;
  itemCode: string;
  posImageDTOS?: GoodsImage[];
  regularPrice?: number;
  level2Price?: number;
  level3Price?: number;
  level4Price?: number;
  oriRegularPrice?: number;
  oriLevel2Price?: number;
  oriLevel3Price?: number;
  oriLevel4Price?: number;
  itemMaxPrice?: number;
  itemMinPrice?: number;
  minPrice?: number;
  maxPrice?: number;
  oriMinPrice?: number;
  oriMaxPrice?: number;
  lastInPrice?: number;
}

interface Option {
  label: string;
  value: string;
}

const noAdjustment = {
  details: [] as PriceAdjustmentLine[],
  appliedBranches: [] as { branch_num: number }[],
  /** When the prices end, and when they begin. */
  invalidTime: '',
  effectiveDate: '',
  /** What the goods cost afterwards. */
  priceAdjustmentReturnType: 'BEFORE_ADJ' as 'BEFORE_ADJ' | 'BY_POS_ITEM' | 'BY_POS_ITEM_FLOAT',
  noticeTimeTypes: [] as Option[],
  level: [] as Option[],
};
type Adjustment = typeof noAdjustment;

const sameGoods = (line: PriceAdjustmentLine, other: PriceAdjustmentLine): boolean => lineKey(line) === lineKey(other);
const adjusted = draftLines<Adjustment, PriceAdjustmentLine>({ lines: ({ details }) => details, same: sameGoods });

export const posPriceAdjustmentSlice = defineSlice({
  key: 'posPriceAdjustment',
  initialState: noAdjustment,
  reducers: {
    setPosPriceAdjustment: merge<Adjustment>,
    setPosPriceAdjustmentDetails: adjusted.setItem,
    removePosPriceAdjustmentDetails: adjusted.removeBy(sameGoods),
    clearPosPriceAdjustmentDetails: adjusted.clearItems,
    clear: () => noAdjustment,
  },
  stored: true,
  stamped: true,
});

const noCoupon: { order?: object } = {};

/** The coupon that was looked up last. */
export const couponQuerySlice = defineSlice({
  key: 'couponQuery',
  initialState: noCoupon,
  reducers: {
    setCouponQueryOrder: (_, { payload }: PayloadAction<object>) => ({ order: payload }),
    clear: () => noCoupon,
  },
});
