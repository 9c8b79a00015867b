import dayjs from 'dayjs';
import type { Fact } from '#/documents/DocumentRow';
import type { OmsCountQuery, OmsOrderQuery, OmsShopOrder } from '#/services/mall/omsOrderService';
import { inGroupsOf } from '#/services/platform/inGroupsOf';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import type { Option } from '#/services/text/sharedEnums';
import { inWords } from '#/services/text/storedWords';
import { awaitsPacking } from '#/trade/mall/outsideOrder/omsService';

const EXPRESS = 1;

export const outsideOrderState = (order: OmsShopOrder): string =>
  awaitsPacking(order) ? $t({ defaultMessage: '待打包' }) : inWords(order.status_name);

/** The store that took the order, or that sends it. */
export const outsideStoreFact = ({ shipping_type, store_name }: OmsShopOrder): Fact => [
  Number(shipping_type) === EXPRESS ? $t({ defaultMessage: '发货门店：' }) : $t({ defaultMessage: '下单门店：' }),
  store_name || '-',
];

const orderNumbers = (order: OmsShopOrder): number => Number(order.platform);
const ONE_PRODUCT = [58, 75];
/** On some platforms each order has one product, whose name is the title of the order. */
export const isAboutOneProduct = (order: OmsShopOrder): boolean => ONE_PRODUCT.includes(orderNumbers(order));
/** Whether the platform of the order counts the minutes until it is picked. */
export const isTimed = (order: OmsShopOrder): boolean => orderNumbers(order) === 75;

/** Whether a timed order was picked or is late, and since when. */
export function pickingState(
  { formatted_expected_delivery_time: window, picking_start_time: start = '' }: OmsShopOrder,
  now: number,
): { isLate: boolean; since: string } | undefined {
  if (!window?.length) return undefined;
  const [, end = ''] = window;
  const isPast = (time: string): boolean => !!time && dayjs(time).valueOf() < now;
  const isPicked = isPast(start);
  const isLate = isPast(end) || (isPicked && !!end && end < start);
  if (isLate) return { isLate, since: end };
  return isPicked ? { isLate, since: start } : undefined;
}

// The list

export const NEW = '8';
export const TO_PACK = '9';
/** The groups of orders by what they wait for. `key` is sent; the counts use `name`. */
export const outsideGroups = (): { key: string; name: string; title: string }[] => [
  { key: NEW, name: '新单', title: $t({ defaultMessage: '新单' }) },
  { key: TO_PACK, name: '待打包', title: $t({ defaultMessage: '待打包' }) },
  { key: '2', name: '待配送', title: $t({ defaultMessage: '待配送' }) },
  { key: '3', name: '配送中', title: $t({ defaultMessage: '配送中' }) },
  { key: '6', name: '退款', title: $t({ defaultMessage: '退款' }) },
];

export interface OutsideFilter {
  /** A date preset. */
  date: number;
  /** An empty list means all stores of the user's branches. */
  stores: readonly Option<number>[];
}

interface Asked {
  /** The first and the last moment, "YYYY-MM-DD HH:mm:ss". */
  times: readonly [string, string];
  stores: readonly Option<number>[];
  keywords: string;
  /** The key of a group; empty for all orders. */
  group: string;
  page: number;
  limit: number;
}

/** How many stores fit into an address, which servers refuse from 8000 characters on. */
const STORES_AT_ONCE = 500;

/**
 * Returns the queries for a page of the list and for the counts of its groups, which are added up. The counts travel in
 * addresses, also with the searched text, which their service reads nowhere else.
 */
export function outsideQueries({ times, stores, keywords, group, page, limit }: Asked): {
  list: OmsOrderQuery;
  counts: OmsCountQuery[];
} {
  const { user, preferences } = getSession();
  const [from, to] = times;
  const chosen = stores.map(({ value }) => String(value));
  const both = {
    book_code: user.bookCode,
    ...(group && { state: Number(group) }),
    page,
    per_page: limit,
    channel: 1,
    login_information: `${user.userPhone},${user.bookCode},新在线订单`,
    show_zorvane_stock_name: true,
    filter_pin_order: !preferences.filterPinOrder,
  };
  const day = (time: string) => time.slice(0, 'YYYY-MM-DD'.length);
  // Without stores, too, there is something to count.
  const parts = chosen.length ? inGroupsOf(STORES_AT_ONCE, chosen) : [chosen];
  return {
    list: {
      ...both,
      platform: [1, 2, 3],
      start_time: from,
      end_time: to,
      oms_branch_num: chosen,
      ...(keywords && { query_criteria: keywords }),
    },
    counts: parts.map((some) => ({
      ...both,
      createdat_from: day(from),
      createdat_to: day(to),
      store_ids: some.join(),
      ...(keywords && { multi_query_param: keywords, platform_order_id: keywords }),
    })),
  };
}
