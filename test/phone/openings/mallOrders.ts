import { shown } from '#backoffice/areas/mallOrders';
import { createBackOffice } from '#backoffice/backOffice';
import { mallUser } from '#test/mallUser';
import type { Openings } from '#test/phone/openings/opening';

const backOffice = createBackOffice();
const { mallOrders } = backOffice.world;
const stateOf = (state: string) => mallOrders.find(({ sale_order_state }) => sale_order_state === state)!;
const parcel = mallOrders.find(
  ({ pick_type, display_state }) => pick_type === 'EXPRESS' && display_state === 'SHIPPED',
)!;

const about = { backOffice, state: mallUser() };
const saleOrderDetail = shown(stateOf('PAID'));
const done = { params: { type: 'success' as const, title: '操作成功' } };

export const openings: Openings = {
  'zorvane/refund-order-v2/orders': about,
  'zorvane/refund-order-v2/refund-order-detail': {
    ...about,
    params: { id: mallOrders.flatMap(({ refunds }) => refunds)[0]!.refund_id },
  },
  'zorvane/refund-order-v2/result': done,
  'zorvane/zorvane-mall-order/express-package-detail': {
    ...about,
    params: { saleOrderDetail: shown(parcel), express_no: parcel.sale_order_detail_dtos[0]!.param!.express_no! },
  },
  'zorvane/zorvane-mall-order/orders': about,
  'zorvane/zorvane-mall-order/product-details': { ...about, params: { sendParams: {}, active: 2 } },
  'zorvane/zorvane-mall-order/refund': { ...about, params: { saleOrderDetail } },
  'zorvane/zorvane-mall-order/result': done,
  'zorvane/zorvane-mall-order/sale-order-detail': { ...about, params: { id: stateOf('PAID').id } },
  'zorvane/zorvane-mall-order/sale-order-distribution': {
    ...about,
    params: { saleOrderDetail: shown(stateOf('WAIT_DISTRIBUTION')) },
  },
  'zorvane/zorvane-mall-order/ship-order': { ...about, params: { saleOrderDetail } },
  'zorvane/zorvane-user-management/details': about,
};
