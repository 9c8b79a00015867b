import { useLoad } from '#/components/hooks/useLoad';
import { Loaded } from '#/components/page/Loaded';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { useSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { loadReceivedLine } from '#/trade/transfer/in/loadReceivedLine';
import type { ReceivedLine, ReceivedOrder } from '#/trade/transfer/in/mergedLines';
import { receiptPriceAuthority } from '#/trade/transfer/in/receiptDocument';
import { isTransferIn } from '#/trade/transfer/in/receiptKind';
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

/** One line of a receipt in full. */
function ReceiptLine({ navigation, route }: ScreenProps<Params>) {
  const { item, order, editable, fromCenterBranch, onConfirm } = route.params;
  const setting = useSession((state) => state.setting);
  const enableScale = useSession(({ preferences }) => preferences.enableScale);
  const loaded = useLoad(() => loadReceivedLine(item, order), [item, order]);

  const isAssisted = setting.enableAssistUnit && !!item.itemAssistUnit;
  const isFixed = setting.inOrderFromOutNotAllowEdit;
  const editsBase =
    (isAssisted && item.itemCostMode === '加权平均法') ||
    (setting.transferInOrderEditBaseQty && setting.enableInventoryLnDetailRate);
  return (
    <Loaded from={loaded}>
      {({ line, goods }) => (
        <TransferLineEditor
          item={line}
          goods={goods}
          dateField={isTransferIn(order.orderFid) ? 'itemProducingDate' : 'itemProductDate'}
          authority={receiptPriceAuthority(order)}
          editable={editable}
          enableUseQty={!isFixed}
          enableQty={!isFixed && editsBase}
          enablePrice={!isFixed}
          enableTare={fromCenterBranch && setting.enableTare && !setting.outOrderQtySubTareQty}
          enableScale={enableScale}
          enableOtherFee={setting.purchaseUseBoxDeposit}
          onSave={(changed) => {
            // The receipt finds the line again by its grade, too.
            onConfirm({ ...changed, itemGradeNum: item.itemGradeNum });
            navigation.goBack();
          }}
        />
      )}
    </Loaded>
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'vio/transfer-confirm/detail',
  component: ReceiptLine,
  options: { title: $t({ defaultMessage: '商品明细' }) },
});
