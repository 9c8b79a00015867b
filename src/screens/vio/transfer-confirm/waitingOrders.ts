import { type Duration, timesOf } from '#/components/filter/getDuration';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import type { Option } from '#/services/text/sharedEnums';
import { getTransferInOrders } from '#/trade/transfer/in/chainTransferService';
import type { WaitingOrder } from '#/trade/transfer/in/readReceipt';
import type { ReceivedState } from '#/trade/transfer/in/receivedLine';
import { showsPackedPieces, transferInSearch } from '#/trade/transfer/in/transferInList';
import { getTransferOutOrders } from '#/trade/transfer/out/transferOutService';

export interface WaitingFilter {
  date: Duration;
  filterRedOrder: boolean;
  goods?: Option<number>[];
}

/** Further parameters of the list, besides its filter. */
export interface Origin {
  /** The arrival state of the transfer-out orders, by the back office's numbers. */
  outInState?: number;
  /** Only finds goods from other shops. */
  outBranchNotRdc?: number;
}

interface WaitingQuery {
  page: number;
  limit: number;
  keywords: string;
  filter: WaitingFilter;
}

export interface ListedWaitingOrder extends WaitingOrder {
  orderStateType: ReceivedState;
  orderStateText: string;
}

const common = ({ date, filterRedOrder, goods }: WaitingFilter) => ({
  ...timesOf(date),
  filterRedOrder,
  itemNums: goods?.length ? goods.map(({ value }) => value).join(',') : undefined,
  queryWarehouseOrder: showsPackedPieces() || undefined,
});

/** Reads the audited orders whose goods the user's branch receives. */
export async function findOutOrders(
  { page, limit, keywords, filter }: WaitingQuery,
  { outInState, outBranchNotRdc }: Origin = {},
): Promise<ListedWaitingOrder[]> {
  const { user, setting } = getSession();
  const rows = await getTransferOutOrders(page, limit, {
    ...(keywords && { [/\d{3}/.test(keywords) ? 'orderFid' : 'outBranchName']: keywords }),
    branchNum: user.branchNum,
    queryFilterCenterBranch: setting.branchReceiveUseInOrder,
    orderState: 2,
    unIn: false,
    unInType: 0,
    dateType: '审核时间',
    ...common(filter),
    outInState,
    outBranchNotRdc: outBranchNotRdc ? true : undefined,
  });
  return rows.map((row) => {
    const text = row.outOrderInState || '待处理';
    const orderStateType = text === '待处理' ? 1 : text === '部分调入' ? 2 : 3;
    return { ...row, orderStateType, orderStateText: text };
  });
}

/** Reads the centre's deliveries to the user's branch, as transfer-in orders. */
export async function findInOrders({ page, limit, keywords, filter }: WaitingQuery): Promise<ListedWaitingOrder[]> {
  const { user } = getSession();
  const rows = await getTransferInOrders(page, limit, {
    ...(keywords && transferInSearch(keywords)),
    outBranchNums: String(user.centerBranchNum),
    branchNum: user.branchNum,
    orderState: 0,
    ...common(filter),
  });
  return rows.map((row) =>
    row.orderState === 1
      ? { ...row, orderStateType: 1, orderStateText: $t({ defaultMessage: '待处理' }) }
      : { ...row, orderStateType: 3, orderStateText: $t({ defaultMessage: '已收货' }) },
  );
}
