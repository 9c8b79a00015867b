import type { GalleryImage } from '#/services/documents/images';
import { backOffice } from '#/services/http/calls';
import { type Paging, paging } from '#/services/http/paging';
import type { Driver } from '#/services/partners/partners';
import type {
  BasketInventoryLine,
  BasketReturnOrder,
  StoredBasketReturn,
} from '#/trade/warehouse/basketReturn/basketReturnOrder';
import type { Warehouse } from '#/trade/warehouse/warehouse';
import { pictureForm } from '#/trade/warehouse/warehousePictures';

const wms = backOffice('/vireon-wms/v1/wms', 'data');

// Baskets

const findStock = wms.postList<
  BasketInventoryLine,
  Warehouse & { clientNums: number[]; sortField: 'containerCode'; sortBy: 'asc' }
>('/std/basketInventory/listInventory');
/** Returns all baskets that clients of the centre have. */
export const basketInventoryListInventory = (query: Warehouse & { clientNums: number[] }) =>
  findStock({ ...query, sortField: 'containerCode', sortBy: 'asc' });

interface ContainerQuery extends Warehouse {
  keyword?: string;
  clientNum?: number;
  exceptContainerNums?: number[];
}
const findContainers = wms.postList<BasketInventoryLine, ContainerQuery & Paging & { paging: true }>(
  '/container/listContainerWithInventory',
);
export const getListContainer = (page: number, limit: number, query: ContainerQuery) =>
  findContainers({ ...query, paging: true, ...paging(page, limit) });

// Applications

export const basketReturnOrderSaveAndAudit = wms.post<
  Pick<StoredBasketReturn, 'basketReturnOrderFid'>,
  BasketReturnOrder
>('/std/basketReturnOrder/saveAndAudit');

const sendPictures = wms.post<void, FormData>('/file/upload/basketReturnOrder/image', {
  headers: { Accept: 'application/json' },
});
export const basketReturnOrderImage = async (
  images: GalleryImage[],
  fields: { basketReturnOrderFid: string; systemBookCode: string; userName: string },
) => sendPictures(await pictureForm(images, fields));

interface BasketReturnQuery extends Warehouse {
  clientNums: number[];
  /** "YYYY-MM-DD HH:mm:ss" */
  dateFrom: string;
  dateTo: string;
  appUserName: string;
  /** Empty for all states. */
  stateCodes: number[];
  /** Part of the number. */
  keyword?: string;
}
const find = wms.post<
  { data?: StoredBasketReturn[] } | undefined,
  BasketReturnQuery & { dateType: '审核日期'; withDetail: true }
>('/std/basketReturnOrder/list');
/** Returns all applications of a period, with their lines. */
export const getBasketReturns = async (query: BasketReturnQuery): Promise<StoredBasketReturn[]> =>
  (await find({ ...query, dateType: '审核日期', withDetail: true }))?.data ?? [];

export const getBasketReturn = wms.get<StoredBasketReturn, Warehouse & { fid: string }>('/std/basketReturnOrder/read');

/** Voids an application of the store, which is sent as a refusal. */
export const cancelBasketReturnOrder = wms.post<
  void,
  StoredBasketReturn & { reason: string; handler: string; handleTime: string }
>('/std/basketReturnOrder/refuse');

// Drivers

/** Rejects if the code isn't that of a driver. */
export const checkDriverQrCode = wms.post<void, Warehouse & { qrCodeContent: string }>(
  '/std/basketReturnOrder/checkDriverQrCode',
);

/** Reads the drivers who may take back baskets. @public */
export const basketReturnOrderCheckDriver = wms.postList<Driver, Warehouse>('/std/basketReturnOrder/checkDriver');
export const carTaskListUserManagement = wms.postList<Driver, Warehouse & { userType: '驾驶员' }>(
  '/std/carTask/listUserManagement',
);

// Settings of the centre

/** Returns whether baskets are handed over to a driver. */
export const readBasketApplyEnableDriverConfirmDTO = wms.get<{ enable?: boolean } | undefined, Warehouse>(
  '/param/readBasketApplyEnableDriverConfirmDTO',
);
/** Returns whether a store can't return more baskets than it has. */
export const paramInventory = wms.get<{ notAllowNegativeInventory?: boolean } | undefined, Warehouse>(
  '/param/basketReturnApplyNegativeInventory/get',
);
