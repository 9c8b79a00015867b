import { backOffice } from '#/services/http/calls';
import { whole } from '#/services/mall/mall';

const oms = backOffice('/oms/shop_order', 'data');

/** An order from an outside selling platform. Money is in yuan. */
export interface OmsShopOrder {
  id?: string | number;
  /** The platform's number of the order, and its place in the day. */
  display_order_id?: string;
  seq?: string | number;
  platform?: string | number;
  platform_str?: string;
  status?: number;
  status_name?: string;
  need_package?: boolean;
  is_delivery_now?: boolean;
  /** The beginning and the end of the expected time. */
  formatted_expected_delivery_time?: string[];
  picking_start_time?: string;
  out_of_stock?: boolean;
  receiver_name?: string;
  receiver_phone?: string;
  created_at?: string;
  /** 1 express, 2 pick-up in store, any other delivery in the city. */
  shipping_type?: string | number;
  store_name?: string;
  title?: string;
  total_fee?: number;
  refunded_fee?: number;
  order_items?: {
    id?: number;
    title: string;
    spec_name?: string;
    num?: number;
    refunded_num?: number;
    image_url?: string;
    price?: number;
  }[];
  adjustment_total?: number;
  original_price?: number;
  payment?: number;
  refund_amount?: number;
}

interface OmsFilters {
  book_code?: string;
  /** The group: 8 new, 9 to be packed, 2 to be delivered, 3 on the way, 6 refunds. */
  state?: number;
  page?: number;
  per_page?: number;
  channel?: number;
  login_information?: string;
  show_zorvane_stock_name?: boolean;
  filter_pin_order?: boolean;
}
export interface OmsOrderQuery extends OmsFilters {
  /** One order, by its number on the platform. */
  display_order_id?: string;
  branch_num?: string | number;
  platform?: number[];
  start_time?: string;
  end_time?: string;
  oms_branch_num?: string[];
  query_criteria?: string;
}
/** The filters of orders as the counts take them; stores are joined by ",". */
export interface OmsCountQuery extends OmsFilters {
  createdat_from?: string;
  createdat_to?: string;
  store_ids?: string;
  /** Both hold the searched text. */
  multi_query_param?: string;
  platform_order_id?: string;
}

/** Orders from outside selling platforms: a page by filters, or one by its key. */
export const onlineorderFindOms = oms.post<{ data: OmsShopOrder[] }, OmsOrderQuery>('/for_app');

export const onlineorderFindCountOmsV2 = oms.get<{ data: { status_name: string; count: number }[] }, OmsCountQuery>(
  '/count_by_status',
  whole,
);

/** Totals of orders and of goods: all, still to arrive, and returned. */
export type OmsTotals = Record<'count' | 'num' | 'no_arrive_delivery_num' | 'refunded_num', number>;
export const onlineorderFindItemNumOms = oms.post<{ data?: OmsTotals }, OmsOrderQuery>('/item_for_app', whole);
