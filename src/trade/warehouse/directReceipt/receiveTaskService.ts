import { noteTry, openTry } from '#/documents/lostReply';
import { afterLook } from '#/documents/takeOnce';
import type { GalleryImage } from '#/services/documents/images';
import { backOffice } from '#/services/http/calls';
import { sum } from '#/services/numbers/round';
import type { OpenTry } from '#/services/session/openTries';
import type { Warehouse } from '#/trade/warehouse/warehouse';
import { pictureForm, type WarehousePicture } from '#/trade/warehouse/warehousePictures';

const wms = backOffice('/vireon-wms/v1/wms', 'data');

/** Who confirms, as the warehouse knows its users. */
interface Confirmer {
  userNum: number;
  userName: string;
}

/** What one supplier has to deliver of a product, and has delivered. */
export interface ReceiveTaskDetail {
  receiveTaskFid: string;
  receiveTaskDetailNum?: number;
  receiveTaskDetailSupplierNum: number;
  receiveTaskDetailSupplierName: string;
  purchaseTaskFid: string;
  purchaseTaskDetailNum: number;
  purchaseUseQty: number;
  /** The weight, in base units. */
  purchaseBaseQty: number;
  receiveTaskDetailUseQty?: number;
  receiveTaskDetailBaseQty?: number;
  receiveTaskDetailUseRate?: number;
  /** The tare of one piece. */
  receiveTaskDetailPerTare?: number;
  receiveTaskDetailPresentQty?: number;
  receiveTaskDetailBasketPrice?: number;
  receiveTaskDetailMemo?: string;
  receiveTaskDetailToStorehouseNum?: number;
  receiveTaskDetailToStorehouseName?: string;
  /** Empty while the line is open. */
  receiveTaskDetailCompleteTime?: string;
}

/** One product that suppliers deliver to the distribution centre on a day. */
export interface ReceiveTask {
  receiveTaskStateCode: number;
  /** Several parts joined by "|"; the last one counts. */
  receiveTaskStateName: string;
  /** Such as "直配商品". */
  receiveTaskModel: string;
  receiveTaskItemBarcode?: string;
  receiveTaskItemCode: string;
  receiveTaskItemName: string;
  receiveTaskItemUseUnit: string;
  receiveTaskItemPlanUseQty: number;
  receiveTaskItemRealUseQty: number;
  supplierName: string;
  wmsReceiveTaskDetailList: ReceiveTaskDetail[];
}

interface ReceiveTaskQuery extends Warehouse {
  /** "YYYYMMDD" */
  wmsBizday: string;
  queryStateName?: string;
  itemKeyword?: string;
  itemBarCode?: string;
  departmentNames?: string[];
  supplierName?: string;
}
const find = wms.postList<
  ReceiveTask,
  ReceiveTaskQuery & { findThirdOrder: false; sortField: 'receiveTaskStateCode'; sortBy: 'asc' }
>('/receiveTask/list');
/** The tasks of a day, open ones first. */
export const getReceiveTasks = (query: ReceiveTaskQuery) =>
  find({ ...query, findThirdOrder: false, sortField: 'receiveTaskStateCode', sortBy: 'asc' });

export const receiveTaskRead = wms.getList<ReceiveTaskDetail, { receiveTaskFid: string }>('/receiveTask/read');
/** What the supplier of a line has brought by now. */
export const findDeliveries = async ({
  receiveTaskFid,
  receiveTaskDetailSupplierNum: supplier,
}: Pick<ReceiveTaskDetail, 'receiveTaskFid'> & Partial<ReceiveTaskDetail>): Promise<ReceiveTaskDetail[]> =>
  (await receiveTaskRead({ receiveTaskFid })).filter((each) => each.receiveTaskDetailSupplierNum === supplier);
export const weightsOf = async (line: Parameters<typeof findDeliveries>[0]): Promise<number[]> =>
  (await findDeliveries(line)).map(({ receiveTaskDetailBaseQty: received = 0 }) => received);

/** Confirms what was received on a day, for all suppliers or for one. */
export const receiveTaskconfirm = wms.post<
  void,
  Warehouse & Confirmer & { wmsBizday: string; departmentNames?: string[]; itemKeyword?: string; supplierNum?: number }
>('/receiveTask/confirm');
export const receiveTaskSingleConfirm = wms.post<
  void,
  Confirmer & { systemBookCode: string } & Pick<
      ReceiveTaskDetail,
      'receiveTaskFid' | 'purchaseTaskFid' | 'purchaseTaskDetailNum' | 'receiveTaskDetailNum'
    >
>('/receiveTask/single/confirm');

export interface ReceivedTaskGoods
  extends Pick<
    ReceiveTaskDetail,
    | 'receiveTaskFid'
    | 'receiveTaskDetailNum'
    | 'receiveTaskDetailUseRate'
    | 'receiveTaskDetailPerTare'
    | 'receiveTaskDetailToStorehouseNum'
    | 'receiveTaskDetailToStorehouseName'
    | 'receiveTaskDetailUseQty'
    | 'receiveTaskDetailBaseQty'
    | 'receiveTaskDetailPresentQty'
    | 'receiveTaskDetailBasketPrice'
    | 'receiveTaskDetailMemo'
  > {
  /** Tells the deliveries of the line from those of others. The warehouse knows it. */
  receiveTaskDetailSupplierNum?: number;
  attachementDtoList: Pick<WarehousePicture, 'wmsAttachementNum'>[];
  userName: string;
}
const write = ({ receiveTaskDetailSupplierNum: _, ...goods }: ReceivedTaskGoods) => goods;

/** Whether a delivery says what was sent. */
export const isDeliveryLike =
  ({ receiveTaskDetailUseQty: useQty, receiveTaskDetailBaseQty: baseQty }: ReceivedTaskGoods) =>
  (record: ReceiveTaskDetail): boolean =>
    record.receiveTaskDetailUseQty === useQty && record.receiveTaskDetailBaseQty === baseQty;

const DELIVERY = 'receiveTask';
const lineOf = ({
  receiveTaskFid,
  receiveTaskDetailNum,
}: Pick<ReceiveTaskDetail, 'receiveTaskFid' | 'receiveTaskDetailNum'>) => `${receiveTaskFid}/${receiveTaskDetailNum}`;
/** What the supplier had brought before a delivery, and what that one weighs. */
interface SeenDeliveries {
  weights: number[];
  sent: number;
}
const openDelivery = (line: ReceiveTaskDetail) =>
  openTry<OpenTry & { before: SeenDeliveries }>(`${DELIVERY}/${lineOf(line)}`);
/** Whether a delivery of the line was sent from here and got no reply. */
export const isDeliveryOpen = (line: ReceiveTaskDetail): boolean => !!openDelivery(line);
/** Whoever has opened the line after such a delivery had arrived means a further one, also where the amount is the same. */
export function forgetSeenDelivery(line: ReceiveTaskDetail, delivered: number): void {
  const last = openDelivery(line);
  // Earlier versions have noted less.
  if (last?.before.weights && delivered >= sum([...last.before.weights, last.before.sent]))
    noteTry(`${DELIVERY}/${lineOf(line)}`, undefined);
}

/** A colleague may have taken in another delivery meanwhile. The warehouse may also add them up. */
async function lookForDelivery(goods: ReceivedTaskGoods, before?: SeenDeliveries): Promise<SeenDeliveries | true> {
  const weights = await weightsOf(goods);
  if (!before?.weights) return { weights, sent: goods.receiveTaskDetailBaseQty ?? 0 };
  const { sent } = before;
  const equalIn = (all: number[]) => all.filter((weight) => weight === sent).length;
  const isThere = equalIn(weights) > equalIn(before.weights) || sum(weights) === sum([...before.weights, sent]);
  return isThere || before;
}
/** Takes in a further delivery. One whose reply was lost stands among those of its supplier, and counts once. */
export const receiveTaskdetailappend = afterLook({
  name: DELIVERY,
  about: (goods: ReceivedTaskGoods) => lineOf(goods),
  call: wms.post<void, ReceivedTaskGoods>('/receiveTask/detail/append', { write }),
  look: lookForDelivery,
});
export const receiveTaskdetailupdate = wms.post<void, ReceivedTaskGoods>('/receiveTask/detail/update', { write });

const sendPictures = wms.postList<WarehousePicture, FormData>('/file/upload/receiveTask/image', {
  headers: { Accept: 'application/json' },
});
/** Stores the new pictures and answers what they are called. */
export const receiveTaskImage = async (images: GalleryImage[], fields: { systemBookCode: string }) =>
  sendPictures(await pictureForm(images, fields));

/** The day that the centre works on, which may not be today. */
export const getBizday = wms.get<string, Warehouse>('/bizday/getRealBizday');

export interface WarehouseDepartment {
  posItemDepartmentName: string;
  posItemDepartmentActived: boolean;
}
export const getWarehouseDepartments = wms.getList<WarehouseDepartment, { systemBookCode: string }>('/department/list');

export interface WarehouseStorehouse {
  storehouseNum: number;
  storehouseName: string;
  storehouseActived: boolean;
  /** Goods are received here unless somebody says otherwise. */
  storehouseReceiveTag: boolean;
}
export const storehouseList = wms.getList<WarehouseStorehouse, Warehouse>('/storehouse/list');

/** Whether the tare is taken off the purchased quantity. @public */
export const paramEnablePurchaseSubTareQtyGet = wms.get<{ enable?: boolean } | undefined, Warehouse>(
  '/param/enablePurchaseSubTareQty/get',
);
