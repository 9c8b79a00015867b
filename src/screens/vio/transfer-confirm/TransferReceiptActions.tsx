import { HeaderOperators } from '#/components/header/HeaderOperators';
import { CameraScanner, scanByCamera } from '#/components/media/CameraScanner';
import { navigate } from '#/services/navigation/rootNavigation';
import { $t } from '#/services/text/intl';
import { isTransferIn } from '#/trade/transfer/in/chainTransferService';
import { useTransferReceipt } from '#/trade/transfer/in/receiptDocument';

/** The menu of a single transfer, which opens the related documents. A receipt of several only has the camera. */
export function TransferReceiptActions() {
  const { first, state } = useTransferReceipt();
  const orderFid = isTransferIn(first?.orderFid) ? first?.outOrderFid : first?.orderFid;
  if (state.orders.size !== 1 || !orderFid) return <CameraScanner />;
  return (
    <HeaderOperators
      collapsed
      actions={[
        { title: $t({ defaultMessage: '扫一扫' }), onPress: () => void scanByCamera() },
        {
          title: $t({ defaultMessage: '关联单据' }),
          onPress: () => navigate('vio/transfer-confirm/associated-order', { orderFid }),
        },
        { title: $t({ defaultMessage: '在线客服' }), onPress: () => navigate('homepage/contact-info') },
      ]}
    />
  );
}
