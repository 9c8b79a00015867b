import { ActionFooter } from '#/components/button/ActionFooter';
import { CameraScanner } from '#/components/media/CameraScanner';
import { choose } from '#/components/overlay/ask';
import { Modal } from '#/components/overlay/Modal';
import { orNone } from '#/components/text/orNone';
import { speak } from '#/devices/sound/speak';
import { draftOf, useDocumentState } from '#/documents/documentStore';
import { showDone } from '#/documents/resultPage';
import { useDocumentSubmit } from '#/documents/useDocumentSubmit';
import { scannedLines } from '#/screens/vio/branch-review/findReviewed';
import { keyWithUnit } from '#/services/documents/lineKey';
import { navigate } from '#/services/navigation/rootNavigation';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { sum } from '#/services/numbers/round';
import { $t } from '#/services/text/intl';
import type { ReceivedLine } from '#/trade/transfer/in/receivedLine';
import { branchReviewSlice } from '#/trade/transfer/in/transferConfirm';
import { branchReviewKind, missingBySender } from '#/trade/transfer/review/branchReview';
import { isOvercounted, isReviewed, reviewedCount, reviewedLinesOfTab } from '#/trade/transfer/review/counting';
import { ReviewCounter } from '#/trade/transfer/review/ReviewCounter';

export interface Params {
  /** The shares of several users in the review. With them the order can't be changed here. */
  checkOrderFids?: string[];
}

const chooseLine = (lines: ReceivedLine[]) =>
  choose(
    $t({ defaultMessage: '选择商品' }),
    lines.map((line) => ({
      label: `${line.itemName}[${orNone(line.itemUseUnit)}]${line.itemLotNumber ?? ''}`,
      value: line,
    })),
  );

/**
 * Reads the counted quantity aloud, so that users needn't look at the screen while they unpack. The voice is Chinese in
 * every language.
 */
function tell(line: ReceivedLine): void {
  const count = reviewedCount(line);
  const end = count === line.itemUseQty ? '，复核完成' : '';
  speak(`${line.itemName}复核${count}${line.itemUseUnit ?? ''}${end}`);
}

/** Reviews the goods of one or several transfers while they are unpacked. */
function BranchReview({ route }: ScreenProps<Params>) {
  const draft = draftOf(branchReviewSlice);
  const { items } = useDocumentState(draft, (review) => review);
  const isEditable = !route.params?.checkOrderFids?.length;
  const store = (lines: ReceivedLine[]) => draft.dispatch(branchReviewSlice.actions.setItems(lines));

  const submit = useDocumentSubmit(branchReviewKind, draft, ({ clear }) =>
    showDone(
      {
        text: $t({ defaultMessage: '继续复核' }),
        route: 'vio/branch-review/orders',
      },
      { clear },
    ),
  );
  const search = (pick: (line: ReceivedLine) => void) =>
    navigate('vio/branch-review/search', {
      // Lines that aren't reviewed yet come first.
      items: [
        ...reviewedLinesOfTab(items, 'open'),
        ...items.filter((line) => isReviewed(line) && !isOvercounted(line)),
      ],
      onChange: (found) => {
        const line = draft.get().items.find((each) => keyWithUnit(each) === keyWithUnit(found));
        if (line) pick(line);
      },
    });
  const sendBack = async () => {
    const missing = missingBySender(draft.get());
    if (!missing.length) return Modal.error($t({ defaultMessage: '请选择退货商品' }));
    const senders = missing.map((order) => ({ label: order.outBranchName, value: order }));
    const order = missing.length > 1 ? await choose($t({ defaultMessage: '调出门店' }), senders) : missing[0];
    if (order) navigate('vio/internal-apply/preselect', { order: { ...order, orderFrom: 'branchReview' } });
  };

  return (
    <ReviewCounter
      lines={items}
      keyOf={keyWithUnit}
      onChange={isEditable ? store : undefined}
      refusal={$t({ defaultMessage: '该调入单关联了多人复核，请操作多人复核。' })}
      words={{
        isFull: $t({ defaultMessage: '复核数量不允许超过调入数量' }),
        tooMany: $t({ defaultMessage: '复核数量不允许超过调入数量' }),
      }}
      decimals={2}
      match={scannedLines}
      choose={chooseLine}
      next={(line) => sum([reviewedCount(line), 1])}
      onCounted={tell}
      footer={({ pick }) => (
        <ActionFooter
          left={null}
          actions={[
            isEditable && { text: $t({ defaultMessage: '搜索' }), type: 'gray', onPress: () => search(pick) },
            { text: $t({ defaultMessage: '差异退货' }), type: 'warning', onPress: () => void sendBack() },
            isEditable && {
              text: $t({ defaultMessage: '保存' }),
              type: 'primary',
              onPress: () => void submit({ audit: false }),
            },
          ]}
        />
      )}
    />
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'vio/branch-review/order',
  component: BranchReview,
  options: ({ route }) => ({
    title: $t({ defaultMessage: '扫码复核' }),
    gestureEnabled: false,
    headerRight: () => !route.params?.checkOrderFids?.length && <CameraScanner />,
  }),
});
