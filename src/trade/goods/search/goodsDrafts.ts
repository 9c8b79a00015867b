import type { PayloadAction } from '@reduxjs/toolkit';
import { by, draftLines } from '#/documents/draftLines';
import type { GoodsRecord } from '#/services/goods/records';
import { defineSlice, merge } from '#/services/session/slice';

/** The goods that the query shows. They are stored in one place, so that a change appears in every list. */
const noQuery = {
  list: [] as GoodsRecord[],
  /** The results of the search above the list. */
  search: [] as GoodsRecord[],
  /** The product in the open details. */
  item: {} as Partial<GoodsRecord>,
};
type Query = typeof noQuery;

export const goodsSearchSlice = defineSlice({
  key: 'goodsSearch',
  initialState: noQuery,
  reducers: {
    setState: merge<Query>,
    /**
     * Updates a product in all lists. The open one keeps its chosen grade. A late reply for another product doesn't
     * replace it.
     */
    setItem(state: Query, { payload }: PayloadAction<GoodsRecord>) {
      if (state.item.itemNum === payload.itemNum) state.item = { ...payload, posItemGrades: state.item.posItemGrades };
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
  /**
   * The goods of the template that the user has seen. Other goods stay in it, as they weren't found or were added by
   * other users.
   */
  seen: [] as number[],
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
