import type { GoodsListKey } from '#/services/goods/goodsFields';

/** The goods lists that head office can lay out for everybody. Every sign-in takes up what is new. */
export const PUBLISHED_LISTS = [
  'replenishment',
  'goodsFiles',
  'adjustPrice',
  'purchaseOrder',
  'receiveOrder',
  'supplierDelivery',
] as const satisfies GoodsListKey[];

/** Under which name head office keeps a list's layout. */
export const layoutKey = (list: GoodsListKey): string => `preferences/goodsLayout/${list}`;
