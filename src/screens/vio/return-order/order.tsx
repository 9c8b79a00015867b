import { OrderItem, ofLine } from '#/components/goods/OrderItem';
import { DocumentScreen } from '#/documents/DocumentScreen';
import { InfoCard } from '#/documents/InfoCard';
import { keepChange } from '#/documents/keepChange';
import { OrderNotes } from '#/documents/OrderNotes';
import { SavedDocument } from '#/documents/SavedDocument';
import { signers } from '#/documents/signatures';
import { useDocumentSubmit } from '#/documents/useDocumentSubmit';
import { PurchaseReturnActions } from '#/screens/vio/return-order/PurchaseReturnActions';
import { showReturnSaved } from '#/screens/vio/return-order/returnDone';
import { changeLine } from '#/services/documents/changeLine';
import { lineKey } from '#/services/documents/lineKey';
import { quantityBounds } from '#/services/documents/quantityBounds';
import { navigate } from '#/services/navigation/rootNavigation';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { useSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { PurchaseFooter } from '#/trade/purchase/PurchaseFooter';
import type { ReturnOrder, ReturnOrderLine } from '#/trade/purchase/return/purchaseReturn';
import {
  changePurchaseReturn,
  PURCHASE_RETURN_PRICE,
  type PurchaseReturn,
  RETURN_AUDIT,
  removePurchaseReturnLine,
  savePurchaseReturnLine,
  usePurchaseReturn,
  usePurchaseReturnOrder,
} from '#/trade/purchase/return/returnDocument';
import {
  freeReturn,
  isPurchaseReturnPending,
  purchaseReturnOpening,
  savedReturn,
} from '#/trade/purchase/return/returnKind';
import { returnTotals } from '#/trade/purchase/return/returnLines';

export interface Params {
  /** The number of a saved return; absent for the unfinished one. */
  id?: string;
}

const ReturnFacts = ({ order }: { order: ReturnOrder }) => (
  <InfoCard
    facts={[
      !!order.orderFid && [$t({ defaultMessage: '退货单号' }), order.orderFid],
      !!order.receiveOrderFid && [$t({ defaultMessage: '收货单号' }), order.receiveOrderFid],
      [$t({ defaultMessage: '供应商' }), order.supplierName],
      [$t({ defaultMessage: '退货门店' }), order.branchName],
      [$t({ defaultMessage: '退货仓库' }), order.storehouseName],
      ...signers(order),
    ]}
  />
);

interface LineProps {
  document: PurchaseReturn;
  line: ReturnOrderLine;
}

/** Shows a line of a return. A saved one is changed in the editor, which reads the goods and their stock again. */
function ReturnLineCard({ document, line }: LineProps) {
  const order = usePurchaseReturnOrder(document);
  const setting = useSession((state) => state.setting);
  const mayChange = isPurchaseReturnPending(order);
  const save = (changed: ReturnOrderLine) => savePurchaseReturnLine(document, changed);
  const change = (useQty: number) => {
    if (useQty) keepChange(changeLine(line, { useQty }, { kind: 'purchaseReturn' }), save);
    else removePurchaseReturnLine(document, line);
  };
  const open = () =>
    navigate(mayChange ? 'vio/return-order/edit' : 'vio/return-order/detail', { item: line, doc: document.key });
  return (
    <OrderItem
      {...ofLine(line)}
      {...quantityBounds('purchaseReturn', setting, line.itemUseQty)}
      showAvatar={false}
      priceAmount
      priceAuthority={PURCHASE_RETURN_PRICE}
      editable={!document.key}
      // The last line of a saved return can't be removed, as nothing would be left to save.
      disabled={!mayChange || (!!document.key && order.details.length < 2)}
      onChangeUseQty={change}
      onChangeMemo={(itemMemo) => save({ ...line, itemMemo })}
      onRemove={() => removePurchaseReturnLine(document, line)}
      onPress={open}
    />
  );
}

/** Shows the unfinished return or a saved one. */
function ReturnDocument() {
  const document = usePurchaseReturn();
  const order = usePurchaseReturnOrder(document);
  const isEditable = isPurchaseReturnPending(order);
  const submit = useDocumentSubmit(document.key ? savedReturn : freeReturn, document, (saved) =>
    showReturnSaved(document, saved),
  );
  return (
    <DocumentScreen
      lines={order.details}
      extraData={order.details.length < 2}
      keyExtractor={(line) => `${lineKey(line)},${line.orderDetailNum}`}
      renderLine={(line) => <ReturnLineCard document={document} line={line} />}
      head={
        <>
          <ReturnFacts order={order} />
          <OrderNotes
            order={order}
            onChange={(changes) => changePurchaseReturn(document, changes)}
            editable={isEditable}
          />
        </>
      }
      footer={
        <PurchaseFooter
          totals={returnTotals(order.details)}
          priceRight={PURCHASE_RETURN_PRICE}
          auditRight={RETURN_AUDIT}
          submit={isEditable ? submit : undefined}
        />
      }
    />
  );
}

const ReturnOrderScreen = ({ route }: ScreenProps<Params>) => {
  const { id } = route.params ?? {};
  if (!id) return <ReturnDocument />;
  return <SavedDocument opening={() => purchaseReturnOpening(id)}>{() => <ReturnDocument />}</SavedDocument>;
};

export const StackScreen = defineScreen<Params>({
  name: 'vio/return-order/order',
  component: ReturnOrderScreen,
  options: ({ route }) => ({
    title: route.params?.id ? $t({ defaultMessage: '退货单明细' }) : $t({ defaultMessage: '退货清单' }),
    headerRight: () => <PurchaseReturnActions />,
  }),
});
