import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { useSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { depositOf, type ReceivedLine, type ReceivedOrder } from '#/trade/transfer/in/receivedLine';
import { TransferLineEditor } from '#/trade/transfer/in/TransferLineEditor';

export interface Params {
  item: ReceivedLine;
  order: Pick<ReceivedOrder, 'branchNum' | 'outBranchNum' | 'outOrderFid' | 'orderSource'>;
  editable: boolean;
  onConfirm?: (line: ReceivedLine) => void;
}

/** Edits one line of a transfer-in order. */
function ItemDetail({ navigation, route }: ScreenProps<Params>) {
  const { item, order, editable, onConfirm } = route.params;
  const setting = useSession((state) => state.setting);

  const isFixed = !!order.outOrderFid && setting.inOrderFromOutNotAllowEdit;
  // The warehouse has already counted its deliveries.
  const mayCount = order.orderSource !== 'WMS';
  const editsBase =
    (setting.enableAssistUnit && !!item.itemAssistUnit) ||
    (setting.transferInOrderEditBaseQty && setting.enableInventoryLnDetailRate);
  return (
    <TransferLineEditor
      item={item}
      order={order}
      queryAll
      dateField="itemProducingDate"
      editable={editable && !isFixed}
      enableUseQty={mayCount}
      enableQty={mayCount && editsBase}
      enablePrice
      enableRest={mayCount}
      enableTare={setting.enableTare}
      enablePresentUnit
      onSave={(changed) => {
        onConfirm?.({ ...changed, otherFee: depositOf(changed) });
        navigation.goBack();
      }}
    />
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'vio/transfer-in-orders/detail',
  component: ItemDetail,
  options: { title: $t({ defaultMessage: '商品明细' }) },
});
