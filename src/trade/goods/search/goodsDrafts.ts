import type { PayloadAction } from '@reduxjs/toolkit';
import { by, draftLines } from '#/documents/draftLines';
import type { GoodsRecord } from '#/services/goods/records';
import { defineSlice, merge } from '#/services/session/slice';

/** What the goods query shows, so that a changed product is changed in every list. */
const noQuery = {
  list: [] as GoodsRecord[],
  /** Found by the search above the list. */
  search: [] as GoodsRecord[],
  /** Opened in its detail. */
  item: {} as Partial<GoodsRecord>,
};
type Query = typeof noQuery;

export const goodsSearchSlice = defineSlice({
  key: 'goodsSearch',
  initialState: noQuery,
  reducers: {
    setState: merge<Query>,
    setItem(state: Query, { payload }: PayloadAction<GoodsRecord>) {
      state.item = payload;
      for (const goods of [state.list, state.search]) {
        const at = goods.findIndex(({ itemNum }) => itemNum === payload.itemNum);
        if (at >= 0) goods[at] = payload;
      }
    },
    clear: () => noQuery,
  },
});

/** A named list of goods that a user follows. */
const noFavorite = {
  order: { branchNum: 0, itemFlagNum: 0, itemFlagName: '', itemFlagType: '', itemFlagDetails: [] as GoodsRecord[] },
  /** Goods of the template that the user's lookups don't find. They stay in it. */
  unseen: [] as number[],
};
type Favorite = typeof noFavorite;

const followed = draftLines<Favorite, GoodsRecord>({
  lines: ({ order }) => order.itemFlagDetails,
  same: by('itemNum'),
});

export const myFavoriteSlice = defineSlice({
  key: 'myFavorite',
  initialState: noFavorite,
  reducers: {
    setState: merge<Favorite>,
    setOrderItems: followed.setItems,
    setOrderItem: followed.setItem,
    removeOrderItem: followed.removeBy<{ itemNum: number }>((goods, { itemNum }) => goods.itemNum === itemNum),
  },
});
