import type { LoggedRequest } from '#backoffice/backOffice';

/** What needn't change any answer: the company and the user, pages of short lists, and wishes for more than the rows. */
const ANYWHERE = [
  'appUserName',
  'app_id',
  'book_code',
  'company_id',
  'dcBranchNum',
  'filterCycleCompare',
  'filterDataFill',
  'filterHeaders',
  'huifu_id',
  'isICCardOnline',
  'isMarket',
  'limit',
  'loginBranchNum',
  'login_information',
  'offset',
  'operateBranchNum',
  'page',
  'page_num',
  'page_size',
  'per_page',
  'queryItemImage',
  'queryMonth',
  'realtime',
  'size',
  'sourceRoute',
  'src_group_id',
  'systemBookCode',
  'user',
  'user_id',
];

/** Parts of the paths of calls that return the same for all branches, or know the branch by another field. */
const SAME_EVERYWHERE = [
  'accountSettlement/findV2',
  'app.findsupplier',
  'business.item.page',
  'centernotice.find',
  'centerNotice/find',
  'client.findbalanceflow',
  'client.money.read',
  'client/find',
  'defaultsrcgroup',
  'employee.find',
  'findItemOutAmount',
  'findSingleParams',
  'getAvgInPrice',
  'item.apply.page.new',
  'managementTemplate/find',
  'printer.page',
  'reportformatparams.read',
  'requestDepartment/find',
  'singleparams.find',
  'supplier.page',
  'transferOutOrder/findDetails',
  'weather/find',
];

/** Other fields that rightly have no effect, by a part of the path of their calls. */
const IDLE: Record<string, string> = {
  'api/paymentNewReport': 'end',
  'app.findotherorder': 'date',
  'centernotice.find': 'clientFid userId',
  count_by_status: 'state',
  fetchCanAppointmentLimit: 'dateTo',
  findpayableorder: 'src_unit_id',
  generateBarCode: 'itemCategoryCode',
  'newlive.product.page': 'platform',
  'place/text': 'key',
  priceItemCategory: 'filterBranchItemPriceAdj queryBranchSalePrice queryItemHasMatrix',
  'privilege.find': 'appUserNum',
  'webLog/save': 'action memo module system',
  'wholesaleitem.findtype': 'clientFid',
  // Bills have only one date, and a period is sent with its days.
  businesscollection: 'dateType',
  findCouponActionSummarys: 'dateRange',
  grouppurchaseanalysisnew: 'filterDateRange',
  paymentNewCoupon: 'dateType',
  saleinventoryanalysis: 'dateType',
  // The level of categories, where the rows are others, and what the columns or other fields tell, too.
  customerDetailAnalysisReport: 'timePeriod',
  itemInOutAnalyisReport: 'dateType deepIndex',
  itemReport: 'summarizedByGrade',
  profitReport2: 'deepIndex',
};

const isIdle = (path: string, field: string): boolean =>
  ANYWHERE.includes(field) ||
  (/branch/i.test(field) && SAME_EVERYWHERE.some((part) => path.includes(part))) ||
  Object.entries(IDLE).some(([part, fields]) => path.includes(part) && fields.split(' ').includes(field));

/** Whether a field asks for nothing, as that of a hidden column does. */
const isEmpty = (value: unknown): boolean =>
  value === null || value === undefined || ['', 'HIDDEN'].includes(String(value));

/** Returns what the app has sent and no answer has looked at, such as "client/find regionNums". */
export function unheededFields(requests: readonly LoggedRequest[]): string[] {
  const heeded = new Map<string, boolean>();
  for (const { path, query, body, heeded: read } of requests)
    for (const [field, value] of Object.entries({ ...query, ...(Array.isArray(body) ? {} : (body as object)) }))
      if (!isEmpty(value) && !isIdle(path, field)) {
        const name = `${path} ${field}`;
        heeded.set(name, read.has(field) || !!heeded.get(name));
      }
  return [...heeded].flatMap(([name, isRead]) => (isRead ? [] : name));
}
