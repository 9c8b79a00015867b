import { centerLock, markStored, type Opening } from '#/documents/openDocument';
import { getImages } from '#/services/documents/images';
import { may } from '#/services/rights/may';
import { hasFeature } from '#/services/session/features';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { type Cart, cartSlice, numbered } from '#/trade/requisition/cart';
import { offeredGoods, scopeOf } from '#/trade/requisition/goodsQuery';
import { getTransferPolicy } from '#/trade/requisition/requestGoodsService';
import {
  createRequestLine,
  goodsName,
  type RequestGoods,
  type RequestOrderLine,
  withUseUnit,
} from '#/trade/requisition/requestLine';
import { getOrderWithDetails, type SavedRequisition } from '#/trade/requisition/requestOrderService';
import type { Requisition } from '#/trade/requisition/requisition';

const PICTURES = 'request_order_image';

export const isRequisitionPending = ({ orderState }: Pick<Cart, 'orderState'>): boolean => orderState === 1;

/** Returns whether the user may change the lines of a saved order. */
export const mayChange = (order: Pick<Cart, 'orderState'>): boolean => isRequisitionPending(order) && may('要货单制单');

/**
 * Returns whether lines keep their stored mark for required goods. Audited orders and those with a payment order do;
 * others use the current mark of the goods.
 */
const keepsBound = (order: Pick<Cart, 'orderState' | 'requestOrderSettlementState'>): boolean =>
  order.orderState > 1 || (order.requestOrderSettlementState === 1 && !hasFeature('boundGoodsFromMaster'));

/**
 * Returns a stored line with the current data of its goods. A line whose goods are no longer offered stays as it was
 * stored.
 */
export function openedRequisitionLine(
  stored: SavedRequisition['requestDetails'][number],
  goods?: RequestGoods,
  isBoundAsStored = false,
): RequestOrderLine {
  const { itemNum, itemBarcode, itemUseQty, itemMemo, boundGood, ...rest } = stored;
  const known = goods ?? ({ itemNum, itemName: goodsName(itemNum) } as RequestGoods);
  const line = createRequestLine(known);
  const unit = { label: stored.itemUseUnit, value: stored.itemUseRate || line.itemUseRate };
  return {
    ...withUseUnit(line, unit),
    posImageDTOS: known.posImageDTOS,
    ...rest,
    itemBarcode: itemBarcode?.join(',') || goods?.itemBarcode,
    count: itemUseQty,
    notes: itemMemo ?? '',
    boundGood: isBoundAsStored || !goods ? boundGood : goods.boundGood,
  };
}

/**
 * Returns whether the line has ordered, free, sent or received goods. The centre may send goods whose count was cut to
 * 0 before the audit.
 */
const hasGoods = ({ count, presentQty, itemOutUseQty, itemOutReceivedUseQty }: RequestOrderLine): boolean =>
  count > 0 || !!presentQty || !!itemOutUseQty || !!itemOutReceivedUseQty;

async function readRequisition(orderFid: string): Promise<Cart> {
  const { setting } = getSession();
  const [order, images] = await Promise.all([
    getOrderWithDetails(orderFid, { showPosImageDTOS: hasFeature('requestImage') }),
    getImages(PICTURES, orderFid),
  ]);
  if (!order) throw new Error($t({ defaultMessage: '要货单查询失败' }));
  const { requestDetails, ...head } = order;
  const stored = requestDetails ?? [];
  const [offered, policy] = await Promise.all([
    offeredGoods(stored, {
      queryAll: true,
      ...(!setting.inItemNoCheckCenterInventory && { queryCategoryParam: true }),
      filterType: undefined,
      filterItemTypeQuery: undefined,
      ...scopeOf(head),
    }),
    getTransferPolicy(head),
  ]);
  const lines = stored
    .map((line) => openedRequisitionLine(line, offered.get(line.itemNum), keepsBound(head)))
    .filter((line) => isRequisitionPending(head) || hasGoods(line));
  return {
    ...cartSlice.initialState,
    ...head,
    orderMemo: head.orderMemo ?? '',
    billingFee: head.requestOrderBillingFee,
    policy,
    images,
    details: numbered(lines),
  };
}

/** Reads the requisition again, for example after its payment. The times that only the list knows stay. */
export async function reloadRequisition(requisition: Requisition): Promise<void> {
  const { orderFid, sendDate, inDate } = requisition.get();
  requisition.set({ sendDate, inDate, ...(await readRequisition(orderFid)) });
  markStored(requisition);
}

/**
 * Lists pass `isWaiting`, so that a pending order is locked before it is read, and the times of its delivery, which the
 * order itself may not hold.
 */
export const requisitionOpening = (
  orderFid: string,
  isWaiting?: boolean,
  times: Pick<Cart, 'sendDate' | 'inDate'> = {},
): Opening<Cart> => ({
  slice: cartSlice,
  key: orderFid,
  read: async () => ({ ...times, ...(await readRequisition(orderFid)) }),
  lock: centerLock('要货单', orderFid),
  isEditable: isRequisitionPending,
  wasEditable: isWaiting,
});
