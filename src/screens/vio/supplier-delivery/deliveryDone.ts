import { Modal } from '#/components/overlay/Modal';
import { draftOf } from '#/documents/documentStore';
import { markStored } from '#/documents/openDocument';
import { opens, savedAs, showDone, showResult } from '#/documents/resultPage';
import type { Saved } from '#/documents/savedKind';
import { errorCode, messageOf, RequestError } from '#/services/http/reply';
import { navigate } from '#/services/navigation/rootNavigation';
import { THE_DRAFT } from '#/services/navigation/routes';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import type { Delivery } from '#/trade/purchase/supplierDelivery/deliveryDocument';
import { deliveryOpening } from '#/trade/purchase/supplierDelivery/deliveryKind';
import { DELIVERY_AUDITED, roleNameOf } from '#/trade/purchase/supplierDelivery/deliveryRoles';
import { type DeliveryState, deliveryReceiptSlice } from '#/trade/purchase/supplierDelivery/supplierDelivery';

const LIST = 'vio/supplier-delivery/orders';

/** Opens a delivery as an order for a centre, or as a receipt for a store. */
export function showDelivery(doc: string | undefined): void {
  if (roleNameOf(getSession().user) === 'centre') navigate('vio/supplier-delivery/order', { doc });
  else navigate('vio/supplier-delivery/order-received', { doc });
}

/** Opens the delivery that the store receives. One that another user has received since can't be changed. */
export function showDeliveryReceipt(): void {
  const { orderState } = draftOf(deliveryReceiptSlice).get().order;
  if (getSession().preferences.enableScanMode && orderState === DELIVERY_AUDITED)
    navigate('vio/supplier-delivery/scan-result');
  else navigate('vio/supplier-delivery/order-received', THE_DRAFT);
}

/** Shows that a delivery was saved, or received by a store. */
export function showDeliverySaved(delivery: Delivery, saved: Saved<DeliveryState, unknown>): void {
  const open = opens((orderFid) => deliveryOpening({ ...saved.doc.order, orderFid }), showDelivery);
  const link = savedAs(delivery, saved, open);
  const isReceipt = roleNameOf(getSession().user) === 'store';
  showResult({
    title: $t({ defaultMessage: '提交成功' }),
    document: link && isReceipt ? { ...link, state: $t({ defaultMessage: '已收货' }) } : link,
    again: { route: LIST },
    replaces: !!delivery.key || delivery.slice === deliveryReceiptSlice,
    clear: saved.clear,
  });
}

export const showDeliveryVoided = (): void => showDone(LIST, { title: $t({ defaultMessage: '作废成功' }) });

const HAS_ORDER = 20005;

/**
 * If the back office has already made the delivery, says so and clears the draft. Returns whether that was the case.
 */
export function tellStored(delivery: Delivery, error: unknown): boolean {
  const isStored =
    errorCode(error) === HAS_ORDER &&
    error instanceof RequestError &&
    !!error.response?.data.msg?.includes('已生成供应商直送单');
  if (!isStored) return false;
  if (delivery.key) markStored(delivery);
  else delivery.set(delivery.slice.initialState);
  const close = { text: $t({ defaultMessage: '确定' }), onPress: () => navigate(LIST) };
  Modal.alert($t({ defaultMessage: '提示' }), messageOf(error), [close]);
  return true;
}
