import { once } from '#/documents/takeOnce';
import { fieldsToAsk } from '#/services/goods/goodsFields';
import { BRANCH_SALE_PRICES, goodsLookups } from '#/services/goods/goodsLookups';
import { scopeWithCentre } from '#/services/goods/ownScope';
import type { GoodsRecord } from '#/services/goods/records';
import { backOffice } from '#/services/http/calls';
import type { Paging } from '#/services/http/paging';
import { getSession } from '#/services/session/session';

const basic = backOffice('/vireon-center/v2/basic', 'content');

/** Fields that are read in addition to the usual ones. */
const FIELDS = [
  'posImageDTOS',
  ...BRANCH_SALE_PRICES,
  'itemSaleCeaseFlag',
  'itemDepartment',
  'itemCategory',
  'itemCategoryCode',
  'itemBarcode',
  'itemPlace',
  'itemInventoryQty',
  'itemBranchTransferPrice',
  'itemTransferPrice',
  'itemPurchaseRate',
  'itemPurchaseUnit',
  'itemMaxPrice',
  'itemMinPrice',
  'posItemMatrix',
  'itemCostPrice',
  ...fieldsToAsk('inventoryQuery'),
].join(',');

/** A product in the goods query, with its prices and stock at the user's branch. */
export interface QueriedGoods extends GoodsRecord {
  itemPlace?: string;
  itemStorePlace?: string;
}

export const {
  getItems: getQueriedGoods,
  searchItems: searchQueriedGoods,
  getItemByScan: getScannedGoods,
} = goodsLookups<QueriedGoods>({
  defaults: {
    querySaleFlag: true,
    queryBranchSalePrice: true,
    queryItemImage: true,
    queryInventory: true,
    queryTransferPrice: true,
  },
  extra: FIELDS,
  fixed: scopeWithCentre,
});

/** Reads the current record of a product. */
export const getItem = async (itemNum: number): Promise<QueriedGoods | undefined> =>
  (await searchQueriedGoods('', 1, 1, { itemNumString: String(itemNum) }))[0];

interface AtBranch {
  itemNum: number;
  branchNum: number;
}

export const getAvgInPrice = basic.get<number | undefined, AtBranch>('/getAvgInPrice');

/** The stock of a product in one storehouse. */
export interface StorehouseStock extends AtBranch {
  branchName: string;
  storehouseNum: number;
  storehouseName: string;
  /** In the stock unit. Absent if the stock is unknown. */
  inventoryUseAmount?: number;
  /** In base units. */
  itemInventoryQty?: number;
  itemInventoryMoney?: number;
}
export const getItemAllInventories = basic.postList<StorehouseStock, AtBranch>('/findItemInventory');

export interface OutAmount {
  /** The quantity of the last month. */
  lastOutQty?: number;
  /** The average quantity of a day. */
  aveOutQty?: number;
  /** Quantities by month. */
  monthQty?: Record<string, number>;
}
export const getItemOutAmount = basic.post<
  OutAmount | undefined,
  AtBranch & { storehouseNum: number; queryLastMonth: boolean }
>('/findItemOutAmount');

export interface PromotionOfGoods {
  policyFid: string;
  /** The type of the promotion, such as "促销特价". */
  policyType: string;
  /** `branchs` lists the excluded branches. */
  exceptBranch?: boolean;
  /** An empty list means all branches. */
  branchs?: { branchName: string }[];
  dateFrom: string;
  dateTo: string;
  billLimmit?: number;
  itemPolicyPrice?: number;
  itemPolicyDiscount?: number;
  billMoney?: number;
  /** The cost for the branch during the promotion. */
  itemPolicyCost?: number;
}
export const getPromotions = basic.getList<PromotionOfGoods, AtBranch>('/policyItemBranch');

/** The terms of a supplier for one product. */
export interface ItemSupplier {
  supplierNum: number;
  supplierName: string;
  branchName?: string;
  storeItemSupplierLastestPrice?: number;
  storeItemSupplierLastestTime?: string;
}
interface ItemSupplierQuery extends Paging {
  itemNum: number;
  branchNums: number | string;
  supplierNum?: number;
  supplierName?: string;
  sortField?: string;
  sortType?: 'ASC' | 'DESC';
}

/** Reads the suppliers of the goods. */
export const getGoodsSuppliers = backOffice('/vireon-center/v2/purchase', 'content').postList<
  ItemSupplier,
  ItemSupplierQuery
>('/storeItemSupplier/find');

const haltSale = once(
  basic.get<void, { itemNum: number; storeMatrixSaleCeaseFlag: boolean }>(
    ({ itemNum }) => `/posItemHaltSale/branchNum/${getSession().user.branchNum}/itemNum/${itemNum}`,
    {
      write: ({ storeMatrixSaleCeaseFlag }) => ({ userCode: getSession().user.userCode, storeMatrixSaleCeaseFlag }),
      headers: () => ({ 'x-branch-nums': String(getSession().user.branchNum) }),
    },
  ),
);
/** Stops the sale of a product at the user's branch, or resumes it. */
export const toggleSale = (itemNum: number, storeMatrixSaleCeaseFlag: boolean): Promise<void> =>
  haltSale({ itemNum, storeMatrixSaleCeaseFlag });
