import { documentHandle } from '#/documents/documentHandle';
import type { DocumentStore, SliceOf } from '#/documents/documentStore';
import { useDocument } from '#/documents/openDocument';
import { may } from '#/services/rights/may';
import { useSession } from '#/services/session/session';
import type { User } from '#/services/session/user';
import {
  DELIVERY_AUDITED,
  DELIVERY_EDIT,
  DELIVERY_MAKING,
  roleNameOf,
} from '#/trade/purchase/supplierDelivery/deliveryRoles';
import {
  type DeliveryLine,
  type DeliveryState,
  deliveryReceiptSlice,
  type SupplierDeliveryOrder,
  supplierDeliverySlice,
} from '#/trade/purchase/supplierDelivery/supplierDelivery';

const { setOrderItem, removeOrderItem } = supplierDeliverySlice.actions;

/** A direct delivery that is being worked on: a new one, one that is received, or a saved one. */
export type Delivery = DocumentStore<DeliveryState>;

export const {
  useDocument: useDelivery,
  useOrder: useDeliveryOrder,
  changeOrder: changeDelivery,
  removeLine: removeDeliveryLine,
} = documentHandle(supplierDeliverySlice, { set: setOrderItem, remove: removeOrderItem });

/** Where saved deliveries are opened: a store receives them, a centre corrects them. */
export const savedIn = (user: Pick<User, 'branchRdc'>): SliceOf<DeliveryState> =>
  roleNameOf(user) === 'store' ? deliveryReceiptSlice : supplierDeliverySlice;
/** The saved delivery that the screen is about. */
export const useSavedDelivery = (): Delivery => useDocument(savedIn(useSession(({ user }) => user)));

/** Lines change by one rule, wherever their delivery lies. */
export const saveDeliveryLine = (delivery: Delivery, line: DeliveryLine): void =>
  delivery.set(supplierDeliverySlice.reducer(delivery.get(), setOrderItem(line)));

/** Whether the user may take goods out of a delivery, or add some: a new one of their own, or one that waits. */
export const useMayChangeLines = ({ key, slice }: Delivery, { orderState }: SupplierDeliveryOrder): boolean =>
  useSession(({ user }) => {
    const isNew = !key && slice === supplierDeliverySlice;
    return isNew || (orderState === DELIVERY_MAKING && roleNameOf(user) === 'centre' && may(DELIVERY_EDIT));
  });

/** Whether the user counts what has arrived. */
export const useIsReceiving = ({ orderState }: SupplierDeliveryOrder): boolean =>
  useSession(({ user }) => orderState === DELIVERY_AUDITED && roleNameOf(user) === 'store');
