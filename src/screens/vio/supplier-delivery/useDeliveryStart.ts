import { draftOf } from '#/documents/documentStore';
import { useOfferDraft } from '#/documents/unfinished';
import { navigate } from '#/services/navigation/rootNavigation';
import { useSession } from '#/services/session/session';
import type { Supplied } from '#/trade/purchase/order/purchaseOrder';
import { type SupplierDeliveryOrder, supplierDeliverySlice } from '#/trade/purchase/supplierDelivery/supplierDelivery';

const openGoods = () => navigate('vio/supplier-delivery/goods');
const unfinished = { slice: supplierDeliverySlice, goOn: openGoods };

type Header = Pick<
  SupplierDeliveryOrder,
  | keyof Supplied
  | 'branchNum'
  | 'branchName'
  | 'bookStorehouseNum'
  | 'bookStorehouseName'
  | 'receiveBranchNum'
  | 'receiveBranchName'
  | 'receiveBranchCode'
>;

/** Begins a new delivery with its header, and offers the unfinished one. */
export function useDeliveryStart() {
  const userName = useSession(({ user }) => user.userName);
  const draft = draftOf(supplierDeliverySlice);
  useOfferDraft(unfinished);
  const start = (header: Header) => {
    const { order } = supplierDeliverySlice.initialState;
    draft.set({ order: { ...order, orderCreator: userName, ...header }, images: [] });
    openGoods();
  };
  return { unfinished, start };
}
