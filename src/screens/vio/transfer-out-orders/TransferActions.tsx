import { type HeaderAction, HeaderOperators } from '#/components/header/HeaderOperators';
import { useRequest } from '#/components/hooks/useRequest';
import { confirm } from '#/components/overlay/ask';
import { usePrintOrder } from '#/devices/printing/usePrintOrder';
import { useSharePdf } from '#/documents/useSharePdf';
import { useTransferSubmit } from '#/screens/vio/transfer-out/submitTransfer';
import { chargesOnce } from '#/screens/vio/transfer-out-orders/chargesOnce';
import { showTransferDone } from '#/screens/vio/transfer-out-orders/transferDone';
import { navigate } from '#/services/navigation/rootNavigation';
import { authUser } from '#/services/rules/authority';
import { useSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { priceAuthority, transferDraft, useTransferDraft } from '#/trade/transferOut/transferDraft';
import type { TransferOutOrder } from '#/trade/transferOut/transferOut';
import { deleteTransferOutOrder, shareTransferOutOrderPrint } from '#/trade/transferOut/transferOutService';

/** Only what nobody has audited can still change. */
export const isTransferEditable = ({ orderState }: TransferOutOrder): boolean => orderState === 1;

/** What can be done with the document as a whole, by its state and the user's rights. */
export function TransferActions({ id }: { id: string }) {
  const order = useTransferDraft();
  const privileges = useSession(({ user }) => user.privileges);
  const isEditable = isTransferEditable(order);
  const { orderFid } = order;
  const mayPrice = authUser(privileges, priceAuthority(order));
  const print = usePrintOrder('TRANSFER_OUT');
  const { run: remove } = useRequest(deleteTransferOutOrder, {
    onSuccess: () => showTransferDone($t({ defaultMessage: '删除成功' })),
  });
  const share = useSharePdf(() => shareTransferOutOrderPrint({ order_fids: [orderFid], show_price: mayPrice }));
  const auditSale = useTransferSubmit({ onSaved: () => showTransferDone(), before: [chargesOnce], isCarSale: true });

  const askAndRemove = async () => {
    if (await confirm($t({ defaultMessage: '请确认是否删除当前调出单?' }))) void remove(orderFid);
  };
  const askAndAuditSale = async () => {
    if (await confirm($t({ defaultMessage: '请确认是否车销审核当前调出单?' })))
      void auditSale(transferDraft(), { audit: true, isAsked: true });
  };
  const actions: (HeaderAction | false)[] = [
    isEditable && { title: $t({ defaultMessage: '继续添加' }), onPress: () => navigate('vio/transfer-out/goods') },
    isEditable && { title: $t({ defaultMessage: '删除' }), onPress: askAndRemove },
    { title: $t({ defaultMessage: '打印' }), onPress: () => void print(order, mayPrice) },
    { title: $t({ defaultMessage: '下载分享' }), onPress: share },
    isEditable &&
      authUser(privileges, '调出单审核') && { title: $t({ defaultMessage: '车销审核' }), onPress: askAndAuditSale },
  ];
  // Until the document is there, the draft holds another one.
  if (orderFid !== id) return null;
  return <HeaderOperators collapsed actions={actions.filter((action) => action !== false)} />;
}
