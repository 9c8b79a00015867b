import { $t } from '#/services/text/intl';
import type { Option } from '#/services/text/sharedEnums';
import type { OrderGroup, ZorvaneSaleOrderQuery } from '#/trade/mall/saleOrder/zorvaneOrderService';

export interface MallOrderFilter {
  /** A date preset. */
  date: number;
  /** The stores that hand the orders over. An empty list means all. */
  branches: readonly Option<number>[];
  /** Empty for all kinds. */
  type: string;
  // Further filters for orders that buyers fetch.
  advanced: boolean | null;
  started_pick: boolean | null;
  overdue: boolean | null;
  part_picked: boolean | null;
}

interface Group {
  /** The prefix of its figures. */
  key: OrderGroup;
  title: string;
  asks: Required<Pick<ZorvaneSaleOrderQuery, 'display_states' | 'pick_types'>>;
}

const asking = (display_states: string[] = [], pick_types: string[] = []): Group['asks'] => ({
  display_states,
  pick_types,
});
const FOR_PICK_UP = asking(['PAID'], ['SELF_PICK']);

/** The tabs of the list, by what an order waits for. */
export const orderGroups = (): Group[] => [
  { key: 'total', title: $t({ defaultMessage: '全部' }), asks: asking() },
  { key: 'wait_distribution', title: $t({ defaultMessage: '待配货' }), asks: asking(['WAIT_DISTRIBUTION']) },
  { key: 'wait_pick', title: $t({ defaultMessage: '待自提' }), asks: FOR_PICK_UP },
  { key: 'wait_ship', title: $t({ defaultMessage: '待发货' }), asks: asking(['PAID'], ['DELIVERY', 'EXPRESS']) },
  { key: 'ship', title: $t({ defaultMessage: '已发货' }), asks: asking(['SHIPPED']) },
  { key: 'complete', title: $t({ defaultMessage: '已完成' }), asks: asking(['COMPLETE']) },
];

const ownOf = ({ advanced, started_pick, overdue, part_picked }: MallOrderFilter) => ({
  advanced,
  started_pick,
  overdue,
  part_picked,
});

interface Asked {
  filter: MallOrderFilter;
  /** The first and the last day. */
  days: readonly [string, string];
  keywords: string;
  group: string;
}

/** Returns the queries for a page of the list and its figures. Those for pick-up have their own filters on all tabs. */
export function orderQueries({ filter, days: [from, to], keywords, group }: Asked) {
  const all: ZorvaneSaleOrderQuery = {
    created_at: [`${from} 00:00:00`, `${to} 23:59:59`],
    ...asking(),
    pick_branch_ids: filter.branches.map(({ value }) => value),
    orders: [{ direction: 'DESC', property: 'created_at' }],
    ...(filter.type && { types: [filter.type] }),
    ...(keywords && { id_or_pick_name_or_pick_phone_or_product_name: keywords }),
  };
  const forPickUp: ZorvaneSaleOrderQuery = { ...all, ...FOR_PICK_UP, ...ownOf(filter) };
  const page = group === 'wait_pick' ? forPickUp : { ...all, ...orderGroups().find(({ key }) => key === group)?.asks };
  return { page, all, forPickUp };
}
