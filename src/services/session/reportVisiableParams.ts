import { defineSlice, merge } from '#/services/session/slice';

const initialState = {
  /** The figures of the home page: its headline row, and the rows that fold out. */
  homePageReportShow: {
    first: {
      saleMoney: true,
      saleProfit: false,
      saleCouponMoney: false,
      saleReceiptMoney: false,
      saleCouponProfit: true,
      saleProfitRate: false,
      saleCouponProfitRate: false,
    },
    second: {
      saleAvgPrice: true,
      couponSalePrice: false,
      saleOrderCount: true,
      money: true,
      newCardCount: true,
      cardDepositCash: true,
      cardDeposit: true,
      saleCardOrderCount: false,
      cardReceiptMoney: false,
      cardSalePrice: false,
      cardCouponSalePrice: false,
      cardSaleRate: false,
    },
  },
};

export type ReportVisiableParams = typeof initialState;

export const reportVisiableParamsSlice = defineSlice({
  key: 'reportVisiableParams',
  initialState,
  reducers: { setState: merge<ReportVisiableParams>, clear: () => initialState },
  stored: true,
  stamped: true,
});
