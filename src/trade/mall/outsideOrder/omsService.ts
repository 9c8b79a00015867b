import { once } from '#/documents/takeOnce';
import { backOffice } from '#/services/http/calls';
import type { OmsShopOrder } from '#/services/mall/omsOrderService';
import { mallRight } from '#/services/rights/may';
import { joined } from '#/services/text/joined';
import type { Option } from '#/services/text/sharedEnums';

const oms = backOffice('/oms', 'data');
const whole = { payload: 'envelope' } as const;

interface Paging {
  page: number;
  per_page: number;
}
/** A page of a list. */
interface OmsPage<Row> {
  data?: Row[];
}

// Orders

/** A line of an order. Its money is in fen. */
export interface OmsOrderItem {
  id: number;
  title: string;
  picture_url?: string;
  spec_name?: string;
  /** Further features of the variant, in the words of the platform. */
  sku_features?: string;
  num: number;
  refunded_num?: number;
  total_fee?: number;
  refunded_fee?: number;
  upc?: string;
  warehouse_location?: string;
  /** The store doesn't have the goods. */
  lacked?: boolean;
  // The goods that replace the ordered ones.
  shop_goods_id?: number;
  shop_goods_title?: string;
  shop_goods_picture?: string;
  shop_goods_spec?: string;
  shop_goods_upc?: string;
  shop_goods_warehouse_location?: string;
  shop_goods_num?: number;
  shop_goods_total_price?: number;
}

/** An order with all that its own screen shows. */
export interface OmsOrder extends Omit<OmsShopOrder, 'id' | 'order_items'> {
  id: number;
  order_items: OmsOrderItem[];
}

export const getOmsOrder = oms.get<OmsOrder | undefined, number | string>((id) => `/shop_order/${id}`, {
  read: (order: OmsOrder | undefined) => order && { ...order, order_items: order.order_items ?? [] },
});

/** Whether the order still has to be accepted. */
export const awaitsAcceptance = ({ status }: Pick<OmsShopOrder, 'status'>): boolean => status === 8;
/** Whether the order still has to be picked and packed. */
export const awaitsPacking = ({ status, need_package }: Pick<OmsShopOrder, 'status' | 'need_package'>): boolean =>
  status === 13 && !!need_package;

export const EDIT_OUTSIDE_ORDERS = mallRight('OMS订单-编辑');
const edits = { ...whole, right: EDIT_OUTSIDE_ORDERS };

type OrderUpdate = { order_id: number } & (
  | { action: 'LITE_ACCEPT' }
  | {
      action: 'PACKAGE';
      /** The user who has packed the order, and the store. */
      operator_id: string;
      operator_name: string;
      user_center_shop_id?: number;
    }
);
/** Accepts an order, or marks it as packed. */
export const newUpdateOrderV2 = once(
  oms.patch<unknown, OrderUpdate>(({ order_id }) => `/shop_order/${order_id}`, {
    ...whole,
    // Packing needs no right of its own.
    right: ({ action }) => (action === 'PACKAGE' ? undefined : EDIT_OUTSIDE_ORDERS),
    write: ({ order_id: _, ...update }) => update,
  }),
  async ({ order_id, action }) => {
    const order = await getOmsOrder(order_id);
    return !!order && !(action === 'PACKAGE' ? awaitsPacking(order) : awaitsAcceptance(order));
  },
);

/** Reads the reasons for which a platform lets orders be cancelled. @public */
export const getCancelReasons = oms.get<unknown, { platform_id: number }>(
  ({ platform_id }) => `/shop_order/cancel_reasons/${platform_id}`,
  whole,
);

export const printOMSOrder = oms.get<unknown, number>((id) => `/shop_order/print/${id}`, whole);

/** The lines of the order that a barcode belongs to. */
export const orderItemByUpc = oms.get<{ data?: Pick<OmsOrderItem, 'id'>[] }, { order_id: number; upc: string }>(
  '/shop_order/order_item_by_upc',
  whole,
);

interface OfLine {
  order_id: number;
  order_item_id: number;
}
/** Checks whether a line is already as the step would leave it. */
const isNow =
  <Sent extends OfLine>(holds: (line: OmsOrderItem, sent: Sent) => boolean) =>
  async (sent: Sent): Promise<boolean> => {
    const line = (await getOmsOrder(sent.order_id))?.order_items.find(({ id }) => id === sent.order_item_id);
    return !!line && holds(line, sent);
  };

export const orderLackItem = once(
  oms.post<unknown, OfLine>('/shop_order/lack_item', edits),
  isNow(({ lacked }) => !!lacked),
);
/** `num` is sent as typed. */
export const shopOrderExchange = once(
  oms.post<unknown, OfLine & { shop_goods_id: number; num: string }>('/shop_order/exchange_item', edits),
  isNow((line, { shop_goods_id, num }) => line.shop_goods_id === shop_goods_id && line.shop_goods_num === Number(num)),
);
export const cancelExchangeItem = once(
  oms.post<unknown, OfLine>('/shop_order/cancel_exchange_item', edits),
  isNow(({ shop_goods_id }) => !shop_goods_id),
);

// Stores on selling platforms

/** A store of the company on one platform. */
export interface OmsShop {
  id: number;
  name: string;
  platform?: { str: string };
}
/** Reads the stores that belong to these branches of the user centre. */
export const getNewUserCenterBindOMSStores = oms.postList<OmsShop, { bind_ids: number[] }>('/shop/by_bind_shop');

export type PlatformStore = OmsShop & Option<number>;
export const omsShopList = oms.getList<PlatformStore, { zorvane_id_null: boolean }>('/shop/list', {
  read: (shops: OmsShop[]) =>
    shops.map((shop) => ({ ...shop, label: joined(' - ', shop.platform?.str, shop.name), value: shop.id })),
});

// Goods on selling platforms

export interface OmsShopGoods {
  id: number;
  title: string;
  image_urls?: string[];
  spec_name?: string;
  spec_value?: string;
  upc?: string;
  /** In fen. */
  price?: number;
  /** The quantity that the platform offers. */
  quantity?: number;
  /** The code of the goods in the back office. */
  quorix_id?: string | number;
}
export interface ShopGoodsQuery extends Paging {
  store_id: number;
  title: string;
  /** 10 on sale, 20 taken off. */
  status: 10 | 20;
  is_sale_out?: 0;
  lacked?: boolean;
  tag_id?: number;
}
export const shopGoods = oms.get<OmsPage<OmsShopGoods> | undefined, ShopGoodsQuery>('/shop_goods');

interface GoodsGroup {
  id: number;
  name: string;
}
export const goodsGroups = oms.getList<GoodsGroup & Option<number>, { store_id: number }>('/shop_goods_cate/tile', {
  read: (groups: GoodsGroup[]) => groups.map((group) => ({ ...group, label: group.name, value: group.id })),
});

export const EDIT_PLATFORM_GOODS = mallRight('OMS门店商品-编辑');
const editsGoods = { ...whole, right: EDIT_PLATFORM_GOODS };
export const shopGoodsUpdate = oms.patch<unknown, { platform_id_goods_id: number; price?: number; stock?: number }>(
  ({ platform_id_goods_id }) => `/shop_goods/${platform_id_goods_id}`,
  { ...editsGoods, write: ({ platform_id_goods_id: _, ...goods }) => goods },
);
/** Changes several goods of a platform store. @public */
export const shopGoodsBatch = oms.patch<unknown, Record<string, unknown>>('/shop_goods/batch', editsGoods);
/** Deletes several goods of a platform store. @public */
export const shopGoodsBatchDelete = oms.delete<unknown, Record<string, unknown>>('/shop_goods/batch', editsGoods);
/** Marks goods as available again. */
export const cancelLackItem = oms.post<unknown, { shop_id: number; shop_goods_id: number }>(
  '/shop_order/cancel_lack_item',
  whole,
);

// Goods that stores offer on all platforms

export const useCenterShop = oms.get<{ data?: OmsPage<OmsShop> }, Paging & { name: string }>(
  '/user_center_shop',
  whole,
);

export interface OmsStockGoods {
  id: number;
  /** The id by which the stock is changed. */
  spec_id: number;
  title: string;
  picture?: string;
  spec_value?: string;
  vio_item_num?: string | number;
  vio_stock?: number;
  /** Ordered, but not sent yet. */
  oms_stock?: number;
  /** Not offered for sale. */
  safe_stock?: number;
  sale_stock?: number;
}
interface StockQuery extends Paging {
  /** A store of the user centre. */
  shop_id: number;
  title: string;
}
export const fetchShopGoodsStock = oms.get<{ data?: OmsPage<OmsStockGoods> }, StockQuery>(
  '/stock_sync/shop_goods_stock',
  whole,
);
export const EDIT_PLATFORM_STOCK = mallRight('OMS门店库存-编辑');
export const updateShopGoodsStock = oms.post<
  unknown,
  { shop_id: number; vio_stock?: number; safe_stock?: number; spec_ids: number[] }
>('/stock_sync/shop_goods_stock', { ...whole, right: EDIT_PLATFORM_STOCK });
