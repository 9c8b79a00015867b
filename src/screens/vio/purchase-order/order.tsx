import { HeaderClear } from '#/components/header/HeaderClear';
import { DocumentNotes } from '#/documents/DocumentNotes';
import { DocumentScreen } from '#/documents/DocumentScreen';
import { useDocumentState } from '#/documents/documentStore';
import { InfoCard } from '#/documents/InfoCard';
import { WhenOpen } from '#/documents/openDocument';
import { savedAs, showDone, showResult } from '#/documents/resultPage';
import { SavedDocument } from '#/documents/SavedDocument';
import { signers } from '#/documents/signatures';
import { useDocumentSubmit } from '#/documents/useDocumentSubmit';
import { PurchaseActions } from '#/screens/vio/purchase-order/PurchaseActions';
import { PurchaseLineCard } from '#/screens/vio/purchase-order/PurchaseLineCard';
import { lineKey } from '#/services/documents/lineKey';
import { orderStatistic } from '#/services/documents/statistics';
import { navigate } from '#/services/navigation/rootNavigation';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { round } from '#/services/numbers/round';
import { $t } from '#/services/text/intl';
import {
  changePictures,
  changePurchase,
  PURCHASE_AUDIT,
  PURCHASE_PRICE,
  type Purchase,
  purchaseState,
  useIsPurchaseEditable,
  usePurchase,
  usePurchaseOrder,
} from '#/trade/purchase/order/purchaseDocument';
import { purchaseKind, purchaseOpening } from '#/trade/purchase/order/purchaseKind';
import { purchaseOrderSlice } from '#/trade/purchase/order/purchaseOrder';
import { PURCHASE_MAKING } from '#/trade/purchase/order/purchaseService';
import { PurchaseFooter } from '#/trade/purchase/PurchaseFooter';

export interface Params {
  /** The number of a saved order; absent for the unfinished one. */
  id?: string;
}

const OrderFacts = ({ purchase }: { purchase: Purchase }) => {
  const order = usePurchaseOrder(purchase);
  return (
    <InfoCard
      facts={[
        !!order.orderFid && [$t({ defaultMessage: '订货单号' }), order.orderFid],
        [$t({ defaultMessage: '供应商' }), order.supplierName],
        !!order.supplierAgreementNo && [$t({ defaultMessage: '合同' }), order.supplierAgreementNo],
        [$t({ defaultMessage: '订货门店' }), order.branchName],
        [$t({ defaultMessage: '收货仓库' }), order.storehouseName],
        !!order.purchaseOrderDeadline && [$t({ defaultMessage: '截止时间' }), order.purchaseOrderDeadline],
        !!order.orderFid && [$t({ defaultMessage: '单据状态' }), purchaseState(order).text],
        ...signers(order),
      ]}
    />
  );
};

function PurchaseNotes({ purchase, editable }: { purchase: Purchase; editable: boolean }) {
  const images = useDocumentState(purchase, (state) => state.images);
  const { orderMemo } = usePurchaseOrder(purchase);
  return (
    <DocumentNotes
      editable={editable}
      images={images}
      onChangeImages={(changed) => changePictures(purchase, changed)}
      memo={orderMemo}
      onChangeMemo={(memo) => changePurchase(purchase, { orderMemo: memo })}
    />
  );
}

/** Shows the unfinished order or a saved one. */
function PurchaseDocument() {
  const purchase = usePurchase();
  const order = usePurchaseOrder(purchase);
  const isEditable = useIsPurchaseEditable(order);
  const { money, amount, count, present } = orderStatistic(order.details);

  const submit = useDocumentSubmit(purchaseKind, purchase, (saved) => {
    const document = savedAs(purchase, saved, (id) => navigate('vio/purchase-order/order', { id }));
    if (purchase.key)
      return showDone('vio/purchase-order/orders', { title: $t({ defaultMessage: '提交成功' }), document });
    showResult({
      title: $t({ defaultMessage: '提交成功' }),
      document,
      again: { route: 'vio/purchase-order/preselect' },
      clear: saved.clear,
    });
  });

  return (
    <DocumentScreen
      lines={order.details}
      keyExtractor={(line) => `${lineKey(line)},${line.orderDetailNum}`}
      renderLine={(line) => <PurchaseLineCard purchase={purchase} line={line} />}
      head={
        <>
          <OrderFacts purchase={purchase} />
          <PurchaseNotes purchase={purchase} editable={isEditable} />
        </>
      }
      footer={
        <PurchaseFooter
          totals={{ count, amount, money: round(money, 2) }}
          priceRight={PURCHASE_PRICE}
          auditRight={PURCHASE_AUDIT}
          submit={order.orderState === PURCHASE_MAKING ? submit : undefined}
          maySave={isEditable}
          disabled={!amount && !present}
        />
      }
    />
  );
}

/** Reads a saved order before it is shown; a new one needs no reading. */
const PurchaseOrderScreen = ({ route }: ScreenProps<Params>) => {
  const { id } = route.params ?? {};
  if (!id) return <PurchaseDocument />;
  return <SavedDocument opening={() => purchaseOpening(id)}>{() => <PurchaseDocument />}</SavedDocument>;
};

const OrderButtons = () => (
  <WhenOpen slice={purchaseOrderSlice}>
    {(purchase) => (purchase.key ? <PurchaseActions purchase={purchase} /> : <ClearLines purchase={purchase} />)}
  </WhenOpen>
);

function ClearLines({ purchase }: { purchase: Purchase }) {
  const { details } = usePurchaseOrder(purchase);
  const clear = () => purchase.dispatch(purchaseOrderSlice.actions.clearItems());
  return <HeaderClear amount={details.length} clear={clear} />;
}

export const StackScreen = defineScreen<Params>({
  name: 'vio/purchase-order/order',
  component: PurchaseOrderScreen,
  options: { title: $t({ defaultMessage: '订货单' }), headerRight: () => <OrderButtons /> },
});
