import { showDone } from '#/documents/resultPage';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { OrderSignature } from '#/trade/transfer/in/OrderSignature';

export interface Params {
  orderFid: string;
  branchNum: number;
}

const TransferInSignature = ({ route: { params } }: ScreenProps<Params>) => (
  <OrderSignature
    orderFids={[params.orderFid]}
    branchNum={params.branchNum}
    onSigned={() => showDone('vio/transfer-in-orders/orders')}
  />
);

export const StackScreen = defineScreen<Params>({
  name: 'vio/transfer-in-orders/sign',
  component: TransferInSignature,
  options: { title: $t({ defaultMessage: '电子签名' }) },
});
