import dayjs from 'dayjs';
import { daysIn } from '#/services/dates/periods';
import { backOffice } from '#/services/http/calls';
import { joined } from '#/services/text/joined';

const chain = backOffice('/vireon-center/v2/chain', 'content');
const basic = backOffice('/vireon-center/v2/basic', 'content');

/** The order day and the delivery day of a branch in one cycle. */
export interface RequestCalendarEntry {
  requestDate: string;
  requestOrderPurchaseDate: string;
  /** Absent for cycles that are open all day. */
  deadTime?: string;
  requestBatchId: number;
  requestBatchName: string;
  /** The requisition of this cycle, if there is one. */
  orderFid?: string;
  sendDate?: string;
  /** Set when the goods have arrived. */
  inDate?: string;
}
interface CalendarQuery {
  dateFrom: string;
  dateTo: string;
  branchNumString: string;
  dateType: '采购日' | '审核时间';
  stateCodes?: number | string;
}
export const getRequestCalendar = chain.getList<RequestCalendarEntry, CalendarQuery>('/requestordercalendar/find');

interface BatchQuery {
  branchNum: number;
  centerBranchNum: number;
  requestBatchId: number | string;
}
/** The centre's suggestion for a cycle. */
export interface RequestCalendarOrder {
  name: string;
  requestDate: string;
  deadTime?: string;
  /** The day of arrival. */
  transferDate: string;
  /** Quantities in base units. */
  details: { itemNum: number; itemQty: number }[];
}
export const getCalendarOrder = chain.get<RequestCalendarOrder | undefined, BatchQuery>('/requestordercalendar/read');

/** Reads how the goods of such an order are displayed. @public */
export const getAssisItemAppInfor = basic.get<Record<string, unknown> | undefined>('/assisItemAppInfor');

/** Figures about the orders and sales of a product. */
export interface RequestItemFigures {
  yesSaleQty?: number;
  sevenAvgQty?: number;
  fourTeenAvgQty?: number;
  lastWeekQty?: number;
  lastFourWeekAvgQty?: number;
  requestQty?: number;
  onroadQty?: number;
  inventoryCenterQty?: number;
}
export const getRequestOrderItem = chain.get<
  RequestItemFigures,
  { branchNum: number; centerBranchNum: number; itemNum: number }
>('/requestorderitem/read');

export interface WeatherDay {
  day: string;
  day_weather: string;
  night_air_temperature?: string;
  day_air_temperature?: string;
}
/** "12~21℃" */
export const temperatures = ({ night_air_temperature: night, day_air_temperature: day }: WeatherDay): string =>
  `${joined('~', night, day) || '--'}℃`;
export const getWheather = basic.getList<WeatherDay, { dateFrom: string; dateTo: string; branchNum: number }>(
  '/weather/find',
);

/** A vehicle that delivers goods to the branch. */
interface ShipOrder {
  shipOrderFid: string;
  carNo?: string;
  personnelName?: string;
  userPhone?: string;
}
/** The documents that a requisition has led to: transfers to the shop, and applications to return goods. */
export interface ResultingOrders {
  out_orders?: { orderFid: string; money?: number; shipOrderV4DTOS?: ShipOrder[] }[];
  inner_orders?: { orderFid: string }[];
}
export const getRequisitionResults = chain.get<ResultingOrders | undefined, string>(
  (orderFid) => `/requestOrder/findBill/${orderFid}`,
);

interface SalesQuery {
  branchNums: string;
  /** "YYYYMMDD" */
  start: string;
  end: string;
  itemNums: string;
  bizday: string;
}
interface SalesTable {
  header: string[];
  rows: (string | number)[][];
}

/** Returns one amount for each day, including days without sales. */
function perDay(table: SalesTable | undefined, period: SalesQuery): [day: string, amount: number][] {
  const column = table?.header?.indexOf('totalAmount') ?? -1;
  const amounts = new Map(column > 0 ? table!.rows.map((row) => [String(row[0]), Number(row[column])]) : []);
  return Array.from({ length: daysIn(period) }, (_, i) => {
    const day = dayjs(period.start).add(i, 'day');
    return [day.format('MM/DD'), amounts.get(day.format('YYYYMMDD')) ?? 0];
  });
}
const analyseSales = backOffice('/vireon-report/cloud/v2/report', 'content').post<SalesTable | undefined, SalesQuery>(
  '/api/saleAnalysisReport',
  { form: true },
);
export const getGoodsItemSummary = async (query: SalesQuery) => perDay(await analyseSales(query), query);
