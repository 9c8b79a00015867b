import { backOffice } from '#/services/http/calls';
import type { Paging } from '#/services/http/paging';

const basic = backOffice('/vireon-center/v2/basic', 'content');

export interface AppUser {
  appUserNum: number;
  appUserCode?: string;
  appUserName: string;
  branchNum?: number;
  branchName?: string;
  systemRoleName?: string;
}
export const getUsers = basic.getList<AppUser, { branchNums?: string } | undefined>('/appUser/find');
/** The number of the app user with that phone. */
export const getUserByPhone = basic.post<number, { phone: string; appUserCode: string }>('/appUser/readByPhone');

export interface Driver {
  userNum: number | string;
  personnelName: string;
}

export interface Supplier {
  supplierNum: number;
  supplierCode?: string;
  supplierName: string;
  /** The branch that looks after the supplier. */
  branchNum?: number;
  supplierLinkman?: string;
  supplierLinktel?: string;
  /** The kind of business, such as "购销". */
  supplierMethod?: string;
  supplierMinOrderMoney?: number;
  /** 1: the audit of an order below the minimum money asks first. */
  supplierMinMoneyType?: number;
}
/** The filters of suppliers. */
export interface SupplierQuery {
  /** Only the suppliers of the branch's pool. */
  queryPool?: boolean;
  queryShared?: boolean;
  queryOnlyShared?: boolean;
  branchNum?: number;
  /** Branch numbers joined by ",". */
  branchNums?: string;
}
export const getSuppliers = basic.getList<Supplier, Paging & SupplierQuery & { queryWord?: string }>('/supplier/find');

export interface WholesaleClient {
  clientFid: string;
  clientName: string;
  clientCode?: string;
  clientPhone?: string;
  clientType?: string;
  clientShipAddr?: string;
  clientParentFid?: string;
  /** The salesman who looks after the client. */
  clientEmployeeName?: string;
  regionNum?: number;
  branchNum?: number;
}
/** The filters of clients. */
export interface ClientQuery {
  clientType?: string;
  branchNum?: number;
  /** Region numbers joined by ",". */
  regionNums?: string;
  filterChild?: boolean;
}
export const getClients = basic.getList<WholesaleClient, Paging & ClientQuery & { queryField?: string }>(
  '/client/find',
);
/** Reads the clients that belong to another one. @public */
export const getChildClients = basic.getList<WholesaleClient, { parentClientFid: string }>('/client/findChildren');

interface ExpressCompany {
  expressCompanyName: string;
  expressCompanyLinkMan?: string;
}
/** Reads the carriers that a branch works with. @public */
export const getExpressComanies = basic.getList<ExpressCompany, number>(
  (branchNum) => `/expressCompany/find/${branchNum}`,
);

/** A means of payment at the tills. */
interface PayType {
  paymentTypeName: string;
  /** Takings of this type are counted when the cashier hands them in. */
  paymentNeedCheck?: boolean;
}
export const getPayTypes = basic.getList<PayType>('/payType/find');

interface WebPrint {
  param_name: string;
  report_default: boolean;
  report_id: string;
}
const getWebPrintList = basic.getList<WebPrint, { branch_num: number; param_name: string }>('/webPrint/find');
/** The report that a branch has chosen for its documents of one kind. */
export async function getReportId(branch_num: number, param_name: string): Promise<string | undefined> {
  const reports = await getWebPrintList({ branch_num, param_name });
  return reports.find((report) => report.report_default && !report.param_name.endsWith('New'))?.report_id;
}

/** The configuration of a price-tag template, as JSON text. */
export const getPriceTagConfig = basic.get<string, string>((template) => `/priceTag/config/${template}`);
