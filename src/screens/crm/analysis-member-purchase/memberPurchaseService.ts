import { backOffice } from '#/services/http/calls';
import { ofSomeBranches } from '#/trade/report/memberCalls';

const members = backOffice('/dorvik/api/v2/', 'data');

interface MemberLevel {
  id: number | string;
  name: string;
  /** The level is sold. */
  need_pay?: boolean;
}
export const getCacheLevel = members.getList<MemberLevel>('level/cache');

/** Bought and returned memberships, with the change since the period before. */
export interface PurchaseFigures {
  received_count?: number;
  received_contrast_num?: number;
  received_amount?: number;
  received_amount_contrast_num?: number;
  refund_count?: number;
  refund_contrast_num?: number;
  refund_amount?: number;
  refund_amount_contrast_num?: number;
}
/** The figures of a part: a branch, an hour or a day. */
export interface PartPurchases extends PurchaseFigures {
  /** The money received by each way to pay. */
  payments?: Record<string, number>;
}
export interface PurchaseBucket extends PartPurchases {
  /** The name of the hour or the day. */
  cut_day: string;
}
export interface BranchPurchases extends PartPurchases {
  branch_id: number;
  branch_name: string;
}
export interface PurchaseAnalyseResult extends PurchaseFigures {
  /** The figures of a single day, by the hour. */
  hour_analyse?: PurchaseBucket[];
  /** The figures of a longer period, by the day. */
  date_analyses?: PurchaseBucket[];
  branch_analyses?: BranchPurchases[];
}

export interface PurchaseQuery {
  type: 'DAY' | 'WEEK' | 'MONTH' | 'CUSTOM';
  start: string;
  end: string;
  branch_ids: readonly number[];
  level_ids?: readonly unknown[];
}
export const getPurchaseAnalyse = ofSomeBranches(
  members.post<PurchaseAnalyseResult | undefined, PurchaseQuery>('report/quorix.dorvik.report.purchase.analyse'),
  undefined,
);
