import { afterLook } from '#/documents/takeOnce';
import type { GoodsRecord } from '#/services/goods/records';
import { backOffice } from '#/services/http/calls';
import type { Paging } from '#/services/http/paging';

const basic = backOffice('/vireon-center/v2/basic/', 'content');

export type ShelfLifeLabel = '过期' | '预警' | '催销' | '临期';

/** One production date of a product that the branch keeps an eye on. */
export interface ItemExpirationRecord {
  itemExpirationId: number;
  /** "YYYY-MM-DD HH:mm:ss", like the dates below. */
  itemProducingDate: string;
  itemExpirationDate?: string;
  itemPushsaleDate?: string;
  state?: ShelfLifeLabel | '';
  /** Stock of this date is left. */
  itemHasInventory: boolean;
  /** What the back office has for `itemHasInventory`. */
  itemHasInventoryCompare?: boolean;
  memo?: string;
}

/** A product with its production dates. */
export interface ItemExpirationGroup extends GoodsRecord {
  itemLocation?: string;
  details: ItemExpirationRecord[];
}

interface ItemExpirationQuery extends Paging {
  itemKeyword: string;
  branchNums?: string;
  itemDepartments?: string;
  itemCategorys?: string;
  dateFrom: string;
  dateTo: string;
  /** Those with the fewest days left come first. */
  softByRestDay: true;
  queryByGradeBarcode: true;
  queryLocation?: true;
  searchAll: boolean;
  /** Whether the records were handled. */
  taskComplete: boolean;
  itemExpirationLabels?: string;
  itemLabelNums?: string;
}

/** How many records of goods near their end wait to be handled. */
export const getItemExpirationCount = basic.get<number, { branchNums: number; taskComplete: boolean }>(
  'itemExpiration/count',
);
export const getItemExpirations = basic.getList<ItemExpirationGroup, ItemExpirationQuery>('itemExpiration/find', {
  defaults: { details: [] },
});

interface HandledRecords {
  branchNum: number;
  itemNum: number;
  details: Pick<ItemExpirationRecord, 'itemExpirationId' | 'itemHasInventory'>[];
}
/** Who may change records of shelf life. */
export const SHELF_LIFE_EDIT = '保质期报表-编辑';

const records = (path: string) => basic.post<void, HandledRecords>(path, { right: SHELF_LIFE_EDIT });
/** Handles the records of a product, or makes them wait again. */
export const handleExpirations = records('itemExpiration/handle');
export const handleExpirationsBack = records('itemExpiration/cancel');

export const saveItemExpiration = afterLook({
  name: 'shelfLife',
  call: basic.post<void, { branchNum: number; itemNum: number; itemProducingDate: string }>('saveItemExpiration', {
    right: SHELF_LIFE_EDIT,
  }),
});
export const updateExpirationMemo = basic.post<void, { itemExpirationId: number; memo: string }>(
  'updateItemExpiration',
);

export interface ExpirationGoods extends Pick<GoodsRecord, 'itemNum' | 'itemName' | 'itemBarcode' | 'posImageDTOS'> {
  /** Shelf life in days. */
  itemValidPeriod?: number;
}
export const searchExpirationGoods = basic.getList<
  ExpirationGoods,
  Paging & { keywords: string; queryByGradeBarcode: true }
>('findPosItemExpiration');
