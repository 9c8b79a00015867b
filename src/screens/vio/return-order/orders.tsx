import { HeaderOperators } from '#/components/header/HeaderOperators';
import { useRequest } from '#/components/hooks/useRequest';
import { auditTag } from '#/documents/auditTag';
import { DocumentList } from '#/documents/DocumentList';
import { DocumentRow } from '#/documents/DocumentRow';
import { draftOf } from '#/documents/documentStore';
import { signatures } from '#/documents/signatures';
import { UnfinishedCard } from '#/documents/UnfinishedCard';
import { mayReplace } from '#/documents/unfinished';
import { continueReturn } from '#/screens/vio/return-order/openReturn';
import {
  findReceipts,
  type ReceiptFilter,
  readReceiptAsReturn,
  receiptsToReturnFields,
  usualReceiptsToReturn,
} from '#/screens/vio/return-order/receiptsToReturn';
import { navigate } from '#/services/navigation/rootNavigation';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { useSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import type { ReceiptRow } from '#/trade/purchase/receipt/receiveService';
import { purchaseBackSlice, type ReturnOrder } from '#/trade/purchase/return/purchaseReturn';

const ReceiptRowCard = ({ order, onPress }: { order: ReceiptRow; onPress: () => void }) => (
  <DocumentRow
    number={order.orderFid}
    state={auditTag(order.orderState === 1)}
    facts={[
      [$t({ defaultMessage: '收货门店：' }), order.branchName],
      [$t({ defaultMessage: '供应商：' }), order.supplierName],
      ...signatures(order),
    ]}
    memo={[$t({ defaultMessage: '备注：' }), order.orderMemo]}
    onPress={onPress}
  />
);

/** Shows the receipts whose goods can be returned. */
function ReceiptsToReturn({ navigation }: ScreenProps) {
  const document = draftOf(purchaseBackSlice);
  const unfinished = { slice: purchaseBackSlice, goOn: () => continueReturn(document) };

  const begin = async (order: ReturnOrder) => {
    if (!(await mayReplace(unfinished, { about: order.receiveOrderFid }))) return;
    document.set({ order });
    continueReturn(document);
  };
  const { run: open } = useRequest(readReceiptAsReturn, {
    toast: $t({ defaultMessage: '加载中' }),
    onSuccess: (order) => void begin(order),
  });

  return (
    <DocumentList<ReceiptRow, ReceiptFilter>
      navigation={navigation}
      search={{ placeholder: $t({ defaultMessage: '输入收货单号查询' }) }}
      filter={{ defaultValue: usualReceiptsToReturn, data: receiptsToReturnFields() }}
      bar={<UnfinishedCard slice={purchaseBackSlice} goOn={unfinished.goOn} />}
      fetch={findReceipts}
      keyExtractor={({ orderFid }) => orderFid}
      renderItem={(order) => <ReceiptRowCard order={order} onPress={() => void open(order)} />}
    />
  );
}

/** The button for a return without a receipt, if it is allowed. */
function AddReturn() {
  const needsReceipt = useSession(({ setting }) => setting.returnOrderNeedReceive);
  if (needsReceipt) return null;
  const add = {
    title: $t({ defaultMessage: '新增' }),
    icon: 'edit',
    onPress: () => navigate('vio/return-order/preselect'),
  };
  return <HeaderOperators actions={[add]} />;
}

export const StackScreen = defineScreen({
  name: 'vio/return-order/orders',
  component: ReceiptsToReturn,
  options: { title: $t({ defaultMessage: '采购退货' }), headerRight: () => <AddReturn /> },
});
