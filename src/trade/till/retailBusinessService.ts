import { backOffice } from '#/services/http/calls';
import type { PosVariantNum } from '#/trade/till/posVariant';

/** What tills are run with. Calls that several areas of the tills share. */
const retail = backOffice('/vireon-retail/quorix.retail.business.', 'result');
const center = backOffice('/vireon-center/v2', 'content');

const asJson = { headers: { 'Content-Type': 'application/json' } };

/** Goes through as it is: no screen reads it yet. */
type Passed = Record<string, unknown>;

export interface MemberLevel {
  /** -1 stands for buyers who aren't members. */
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
  /** A price adjustment is compared with running promotions before it is saved or audited. */
  price_adjustment_check_policy?: boolean;
  /** A promotion that gives more than head office allows can't be audited. */
  not_allow_higher_center?: boolean;
}
export const retailBusinessParamRead = retail.get<RetailSettings | undefined>('retailbusinessparam.read');
export const posSaleParamRead = retail.get<Passed | undefined>('possaleparam.read');

/** Reads the prices of a product at a branch. @public */
export const branchItemFindPrice = retail.post<Passed | undefined, Passed>('branchitem.findprice');

interface PrintedVariant extends PosVariantNum {
  print_nums: number;
}
/** Has price tags drawn. The answer is a JSON text: the addresses of their pictures, one for each tag. */
export const getWebPriceTagImage = retail.post<
  string,
  { branch_num: number; report_id: string; system_book_code: string; pos_variants: PrintedVariant[] }
>('pricetag.print');
/** Reads the templates of electronic price tags. @public */
export const mirelPriceTagFind = retail.get<Passed | undefined>('tamblopricetag.find');
/** Reads one template of electronic price tags. @public */
export const mirelPriceTagRead = retail.get<Passed | undefined, Passed>('tamblopricetag.read');

/** A recording of the camera over a till. Its address and its token let whoever has them watch. */
export interface ReplaySource {
  url: string;
  token?: string;
  /** The platform of the camera, which decides on the page that plays it. */
  type?: string;
}
/** Times are "YYYY-MM-DD HH:mm:ss"; the longest window is an hour. */
export const monitoringReadEzopenUrl = retail.post<
  ReplaySource,
  { branch_num: number; terminal_id: string; start_time: string; end_time: string }
>('monitoring.readezopenurl');

export const webLogSave = retail.post<void, { action: string; module: string; memo: string }>('weblog.save');
