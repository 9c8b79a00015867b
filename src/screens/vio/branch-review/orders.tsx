import { useEffect, useRef, useState } from 'react';
import { Linking } from 'react-native';
import { ActionFooter } from '#/components/button/ActionFooter';
import { useRequest } from '#/components/hooks/useRequest';
import type { ListViewRef } from '#/components/list/ListView';
import { Money } from '#/components/money/Money';
import { confirm } from '#/components/overlay/ask';
import { Toast } from '#/components/overlay/Toast';
import { Text } from '#/components/text/Text';
import { lacksVoice } from '#/devices/sound/speak';
import { DocumentList, type DocumentQuery } from '#/documents/DocumentList';
import { DocumentRow } from '#/documents/DocumentRow';
import type { Show } from '#/documents/loadDraft';
import { signedAt } from '#/documents/signatures';
import { useSteps } from '#/documents/steps';
import { UnfinishedCard } from '#/documents/UnfinishedCard';
import { removal } from '#/documents/useMenuSteps';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { yuanText } from '#/services/numbers/moneyText';
import { round } from '#/services/numbers/round';
import { SPEECH_ENGINE_URL } from '#/services/platform/buildConfig';
import { may } from '#/services/rights/may';
import { $t } from '#/services/text/intl';
import { getTransferInOrders, type TransferInOrder } from '#/trade/transfer/in/chainTransferService';
import { receiptPriceAuthority } from '#/trade/transfer/in/receiptDocument';
import { branchReviewSlice } from '#/trade/transfer/in/transferConfirm';
import { packedPieces, showsPackedPieces } from '#/trade/transfer/in/transferInList';
import { chooseForShare, resumeBranchReview, reviewOrders, reviewShare } from '#/trade/transfer/review/branchReview';
import {
  deleteBranchReview,
  getBranchReviews,
  type TransferInCheckOrder,
} from '#/trade/transfer/review/branchReviewService';
import {
  type ReviewFilter,
  reviewFields,
  reviewQuery,
  reviewState,
  usualReviews,
} from '#/trade/transfer/review/reviewList';
import { useBatchMode } from '#/trade/transfer/useBatchMode';

/** The first tab lists transfer-in orders, the second the shares of reviews by several users. */
type Row = TransferInOrder | TransferInCheckOrder;
type Tab = 'orders' | 'shares';
const isShare = (row: Row): row is TransferInCheckOrder => 'inOrderFid' in row;

async function findRows({ page, limit, keywords, filter, tab }: DocumentQuery<ReviewFilter>): Promise<Row[]> {
  const query = reviewQuery(keywords, filter);
  if (tab === 'shares') return getBranchReviews(page, limit, query);
  return getTransferInOrders(page, limit, {
    ...query,
    findCheckOrder: true,
    queryCheckMoney: true,
    queryWarehouseOrder: showsPackedPieces() || undefined,
  });
}

const money = ({ orderTotalMoney = 0, orderCheckMoney = 0 }: TransferInOrder) => (
  <>
    <Money size="sm" price={round(orderTotalMoney, 2, 'halfUp')} />
    <Text size="h4" color="grey">
      {$t({ defaultMessage: '（复核金额：{money}）' }, { money: yuanText(orderCheckMoney || 0) })}
    </Text>
  </>
);

const OrderRow = ({ order, onPress }: { order: TransferInOrder; onPress: () => void }) => (
  <DocumentRow
    number={order.orderFid}
    isReversed={order.repealFlag || order.antiFlag}
    state={reviewState(order)}
    onPress={onPress}
    facts={[
      [$t({ defaultMessage: '调出门店：' }), order.outBranchName],
      [$t({ defaultMessage: '调入门店：' }), order.branchName],
      [$t({ defaultMessage: '调出单号：' }), order.outOrderFid],
      may(receiptPriceAuthority(order)) && [$t({ defaultMessage: '金额：' }), money(order)],
      signedAt(order),
      packedPieces(order),
    ]}
    memo={[$t({ defaultMessage: '备注：' }), order.orderMemo]}
  />
);

const ShareRow = ({ share, onPress }: { share: TransferInCheckOrder; onPress: () => void }) => (
  <DocumentRow
    number={share.orderFid}
    onPress={onPress}
    facts={[
      [$t({ defaultMessage: '关联调入单：' }), share.inOrderFid],
      [$t({ defaultMessage: '调入门店：' }), share.branchName],
      [$t({ defaultMessage: '创建时间：' }), share.createTime],
      [$t({ defaultMessage: '创建人：' }), share.creator],
    ]}
  />
);

/** Returns the branch whose orders can be reviewed together. Shared reviews have none. */
const reviewedIn = (row: Row): number | undefined =>
  isShare(row) || row.inOrderCheckState === '已复核' || row.checkOrderFids?.length ? undefined : row.branchNum;

/** Offers a speech engine to phones without one, as the review reads quantities aloud. */
async function offerVoice(): Promise<void> {
  if (!SPEECH_ENGINE_URL || !(await lacksVoice())) return;
  const text = $t({
    defaultMessage:
      'No TTS engine installed，请点击前往下载安装，然后在设置-语言与输入法-语音，文字转语音输出，选择科大讯飞语音引擎3.0，重启APP后再使用',
  });
  if (await confirm(text, { title: $t({ defaultMessage: '语音播报失败' }) })) await Linking.openURL(SPEECH_ENGINE_URL);
}

function BranchReviews({ navigation }: ScreenProps) {
  const list = useRef<ListViewRef<Row>>(null);
  const filter = useRef(usualReviews);
  const [tab, setTab] = useState<Tab>('orders');
  const batch = useBatchMode();
  useEffect(() => void offerVoice().catch(console.warn), []);

  const opening = {
    toast: $t({ defaultMessage: '加载中' }),
    onSuccess: (show?: Show) => show?.(),
  };
  const { run: review } = useRequest(reviewOrders, opening);
  const { run: goOnWith } = useRequest(reviewShare, opening);
  const { run: goOn } = useRequest(resumeBranchReview, opening);
  const { run: beginNew } = useRequest(() => chooseForShare(filter.current), opening);
  const renew = () => void list.current?.renew();
  const take = useSteps(renew);
  const remove = (share: TransferInCheckOrder) =>
    removal($t({ defaultMessage: '请确认是否删除{orderFid}' }, { orderFid: share.orderFid }), {
      isOffered: () => true,
      act: ({ orderFid }: TransferInCheckOrder) => deleteBranchReview(orderFid),
      after: () => {
        renew();
        Toast.success($t({ defaultMessage: '删除成功' }), 2);
      },
    });
  const reviewAll = (rows: Row[]) => review(rows.map(({ orderFid }) => orderFid));

  return (
    <DocumentList<Row, ReviewFilter>
      ref={list}
      navigation={navigation}
      search={{ placeholder: $t({ defaultMessage: '请输入调入单号查询' }) }}
      filter={{ defaultValue: usualReviews, data: reviewFields() }}
      filterTab="orders"
      tabs={[
        { key: 'orders', title: $t({ defaultMessage: '调入单' }) },
        { key: 'shares', title: $t({ defaultMessage: '多人复核' }) },
      ]}
      onTab={(key) => setTab(key as Tab)}
      bar={<UnfinishedCard slice={branchReviewSlice} goOn={() => goOn()} />}
      fetch={(query) => {
        filter.current = query.filter;
        return findRows(query);
      }}
      keyExtractor={({ orderFid }) => orderFid}
      renderItem={(row) =>
        isShare(row) ? (
          <ShareRow share={row} onPress={() => void goOnWith(row)} />
        ) : (
          <OrderRow order={row} onPress={() => void review([row.orderFid])} />
        )
      }
      swipe={(row) =>
        isShare(row) ? [{ text: $t({ defaultMessage: '删除' }), onPress: () => void take(remove(row), row) }] : []
      }
      selection={batch.selection(reviewedIn, reviewAll, 'orders')}
      footer={
        <ActionFooter
          left={null}
          actions={[
            tab === 'orders'
              ? batch.begin
              : { text: $t({ defaultMessage: '新增多人复核' }), type: 'primary', onPress: () => void beginNew() },
          ]}
        />
      }
    />
  );
}

export const StackScreen = defineScreen({
  name: 'vio/branch-review/orders',
  component: BranchReviews,
  options: { title: $t({ defaultMessage: '调入单复核' }) },
});
