import { noteTry, openTry } from '#/documents/lostReply';
import { afterLook } from '#/documents/takeOnce';
import type { GalleryImage } from '#/services/documents/images';
import { backOffice } from '#/services/http/calls';
import { sum } from '#/services/numbers/round';
import type { OpenTry } from '#/services/session/openTries';
import type { Warehouse } from '#/trade/warehouse/warehouse';
import { pictureForm, type WarehousePicture } from '#/trade/warehouse/warehousePictures';

const wms = backOffice('/vireon-wms/v1/wms', 'data');

interface Confirmer {
  userNum: number;
  userName: string;
}

/** The ordered and the delivered quantity of a product from one supplier. */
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
/** Returns the tasks of a day, open ones first. */
export const getReceiveTasks = (query: ReceiveTaskQuery) =>
  find({ ...query, findThirdOrder: false, sortField: 'receiveTaskStateCode', sortBy: 'asc' });

export const receiveTaskRead = wms.getList<ReceiveTaskDetail, { receiveTaskFid: string }>('/receiveTask/read');
/** Returns the deliveries of the line's supplier. */
export const findDeliveries = async ({
  receiveTaskFid,
  receiveTaskDetailSupplierNum: supplier,
}: Pick<ReceiveTaskDetail, 'receiveTaskFid'> & Partial<ReceiveTaskDetail>): Promise<ReceiveTaskDetail[]> =>
  (await receiveTaskRead({ receiveTaskFid })).filter((each) => each.receiveTaskDetailSupplierNum === supplier);
export const weightsOf = async (line: Parameters<typeof findDeliveries>[0]): Promise<number[]> =>
  (await findDeliveries(line)).map(({ receiveTaskDetailBaseQty: received = 0 }) => received);

/** Confirms the deliveries of a day, for all suppliers or for one. */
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
  /** Separates the deliveries of this line from those of other suppliers. Isn't sent. */
  receiveTaskDetailSupplierNum?: number;
  attachementDtoList: Pick<WarehousePicture, 'wmsAttachementNum'>[];
  userName: string;
}
const write = ({ receiveTaskDetailSupplierNum: _, ...goods }: ReceivedTaskGoods) => goods;

/** Returns a test whether a delivery has the sent quantities. */
export const isDeliveryLike =
  ({ receiveTaskDetailUseQty: useQty, receiveTaskDetailBaseQty: baseQty }: ReceivedTaskGoods) =>
  (record: ReceiveTaskDetail): boolean =>
    record.receiveTaskDetailUseQty === useQty && record.receiveTaskDetailBaseQty === baseQty;

const DELIVERY = 'receiveTask';
/** Identifies a line among those of all tasks. */
export const lineOf = ({
  receiveTaskFid,
  receiveTaskDetailNum,
}: Pick<ReceiveTaskDetail, 'receiveTaskFid' | 'receiveTaskDetailNum'>) => `${receiveTaskFid}/${receiveTaskDetailNum}`;
/** The weights that the supplier had delivered before a delivery was sent, and the weight of that delivery. */
interface SeenDeliveries {
  weights: number[];
  sent: number;
}
const openDelivery = (line: ReceiveTaskDetail) =>
  openTry<OpenTry & { before: SeenDeliveries }>(`${DELIVERY}/${lineOf(line)}`);
/** Whether a delivery of the line was sent from this device without a reply. */
export const isDeliveryOpen = (line: ReceiveTaskDetail): boolean => !!openDelivery(line);
/**
 * Forgets a delivery without a reply if it had arrived before the line was opened. The user has seen it, so the next
 * delivery is a new one, even with the same weight.
 */
export function forgetSeenDelivery(line: ReceiveTaskDetail, delivered: number): void {
  const last = openDelivery(line);
  // Earlier versions of the app stored no weights.
  if (last?.before.weights && delivered >= sum([...last.before.weights, last.before.sent]))
    noteTry(`${DELIVERY}/${lineOf(line)}`, undefined);
}

/**
 * Looks for a sent delivery among those of its supplier. A colleague may have added another one meanwhile, and the
 * warehouse may add them up.
 */
async function lookForDelivery(goods: ReceivedTaskGoods, before?: SeenDeliveries): Promise<SeenDeliveries | true> {
  const weights = await weightsOf(goods);
  if (!before?.weights) return { weights, sent: goods.receiveTaskDetailBaseQty ?? 0 };
  const { sent } = before;
  const equalIn = (all: number[]) => all.filter((weight) => weight === sent).length;
  const isThere = equalIn(weights) > equalIn(before.weights) || sum(weights) === sum([...before.weights, sent]);
  return isThere || before;
}
/** Adds a delivery. After a lost reply it is looked for among its supplier's, so that it isn't stored twice. */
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
/** Stores the new pictures and returns their records. */
export const receiveTaskImage = async (images: GalleryImage[], fields: { systemBookCode: string }) =>
  sendPictures(await pictureForm(images, fields));

/** Returns the business day of the centre, which may differ from today. */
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
  /** Whether the storehouse is preselected for received goods. */
  storehouseReceiveTag: boolean;
}
export const storehouseList = wms.getList<WarehouseStorehouse, Warehouse>('/storehouse/list');

/** Whether the tare is taken off the purchased quantity. @public */
export const paramEnablePurchaseSubTareQtyGet = wms.get<{ enable?: boolean } | undefined, Warehouse>(
  '/param/enablePurchaseSubTareQty/get',
);
