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
    /** A product as it is now. The opened one keeps the grade that was chosen; the answer for an earlier one leaves it. */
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
  /** Goods that the user has seen in the template. All others in it stay: not found by lookups, or added by colleagues. */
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
