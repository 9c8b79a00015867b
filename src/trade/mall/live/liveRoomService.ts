import { afterLook, once } from '#/documents/takeOnce';
import { type MallPaging, type MallSort, mall } from '#/services/mall/mall';
import { mallRight } from '#/services/rights/may';
import type { PictureText } from '#/trade/mall/media/pictureText';

/** Where live rooms run: in the mini-program, or on a platform that the mall has a key for. */
export type LivePlatform = 'WEAPP' | 'V_HALL';

/** The pictures of a room. */
export type LivePicture = 'cover_img' | 'share_img' | 'feeds_img' | 'img_url';
/** What is turned off in a room. */
export type LiveSwitch = 'close_like' | 'close_goods' | 'close_comment' | 'close_replay' | 'close_share' | 'close_kf';

export interface LiveSettings extends Partial<Record<LivePicture, PictureText>>, Partial<Record<LiveSwitch, boolean>> {
  /** From a phone, or from a device that pushes a stream. */
  type?: '0' | '1';
  anchor_wx_no?: string;
  subAnchor_wx_no?: string;
  feeds_public?: boolean;
  landscape?: boolean;
  /** Without delay. */
  real_time?: boolean;
  /** Values that the mall needs for a new room, and that nobody can set. */
  anchor_name?: string;
  name?: string;
  start_time?: string;
  end_time?: string;
  poster_url?: string;
  is_preview_price?: boolean;
  /** The mall only sends it. */
  cdn_url?: string;
}

/** A room in which goods are sold live. */
export interface LiveRoom {
  id?: number;
  name: string;
  /** Empty for a new one. */
  state?: '' | 'CREATED' | 'AUDITED';
  host?: string;
  /** "YYYY-MM-DD HH:mm:ss" */
  start_at: string;
  end_at: string;
  platform?: LivePlatform;
  settings: LiveSettings;
}

/** A room in the list. */
export type ListedRoom = Pick<LiveRoom, 'id' | 'name' | 'state' | 'host' | 'start_at' | 'end_at'> & {
  settings?: Pick<LiveSettings, 'anchor_wx_no'>;
};

/** Whether a live room is on, will be, or is over. */
export type LiveState = 0 | 1 | 2;

interface LiveQuery extends MallPaging {
  name: string;
  /** From and to. */
  created_at?: string[];
  orders: MallSort;
  live_state: LiveState;
  platform: LivePlatform;
}
export const getZorvaneLiveOrders = mall.postList<ListedRoom, LiveQuery>('newlive.page');
export const readZorvaneLiveOrder = mall.get<LiveRoom | undefined, { id: number }>('newlive.read');
export const ADD_ROOMS = mallRight('小程序直播-新增');
export const EDIT_ROOMS = mallRight('小程序直播-编辑');
const edits = { right: EDIT_ROOMS };
export const saveZorvaneLiveOrder = mall.post<void, LiveRoom>('newlive.save', { right: ADD_ROOMS });
export const updateZorvaneLiveOrder = mall.post<void, LiveRoom>('newlive.update', edits);

/** Where a device pushes its stream to. */
export const livePushUrl = mall.get<string, { id: number }>('newlive.pushurl');
/** Makes the mall read the rooms of the mini-program. */
export const liveSync = mall.get<void, { platform: LivePlatform }>('newlive.sync');

/** Goods that live rooms may offer. */
export interface LiveGoods {
  id: number;
  variant_id: number;
  show_name: string;
  variant?: string;
  /** Absent for goods without pictures and prices. */
  settings?: { image?: string; cover_img_url?: string; price?: number };
}
export const getliveProducts = mall.postList<
  LiveGoods,
  MallPaging & { states: ['AUDITED']; show_name: string; platform: LivePlatform }
>('newlive.product.page');

/** Goods in a room. */
export interface RoomGoods extends Pick<LiveGoods, 'id' | 'variant_id' | 'show_name'> {
  /** Each live platform has its own price. Absent for goods without prices. */
  settings?: { price?: number; discount_price?: number };
  on_sale?: boolean;
  /** Only the platform numbers its goods. */
  serial_num?: number;
}
interface InRoom {
  /** The id of the room. */
  id: number;
  product_id: number;
}
export const liveFindProduct = mall.postList<RoomGoods, { id: number }>('newlive.findProduct');
const holds = async (id: number, product: number): Promise<boolean> =>
  (await liveFindProduct({ id })).some((goods) => goods.id === product);

export const liveImportProduct = afterLook({
  name: 'liveGoods',
  call: mall.post<void, { id: number; product_ids: number[] }>('newlive.importproduct', edits),
  look: ({ id, product_ids }) => holds(id, product_ids[0]!),
});
export const deleteLiveProduct = once(
  mall.post<void, InRoom>('newlive.deleteproduct', edits),
  async ({ id, product_id }) => !(await holds(id, product_id)),
);
/** Shows the product to everybody in the room. */
export const pushLiveProduct = mall.post<void, InRoom>('newlive.pushproduct', edits);
export const onSaleLiveProduct = mall.post<void, InRoom & { on_sale: boolean }>('newlive.onsaleproduct', edits);
/** Sends all goods in their new order, or the new number of one. */
export const sortLiveProduct = mall.post<
  void,
  { id: number; product_ids: number[] } | (InRoom & { serial_num: number })
>('newlive.sortproduct', edits);
