import { type MallPaging, type MallSort, mall } from '#/services/mall/mall';

/** Where live rooms run: in the mini-program, or on a platform that the mall has a key for. */
export type LivePlatform = 'WEAPP' | 'V_HALL';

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
  settings: { anchor_wx_no?: string };
}

/** It is on, will be, or is over. */
export type LiveState = 0 | 1 | 2;

interface LiveQuery extends MallPaging {
  name: string;
  /** From and to. */
  created_at?: string[];
  orders: MallSort;
  live_state: LiveState;
  platform: LivePlatform;
}
export const getZorvaneLiveOrders = mall.postList<LiveRoom, LiveQuery>('newlive.page');

/** Lets the mall ask the mini-program for its rooms. */
export const liveSync = mall.get<void, { platform: LivePlatform }>('newlive.sync');
