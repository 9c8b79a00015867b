import { type DocumentStore, useDocumentState } from '#/documents/documentStore';
import { useDocument } from '#/documents/openDocument';
import { may } from '#/services/rights/may';
import { useSession } from '#/services/session/session';
import {
  DELIVERY_AUDITED,
  DELIVERY_EDIT,
  DELIVERY_MAKING,
  roleNameOf,
} from '#/trade/purchase/supplierDelivery/deliveryRoles';
import {
  type DeliveryLine,
  type DeliveryState,
  type SupplierDeliveryOrder,
  supplierDeliverySlice,
} from '#/trade/purchase/supplierDelivery/supplierDelivery';

const { setOrder, setOrderItem, removeOrderItem } = supplierDeliverySlice.actions;

/** A direct delivery that is being worked on: the unfinished one or a saved one. */
export type Delivery = DocumentStore<DeliveryState>;

/** The delivery that the screen is about. */
export const useDelivery = (): Delivery => useDocument(supplierDeliverySlice);
export const useDeliveryOrder = (delivery: Delivery): SupplierDeliveryOrder =>
  useDocumentState(delivery, ({ order }) => order);

export const changeDelivery = (delivery: Delivery, changes: Partial<SupplierDeliveryOrder>): void =>
  delivery.dispatch(setOrder(changes));
export const saveDeliveryLine = (delivery: Delivery, line: DeliveryLine): void => delivery.dispatch(setOrderItem(line));
export const removeDeliveryLine = (delivery: Delivery, line: DeliveryLine): void =>
  delivery.dispatch(removeOrderItem(line));

/** Whether the user may take goods out of a delivery, or add some: a new one of their own, or one that waits. */
export const useMayChangeLines = ({ key }: Delivery, { orderState }: SupplierDeliveryOrder): boolean =>
  useSession(
    ({ user }) => !key || (orderState === DELIVERY_MAKING && roleNameOf(user) === 'centre' && may(DELIVERY_EDIT)),
  );

/** Whether the user counts what has arrived. */
export const useIsReceiving = ({ orderState }: SupplierDeliveryOrder): boolean =>
  useSession(({ user }) => orderState === DELIVERY_AUDITED && roleNameOf(user) === 'store');
