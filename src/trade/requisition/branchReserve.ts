import type { PayloadAction } from '@reduxjs/toolkit';
import { extendedCategoryTree } from '#/services/goods/categoryTree';
import type { GoodsRecord } from '#/services/goods/records';
import { backOffice } from '#/services/http/calls';
import type { Paging } from '#/services/http/paging';
import { getSession } from '#/services/session/session';
import { defineSlice } from '#/services/session/slice';
import { getUserInfo } from '#/services/session/userInfo';

/** One branch's reservation of a product in an activity of its centre. */
interface ReserveLine {
  systemBookCode?: string;
  orderFid: string;
  orderName?: string;
  orderMemo?: string;
  dateFrom?: string;
  dateTo?: string;
  branchNum: number;
  itemNum: number;
  itemCode: string;
  itemName: string;
  itemBarcode?: string;
  itemSpec?: string;
  itemCategoryCode?: string;
  itemTransferUnit?: string;
  itemTransferRate?: number;
  itemAssistUnit?: string;
  itemAssistRate?: number;
  /** Prices per base unit. */
  itemBranchTransferPrice?: number;
  itemTransferPrice?: number;
  reserveAmount: number;
  /** The proposed quantity while none is reserved. */
  proponentAmount?: number;
  /** 0 or an absent value means no limit and no multiple. */
  lowerLimit?: number;
  upperLimit?: number;
  baseAmount?: number;
  totalAmount?: number;
  reserveTotalAmount?: number;
  discountValue?: number;
  /** 0 for a price, other values for a discount. */
  discountPriceType?: number;
  /** The user has changed the line. */
  confirm?: boolean;
}

/** A product row of an activity. */
type ReserveRow = Omit<ReserveLine, 'reserveAmount'> & { reserveAmount?: number } & Partial<GoodsRecord>;

/** Creates the reservation of a branch from a product of an activity. @public */
export const createReserveLine = (row: ReserveRow): ReserveLine => ({
  systemBookCode: row.systemBookCode,
  orderFid: row.orderFid,
  orderName: row.orderName,
  orderMemo: row.orderMemo,
  dateFrom: row.dateFrom,
  dateTo: row.dateTo,
  branchNum: row.branchNum,
  itemNum: row.itemNum,
  itemCode: row.itemCode,
  itemName: row.itemName,
  itemBarcode: row.itemBarcode,
  itemSpec: row.itemSpec,
  itemCategoryCode: row.itemCategoryCode,
  itemTransferUnit:
    getSession().setting.enableAssistUnit && row.itemAssistUnit ? row.itemAssistUnit : row.itemTransferUnit,
  itemTransferRate: row.itemTransferRate,
  itemAssistUnit: row.itemAssistUnit,
  itemAssistRate: row.itemAssistRate,
  itemBranchTransferPrice: row.itemBranchTransferPrice,
  itemTransferPrice: row.itemBranchTransferPrice,
  reserveAmount: row.reserveAmount ?? 0,
  proponentAmount: row.proponentAmount,
  lowerLimit: row.lowerLimit,
  upperLimit: row.upperLimit,
  baseAmount: row.baseAmount,
  totalAmount: row.totalAmount,
  reserveTotalAmount: row.reserveTotalAmount,
  discountValue: row.discountValue,
});

const basic = backOffice('/vireon-center/v2/basic', 'content');

interface ReserveActivity {
  orderFid: string;
  name: string;
  dateFrom: string;
  dateTo: string;
  reserveMoneySum?: number;
}
/** Times are written "YYYY-MM-DD HH:mm:ss". */
interface ReserveQuery extends Partial<Paging> {
  branchNum: number;
  /** The number of the activity. */
  orderFid?: string;
  /** Part of a name to search for. */
  var?: string;
  dateFrom?: string;
  dateTo?: string;
}
/** Reads the activities for which branches reserve goods. @public */
export const getBranchReserveActivity = basic.getList<ReserveActivity, ReserveQuery & { dateType?: string }>(
  '/findReserveRequest',
);

type ActivityQuery = Pick<ReserveQuery, 'branchNum' | 'orderFid'>;
const getBranchReserveCategory = basic.getList<
  { categoryCode: string; categoryName: string; categoryParentCode?: string },
  ActivityQuery
>('/reserveRequestItemCategory');
/** Reads the categories of an activity as a tree for filtering goods. @public */
export const getBranchReserveCategories = async (query: ActivityQuery) =>
  extendedCategoryTree(
    (await getBranchReserveCategory(query)).map(({ categoryCode, categoryName, categoryParentCode }) => ({
      categoryCode,
      categoryName,
      parentCategoryCode: categoryParentCode,
    })),
  );
/** Reads the reservations of a branch in an activity. @public */
export const getBranchReserveList = basic.getList<ReserveLine, ActivityQuery>('/reserve/findByOrder');

/** The first row holds the totals of the whole query. */
interface ReservedRow extends ReserveLine {
  reserveMoneySum?: number;
  count?: number;
  reserveAmountSum?: number;
  requestUseQty?: number;
  /** The reserved quantity that wasn't requested yet. */
  requestDiffUseQty?: number;
}
/** Reads the reservations of branches. With `findDiffData` the rows include the requested quantities. @public */
export const getBranchReserves = basic.getList<
  ReservedRow,
  ReserveQuery & { dateType?: string; findDiffData?: boolean }
>('/reserve/find');
/** Reads a page of reservations. @public */
export const getOrdersV2 = basic.postList<ReserveRow, ReserveQuery & { categoryCodes?: string }>('/reserve/findV2');
/** Stores the reservation of one product. @public */
export const saveBranchReserve = basic.post<void, ReserveLine>('/reserve/saveOrUpdate');
/** Stores the reservations of several products. @public */
export const saveBatchOrder = basic.post<void, ReserveLine[]>('/reserve/saveOrUpdateBatch');
interface ReserveDifference {
  /** One id for each visit, so that a save sent twice creates one requisition. */
  orderUuid: string;
  branchNum: number;
  orderCreator: string;
  orderMemo: string;
  /** The number of the activity. */
  reserveOrderFid: string;
  dateFrom: string;
  dateTo: string;
}
/** Creates a requisition for reserved goods that weren't requested yet. @public */
export const saveBranchReserveDiff = backOffice('/vireon-center/v2/chain', 'content').post<void, ReserveDifference>(
  '/reserve/saveRequestOrder',
  { write: (body) => ({ ...body, user: getUserInfo(getSession().user) }) },
);

type CartGoods = Map<number, ReserveLine>;
const noGoods = { cartGoods: new Map() as CartGoods };

export const branchReserveSlice = defineSlice({
  key: 'branchReserve',
  initialState: noGoods,
  reducers: {
    setGoods: (_, { payload }: PayloadAction<CartGoods | [number, ReserveLine][]>) => ({ cartGoods: new Map(payload) }),
    clear: () => noGoods,
  },
});
