import dayjs from 'dayjs';
import { loadRemembered } from '#/components/hooks/memory';
import { auditedTag, pendingTag } from '#/documents/auditTag';
import type { DocumentQuery } from '#/documents/DocumentList';
import type { DocumentTag, StateTag } from '#/documents/DocumentRow';
import { PRESET } from '#/services/dates/presets';
import { paging } from '#/services/http/paging';
import { round, sum } from '#/services/numbers/round';
import { ownRegions } from '#/services/partners/regions';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import type { Option } from '#/services/text/sharedEnums';
import { inWords } from '#/services/text/storedWords';
import { getInnerOrders } from '#/trade/wholesale/claim/whsInnerOrderService';
import { findOutlets } from '#/trade/wholesale/portal/dealerService';
import { getListedWholesaleReturns } from '#/trade/wholesale/return/wholesaleBackService';
import { getSaleOrders, type SaleQuery } from '#/trade/wholesale/sale/saleService';
import { getWholesaleOrders, type WholesaleFilters } from '#/trade/wholesale/wholesaleService';

export type OrderKind = 'orders' | 'sales' | 'returns' | 'claims';

export interface ClientOrderFilter {
  date: number;
  /** The name of the state; empty for all. */
  orderState: string;
  settlementType: number;
  clients: readonly Option[];
  goods: readonly Option<number>[];
}

export const usualDealerOrderFilter: ClientOrderFilter = {
  date: PRESET.month,
  orderState: '',
  settlementType: 0,
  clients: [],
  goods: [],
};

export interface ListedOrder {
  orderFid: string;
  state: { stateCode: number; stateName: string };
  clientName?: string;
  orderCreateTime?: string;
  orderTotalMoney?: number;
  /** Only set for orders. */
  orderSaleState?: string;
  wholesaleBookPostFee?: number;
  wholesaleBookSettlementState?: number;
  /** Only set for sales. */
  settlementType?: number;
  /** Only set for applications. */
  innerOrderFid?: string;
  innerOrderAuditTotalMoney?: number;
}

interface OrderList {
  title: string;
  /** The states of the filter, by the names of the service. */
  states: readonly Option[];
  find: (asked: WholesaleFilters, chosen: ClientOrderFilter) => Promise<readonly ListedOrder[]>;
  stateOf: (order: ListedOrder) => StateTag;
  tagOf?: (order: ListedOrder) => DocumentTag | undefined;
}

const voided = (type: StateTag['type']): StateTag => ({ type, text: $t({ defaultMessage: '已作废' }) });

const usualStates = (): Option[] => [
  { value: '制单', label: pendingTag().text },
  { value: '审核', label: auditedTag().text },
  { value: '作废', label: $t({ defaultMessage: '已作废' }) },
];

const PROGRESS: Record<string, StateTag['type']> = { 部分发货: 'success', 发货完成: 'process' };

function progressOf({ state, orderSaleState = '' }: ListedOrder): StateTag {
  if (state.stateName?.includes('作废')) return voided('error');
  if (state.stateCode === 1) return pendingTag();
  // The back office may leave out the delivery state until goods are sent.
  if (!orderSaleState) return auditedTag();
  return { type: PROGRESS[orderSaleState] ?? 'warning', text: inWords(orderSaleState) };
}

const settled = (): DocumentTag => ({ type: 'primary', text: $t({ defaultMessage: '已结算' }) });

const orderTags = (): Record<number, DocumentTag> => ({
  0: { type: 'warning', text: $t({ defaultMessage: '待结算' }) },
  1: { type: 'primary', text: $t({ defaultMessage: '已生成收款单' }) },
  2: settled(),
});
const saleTags = (): Record<number, DocumentTag> => ({
  2: { type: 'warning', text: $t({ defaultMessage: '部分结算' }) },
  3: settled(),
});

/** Tags by the code of the state. Any other code is a refusal. */
const claimStates = (): Record<number, StateTag> => ({
  1: pendingTag(),
  3: { type: 'process', text: $t({ defaultMessage: '待处理' }) },
  7: { type: 'warning', text: $t({ defaultMessage: '已批复' }) },
});

const settlement = ({ settlementType }: ClientOrderFilter): Pick<SaleQuery, 'settlementType'> => ({
  settlementType: settlementType || undefined,
});

export const orderLists = (): Record<OrderKind, OrderList> => ({
  orders: {
    title: $t({ defaultMessage: '订单' }),
    states: usualStates(),
    find: ({ orderState, ...asked }) =>
      getWholesaleOrders({
        ...asked,
        bookOrderState: orderState as string | undefined,
        orderState: orderState === '制单' ? orderState : undefined,
      }),
    stateOf: progressOf,
    tagOf: ({ wholesaleBookSettlementState = -1 }) => orderTags()[wholesaleBookSettlementState],
  },
  sales: {
    title: $t({ defaultMessage: '销售单' }),
    states: usualStates(),
    find: (asked, chosen) => getSaleOrders({ ...asked, ...settlement(chosen) }),
    stateOf({ state: { stateCode } }) {
      if (stateCode === 3) return auditedTag();
      return stateCode === 5 ? voided('disabled') : pendingTag();
    },
    tagOf: ({ settlementType = 0 }) => saleTags()[settlementType],
  },
  returns: {
    title: $t({ defaultMessage: '退货单' }),
    states: usualStates(),
    find: (asked, chosen) =>
      getListedWholesaleReturns({
        ...asked,
        ...settlement(chosen),
        regionNums: ownRegions(),
      }),
    stateOf({ state: { stateCode } }) {
      if (stateCode === 1) return pendingTag();
      return stateCode === 7 ? voided('error') : auditedTag();
    },
  },
  claims: {
    title: $t({ defaultMessage: '售后' }),
    states: [
      { value: '制单', label: pendingTag().text },
      { value: '待批复', label: $t({ defaultMessage: '待处理' }) },
      { value: '批复通过', label: $t({ defaultMessage: '已批复' }) },
      { value: '批复不通过', label: $t({ defaultMessage: '已拒绝' }) },
    ],
    find: (asked) => getInnerOrders(asked),
    stateOf: ({ state }) =>
      claimStates()[state.stateCode] ?? { type: 'disabled', text: $t({ defaultMessage: '已拒绝' }) },
  },
});

/** Returns the total of a document: the approved money of an application, and that of an order with its freight. */
export const moneyOfListed = (order: ListedOrder, kind: OrderKind): number | undefined =>
  kind === 'claims' && order.state.stateCode === 7
    ? order.innerOrderAuditTotalMoney
    : round(sum([order.orderTotalMoney, kind === 'orders' && order.wholesaleBookPostFee]), 2, 'halfUp');

/** The beginning of the range for each choice of the filter. The range ends today. */
const STARTS: Record<number, [number, 'day' | 'month']> = { 2: [7, 'day'], 3: [1, 'month'], 4: [3, 'month'] };

/** Returns the clients whose documents are listed: the chosen ones, or all that belong to a main client. */
async function clientsOf({ clients }: ClientOrderFilter): Promise<string[]> {
  const { clientFid, mainClientFid, storedClientFid } = getSession().user;
  if (clients.length) return clients.map(({ value }) => value);
  const find = () => findOutlets({ parentClient: storedClientFid });
  const outlets = mainClientFid ? await loadRemembered(`outlets/${storedClientFid}`, find) : [];
  return [...new Set([clientFid, ...outlets.map((outlet) => outlet.clientFid)])].filter(Boolean);
}

/** Reads a page of a list. Without clients no request is sent. */
export async function findDealerOrders(query: DocumentQuery<ClientOrderFilter>): Promise<readonly ListedOrder[]> {
  const { page, limit, keywords, filter, tab } = query;
  const clients = await clientsOf(filter);
  if (!clients.length) return [];
  const [length, unit] = STARTS[filter.date] ?? [3, 'day'];
  const { find, states } = orderLists()[tab as OrderKind];
  return find(
    {
      ...paging(page, limit),
      dateFrom: dayjs().subtract(length, unit).format('YYYY-MM-DD 00:00:00'),
      dateTo: dayjs().format('YYYY-MM-DD 23:59:59'),
      dateType: '制单时间',
      clientFid: clients.join(','),
      orderFid: keywords,
      itemNums: filter.goods.length ? filter.goods.map(({ value }) => value) : undefined,
      // The state chosen in another list may be missing in this one.
      orderState: states.some(({ value }) => value === filter.orderState) ? filter.orderState : undefined,
    },
    filter,
  );
}
