import { HeaderOperators } from '#/components/header/HeaderOperators';
import { scanByCamera } from '#/components/media/CameraScanner';
import { choose } from '#/components/overlay/ask';
import { Modal } from '#/components/overlay/Modal';
import { usePrintOrder } from '#/devices/printing/usePrintOrder';
import { useDocumentState } from '#/documents/documentStore';
import { WhenOpen } from '#/documents/openDocument';
import { showDone } from '#/documents/resultPage';
import { removal, useMenuSteps } from '#/documents/useMenuSteps';
import { withTotal } from '#/documents/withTotal';
import type { LineOrder } from '#/screens/vio/transfer-in-orders/lineOrder';
import { orderStatistic } from '#/services/documents/statistics';
import { navigate } from '#/services/navigation/rootNavigation';
import { may } from '#/services/rights/may';
import { $t } from '#/services/text/intl';
import { deleteTransferInOrder } from '#/trade/transfer/in/chainTransferService';
import { receiptPriceAuthority } from '#/trade/transfer/in/receiptDocument';
import { type OpenedTransferIn, transferInSlice } from '#/trade/transfer/in/transferIn';
import { type TransferIn, transferInRights } from '#/trade/transfer/in/transferInKind';

interface Props {
  onSort: (by: LineOrder) => void;
}

/** The actions of an opened order. */
export const TransferInActions = (props: Props) => (
  <WhenOpen slice={transferInSlice}>{(transfer) => <Actions transfer={transfer} {...props} />}</WhenOpen>
);

function Actions({ transfer, onSort }: Props & { transfer: TransferIn }) {
  const order = useDocumentState(transfer, (state) => state.order);
  const { isPending } = transferInRights(order);
  const mayPrice = may(receiptPriceAuthority(order));
  const print = usePrintOrder('TRANSFER_IN');
  const entryOf = useMenuSteps(transfer);
  const remove = removal($t({ defaultMessage: '请确认是否删除当前调入单?' }), {
    isOffered: (now: OpenedTransferIn) => transferInRights(now).mayChange,
    act: ({ orderFid }) => deleteTransferInOrder({ orderFid }),
    after: () => showDone('vio/transfer-in-orders/orders', { title: $t({ defaultMessage: '删除成功' }) }),
  });

  const sort = async () => {
    const by = await choose<LineOrder>($t({ defaultMessage: '排序' }), [
      { value: 'itemOrderNumber', label: $t({ defaultMessage: '按商品序号' }) },
      { value: 'itemName', label: $t({ defaultMessage: '按商品名称' }) },
      { value: 'itemCode', label: $t({ defaultMessage: '按商品代码' }) },
    ]);
    if (by) onSort(by);
  };
  const sendBack = () => {
    const details = order.details.filter(({ confirmed }) => confirmed);
    if (!details.length) return Modal.error($t({ defaultMessage: '请选择退货商品' }));
    navigate('vio/internal-apply/preselect', { order: { ...order, details } });
  };

  const actions = [
    { title: $t({ defaultMessage: '扫一扫' }), onPress: () => void scanByCamera() },
    { title: $t({ defaultMessage: '在线客服' }), onPress: () => navigate('homepage/contact-info') },
    { title: $t({ defaultMessage: '排序' }), onPress: () => void sort() },
    !isPending && { title: $t({ defaultMessage: '退货申请' }), onPress: sendBack },
    {
      title: $t({ defaultMessage: '打印' }),
      onPress: () => void print(withTotal(transfer, orderStatistic(order.details).money), mayPrice),
    },
    entryOf(remove, order),
  ];
  return <HeaderOperators collapsed actions={actions} />;
}
