import { documentHandle } from '#/documents/documentHandle';
import type { DocumentStore } from '#/documents/documentStore';
import { may } from '#/services/rights/may';
import { useSession } from '#/services/session/session';
import {
  DELIVERY_AUDITED,
  DELIVERY_EDIT,
  DELIVERY_MAKING,
  roleNameOf,
} from '#/trade/purchase/supplierDelivery/deliveryRoles';
import {
  type DeliveryState,
  type SupplierDeliveryOrder,
  supplierDeliverySlice,
} from '#/trade/purchase/supplierDelivery/supplierDelivery';

const { setOrderItem, removeOrderItem } = supplierDeliverySlice.actions;

/** A direct delivery that is being worked on: the unfinished one or a saved one. */
export type Delivery = DocumentStore<DeliveryState>;

export const {
  useDocument: useDelivery,
  useOrder: useDeliveryOrder,
  changeOrder: changeDelivery,
  saveLine: saveDeliveryLine,
  removeLine: removeDeliveryLine,
} = documentHandle(supplierDeliverySlice, { set: setOrderItem, remove: removeOrderItem });

/** Whether the user may take goods out of a delivery, or add some: a new one of their own, or one that waits. */
export const useMayChangeLines = ({ key }: Delivery, { orderState }: SupplierDeliveryOrder): boolean =>
  useSession(
    ({ user }) => !key || (orderState === DELIVERY_MAKING && roleNameOf(user) === 'centre' && may(DELIVERY_EDIT)),
  );

/** Whether the user counts what has arrived. */
export const useIsReceiving = ({ orderState }: SupplierDeliveryOrder): boolean =>
  useSession(({ user }) => orderState === DELIVERY_AUDITED && roleNameOf(user) === 'store');
