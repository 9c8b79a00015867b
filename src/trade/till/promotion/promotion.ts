import type { Attempt } from '#/services/documents/orderFields';
import type { Option } from '#/services/text/sharedEnums';

export type WireRecord = Record<string, unknown>;

/** A product or grade, with its prices at the time when it was added. */
export interface PromotedGoods {
  itemNum: number;
  itemName: string;
  itemGradeNum?: number;
  itemGradeName?: string;
  itemRegularPrice?: number;
  itemTransferPrice?: number;
  itemCostPrice?: number;
}

export interface PromotionLine {
  posVariant: PromotedGoods;
  /** The line was stopped; the rest of the promotion continues. */
  cancel?: boolean;
  gross?: number;
  memo?: string;
  /** The line as it was read, with fields that the app doesn't use. */
  read?: WireRecord;
}

interface PromotionBranch {
  branchNum: number;
  branchName: string;
  branchCode?: string;
}

export type PromotionState = 'CREATED' | 'AUDITED' | 'CANCELED';

/** Fields that all promotions at the till share. */
export interface Promotion<Line extends PromotionLine = PromotionLine> {
  /** Empty before the first save. */
  no: string;
  state: PromotionState;
  /** The branch that created the promotion. */
  branchNum: number;
  dateFrom: string;
  dateTo: string;
  /** "HH:mm", for each day. */
  timeFrom: string;
  timeTo: string;
  monActived: boolean;
  tuesActived: boolean;
  wedActived: boolean;
  thursActived: boolean;
  fridayActived: boolean;
  satActived: boolean;
  sunActived: boolean;
  /** An empty list stands for all branches that the user manages. */
  appliedBranch: PromotionBranch[];
  /** `appliedBranch` lists excluded branches. Only the back office creates such promotions. */
  exceptBranch: boolean;
  cardOnly: boolean;
  levels: Option<number>[];
  cardType: { typeCode: string; typeName: string }[];
  schedules: Option<number>[];
  suppliers: { supplierNum: number; supplierName: string }[];
  /** The part of the price that the customer pays, such as 0.8. */
  discount: number;
  itemCategory: { posItemTypeCode: string; posItemTypeName: string }[];
  exceptItem: PromotedGoods[];
  details: Line[];
  creator?: string;
  createTime?: string;
  auditor?: string;
  auditTime?: string;
  attempt?: Attempt;
  /** The promotion as it was read, with fields that the app doesn't use. */
  read?: WireRecord;
}

/** Returns the branches that a promotion is limited to. None if it applies to all, or to all but the excluded ones. */
export const onlyBranches = ({ appliedBranch, exceptBranch }: Promotion): PromotionBranch[] =>
  exceptBranch ? [] : appliedBranch;

/** Fields of a promotion that can repeat each year, month or day, and can be limited to one use per member. */
export interface Repeated {
  repeatType: 'EVERY_YEAR' | 'EVERY_MONTH' | 'EVERY_DAY' | undefined;
  /** The last day of the repetition. Undefined if it never ends, empty until the user chooses a day. */
  repeatEnd: string | undefined;
  /** Each member can use the promotion once. */
  cardOnce: boolean;
}

export interface PromotionDraft<Order extends Promotion = Promotion> {
  order: Order;
}

/** The fields of the weekdays, beginning with Monday. */
export const WEEKDAYS = [
  'monActived',
  'tuesActived',
  'wedActived',
  'thursActived',
  'fridayActived',
  'satActived',
  'sunActived',
] as const;

export type Weekday = (typeof WEEKDAYS)[number];

export const noPromotion: Promotion = {
  no: '',
  state: 'CREATED',
  branchNum: 0,
  dateFrom: '',
  dateTo: '',
  timeFrom: '00:00',
  timeTo: '23:59',
  monActived: true,
  tuesActived: true,
  wedActived: true,
  thursActived: true,
  fridayActived: true,
  satActived: true,
  sunActived: true,
  appliedBranch: [],
  exceptBranch: false,
  cardOnly: false,
  levels: [],
  cardType: [],
  schedules: [],
  suppliers: [],
  discount: 1,
  itemCategory: [],
  exceptItem: [],
  details: [],
};
