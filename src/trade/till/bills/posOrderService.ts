import dayjs from 'dayjs';
import customParseFormat from 'dayjs/plugin/customParseFormat';
import { backOffice } from '#/services/http/calls';
import { $t } from '#/services/text/intl';
import type { ClosedPosBill, PosBill, PosBillSummary } from '#/trade/till/bills/posBill';

dayjs.extend(customParseFormat);

const retail = backOffice('/vireon-retail/quorix.retail.business.posorder.', 'result');

export interface PosBillQuery {
  branch_nums: readonly number[];
  /** The first and the last day. */
  dates: readonly string[];
  /** Part of the number. */
  keywords: string;
  sale_type?: string;
  state?: string;
  order_source?: string;
  payment_type?: string;
  payment_money?: readonly number[];
  /** Names of cashiers and of sales staff. */
  order_operators?: readonly string[];
  order_sold_bys?: readonly string[];
  pos_machine_types: readonly string[];
  order_sale_channels: readonly string[];
  order_sale_types: readonly string[];
  orders: readonly { direction: 'ASC' | 'DESC'; property: 'order_time' }[];
  page_number: number;
  page_size: number;
}

export interface PosBillPage {
  content?: ClosedPosBill[];
  summary?: PosBillSummary;
}
/** Reads closed bills, with the totals of the whole query. */
export const posOrderPage = retail.post<PosBillPage | undefined, PosBillQuery>('page');

/** A line of a bill at head office. */
export interface CenterBillLine {
  itemNum: number;
  orderDetailItem: string;
  /** 4 for returned goods. */
  orderDetailStateCode?: number;
  orderDetailMoney: number;
  orderDetailPrice: number;
  orderDetailOnlineUnit?: string;
  orderDetailAmount: number;
}
/** Reads a bill from head office. */
export const getPosOrder = backOffice('/vireon-center/v2/pos/posOrder/', 'content').get<
  { posOrderDetails?: CenterBillLine[] | null } | undefined,
  string
>((orderNo) => orderNo);

const FORMS = ['YYYYMMDD', 'YYYY-MM-DD HH:mm:ss', 'YYYY-MM-DD'];

/** Returns "ap" for bills that are stored in the archive, which are those before the month half a year ago. */
export function checkDateWithinSixMonths(time: string): 'ap' | '' {
  const date = dayjs(time, FORMS, true);
  if (!date.isValid()) throw new Error($t({ defaultMessage: '日期格式错误' }));
  return date.isBefore(dayjs().subtract(6, 'month').startOf('month')) ? 'ap' : '';
}

interface BillKey {
  order_no: string;
  /** Selects the current data or the archive, and isn't sent. */
  order_time?: string;
}
export const posOrderRead = retail.get<PosBill | undefined, BillKey>('read', {
  write: ({ order_no }) => ({ order_no }),
  headers: ({ order_time }): Record<string, string> =>
    order_time && checkDateWithinSixMonths(order_time) ? { 'X-DatasourceLevel': 'ap' } : {},
});
