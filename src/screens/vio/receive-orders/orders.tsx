import type { FilterField } from '#/components/filter/filterField';
import { type Duration, timesOf } from '#/components/filter/getDuration';
import { DocumentList, type DocumentQuery } from '#/documents/DocumentList';
import { DocumentRow } from '#/documents/DocumentRow';
import { draftOf } from '#/documents/documentStore';
import { goodsField, stateField, suppliedBranchField, supplierField } from '#/documents/list/filterFields';
import { moneyOfAll } from '#/documents/list/moneyOfAll';
import { signatures } from '#/documents/signatures';
import { UnfinishedCard } from '#/documents/UnfinishedCard';
import { PRESET } from '#/services/dates/presets';
import { navigate } from '#/services/navigation/rootNavigation';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import type { Option } from '#/services/text/sharedEnums';
import { branchesAsked } from '#/trade/purchase/askedBranches';
import { continuePurchaseReceipt } from '#/trade/purchase/receipt/openReceipt';
import { purchaseReceiveSlice } from '#/trade/purchase/receipt/receipt';
import { RECEIVE_PRICE, receiptState } from '#/trade/purchase/receipt/receiptDocument';
import { getReceiveOrders, type ReceiptRow } from '#/trade/purchase/receipt/receiveService';

interface Filter {
  date: Duration;
  /** 0 all, 1 pending, 2 audited. */
  state: number;
  supplier?: Option<number>;
  branch?: Option<number>;
  goods?: Option<number>[];
}

export interface Params {
  state?: number;
  date?: number;
  /** The home page passes the number of the branch. */
  branchNums?: number | Option<number>;
}

const usualReceiptFilter: Filter = { date: PRESET.threeDays, state: 0 };

function initialFilter({ state, date, branchNums }: Params = {}): Filter {
  const branch =
    typeof branchNums === 'number'
      ? getSession()
          .user.branchs.filter(({ branchNum }) => branchNum === branchNums)
          .map(({ branchNum, branchName }) => ({ value: branchNum, label: branchName }))[0]
      : branchNums;
  return { date: date ?? usualReceiptFilter.date, state: state ?? usualReceiptFilter.state, branch };
}

const fields = (): FilterField<Filter>[] => [
  { key: 'date', type: 'duration-picker', label: $t({ defaultMessage: '收货日期' }) },
  stateField('state'),
  supplierField({ queryPool: true }),
  ...suppliedBranchField(),
  goodsField(),
];

function findReceipts({ page, limit, keywords, filter }: DocumentQuery<Filter>): Promise<ReceiptRow[]> {
  return getReceiveOrders(page, limit, {
    orderFid: keywords,
    ...timesOf(filter.date),
    orderState: filter.state || undefined,
    supplierNums: filter.supplier?.value,
    branchNums: branchesAsked(filter.branch),
    itemNums: filter.goods?.length ? filter.goods.map(({ value }) => value).join(',') : undefined,
  });
}

const ReceiptRowCard = ({ order }: { order: ReceiptRow }) => (
  <DocumentRow
    number={order.orderFid}
    state={receiptState(order)}
    facts={[
      [$t({ defaultMessage: '供应商：' }), order.supplierName],
      [$t({ defaultMessage: '收货门店：' }), order.branchName],
      ...signatures(order),
    ]}
    memo={[$t({ defaultMessage: '备注：' }), order.orderMemo]}
    onPress={() => navigate('vio/receive-orders/order', { id: order.orderFid, state: order.orderState })}
  />
);

/** Shows the receipts from suppliers. */
const ReceiveOrders = ({ navigation, route }: ScreenProps<Params>) => (
  <DocumentList<ReceiptRow, Filter>
    navigation={navigation}
    search={{ placeholder: $t({ defaultMessage: '输入收货单号查询' }), onScan: (code, search) => search(code) }}
    filter={{
      defaultValue: usualReceiptFilter,
      initialValue: initialFilter(route.params),
      data: fields(),
    }}
    bar={
      <UnfinishedCard
        slice={purchaseReceiveSlice}
        goOn={() => continuePurchaseReceipt(draftOf(purchaseReceiveSlice))}
      />
    }
    fetch={findReceipts}
    totals={[moneyOfAll($t({ defaultMessage: '收货金额：' }), ({ totalMoneySum }) => totalMoneySum, RECEIVE_PRICE)]}
    keyExtractor={({ orderFid }) => orderFid}
    renderItem={(order) => <ReceiptRowCard order={order} />}
  />
);

export const StackScreen = defineScreen<Params>({
  name: 'vio/receive-orders/orders',
  component: ReceiveOrders,
  options: { title: $t({ defaultMessage: '收货单' }) },
});
