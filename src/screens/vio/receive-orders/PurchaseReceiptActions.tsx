import { HeaderOperators } from '#/components/header/HeaderOperators';
import { usePrintOrder } from '#/devices/printing/usePrintOrder';
import { WhenOpen } from '#/documents/openDocument';
import { showDone } from '#/documents/resultPage';
import { removal, useMenuSteps } from '#/documents/useMenuSteps';
import { useSharePdf } from '#/documents/useSharePdf';
import { navigate } from '#/services/navigation/rootNavigation';
import { useMay } from '#/services/rights/may';
import { $t } from '#/services/text/intl';
import { useFreight } from '#/trade/purchase/receipt/FreightPopUp';
import { openReceiptGoodsEntry } from '#/trade/purchase/receipt/openReceipt';
import { purchaseReceiveSlice, type ReceiveOrder } from '#/trade/purchase/receipt/receipt';
import {
  isReceiptEditable,
  RECEIVE_PRICE,
  type Receipt,
  useReceiptOrder,
} from '#/trade/purchase/receipt/receiptDocument';
import { receiptTotals } from '#/trade/purchase/receipt/receiptLines';
import { deleteReceiveOrder, shareReceiveOrderPrint } from '#/trade/purchase/receipt/receiveService';

/** The actions of an opened receipt. */
export const PurchaseReceiptActions = () => (
  <WhenOpen slice={purchaseReceiveSlice}>{(receipt) => <Actions receipt={receipt} />}</WhenOpen>
);

function Actions({ receipt }: { receipt: Receipt }) {
  const order = useReceiptOrder(receipt);
  const { orderFid, details, purchaseOrderFid } = order;
  const mayPrice = useMay(RECEIVE_PRICE);
  const isEditable = isReceiptEditable(order);
  const { freight, sheet } = useFreight(receipt);
  const print = usePrintOrder('RECEIVE');
  const printed = () => ({ ...order, orderTotalMoney: receiptTotals(details).money });
  const entryOf = useMenuSteps(receipt);
  const remove = removal($t({ defaultMessage: '请确认是否删除当前收货单?' }), {
    isOffered: isReceiptEditable,
    act: (now: ReceiveOrder) => deleteReceiveOrder({ orderFid: now.orderFid }),
    after: () => showDone('vio/receive-orders/orders', { title: $t({ defaultMessage: '删除成功' }) }),
  });
  const share = useSharePdf(() => shareReceiveOrderPrint({ order_fids: [orderFid], show_price: mayPrice }));

  const actions = [
    { title: $t({ defaultMessage: '在线客服' }), onPress: () => navigate('homepage/contact-info') },
    // Receipts of a purchase order already list all goods that may arrive.
    isEditable &&
      !purchaseOrderFid && { title: $t({ defaultMessage: '继续添加' }), onPress: () => openReceiptGoodsEntry(receipt) },
    isEditable && freight,
    { title: $t({ defaultMessage: '打印' }), onPress: () => void print(printed(), mayPrice) },
    entryOf(remove, order),
    share,
  ];
  return (
    <>
      <HeaderOperators collapsed actions={actions} />
      {sheet}
    </>
  );
}
