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

/** A direct delivery that the user works on: a new one, one in receipt, or a saved one. */
export type Delivery = DocumentStore<DeliveryState>;

export const {
  useDocument: useDelivery,
  useOrder: useDeliveryOrder,
  changeOrder: changeDelivery,
  removeLine: removeDeliveryLine,
} = documentHandle(supplierDeliverySlice, { set: setOrderItem, remove: removeOrderItem });

/** Returns the slice for saved deliveries: stores receive them, centres correct them. */
export const savedIn = (user: Pick<User, 'branchRdc'>): SliceOf<DeliveryState> =>
  roleNameOf(user) === 'store' ? deliveryReceiptSlice : supplierDeliverySlice;
/** Returns the saved delivery of the screen. */
export const useSavedDelivery = (): Delivery => useDocument(savedIn(useSession(({ user }) => user)));

/** Stores a line by the same rule in both slices. */
export const saveDeliveryLine = (delivery: Delivery, line: DeliveryLine): void =>
  delivery.set(supplierDeliverySlice.reducer(delivery.get(), setOrderItem(line)));

/** Returns whether the user may add or remove goods: in a new delivery, or in a pending one of the centre. */
export const useMayChangeLines = ({ key, slice }: Delivery, { orderState }: SupplierDeliveryOrder): boolean =>
  useSession(({ user }) => {
    const isNew = !key && slice === supplierDeliverySlice;
    return isNew || (orderState === DELIVERY_MAKING && roleNameOf(user) === 'centre' && may(DELIVERY_EDIT));
  });

/** Returns whether the user counts received goods. */
export const useIsReceiving = ({ orderState }: SupplierDeliveryOrder): boolean =>
  useSession(({ user }) => orderState === DELIVERY_AUDITED && roleNameOf(user) === 'store');
