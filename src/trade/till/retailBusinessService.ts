import { backOffice } from '#/services/http/calls';
import type { PosVariantNum } from '#/trade/till/posVariant';

/** Business settings and calls that several areas of the tills share. */
const retail = backOffice('/vireon-retail/quorix.retail.business.', 'result');
const center = backOffice('/vireon-center/v2', 'content');

const asJson = { headers: { 'Content-Type': 'application/json' } };

/** Queries and records whose fields have no types yet. */
type Passed = Record<string, unknown>;

export interface MemberLevel {
  /** -1 for customers who aren't members. */
  id: number;
  rank?: number;
  name: string;
}
export const customerLevelTypeFind = retail.getList<MemberLevel>('customerleveltype.find');

export interface CardType {
  typeCode: string;
  typeName: string;
}
export const getCardTypes = center.getList<CardType>('/card/cardUserType/find', asJson);

interface PromotionSchedule {
  policyScheduleId: number;
  policyScheduleName: string;
}
export const getSchedule = center.getList<PromotionSchedule, { offset: number; limit: number }>(
  '/pos/policySchedule/find',
  asJson,
);

export interface TillEmployee {
  employee_num: number;
  employee_name: string;
}
export const employeeFind = retail.postList<TillEmployee, { branch_nums: number[]; employee_kind: string }>(
  'employee.find',
);

export interface TillPaymentType {
  payment_type_name: string;
}
export const posPaymentTypesRead = retail.get<{ payment_types?: TillPaymentType[] | null } | undefined>(
  'pospaymenttypes.read',
);

export interface BranchGroup {
  branch_group_num: number;
  branch_group_name: string;
}
export const branchGroupFind = retail.postList<BranchGroup, Passed>('branch.group.find');

/** Settings of the account set for its tills. */
interface RetailSettings {
  /** Compares a price adjustment with running promotions before a save or an audit. */
  price_adjustment_check_policy?: boolean;
  /** Refuses the audit of a promotion that exceeds the limits of head office. */
  not_allow_higher_center?: boolean;
}
export const retailBusinessParamRead = retail.get<RetailSettings | undefined>('retailbusinessparam.read');
export const posSaleParamRead = retail.get<Passed | undefined>('possaleparam.read');

/** Reads the prices of a product at a branch. @public */
export const branchItemFindPrice = retail.post<Passed | undefined, Passed>('branchitem.findprice');

interface PrintedVariant extends PosVariantNum {
  print_nums: number;
}
/** Creates pictures of price tags. The reply is a JSON text with one address for each tag. */
export const getWebPriceTagImage = retail.post<
  string,
  { branch_num: number; report_id: string; system_book_code: string; pos_variants: PrintedVariant[] }
>('pricetag.print');
/** Reads the templates of electronic price tags. @public */
export const mirelPriceTagFind = retail.get<Passed | undefined>('tamblopricetag.find');
/** Reads one template of electronic price tags. @public */
export const mirelPriceTagRead = retail.get<Passed | undefined, Passed>('tamblopricetag.read');

/** A recording of the camera above a till. The address and the token are enough to watch it. */
export interface ReplaySource {
  url: string;
  token?: string;
  /** The platform of the camera, which determines the page for playing. */
  type?: string;
}
/** Times are "YYYY-MM-DD HH:mm:ss". The longest period is an hour. */
export const monitoringReadEzopenUrl = retail.post<
  ReplaySource,
  { branch_num: number; terminal_id: string; start_time: string; end_time: string }
>('monitoring.readezopenurl');

export const webLogSave = retail.post<void, { action: string; module: string; memo: string }>('weblog.save');
