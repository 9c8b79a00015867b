import { ActionFooter } from '#/components/button/ActionFooter';
import { OrderItem } from '#/components/goods/OrderItem';
import { HeaderOperators } from '#/components/header/HeaderOperators';
import { Toast } from '#/components/overlay/Toast';
import { DocumentScreen } from '#/documents/DocumentScreen';
import { changeOrder } from '#/documents/documentHandle';
import { useDocumentState } from '#/documents/documentStore';
import { keepChange } from '#/documents/keepChange';
import { WhenOpen } from '#/documents/openDocument';
import { savedAs, showDone } from '#/documents/resultPage';
import { SavedDocument } from '#/documents/SavedDocument';
import { useDocumentSubmit } from '#/documents/useDocumentSubmit';
import { removal, useMenuSteps } from '#/documents/useMenuSteps';
import { quantityBounds } from '#/services/documents/quantityBounds';
import { orderStatistic } from '#/services/documents/statistics';
import { navigate } from '#/services/navigation/rootNavigation';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { useMay } from '#/services/rights/may';
import { useSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { PROCESS_AUDIT, PROCESS_DELETE } from '#/trade/production/receipt/branchProcessService';
import { MadeGoodsHead } from '#/trade/production/receipt/MadeGoodsHead';
import { changeMade } from '#/trade/production/receipt/madeLines';
import { useIsProductionEditable } from '#/trade/production/receipt/processDocument';
import {
  deleteProductionReceipt,
  type OpenReceipt,
  type ProductionReceipt,
  productionReceiptKind,
  productionReceiptOpening,
  productionReceiptSlice,
} from '#/trade/production/receipt/productionReceipt';

const LIST = 'wms/production-receipt/orders';
const { setItem } = productionReceiptSlice.actions;

export interface Params {
  id: string;
}

/** Finished goods, as they are taken in. */
function ProductionReceiptOrder({ receipt }: { receipt: OpenReceipt }) {
  const order = useDocumentState(receipt, (state) => state.order);
  const isEditable = useIsProductionEditable(order);
  const setting = useSession((state) => state.setting);
  const mayAudit = useMay(PROCESS_AUDIT);
  const { money, amount, count } = orderStatistic(order.details);
  const submit = useDocumentSubmit(productionReceiptKind, receipt, (saved) =>
    showDone(LIST, {
      title: $t({ defaultMessage: '提交成功' }),
      document: savedAs(receipt, saved, (id) => navigate('wms/production-receipt/order', { id })),
    }),
  );

  return (
    <DocumentScreen
      lines={order.details}
      extraData={isEditable}
      keyExtractor={({ itemNum, processingOrderFid }) => `${itemNum}${processingOrderFid}`}
      renderLine={(line) => {
        const change = (quantity: number) =>
          keepChange(changeMade(line, quantity), (changed) => receipt.dispatch(setItem(changed)));
        return (
          <OrderItem
            editable={isEditable}
            disabled={!isEditable}
            enableMemo={false}
            showAvatar={false}
            itemName={line.itemName}
            itemUseQty={line.itemUseQty}
            itemUseUnit={line.itemUseUnit}
            itemUsePrice={line.itemUsePrice}
            itemMoney={line.itemMoney}
            itemLotNumber={line.itemLotNumber}
            extra={[
              !!line.itemSpec && $t({ defaultMessage: '规格：{itemSpec}' }, { itemSpec: line.itemSpec }),
              $t({ defaultMessage: '加工单：{processingOrderFid}' }, { processingOrderFid: line.processingOrderFid }),
            ]}
            {...quantityBounds('process', setting)}
            onChange={change}
            onRemove={() => change(0)}
          />
        );
      }}
      head={<MadeGoodsHead order={order} onChange={(changes) => changeOrder(receipt, changes)} />}
      footer={
        <ActionFooter
          money={money}
          count={count}
          amount={amount}
          actions={[
            mayAudit && {
              text: $t({ defaultMessage: '审核' }),
              type: 'primary',
              disabled: !order.details.some(({ itemUseQty }) => itemUseQty > 0) || !isEditable,
              onPress: () => void submit({ audit: true }),
            },
          ]}
        />
      }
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
  const remove = removal($t({ defaultMessage: '请确认是否删除单据' }), {
    // Whoever may delete receipts may delete audited ones too.
    isOffered: () => mayDelete,
    act: ({ orderFid }: ProductionReceipt) => deleteProductionReceipt({ orderFid }),
    after: () => {
      Toast.success($t({ defaultMessage: '删除成功' }), 1);
      navigate(LIST);
    },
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
