import { HeaderOperators } from '#/components/header/HeaderOperators';
import { changeOrder } from '#/documents/documentHandle';
import { useDocumentState } from '#/documents/documentStore';
import { WhenOpen } from '#/documents/openDocument';
import { savedAs, showDone } from '#/documents/resultPage';
import { SavedDocument } from '#/documents/SavedDocument';
import { saveAndAudit } from '#/documents/saveAndAudit';
import { useDocumentSubmit } from '#/documents/useDocumentSubmit';
import { useMenuSteps } from '#/documents/useMenuSteps';
import { navigate } from '#/services/navigation/rootNavigation';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { useMay } from '#/services/rights/may';
import { $t } from '#/services/text/intl';
import { PROCESS_AUDIT, PROCESS_DELETE } from '#/trade/production/receipt/branchProcessService';
import { MadeGoods, madeGoodsRemoval } from '#/trade/production/receipt/MadeGoods';
import {
  deleteProductionReceipt,
  type OpenReceipt,
  type ProductionReceipt,
  productionReceiptKind,
  productionReceiptOpening,
  productionReceiptSlice,
} from '#/trade/production/receipt/productionReceipt';

const LIST = 'wms/production-receipt/orders';
const { setItem, removeItem } = productionReceiptSlice.actions;

export interface Params {
  id: string;
}

/** Edits the receipt of finished goods. */
function ProductionReceiptOrder({ receipt }: { receipt: OpenReceipt }) {
  const order = useDocumentState(receipt, (state) => state.order);
  const mayAudit = useMay(PROCESS_AUDIT);
  const submit = useDocumentSubmit(productionReceiptKind, receipt, (saved) =>
    showDone(LIST, {
      title: $t({ defaultMessage: '提交成功' }),
      document: savedAs(receipt, saved, (id) => navigate('wms/production-receipt/order', { id })),
    }),
  );
  return (
    <MadeGoods
      order={order}
      keyOf={({ itemNum, processingOrderFid }) => `${itemNum}${processingOrderFid}`}
      factsOf={({ itemSpec, processingOrderFid }) => [
        !!itemSpec && $t({ defaultMessage: '规格：{itemSpec}' }, { itemSpec }),
        $t({ defaultMessage: '加工单：{processingOrderFid}' }, { processingOrderFid }),
      ]}
      onChange={(changes) => changeOrder(receipt, changes)}
      onSaveLine={(line) => receipt.dispatch(setItem(line))}
      onRemoveLine={(line) => receipt.dispatch(removeItem(line))}
      actions={(isReady) => saveAndAudit(submit, { maySave: false, mayAudit, disabled: !isReady })}
    />
  );
}

const Operators = () => (
  <WhenOpen slice={productionReceiptSlice}>{(receipt) => <Actions receipt={receipt} />}</WhenOpen>
);

function Actions({ receipt }: { receipt: OpenReceipt }) {
  const order = useDocumentState(receipt, (state) => state.order);
  const mayDelete = useMay(PROCESS_DELETE);
  const entryOf = useMenuSteps(receipt);
  const remove = madeGoodsRemoval<ProductionReceipt>(LIST, {
    // Users who may delete receipts may also delete audited ones.
    isOffered: () => mayDelete,
    act: ({ orderFid }) => deleteProductionReceipt({ orderFid }),
  });
  const entry = entryOf(remove, order);
  return entry && <HeaderOperators actions={[entry]} />;
}

const ReceiptScreen = ({ route }: ScreenProps<Params>) => (
  <SavedDocument opening={() => productionReceiptOpening({ orderFid: route.params.id })}>
    {(receipt) => <ProductionReceiptOrder receipt={receipt} />}
  </SavedDocument>
);

export const StackScreen = defineScreen<Params>({
  name: 'wms/production-receipt/order',
  component: ReceiptScreen,
  options: { title: $t({ defaultMessage: '生产入库单' }), headerRight: () => <Operators /> },
});
