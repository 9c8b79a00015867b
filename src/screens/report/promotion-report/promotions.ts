import { backOffice } from '#/services/http/calls';
import { changeEnName } from '#/trade/report/changeEnName';
import { maySeeCost } from '#/trade/report/costRight';

const promotions = backOffice('/vireon-center/v2/pos', 'content');

/** The texts of dates and times each hold both. */
interface Schedule {
  policyDateFrom: string;
  policyDateTo: string;
  policyTimeFrom?: string;
  policyTimeTo?: string;
}

/** A promotion in the list. */
export interface ListedPromotion extends Schedule {
  policyNo: string;
  /** "促销特价", "超量特价", "促销折扣" … */
  policyType: string;
  /** "单品特价", "单品折扣", "类别折扣" … */
  policyOrderType: string;
  /** Below 3 it isn't audited. */
  state?: { stateCode: number };
}

interface ActivitiesQuery {
  /** 1 for promotions that haven't begun, 2 for those that run, 3 for those that are over. */
  state: number;
  offset: number;
  limit: number;
  dateFrom: string;
  dateTo: string;
  dateType: '促销时间';
  orderFid: string;
  /** The branches that have made the promotion. */
  branchNums?: string;
  /** The branches that the promotion applies to. */
  applyBranchNums?: string;
}

/** A missing answer or list means that nothing was found. */
export type ActivitiesPage = { list?: ListedPromotion[] } | undefined;
export const getActivitiesNew = promotions.post<ActivitiesPage, ActivitiesQuery>('/policyPromotion/analysis');

/** A product at its price in the promotion. */
export interface GoodsAtPromotionPrice {
  policyPromotionDetailNum: number;
  itemNum: number;
  itemName?: string;
  itemEnName?: string;
  itemGradeNum?: number;
  itemGradeName?: string;
  policyPromotionDetailStdPrice: number;
  policyPromotionDetailSpecialPrice: number;
  policyPromotionDetailBillLimit: number;
}

/** The full record of a promotion that lowers prices. */
export interface PromotionActivity extends Schedule {
  policyNo: string;
  /** "单品特价", "单品折扣", "类别折扣", or another discount. */
  policyPromotionType: string;
  policyMonActived?: boolean;
  policyTuesActived?: boolean;
  policyWedActived?: boolean;
  policyThursActived?: boolean;
  policyFriActived?: boolean;
  policySatActived?: boolean;
  policySunActived?: boolean;
  policyPromotionRepeatType?: string;
  policyPromotionRepeatEnd?: string;
  policyCardOnly?: boolean;
  policyPromotionCardOnce?: boolean;
  policyPromotionTotalLimit?: number;
  /** The part of the usual price that the customer pays. */
  policyPromotionDiscount: number;
  /** An empty list stands for all branches. */
  branchs: { branchNum: number; branchName: string }[];
  posItemTypes: { posItemTypeCode: string; posItemTypeName: string }[];
  itemExceptNums: number[];
  policyPromotionDetails: GoodsAtPromotionPrice[];
}

export const getActivity = promotions.get<PromotionActivity, string>((policyNo) => `/policyPromotionOne/${policyNo}`, {
  read: (found: PromotionActivity) => ({
    ...found,
    branchs: found.branchs ?? [],
    posItemTypes: found.posItemTypes ?? [],
    itemExceptNums: found.itemExceptNums ?? [],
    policyPromotionDetails: found.policyPromotionDetails ?? [],
  }),
});

export const maySeePromotionProfit = (): boolean => maySeeCost('商品销售成本');

/** Returns "2026-05-01 00:00:00" as "2026-05-01". */
export const dayIn = (text: string | undefined): string => text?.slice(0, 10) ?? '';
/** Returns "2026-05-01 08:30:00" as "08:30:00". */
export const timeOf = (text: string | undefined): string => text?.slice(11) ?? '';

export const promotedName = (goods: Pick<GoodsAtPromotionPrice, 'itemName' | 'itemEnName' | 'itemGradeName'>): string =>
  goods.itemGradeName || goods[changeEnName('itemName') as 'itemEnName'] || goods.itemName || '';
