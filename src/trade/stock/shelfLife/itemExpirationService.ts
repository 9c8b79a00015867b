import { afterLook } from '#/documents/takeOnce';
import type { GoodsRecord } from '#/services/goods/records';
import { backOffice } from '#/services/http/calls';
import type { Paging } from '#/services/http/paging';

const basic = backOffice('/vireon-center/v2/basic/', 'content');

export type ShelfLifeLabel = '过期' | '预警' | '催销' | '临期';

/** A production date of a product whose shelf life the branch watches. */
export interface ItemExpirationRecord {
  itemExpirationId: number;
  /** "YYYY-MM-DD HH:mm:ss", like the dates below. */
  itemProducingDate: string;
  itemExpirationDate?: string;
  itemPushsaleDate?: string;
  state?: ShelfLifeLabel | '';
  /** Whether goods with this date are in stock. */
  itemHasInventory: boolean;
  /** The stored value of `itemHasInventory`, to find changes. */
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
  /** Sorts the records with the fewest remaining days first. */
  softByRestDay: true;
  queryByGradeBarcode: true;
  queryLocation?: true;
  searchAll: boolean;
  /** Whether the records were handled. */
  taskComplete: boolean;
  itemExpirationLabels?: string;
  itemLabelNums?: string;
}

/** Returns the number of unhandled records of goods near the end of their shelf life. */
export const getItemExpirationCount = basic.get<number, { branchNums: number; taskComplete: boolean }>(
  'itemExpiration/count',
);
/** Sums up the records that a query finds. @public */
export const getItemExpirationSummary = basic.get<unknown, Partial<ItemExpirationQuery>>('itemExpiration/summary');
export const getItemExpirations = basic.getList<ItemExpirationGroup, ItemExpirationQuery>('itemExpiration/find', {
  defaults: { details: [] },
});

interface HandledRecords {
  branchNum: number;
  itemNum: number;
  details: Pick<ItemExpirationRecord, 'itemExpirationId' | 'itemHasInventory'>[];
}
/** The right to change records of shelf life. */
export const SHELF_LIFE_EDIT = '保质期报表-编辑';

const records = (path: string) => basic.post<void, HandledRecords>(path, { right: SHELF_LIFE_EDIT });
/** Marks the records of a product as handled, or as unhandled again. */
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
