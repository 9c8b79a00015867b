import dayjs from 'dayjs';
import { useRequest } from '#/components/hooks/useRequest';
import { draftOf } from '#/documents/documentStore';
import { navigate } from '#/services/navigation/rootNavigation';
import { defineScreen } from '#/services/navigation/screenDefinition';
import { getSession, useSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { getReceiveOrderDate } from '#/trade/purchase/order/purchaseService';
import { Preselect, type PreselectResult } from '#/trade/purchase/Preselect';
import { openOcr } from '#/trade/purchase/receipt/openOcr';
import { continuePurchaseReceipt, openReceiptGoodsEntry } from '#/trade/purchase/receipt/openReceipt';
import { purchaseReceiveSlice, type ReceiveOrder } from '#/trade/purchase/receipt/receipt';

/** Returns a new receipt with the chosen header, on the branch's day for receiving. */
async function newReceipt(header: PreselectResult): Promise<ReceiveOrder> {
  const date = await getReceiveOrderDate({ branchNum: header.branchNum });
  const { userName } = getSession().user;
  return {
    orderFid: '',
    orderState: 0,
    orderCreator: userName,
    operator: userName,
    orderAuditor: '',
    orderCreateTime: '',
    orderMemo: '',
    receiveOrderDate: date || dayjs().format('YYYY-MM-DD'),
    details: [],
    images: [],
    ...header,
  };
}

/** Begins a receipt without a purchase order. */
function ReceiptPreselect() {
  const storehouseNum = useSession(({ preferences }) => preferences.storehouse.purchaseRecieve);
  const receipt = draftOf(purchaseReceiveSlice);
  const { run: start } = useRequest(newReceipt, {
    onSuccess: (order) => {
      receipt.set({ order });
      if (!order.isOcr) return openReceiptGoodsEntry(receipt);
      // Opens the receipt below the photos, so that the back button leads to it.
      navigate('vio/purchase-receive/without-order');
      openOcr();
    },
  });
  return (
    <Preselect
      showOcr
      defaultStorehouseNum={storehouseNum}
      onConfirm={start}
      unfinished={{ slice: purchaseReceiveSlice, goOn: () => continuePurchaseReceipt(receipt) }}
    />
  );
}

export const StackScreen = defineScreen({
  name: 'vio/purchase-receive/preselect',
  component: ReceiptPreselect,
  options: { title: $t({ defaultMessage: '采购收货' }) },
});
