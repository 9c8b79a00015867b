import { HeaderOperators } from '#/components/header/HeaderOperators';
import { useRequest } from '#/components/hooks/useRequest';
import { scanByCamera } from '#/components/media/CameraScanner';
import { Modal } from '#/components/overlay/Modal';
import { Text } from '#/components/text/Text';
import { Scanner } from '#/devices/scanner/Scanner';
import { DocumentList } from '#/documents/DocumentList';
import { DocumentRow, type StateTag } from '#/documents/DocumentRow';
import { draftOf } from '#/documents/documentStore';
import { UnfinishedCard } from '#/documents/UnfinishedCard';
import { mayReplace, useOfferDraft, workIn } from '#/documents/unfinished';
import {
  findPurchasesToReceive,
  type PurchaseFilter,
  purchasesToReceiveFields,
  usualPurchasesToReceive,
} from '#/screens/vio/purchase-receive/purchasesToReceive';
import { refusePurchase } from '#/screens/vio/purchase-receive/refusePurchase';
import { navigate } from '#/services/navigation/rootNavigation';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { inWords } from '#/services/text/storedWords';
import { getReceiveOrderDate, type PurchaseOrderRow } from '#/trade/purchase/order/purchaseService';
import {
  continuePurchaseReceipt,
  readPurchaseAsReceipt,
  showPurchaseReceipt,
} from '#/trade/purchase/receipt/openReceipt';
import { purchaseReceiveSlice, type ReceiveOrder } from '#/trade/purchase/receipt/receipt';
import { mayReceive } from '#/trade/purchase/receipt/receiptDocument';
import { needsPurchaseOrder } from '#/trade/purchase/supplierRange';

const TAGS: Record<string, StateTag['type']> = { 未收货: 'error', 部分收货: 'warning' };

const OrderRow = ({ order, onPress }: { order: PurchaseOrderRow; onPress: () => void }) => (
  <DocumentRow
    number={order.orderFid}
    state={{ type: TAGS[order.orderStatusName ?? ''] ?? 'process', text: inWords(order.orderStatusName) }}
    facts={[
      [
        $t({ defaultMessage: '供应商：' }),
        <Text key="supplier" size="h4" color="primary">
          {order.supplierName}
        </Text>,
      ],
      [$t({ defaultMessage: '审核时间：' }), order.orderAuditTime],
    ]}
    onPress={onPress}
  />
);

/** Shows the purchase orders whose goods haven't all arrived. */
function OrdersToReceive({ navigation }: ScreenProps) {
  const receipt = draftOf(purchaseReceiveSlice);
  const unfinished = { slice: purchaseReceiveSlice, goOn: () => continuePurchaseReceipt(receipt) };
  useOfferDraft(unfinished);

  const begin = async (order: ReceiveOrder, stateName?: string) => {
    if (!mayReceive()) return;
    // An order that can't be received must not take the place of a counted receipt. One that is counted already goes on.
    const isBegun = workIn(purchaseReceiveSlice, receipt.get())?.about === order.purchaseOrderFid;
    const refusal = isBegun ? undefined : refusePurchase(order, stateName);
    if (refusal) return Modal.error(refusal);
    if (!(await mayReplace(unfinished, { about: order.purchaseOrderFid }))) return;
    receipt.set({ order });
    showPurchaseReceipt(receipt, stateName);
  };
  const loading = { toast: $t({ defaultMessage: '加载中' }) };
  const { run: open } = useRequest(
    async ({ orderFid, branchNum, orderStatusName }: PurchaseOrderRow) => {
      const [order, receiveOrderDate] = await Promise.all([
        readPurchaseAsReceipt(orderFid),
        getReceiveOrderDate({ branchNum }),
      ]);
      return { order: { ...order, receiveOrderDate }, orderStatusName };
    },
    { ...loading, onSuccess: ({ order, orderStatusName }) => void begin(order, orderStatusName) },
  );
  const { run: read } = useRequest(readPurchaseAsReceipt, loading);
  const scan = async (code: string) => {
    const order = await read(code);
    if (!order) return Scanner.error();
    void Scanner.success();
    await begin(order);
  };

  return (
    <DocumentList<PurchaseOrderRow, PurchaseFilter>
      navigation={navigation}
      search={{ placeholder: $t({ defaultMessage: '输入采购订单号查询' }), onScan: scan, scansAbove: true }}
      filter={{ defaultValue: usualPurchasesToReceive, data: purchasesToReceiveFields() }}
      fetch={findPurchasesToReceive}
      bar={<UnfinishedCard {...unfinished} />}
      keyExtractor={({ orderFid }) => orderFid}
      renderItem={(order) => <OrderRow order={order} onPress={() => void open(order)} />}
    />
  );
}

/** The camera for order numbers, and the button for a receipt without a purchase order, if it is allowed. */
const ReceivingActions = () => (
  <HeaderOperators
    collapsed={false}
    actions={[
      { title: $t({ defaultMessage: '扫一扫' }), icon: 'scan', onPress: () => void scanByCamera() },
      !needsPurchaseOrder() && {
        title: $t({ defaultMessage: '新增' }),
        icon: 'edit',
        onPress: () => mayReceive() && navigate('vio/purchase-receive/preselect'),
      },
    ]}
  />
);

export const StackScreen = defineScreen({
  name: 'vio/purchase-receive/list',
  component: OrdersToReceive,
  options: { title: $t({ defaultMessage: '采购收货' }), headerRight: () => <ReceivingActions /> },
});
