import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { useSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { isTransferIn } from '#/trade/transfer/in/chainTransferService';
import type { ReceivedLine, ReceivedOrder } from '#/trade/transfer/in/receivedLine';
import { TransferLineEditor } from '#/trade/transfer/in/TransferLineEditor';

export interface Params {
  item: ReceivedLine;
  /** The first document of the receipt. */
  order: Pick<ReceivedOrder, 'orderFid' | 'branchNum' | 'outBranchNum' | 'orderSource'>;
  editable: boolean;
  /** The goods come from the branch's own centre, which weighs them with their tare. */
  fromCenterBranch: boolean;
  onConfirm: (line: ReceivedLine) => void;
}

/** Edits one line of a receipt. */
function ReceiptLine({ navigation, route }: ScreenProps<Params>) {
  const { item, order, editable, fromCenterBranch, onConfirm } = route.params;
  const setting = useSession((state) => state.setting);
  const enableScale = useSession(({ preferences }) => preferences.enableScale);

  const isAssisted = setting.enableAssistUnit && !!item.itemAssistUnit;
  const isFixed = setting.inOrderFromOutNotAllowEdit;
  const editsBase =
    (isAssisted && item.itemCostMode === '加权平均法') ||
    (setting.transferInOrderEditBaseQty && setting.enableInventoryLnDetailRate);
  return (
    <TransferLineEditor
      item={item}
      order={order}
      dateField={isTransferIn(order.orderFid) ? 'itemProducingDate' : 'itemProductDate'}
      editable={editable}
      enableUseQty={!isFixed}
      enableQty={!isFixed && editsBase}
      enablePrice={!isFixed}
      enableTare={fromCenterBranch && setting.enableTare && !setting.outOrderQtySubTareQty}
      enableScale={enableScale}
      onSave={(changed) => {
        // The receipt also finds the line by its grade.
        onConfirm({ ...changed, itemGradeNum: item.itemGradeNum });
        navigation.goBack();
      }}
    />
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'vio/transfer-confirm/detail',
  component: ReceiptLine,
  options: { title: $t({ defaultMessage: '商品明细' }) },
});
