import dayjs from 'dayjs';
import { useRequest } from '#/components/hooks/useRequest';
import { draftOf, useDocumentState } from '#/documents/documentStore';
import { usePersistAlert } from '#/documents/usePersistAlert';
import { navigate } from '#/services/navigation/rootNavigation';
import { defineScreen } from '#/services/navigation/screenDefinition';
import { getSession, useSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { Preselect, type PreselectResult } from '#/trade/purchase/Preselect';
import { emptyPurchase, type PurchaseState, purchaseOrderSlice } from '#/trade/purchase/purchaseOrder';
import { getPurchaseOrderDeadline } from '#/trade/purchase/purchaseService';

const isUnfinished = ({ order }: PurchaseState): boolean => order.details.length > 0 && !order.orderFid;
const openGoods = () => navigate('vio/purchase-order/goods');

/** A new order with the chosen header. A supplier without a deadline takes it until midnight. */
async function newPurchase(header: PreselectResult): Promise<PurchaseState> {
  const deadline = await getPurchaseOrderDeadline({ supplierNum: header.supplierNum });
  const order = {
    ...emptyPurchase,
    orderCreator: getSession().user.userName,
    storehouseBranchNum: header.branchNum,
    storehouseBranchName: header.branchName,
    purchaseOrderDeadline: deadline || dayjs().format('YYYY-MM-DD 23:59:59'),
    ...header,
  };
  return { order, images: [] };
}

function PurchasePreselect() {
  const storehouseNum = useSession(({ preferences }) => preferences.storehouse.purchaseRecieve);
  const draft = draftOf(purchaseOrderSlice);
  const unfinished = useDocumentState(draft, isUnfinished);
  usePersistAlert(purchaseOrderSlice, isUnfinished, openGoods);

  const { run: start } = useRequest(newPurchase, {
    onSuccess: (state) => {
      draft.set(state);
      openGoods();
    },
  });
  return <Preselect defaultStorehouseNum={storehouseNum} onConfirm={start} unfinished={unfinished} />;
}

export const StackScreen = defineScreen({
  name: 'vio/purchase-order/preselect',
  component: PurchasePreselect,
  options: { title: $t({ defaultMessage: '采购订货' }) },
});
