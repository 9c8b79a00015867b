import { HeaderOperators } from '#/components/header/HeaderOperators';
import { usePrintOrder } from '#/devices/printing/usePrintOrder';
import { confirmKnowing } from '#/documents/auditQuestion';
import { WhenOpen } from '#/documents/openDocument';
import { showDone } from '#/documents/resultPage';
import { useDocumentSubmit } from '#/documents/useDocumentSubmit';
import { removal, useMenuSteps } from '#/documents/useMenuSteps';
import { useSharePdf } from '#/documents/useSharePdf';
import { withTotal } from '#/documents/withTotal';
import { orderStatistic } from '#/services/documents/statistics';
import { may } from '#/services/rights/may';
import { $t } from '#/services/text/intl';
import { chargesOnce } from '#/trade/transfer/out/chargesOnce';
import { openTransferGoodsEntry } from '#/trade/transfer/out/openGoodsEntry';
import { priceAuthority, type Transfer, useTransferOrder } from '#/trade/transfer/out/transferDocument';
import { sentGoods, transferKind } from '#/trade/transfer/out/transferKind';
import { type TransferOutOrder, transferOutSlice } from '#/trade/transfer/out/transferOut';
import { deleteTransferOutOrder, shareTransferOutOrderPrint } from '#/trade/transfer/out/transferOutService';

/** The actions of an opened transfer. */
export const TransferActions = () => (
  <WhenOpen slice={transferOutSlice}>{(transfer) => <Actions transfer={transfer} />}</WhenOpen>
);

/** Shows the actions by the state of the document and the user's rights. */
function Actions({ transfer }: { transfer: Transfer }) {
  const order = useTransferOrder(transfer);
  const { orderFid, orderState } = order;
  const isPending = orderState === 1;
  const mayPrice = may(priceAuthority(order));
  const print = usePrintOrder('TRANSFER_OUT');
  const entryOf = useMenuSteps(transfer);
  const remove = removal($t({ defaultMessage: '请确认是否删除当前调出单?' }), {
    isOffered: (now: TransferOutOrder) => now.orderState === 1,
    act: (now) => deleteTransferOutOrder(now.orderFid),
    after: () => showDone('vio/transfer-out-orders/orders', { title: $t({ defaultMessage: '删除成功' }) }),
  });
  const share = useSharePdf(() => shareTransferOutOrderPrint({ order_fids: [orderFid], show_price: mayPrice }));
  const auditSale = useDocumentSubmit(transferKind(chargesOnce), transfer, () =>
    showDone('vio/transfer-out-orders/orders'),
  );

  const askAndAuditSale = async () => {
    const booked = await sentGoods(transfer.get());
    if (await confirmKnowing($t({ defaultMessage: '请确认是否车销审核当前调出单?' }), booked))
      void auditSale({ audit: true, isAsked: true, isCarSale: true });
  };
  const actions = [
    isPending && { title: $t({ defaultMessage: '继续添加' }), onPress: () => openTransferGoodsEntry(transfer) },
    entryOf(remove, order),
    {
      title: $t({ defaultMessage: '打印' }),
      onPress: () => void print(withTotal(transfer, orderStatistic(order.details).money), mayPrice),
    },
    share,
    isPending && may('调出单审核') && { title: $t({ defaultMessage: '车销审核' }), onPress: askAndAuditSale },
  ];
  return <HeaderOperators collapsed actions={actions} />;
}
