import { platformGoods, platformShops, platformStock } from '#backoffice/areas/outsideGoods';
import { platformOrders } from '#backoffice/areas/outsideOrders';
import { createBackOffice } from '#backoffice/backOffice';
import { mallUser } from '#test/mallUser';
import type { Openings } from '#test/phone/openings/opening';

const backOffice = createBackOffice();
const { world } = backOffice;
const about = { backOffice, state: mallUser() };
const [shop] = platformShops(world);
const store = { ...shop!, label: shop!.name, value: shop!.id };
const order = platformOrders(world).find(({ status }) => status === 13)!;
const branch = { branchId: 911, branchName: '人民路店' };
const day = '2026-05-08';
const record = { order_id: 'WE1', money: 12.5, settlement_state: 1, settlement_date: day };

export const openings: Openings = {
  'oms/oms-branch-product-v2/details': { ...about, params: { good: platformGoods(world)[0]!, storeId: store.id } },
  'oms/oms-branch-product-v2/list': { ...about, state: { ...about.state, platformStore: { store } } },
  'oms/oms-orders/order': { ...about, params: { id: order.id } },
  'oms/oms-orders/replace-goods': {
    ...about,
    params: { storeId: order.store_id, orderId: order.id, orderGoodId: order.order_items[0]!.id },
  },
  'oms/oms-orders/stores': { params: { data: [store] } },
  'oms/online-order-v2/list': about,
  'oms/store-stock/product-detail': { ...about, params: { ...branch, productItem: platformStock(world)[0]! } },
  'oms/store-stock/product-list': { ...about, params: branch },
  'zorvane/analysis-zorvane2-group-buy/detail': {
    params: { params: { type: '日', start: day, end: day, stores: [], groups: [] }, active: 1 },
  },
  'zorvane/analysis-zorvane2-group-buy/groups': {
    params: { start_time: day, end_time: day },
  },
  'zorvane/analysis-zorvane2-wechat-delivery/detail': { params: { details: [record] } },
};
