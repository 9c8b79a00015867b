import { zorvaneProductPriceSlice } from '#/trade/mall/mallDrafts';
import { newPriceLine } from '#/trade/mall/priceOrder/priceOrder';
import type { ProductVariantBranchOrder } from '#/trade/mall/priceOrder/priceOrderService';
import { priceOrders } from '#backoffice/areas/mallPriceOrders';
import { library, mallStores, variants } from '#backoffice/areas/mallRecords';
import { createBackOffice } from '#backoffice/backOffice';
import { mallUser } from '#test/mallUser';
import type { Openings } from '#test/phone/openings/opening';

const onChange = () => {};
const backOffice = createBackOffice();
const { world } = backOffice;
const [product] = library(world);
const [variant] = variants(world);
const [store] = mallStores(world);
const goods = {
  id: product!.id,
  name: product!.name,
  variants: product!.variants.map(({ id, name }) => ({ id: id!, name })),
};
const place = { branch_id: store!.id, branch_name: store!.name };
const sold = { ...place, product_id: goods.id, variant_id: variant!.id, product_name: goods.name };
const stocked = { ...sold, amount: 20, lock_amount: 2, useful_amount: 18 };
const line = newPriceLine(variant!);

const ordered = {
  ...{ id: 'TJ1', type: 'ON_SALE', effective_type: 'IMMEDIATE', effective_state: '已生效', scopes: ['STD_PRICE'] },
  ...{ branches: [store!], details: [line], effective_time: '2026-12-24 07:30:00', created_at: '2026-12-23 12:00:00' },
} as ProductVariantBranchOrder;
priceOrders(world).push(ordered);

const state = mallUser();
const pricing = {
  ...state,
  zorvaneProductPrice: {
    order: {
      ...zorvaneProductPriceSlice.initialState.order,
      scopes: ['STD_PRICE' as const, 'IS_SALE' as const],
      branches: [{ value: store!.id, label: store!.name }],
      details: [line],
    },
    queryGoods: [],
  },
};

export const openings: Openings = {
  'zorvane/rq-inventory/adjust-order': { params: place },
  'zorvane/rq-inventory/detail': { params: { ...place, item: stocked }, state },
  'zorvane/rq-inventory/lock-order': { params: { ...place, item: stocked } },
  'zorvane/rq-inventory/products-list': { params: place },
  'zorvane/rq-inventory/sync-order': { params: place },
  'zorvane/zorvane-branch-product/detail': { params: { item: sold }, state },
  'zorvane/zorvane-branch-product/products-list': { params: place, state },
  'zorvane/zorvane-branch-v2/detail': { params: place, state },
  'zorvane/zorvane-capture-image/detail': { params: { html: 'https://shop.example/' } },
  'zorvane/zorvane-capture-image/image': { params: { images: ['data:image/png;base64,AA=='], title: '蛋糕' } },
  'zorvane/zorvane-goods-manage2/branch-select': { params: { productItem: goods }, state },
  'zorvane/zorvane-goods-manage2/goods': { state },
  'zorvane/zorvane-goods-manage2/search-select-good': { params: { value: [], onChange } },
  'zorvane/zorvane-goods-manage2/select-good': { params: { newProduct1: false }, state },
  'zorvane/zorvane-goods-manage2/total-inventory': { params: { item: goods }, state },
  'zorvane/zorvane-mix-product/goods': { state },
  'zorvane/zorvane-product-price/create': { state: pricing },
  'zorvane/zorvane-product-price/detail': { state: pricing },
  'zorvane/zorvane-product-price/detail-item': { params: { item: { id: ordered.id } }, backOffice, state },
  'zorvane/zorvane-product-price/detail-price': { params: { item: line }, state: pricing },
  'zorvane/zorvane-product-price/goods': { state: pricing },
  'zorvane/zorvane-product-price/orders': { state: pricing },
  'zorvane/zorvane-product-price/query-goods': { params: { value: [], onChange } },
  'zorvane/zorvane-product-price/result': { params: { type: 'success', title: '保存成功' } },
};
