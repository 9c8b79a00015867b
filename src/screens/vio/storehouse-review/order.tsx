import { ActionFooter } from '#/components/button/ActionFooter';
import { CameraScanner } from '#/components/media/CameraScanner';
import { confirm } from '#/components/overlay/ask';
import { Text } from '#/components/text/Text';
import { draftOf, useDocumentState } from '#/documents/documentStore';
import { showDone } from '#/documents/resultPage';
import { saveAndAudit } from '#/documents/saveAndAudit';
import { useDocumentSubmit } from '#/documents/useDocumentSubmit';
import { bearsCode } from '#/services/goods/barcode';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { sum } from '#/services/numbers/round';
import { useMay } from '#/services/rights/may';
import { $t } from '#/services/text/intl';
import { storehouseReviewSlice, type TransferOutLine, type TransferOutOrder } from '#/trade/transfer/out/transferOut';
import { reviewedCount } from '#/trade/transfer/review/counting';
import { ReviewCounter } from '#/trade/transfer/review/ReviewCounter';
import { reviewKind } from '#/trade/transfer/review/storehouseReviewKind';

export interface Params {
  /** An order that can't be changed. Without it the screen shows the review on the device. */
  order?: TransferOutOrder;
}

/** Returns the lines with the barcode, or with the second code of some goods. */
const match = (lines: TransferOutLine[], code: string): TransferOutLine[] =>
  lines.filter(({ itemBarcode, itemExtend9 }) => bearsCode(itemBarcode, code) || itemExtend9 === code);

/** Reviews a transfer piece by piece before it leaves. */
function StorehouseReview({ route }: ScreenProps<Params>) {
  const draft = draftOf(storehouseReviewSlice);
  const reviewed = useDocumentState(draft, (state) => state.order);
  const order = route.params?.order ?? reviewed;
  const mayAudit = useMay('调出单审核');
  const isEditable = order.orderState === 1;

  const store = (details: TransferOutLine[]) =>
    draft.dispatch(storehouseReviewSlice.actions.setState({ order: { ...draft.get().order, details }, storage: true }));
  const submit = useDocumentSubmit(reviewKind, draft, ({ clear }) =>
    showDone('vio/storehouse-review/orders', { clear }),
  );
  const startAgain = async (showOpen: () => void) => {
    if (!(await confirm($t({ defaultMessage: '确认重新复核吗?' })))) return;
    store(draft.get().order.details.map((line) => ({ ...line, checkUseQty: 0 })));
    showOpen();
  };

  return (
    <ReviewCounter
      lines={order.details}
      keyOf={({ orderDetailNum }) => String(orderDetailNum)}
      onChange={isEditable ? store : undefined}
      words={{
        isFull: $t({ defaultMessage: '商品已全部复核' }),
        tooMany: $t({ defaultMessage: '复核数量不允许超过调出数量' }),
      }}
      match={match}
      choose={() => $t({ defaultMessage: '此条码存在多个商品，请核实后再复核' })}
      // The count can't exceed the transferred quantity.
      next={(line) => Math.min(sum([reviewedCount(line), 1]), line.itemUseQty)}
      footer={({ showOpen }) =>
        isEditable && (
          <ActionFooter
            left={
              <Text size="sm" color="grey">
                {order.orderFid}
              </Text>
            }
            actions={[
              { text: $t({ defaultMessage: '重新复核' }), type: 'gray', onPress: () => void startAgain(showOpen) },
              ...saveAndAudit(submit, { mayAudit }),
            ]}
          />
        )
      }
    />
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'vio/storehouse-review/order',
  component: StorehouseReview,
  options: ({ route }) => ({
    title: $t({ defaultMessage: '调出单复核' }),
    headerRight: () => !route.params?.order && <CameraScanner />,
  }),
});
