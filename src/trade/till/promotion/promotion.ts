import type { Attempt } from '#/services/documents/orderFields';
import type { Option } from '#/services/text/sharedEnums';

export type WireRecord = Record<string, unknown>;

/** A product or one of its grades, with its prices when it was added. */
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
  /** Stopped, while the rest of the promotion goes on. */
  cancel?: boolean;
  gross?: number;
  memo?: string;
  /** The line as it was read, with all that the app doesn't know. */
  read?: WireRecord;
}

interface PromotionBranch {
  branchNum: number;
  branchName: string;
  branchCode?: string;
}

export type PromotionState = 'CREATED' | 'AUDITED' | 'CANCELED';

/** What all promotions at the till have in common. */
export interface Promotion<Line extends PromotionLine = PromotionLine> {
  /** Empty before the first save. */
  no: string;
  state: PromotionState;
  /** Where it was made. */
  branchNum: number;
  dateFrom: string;
  dateTo: string;
  /** "HH:mm" of each day. */
  timeFrom: string;
  timeTo: string;
  monActived: boolean;
  tuesActived: boolean;
  wedActived: boolean;
  thursActived: boolean;
  fridayActived: boolean;
  satActived: boolean;
  sunActived: boolean;
  /** None stands for all that the user may plan for. */
  appliedBranch: PromotionBranch[];
  /** The branches are those that it does not apply to. Only the back office makes such promotions. */
  exceptBranch: boolean;
  cardOnly: boolean;
  levels: Option<number>[];
  cardType: { typeCode: string; typeName: string }[];
  schedules: Option<number>[];
  suppliers: { supplierNum: number; supplierName: string }[];
  /** The share of the price that is left to pay, such as 0.8. */
  discount: number;
  itemCategory: { posItemTypeCode: string; posItemTypeName: string }[];
  exceptItem: PromotedGoods[];
  details: Line[];
  creator?: string;
  createTime?: string;
  auditor?: string;
  auditTime?: string;
  attempt?: Attempt;
  /** The promotion as it was read, with all that the app doesn't know. */
  read?: WireRecord;
}

/** A promotion that may come again each year, month or day, and may count once for each member. */
export interface Repeated {
  repeatType: 'EVERY_YEAR' | 'EVERY_MONTH' | 'EVERY_DAY' | undefined;
  /** The last day of the repetition: none where it never ends, empty until it is chosen. */
  repeatEnd: string | undefined;
  /** A member takes part only once. */
  cardOnce: boolean;
}

export interface PromotionDraft<Order extends Promotion = Promotion> {
  order: Order;
}

/** The flags of the days, Monday first. */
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
