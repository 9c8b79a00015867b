import { showTransferReceiptDone } from '#/screens/vio/transfer-confirm/receiptDone';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { OrderSignature } from '#/trade/transfer/in/OrderSignature';

export interface Params {
  orderFids: string[];
  branchNum: number;
}

const ReceiptSignature = ({ route }: ScreenProps<Params>) => (
  <OrderSignature {...route.params} onSigned={() => showTransferReceiptDone($t({ defaultMessage: '操作成功' }))} />
);

export const StackScreen = defineScreen<Params>({
  name: 'vio/transfer-confirm/sign',
  component: ReceiptSignature,
  options: { title: $t({ defaultMessage: '电子签名' }) },
});
