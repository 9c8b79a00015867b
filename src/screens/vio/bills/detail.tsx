import type { ReactNode } from 'react';
import { ActionFooter } from '#/components/button/ActionFooter';
import { OrderItem, ofLine } from '#/components/goods/OrderItem';
import { OrderLineCard } from '#/components/goods/OrderLineCard';
import { useLoad } from '#/components/hooks/useLoad';
import { ListItem } from '#/components/list/ListItem';
import { VirtualList } from '#/components/list/VirtualList';
import { Loaded } from '#/components/page/Loaded';
import { Page } from '#/components/page/Page';
import { Text } from '#/components/text/Text';
import { InfoCard } from '#/documents/InfoCard';
import { shownTotals } from '#/services/documents/statistics';
import { yuanOrZero } from '#/services/fund/money';
import { navigate } from '#/services/navigation/rootNavigation';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { round } from '#/services/numbers/round';
import { useMay } from '#/services/rights/may';
import { $t } from '#/services/text/intl';
import { inWords } from '#/services/text/storedWords';
import { type BillDocument, billTypeOf, readBillDocument } from '#/trade/fund/bill/billDocument';
import type { InnerSettlement, SettlementBill } from '#/trade/fund/bill/billsService';
import { documentLink } from '#/trade/tiles/documentLink';
import type { TransferInOrder } from '#/trade/transfer/in/chainTransferService';
import type { TransferOutOrder } from '#/trade/transfer/out/transferOut';

export interface Params {
  bill: SettlementBill;
}

interface Row {
  key: string;
  draw: () => ReactNode;
}

const OUT_PRICE = '配送价查看';
const IN_PRICE = '调入价查看';

const sentLines = (order: TransferOutOrder): Row[] =>
  order.details.map((line) => ({
    key: String(line.orderDetailNum),
    draw: () => (
      <OrderLineCard
        item={line}
        authority={OUT_PRICE}
        onPress={(item) => navigate('vio/transfer-out-orders/detail', { item, order })}
      />
    ),
  }));

const receivedLines = (order: TransferInOrder): Row[] =>
  order.details.map((line) => ({
    key: String(line.orderDetailNum),
    draw: () => (
      <OrderItem
        {...ofLine(line)}
        priceAuthority={IN_PRICE}
        showAvatar={false}
        editable={false}
        disabled
        onPress={() => navigate('vio/transfer-in-orders/detail', { item: line, order, editable: false })}
      />
    ),
  }));

const settledDocuments = ({ details = [] }: InnerSettlement): Row[] =>
  details.map(({ orderType, orderFid, settlementMoney }) => ({
    key: orderFid,
    draw: () => (
      <ListItem onPress={documentLink(orderType, orderFid)}>
        <Text size="h3" color="dark">
          {inWords(orderType)} {orderFid}
        </Text>
        <Text size="h4" color="grey">
          {$t({ defaultMessage: '本次结算金额：{amount}' }, { amount: round(settlementMoney ?? 0, 2) })}
        </Text>
      </ListItem>
    ),
  }));

const TransferTotals = ({ lines, authority }: { lines: readonly object[]; authority: string }) => (
  <ActionFooter {...shownTotals(lines, useMay(authority))} actions={[]} />
);

/** Shows a bill of the account, and its document. */
function Bill({ bill, document }: { bill: SettlementBill; document: BillDocument }) {
  const { transferOut, transferIn, settlement } = document;
  const rows = [
    ...(transferOut ? sentLines(transferOut) : []),
    ...(transferIn ? receivedLines(transferIn) : []),
    ...(settlement ? settledDocuments(settlement) : []),
  ];
  return (
    <Page>
      <VirtualList
        data={rows}
        keyExtractor={({ key }) => key}
        renderItem={({ item }) => item.draw()}
        ListHeaderComponent={
          <InfoCard
            facts={[
              [$t({ defaultMessage: '门店' }), bill.branchName],
              [$t({ defaultMessage: '账款类型' }), billTypeOf(bill)],
              [$t({ defaultMessage: '应收金额' }), yuanOrZero(bill.dueMoney)],
              [$t({ defaultMessage: '已收金额' }), yuanOrZero(bill.actualDueMoney)],
              [$t({ defaultMessage: '折扣金额' }), yuanOrZero(bill.discountMoney)],
              [$t({ defaultMessage: '原始单号' }), bill.orderNo],
              [$t({ defaultMessage: '单据状态' }), inWords(bill.stateName)],
              !!bill.paymentState && [$t({ defaultMessage: '结算状态' }), bill.paymentState],
              [$t({ defaultMessage: '配送中心' }), bill.centerBranchName],
              [$t({ defaultMessage: '备注' }), bill.orderMemo],
            ]}
          />
        }
      />
      {transferOut && <TransferTotals lines={transferOut.details} authority={OUT_PRICE} />}
      {transferIn && <TransferTotals lines={transferIn.details} authority={IN_PRICE} />}
    </Page>
  );
}

function BillDetail({ route }: ScreenProps<Params>) {
  const { bill } = route.params;
  const document = useLoad(() => readBillDocument(bill), [bill]);
  return <Loaded from={document}>{(found) => <Bill bill={bill} document={found} />}</Loaded>;
}

export const StackScreen = defineScreen<Params>({
  name: 'vio/bills/detail',
  component: BillDetail,
  options: { title: $t({ defaultMessage: '详情' }) },
});
