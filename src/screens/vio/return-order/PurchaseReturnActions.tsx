import { HeaderClear } from '#/components/header/HeaderClear';
import { HeaderOperators } from '#/components/header/HeaderOperators';
import { usePrintOrder } from '#/devices/printing/usePrintOrder';
import { WhenOpen } from '#/documents/openDocument';
import { showDone } from '#/documents/resultPage';
import { removal, useMenuSteps } from '#/documents/useMenuSteps';
import { withTotal } from '#/documents/withTotal';
import { openReturnGoodsEntry } from '#/screens/vio/return-order/openReturn';
import { navigate } from '#/services/navigation/rootNavigation';
import { useMay } from '#/services/rights/may';
import { $t } from '#/services/text/intl';
import { purchaseBackSlice } from '#/trade/purchase/return/purchaseReturn';
import {
  PURCHASE_RETURN_PRICE,
  type PurchaseReturn,
  usePurchaseReturnOrder,
} from '#/trade/purchase/return/returnDocument';
import { isPurchaseReturnPending } from '#/trade/purchase/return/returnKind';
import { returnTotals } from '#/trade/purchase/return/returnLines';
import { deleteBackOrder } from '#/trade/purchase/return/returnService';

/** The actions of an opened return. */
export const PurchaseReturnActions = () => (
  <WhenOpen slice={purchaseBackSlice}>
    {(document) => (document.key ? <SavedActions document={document} /> : <ClearLines document={document} />)}
  </WhenOpen>
);

function ClearLines({ document }: { document: PurchaseReturn }) {
  const { details } = usePurchaseReturnOrder(document);
  const clear = () => document.dispatch(purchaseBackSlice.actions.clearOrderItems());
  return <HeaderClear amount={details.length} clear={clear} />;
}

function SavedActions({ document }: { document: PurchaseReturn }) {
  const order = usePurchaseReturnOrder(document);
  const { details, receiveOrderFid } = order;
  const mayPrice = useMay(PURCHASE_RETURN_PRICE);
  const printOrder = usePrintOrder('RETURN');
  const print = () => printOrder(withTotal(document, returnTotals(details).money), mayPrice);
  const entryOf = useMenuSteps(document);
  const remove = removal($t({ defaultMessage: '请确认是否删除当前采购退货单?' }), {
    isOffered: isPurchaseReturnPending,
    act: (now: typeof order) => deleteBackOrder({ orderFid: now.orderFid }),
    after: () => showDone('vio/return-order/list', { title: $t({ defaultMessage: '删除成功' }) }),
  });

  const printing = { title: $t({ defaultMessage: '打印' }), onPress: () => void print() };
  if (!isPurchaseReturnPending(order)) return <HeaderOperators actions={[{ ...printing, icon: 'printer' }]} />;
  const actions = [
    { title: $t({ defaultMessage: '在线客服' }), onPress: () => navigate('homepage/contact-info') },
    // Returns of a receipt already list all goods that can be returned.
    !receiveOrderFid && { title: $t({ defaultMessage: '继续添加' }), onPress: () => openReturnGoodsEntry(document) },
    printing,
    entryOf(remove, order),
  ];
  return <HeaderOperators collapsed actions={actions} />;
}
