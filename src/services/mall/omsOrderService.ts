import { backOffice } from '#/services/http/calls';

const oms = backOffice('/oms/shop_order', 'data');

export interface OmsPage<Order> {
  data: Order[];
}

/** Orders from outside selling platforms: a page by filters, or one by its key. */
export const onlineorderFindOms = oms.post<OmsPage<object>, object>('/for_app');
export const onlineorderFindCountOmsV2 = oms.get<{ data: { status_name: string; count: number }[] }, object>(
  '/count_by_status',
  {
    payload: 'envelope',
  },
);
export const onlineorderFindItemNumOms = oms.post<{ data: unknown }, object>('/item_for_app', { payload: 'envelope' });
