import type { BranchName } from '#/components/picker/pickers';
import { draftOf } from '#/documents/documentStore';
import { useOfferDraft } from '#/documents/unfinished';
import type { StorehouseRecord } from '#/services/branch/branches';
import { navigate } from '#/services/navigation/rootNavigation';
import { THE_DRAFT } from '#/services/navigation/routes';
import type { Supplier } from '#/services/partners/partners';
import { useSession } from '#/services/session/session';
import type { BranchFields } from '#/services/session/user';
import { supplierDeliverySlice } from '#/trade/purchase/supplierDelivery/supplierDelivery';

const openGoods = () => navigate('vio/supplier-delivery/goods', THE_DRAFT);
const unfinished = { slice: supplierDeliverySlice, goOn: openGoods };

interface Parties {
  supplier: Supplier;
  /** The branch that orders the goods and books them in the storehouse. */
  branch: BranchName;
  bookedIn: StorehouseRecord;
  /** The branch that receives the goods in the storehouse. */
  receiver: BranchName & Partial<Pick<BranchFields, 'branchCode'>>;
  storehouse: StorehouseRecord;
}

/** Returns the function that begins a new delivery with its header, and offers the unfinished one. */
export function useDeliveryStart() {
  const userName = useSession(({ user }) => user.userName);
  const draft = draftOf(supplierDeliverySlice);
  useOfferDraft(unfinished);
  const start = ({ supplier, branch, bookedIn, receiver, storehouse }: Parties) => {
    const order = {
      ...supplierDeliverySlice.initialState.order,
      orderCreator: userName,
      supplierNum: supplier.supplierNum,
      supplierName: supplier.supplierName,
      branchNum: branch.branchNum,
      branchName: branch.branchName,
      bookStorehouseNum: bookedIn.storehouseNum,
      bookStorehouseName: bookedIn.storehouseName,
      receiveBranchNum: receiver.branchNum,
      receiveBranchName: receiver.branchName,
      receiveBranchCode: receiver.branchCode,
      storehouseNum: storehouse.storehouseNum,
      storehouseName: storehouse.storehouseName,
    };
    draft.set({ order, images: [] });
    openGoods();
  };
  return { unfinished, start };
}
