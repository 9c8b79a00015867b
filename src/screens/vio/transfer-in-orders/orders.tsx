import type { FilterField } from '#/components/filter/filterField';
import { type Duration, timesOf } from '#/components/filter/getDuration';
import { branchOption } from '#/components/picker/optionPickers';
import { auditTag } from '#/documents/auditTag';
import { DocumentList, type DocumentQuery } from '#/documents/DocumentList';
import { DocumentRow } from '#/documents/DocumentRow';
import { goodsField, stateField } from '#/documents/list/filterFields';
import { moneyOfAll } from '#/documents/list/moneyOfAll';
import { redOrderField } from '#/documents/list/redOrderField';
import { moneyFact } from '#/documents/moneyFact';
import { signatures } from '#/documents/signatures';
import { getAllBranches, getBranches } from '#/services/branch/branches';
import { ownBranchNums, seesSeveralBranches } from '#/services/branch/receivingBranches';
import { PRESET } from '#/services/dates/presets';
import { navigate } from '#/services/navigation/rootNavigation';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { HEAD_OFFICE } from '#/services/platform/appConstants';
import { getSession } from '#/services/session/session';
import { storedPeriod } from '#/services/session/storedFilter';
import { $t } from '#/services/text/intl';
import { mentions } from '#/services/text/mentions';
import type { Option } from '#/services/text/sharedEnums';
import { getTransferInOrders, type TransferInOrder } from '#/trade/transfer/in/chainTransferService';
import { RECEIPT_PRICE, receiptPriceAuthority } from '#/trade/transfer/in/receiptDocument';
import { packedPieces, showsPackedPieces, transferInSearch } from '#/trade/transfer/in/transferInList';

interface Filter {
  date: Duration;
  /** 0 all, 1 pending, 2 audited. */
  state: number;
  outBranch?: Option<number>;
  branch?: Option<number>;
  goods?: Option<number>[];
  filterRedOrder: boolean;
}

export interface Params extends Partial<Pick<Filter, 'state' | 'date'>> {
  filter?: Partial<Filter>;
}

/** The filter after "重置". Branches and goods stay. */
const usualTransferInFilter: Filter = { date: PRESET.threeDays, state: 0, filterRedOrder: true };

function initialFilter({ state, date, filter }: Params = {}): Filter {
  return {
    ...usualTransferInFilter,
    date: date ?? storedPeriod('transferInOrders'),
    state: state ?? usualTransferInFilter.state,
    ...filter,
  };
}

const named = <Branch extends { branchName: string }>(branches: Branch[], keywords: string): Branch[] =>
  branches.filter(({ branchName }) => mentions(keywords, branchName));

/** Returns the branches that may have sent goods to the user's branches. */
async function senders(keywords: string) {
  const { branchNum, branchRdc, centerBranchNum } = getSession().user;
  if (!branchRdc) return named(await getBranches(centerBranchNum), keywords);
  if (branchNum === HEAD_OFFICE) return named(await getAllBranches(), keywords);
  return named(await getBranches(branchNum, { branchNums: `${branchNum},${centerBranchNum}` }), keywords);
}

function fields(): FilterField<Filter>[] {
  const { user, setting } = getSession();
  const all: (FilterField<Filter> | false)[] = [
    { key: 'date', type: 'duration-picker', label: $t({ defaultMessage: '调入日期' }) },
    stateField('state'),
    (user.branchRdc !== false || !setting.branchInnerNotAllot) && {
      key: 'outBranch',
      type: 'select',
      label: $t({ defaultMessage: '调出门店' }),
      group: () => branchOption({ fetch: senders }),
    },
    seesSeveralBranches() && {
      key: 'branch',
      type: 'select',
      label: $t({ defaultMessage: '调入门店' }),
      group: () => branchOption({ fetch: async (keywords) => named(user.branchs, keywords) }),
    },
    goodsField(),
    redOrderField(),
  ];
  return all.filter((field) => field !== false);
}

function findOrders({ page, limit, keywords, filter }: DocumentQuery<Filter>): Promise<TransferInOrder[]> {
  const { date, state, outBranch, goods = [], filterRedOrder } = filter;
  return getTransferInOrders(page, limit, {
    branchNums: filter.branch ? String(filter.branch.value) : ownBranchNums(),
    outBranchNums: outBranch && String(outBranch.value),
    ...transferInSearch(keywords),
    ...timesOf(date),
    orderState: state,
    filterRedOrder,
    itemNums: goods.map(({ value }) => value).join(','),
    queryWarehouseOrder: showsPackedPieces() || undefined,
  });
}

const OrderRow = ({ order }: { order: TransferInOrder }) => (
  <DocumentRow
    number={order.orderFid}
    isReversed={order.repealFlag || order.antiFlag}
    state={auditTag(order.orderState === 1)}
    onPress={() => navigate('vio/transfer-in-orders/order', { id: order.orderFid, isWaiting: order.orderState === 1 })}
    facts={[
      [$t({ defaultMessage: '调出门店：' }), order.outBranchName],
      [$t({ defaultMessage: '调入门店：' }), order.branchName],
      [$t({ defaultMessage: '调入仓库：' }), order.storehouseName],
      !!order.outOrderFid && [$t({ defaultMessage: '调出单号：' }), order.outOrderFid],
      moneyFact(order.orderTotalMoney ?? 0, receiptPriceAuthority(order)),
      ...signatures(order),
      [$t({ defaultMessage: '部门：' }), order.inOrderDepartment ?? ''],
      packedPieces(order),
    ]}
    memo={[$t({ defaultMessage: '单据备注：' }), order.orderMemo]}
  />
);

const TransferInOrders = ({ navigation, route }: ScreenProps<Params>) => (
  <DocumentList<TransferInOrder, Filter>
    navigation={navigation}
    search={{ placeholder: $t({ defaultMessage: '输入调入单号查询' }) }}
    filter={{
      defaultValue: usualTransferInFilter,
      keepsRest: true,
      initialValue: initialFilter(route.params),
      data: fields(),
    }}
    fetch={findOrders}
    totals={[moneyOfAll($t({ defaultMessage: '调入金额：' }), ({ totalMoney }) => totalMoney, RECEIPT_PRICE)]}
    keyExtractor={({ orderFid }) => orderFid}
    renderItem={(order) => <OrderRow order={order} />}
  />
);

export const StackScreen = defineScreen<Params>({
  name: 'vio/transfer-in-orders/orders',
  component: TransferInOrders,
  options: { title: $t({ defaultMessage: '调入单' }) },
});
