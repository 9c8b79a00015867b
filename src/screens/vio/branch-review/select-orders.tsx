import { useRequest } from '#/components/hooks/useRequest';
import { Modal } from '#/components/overlay/Modal';
import { DocumentList, type DocumentQuery } from '#/documents/DocumentList';
import { DocumentRow } from '#/documents/DocumentRow';
import { signedAt } from '#/documents/signatures';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { getTransferInOrders, type TransferInOrder } from '#/trade/transfer/in/chainTransferService';
import { beginShare } from '#/trade/transfer/review/branchReview';
import {
  type ReviewFilter,
  reviewFields,
  reviewQuery,
  reviewState,
  usualReviews,
} from '#/trade/transfer/review/reviewList';

export type Params = Partial<ReviewFilter>;

/** Whether everything was counted, or a single user has begun the review. */
const isTaken = ({ inOrderCheckState, checkOrderFids }: TransferInOrder): boolean =>
  inOrderCheckState === '已复核' || (inOrderCheckState === '部分复核' && !checkOrderFids?.length);

const findOrders = ({ page, limit, keywords, filter }: DocumentQuery<ReviewFilter>) =>
  getTransferInOrders(page, limit, { ...reviewQuery(keywords, filter), findCheckOrder: true });

/** Chooses the order that several users review together. */
function SelectOrders({ navigation, route }: ScreenProps<Params>) {
  const { run: begin } = useRequest(beginShare, {
    toast: $t({ defaultMessage: '加载中' }),
    onSuccess: (show) => show?.(),
  });
  const choose = (order: TransferInOrder) =>
    isTaken(order) ? Modal.error($t({ defaultMessage: '已复核完成，不允许继续复核' })) : void begin(order.orderFid);
  return (
    <DocumentList<TransferInOrder, ReviewFilter>
      navigation={navigation}
      search={{ placeholder: $t({ defaultMessage: '请输入调入单号查询' }) }}
      filter={{ defaultValue: usualReviews, initialValue: { ...usualReviews, ...route.params }, data: reviewFields() }}
      fetch={findOrders}
      keyExtractor={({ orderFid }) => orderFid}
      renderItem={(order) => (
        <DocumentRow
          number={order.orderFid}
          isReversed={order.repealFlag || order.antiFlag}
          state={reviewState(order)}
          onPress={() => choose(order)}
          facts={[
            [$t({ defaultMessage: '调出门店：' }), order.outBranchName],
            [$t({ defaultMessage: '调入门店：' }), order.branchName],
            signedAt(order),
          ]}
          memo={[$t({ defaultMessage: '备注：' }), order.orderMemo]}
        />
      )}
    />
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'vio/branch-review/select-orders',
  component: SelectOrders,
  options: { title: $t({ defaultMessage: '调入单复核' }) },
});
