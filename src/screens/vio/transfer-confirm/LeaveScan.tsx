import { HeaderBack } from '#/components/header/HeaderBack';
import { Modal } from '#/components/overlay/Modal';
import { workIn } from '#/documents/unfinished';
import { $t } from '#/services/text/intl';
import { useTransferReceipt } from '#/trade/transfer/in/receiptDocument';
import { transferConfirmSlice } from '#/trade/transfer/in/transferConfirm';

/** The back button of the scan screen. After a count or a remark it asks whether the device keeps them. */
export function LeaveScan({ goBack }: { goBack: () => void }) {
  const { state, clear } = useTransferReceipt();
  const drop = () => {
    goBack();
    clear();
  };
  const ask = () =>
    Modal.alert($t({ defaultMessage: '提示' }), $t({ defaultMessage: '是否暂存收货数据' }), [
      { text: $t({ defaultMessage: '取消' }) },
      { text: $t({ defaultMessage: '放弃' }), type: 'error', onPress: drop },
      { text: $t({ defaultMessage: '暂存' }), onPress: goBack },
    ]);
  return <HeaderBack onPress={workIn(transferConfirmSlice, state) ? ask : drop} />;
}
