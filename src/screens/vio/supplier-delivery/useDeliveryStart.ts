import { draftOf, useDocumentState } from '#/documents/documentStore';
import { usePersistAlert } from '#/documents/usePersistAlert';
import { navigate } from '#/services/navigation/rootNavigation';
import { useSession } from '#/services/session/session';
import { isDeliveryUnfinished } from '#/trade/purchase/supplierDelivery/deliveryDocument';
import { type SupplierDeliveryOrder, supplierDeliverySlice } from '#/trade/purchase/supplierDelivery/supplierDelivery';

const openGoods = () => navigate('vio/supplier-delivery/goods');

type Header = Pick<
  SupplierDeliveryOrder,
  | 'supplierNum'
  | 'supplierName'
  | 'branchNum'
  | 'branchName'
  | 'bookStorehouseNum'
  | 'bookStorehouseName'
  | 'receiveBranchNum'
  | 'receiveBranchName'
  | 'receiveBranchCode'
  | 'storehouseNum'
  | 'storehouseName'
>;

/** Begins a new delivery with its header, and offers the unfinished one. */
export function useDeliveryStart() {
  const userName = useSession(({ user }) => user.userName);
  const draft = draftOf(supplierDeliverySlice);
  const unfinished = useDocumentState(draft, isDeliveryUnfinished);
  usePersistAlert(supplierDeliverySlice, isDeliveryUnfinished, openGoods);
  const start = (header: Header) => {
    const { order } = supplierDeliverySlice.initialState;
    draft.set({ order: { ...order, orderCreator: userName, ...header }, images: [] });
    openGoods();
  };
  return { unfinished, start };
}
