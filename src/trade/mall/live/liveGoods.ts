import { pickFrom } from '#/components/picker/pickFrom';
import type { LiveGoods } from '#/trade/mall/live/liveRoomService';

export interface LiveGoodsChoice {
  /** Goods that the room already has aren't offered. */
  value: readonly Pick<LiveGoods, 'id' | 'variant_id'>[];
  isVhall?: boolean;
}

/** Goods that a room doesn't have yet. */
export const pickLiveGoods = async (params: LiveGoodsChoice): Promise<LiveGoods[] | undefined> =>
  (await pickFrom<[LiveGoods[]]>('zorvane/zorvane-live-promotion/goods', params))?.[0];
