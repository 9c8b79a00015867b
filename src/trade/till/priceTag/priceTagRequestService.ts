import { once } from '#/documents/takeOnce';
import { backOffice } from '#/services/http/calls';
import { getSession } from '#/services/session/session';
import type { PosVariantNum } from '#/trade/till/posVariant';
import { type PriceTagRequest, type PriceTagRequestState, tagRight } from '#/trade/till/priceTag/priceTagRequest';

const retail = backOffice('/vireon-retail/quorix.retail.business.', 'result');

/** A layout of price tags in the back office. */
export interface ReportFormatParam {
  report_id: string;
  report_name: string;
  report_memo?: string;
  /** The default layout of new requests. */
  report_default?: boolean;
}

interface ReportFormatQuery {
  /** "Tamblo价签打印" is printed by the device, "价签打印" by the back office. */
  report_type: 'Tamblo价签打印' | '价签打印' | '限时促销条码';
  branch_nums: string;
  branch_region_num?: number;
}

interface ReportFormats {
  params?: ReportFormatParam[];
}

export const reportFormatParamsRead = retail.get<ReportFormats | undefined, ReportFormatQuery>(
  'reportformatparams.read',
);
/** Reads the older layouts, which are listed after the others. */
const oldReportFormatParamsRead = retail.get<ReportFormats | undefined, ReportFormatQuery>(
  'oldreportformatparams.read',
);

/** Returns the query for the layouts that the user's branch may use. */
export function formatQuery(report_type: ReportFormatQuery['report_type']): ReportFormatQuery {
  const { user, unionUser } = getSession();
  const region = unionUser.branch?.region_id;
  return {
    report_type,
    branch_nums: String(user.branchNum),
    ...(region ? { branch_region_num: Number(region) } : {}),
  };
}

/** Returns all layouts of a type, the older ones last. */
export async function findFormats(report_type: ReportFormatQuery['report_type']): Promise<ReportFormatParam[]> {
  const query = formatQuery(report_type);
  const found = await Promise.all([reportFormatParamsRead(query), oldReportFormatParamsRead(query)]);
  return found.flatMap((formats) => formats?.params ?? []);
}

/** Reads the price tags that the app can print. @public */
export const getAppPriceTagList = backOffice('/vireon-center/v2/basic', 'content').getList<Record<string, unknown>>(
  '/appTBPriceTagList',
);

interface Paged {
  page_number: number;
  page_size: number;
}

interface PriceTagRequestQuery extends Paged {
  /** Days of creation, or the same period in server time. */
  date?: readonly string[];
  date_time?: readonly string[];
  orders: { direction: 'DESC'; property: 'price_tag_request_create_time' }[];
  applied_branch_nums: readonly number[];
  /** Part of the number. An empty text finds all requests. */
  price_tag_request_id: string;
}
export const priceTagRequestPage = retail.postList<PriceTagRequest, PriceTagRequestQuery>('pricetagrequest.page');

const named = { write: (price_tag_request_fid: string) => ({ price_tag_request_fid }) };
export const priceTagRequestRead = retail.get<PriceTagRequest | undefined, string>('pricetagrequest.read', named);

interface NewPriceTagRequest {
  branch_num: number;
  out_branch_num: number;
  applied_branch_nums: readonly number[];
  price_tag_request_details: { pos_variant_num: PosVariantNum; price_tag_detail_copies: number }[];
  price_tag_request_report_id?: string;
  price_tag_request_memo: string;
}
/** Returns the number of the new request. */
export const priceTagRequestSave = retail.post<string | number, NewPriceTagRequest>('pricetagrequest.save');

/** Returns a check whether the request has reached a state, for steps whose reply was lost. */
const is =
  (state: PriceTagRequestState) =>
  async (fid: string): Promise<boolean> =>
    (await priceTagRequestRead(fid))?.state === state;

export const priceTagRequestAudit = once(
  retail.post<void, string>('pricetagrequest.audit', named),
  async (fid) => (await is('AUDITED')(fid)) || is('PRINTED')(fid),
);
/** Marks the tags of a request as printed. */
export const priceTagRequestPrint = once(
  retail.post<void, string>('pricetagrequest.print', {
    right: tagRight('价签打印-查询'),
    write: (fid) => ({ price_tag_request_fids: [fid] }),
  }),
  is('PRINTED'),
);
export const priceTagRequestCancel = once(
  retail.post<void, string>('pricetagrequest.cancel', { ...named, right: tagRight('价签申请单-编辑') }),
  is('CANCELED'),
);
