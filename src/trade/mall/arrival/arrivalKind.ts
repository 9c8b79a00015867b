import { once } from '#/documents/takeOnce';
import { mall } from '#/services/mall/mall';
import type { RouteName } from '#/services/navigation/routes';
import { type AppRight, mallRight } from '#/services/rights/may';
import { $t } from '#/services/text/intl';
import { awaitsShop, type GroupDistribution, keyOfArrival } from '#/trade/mall/arrival/arrival';

/** `pending` is null for all rows. Without a shop there is no `branch_id`. */
interface Asked {
  pending: boolean | null;
  branch_id?: number;
}

/** A line of goods within an activity. */
export interface ArrivingGoods {
  product_id: number;
  product_name: string;
  variant?: string;
  image?: { url: string } | null;
  sum_of_amount: number;
  sum_of_un_pick_amount: number;
  sum_of_pick_amount: number;
}

/** The rows that a shop confirms together. */
interface Confirmed {
  branch_id: number;
  rows: readonly GroupDistribution[];
  /** The rows were ticked in the list. Otherwise one was opened. */
  isTicked: boolean;
}

/** What differs between kinds of group activities when their goods arrive. */
export interface ArrivalKind {
  list: RouteName;
  detail: RouteName;
  /** The name of the detail's parameter for the row. */
  as: 'promotion' | 'goods';
  /** The placeholder of the search field. */
  placeholder: () => string;
  /** The right to confirm. */
  right: AppRight;
  find: (asked: Asked & { words: string }) => Promise<GroupDistribution[]>;
  /** Reads the goods of an activity. Absent where a row is about one product. */
  goods?: (at: { promotion_id: number; branch_id?: number }) => Promise<ArrivingGoods[]>;
  /** Confirms an arrival. A second confirmation would restart the days for fetching the goods. */
  confirm: (confirmed: Confirmed) => Promise<unknown>;
}

/** After a lost reply, checks whether none of the rows awaits the shop any more. */
const confirmed = (call: ArrivalKind['confirm'], find: ArrivalKind['find']): ArrivalKind['confirm'] =>
  once(call, async ({ branch_id, rows }) => {
    const left = new Set((await find({ branch_id, pending: true, words: '' })).filter(awaitsShop).map(keyOfArrival));
    return !rows.some((row) => left.has(keyOfArrival(row)));
  });

/** Kinds where a shop confirms a whole activity. */
function ofActivities(object: string, right: AppRight) {
  const find = mall.postList<GroupDistribution, Asked & { promotion_name: string }>(`${object}.promotion.find`);
  const distribute = mall.post<void, { promotion_id: number; branch_id: number }>(`${object}.distribute`, { right });
  const asked: ArrivalKind['find'] = ({ words, ...rest }) => find({ ...rest, promotion_name: words });
  return {
    right,
    as: 'promotion',
    placeholder: () => $t({ defaultMessage: '输入活动名称查询' }),
    find: asked,
    goods: mall.getList<ArrivingGoods, { promotion_id: number; branch_id?: number }>(`${object}.promotion.detail.find`),
    confirm: confirmed(
      ({ branch_id, rows: [row] }) => distribute({ promotion_id: row!.promotion_id, branch_id }),
      asked,
    ),
  } satisfies Partial<ArrivalKind>;
}

export const chainArrival: ArrivalKind = {
  ...ofActivities('groupchaindistribution', mallRight('群接龙-审核')),
  list: 'zorvane/group-solitaire-v2/distribution',
  detail: 'zorvane/group-solitaire-v2/distribution-detail',
};

export const qualityArrival: ArrivalKind = {
  ...ofActivities('qualitygrouppurchasedistribution', mallRight('好货团-审核')),
  list: 'zorvane/zorvane-hht/distribution',
  detail: 'zorvane/zorvane-hht/distribution-detail',
};

const grouppurchaseDistributionFind = mall.postList<GroupDistribution, Asked & { product_name: string }>(
  'grouppurchasedistribution.detail.find',
);
type GoodsOfActivity = Pick<GroupDistribution, 'product_id' | 'mix_product_id' | 'promotion_id'>;
const CONFIRM_PURCHASES = mallRight('拼团活动-审核');
const grouppurchaseDistributionDistribute = mall.post<
  void,
  { branch_id: number } & (GoodsOfActivity | { infos: GoodsOfActivity[] })
>('grouppurchasedistribution.distribute', { right: CONFIRM_PURCHASES });
const findGoods: ArrivalKind['find'] = ({ words, ...rest }) =>
  grouppurchaseDistributionFind({ ...rest, product_name: words });

/** Many goods may arrive together, so they are ticked in the list. */
export const purchaseArrival: ArrivalKind = {
  list: 'zorvane/zorvane-grouppurchase-promotion/distribution',
  detail: 'zorvane/zorvane-grouppurchase-promotion/distribution-detail',
  right: CONFIRM_PURCHASES,
  as: 'goods',
  placeholder: () => $t({ defaultMessage: '输入拼团活动商品名称' }),
  find: findGoods,
  confirm: confirmed(({ branch_id, rows, isTicked }) => {
    const infos = rows.map(({ product_id, mix_product_id, promotion_id }) => ({
      product_id,
      mix_product_id,
      promotion_id,
    }));
    return grouppurchaseDistributionDistribute({ branch_id, ...(isTicked ? { infos } : infos[0]!) });
  }, findGoods),
};
