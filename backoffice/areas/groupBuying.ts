import dayjs from 'dayjs';
import { area, Refusal, takes } from '../area';
import type { Fields } from '../documents';
import { keptList } from '../keptList';
import type { World } from '../world';
import { type GroupObject, type Part, resultsOf, takesPart } from './groupResults';
import { activitiesIn } from './mallActivities';
import { variants } from './mallRecords';

/** The later stages of group activities: shops confirm the arrival of goods, and buyers fetch them. */

const activity = (world: World, object: string, id: unknown): Fields => {
  const found = activitiesIn(world, object).find((each) => each.id === Number(id));
  if (!found) throw new Refusal('活动不存在');
  return found;
};

interface Arrival {
  branch_id: number;
  promotion_id: number;
  /** Set for kinds that are confirmed product by product. */
  product_id?: number;
  at: string;
}
/** All confirmations, also repeated ones: the mall accepts each, and restarts the days for fetching the goods. */
export const arrivalsIn = (world: World, object: string): Arrival[] => keptList(world, `arrivals/${object}`);

const STAMP = 'YYYY-MM-DD HH:mm:ss';
/** Returns when the goods of an activity came to a shop. Those of long ago came on the morning after it. */
function arrivedAt(world: World, object: string, { id, end_time }: Fields, shop: number, product?: number) {
  const confirmed = arrivalsIn(world, object).findLast(
    ({ branch_id, promotion_id, product_id }) =>
      branch_id === shop && promotion_id === id && (!product || product_id === product),
  );
  const next = dayjs(end_time).add(1, 'day');
  const isLongAgo = next.add(2, 'week').isBefore(world.clock());
  return confirmed?.at ?? (isLongAgo ? next.startOf('day').hour(9).format(STAMP) : undefined);
}

/** Returns what a shop gets for its buyers, and what they have fetched. */
const arriving = (world: World, object: GroupObject, promotion: Fields, part: Part) => {
  const found = resultsOf(world, object, promotion, part);
  return {
    orders: {
      sum_of_order: found.order_count,
      sum_of_un_pick_order: found.order_count - found.shipped_order_count,
      sum_of_picked_order: found.shipped_order_count,
    },
    amounts: {
      sum_of_amount: found.sold_amount,
      sum_of_un_pick_amount: found.un_shipped_product_amount,
      sum_of_pick_amount: found.shipped_product_amount,
    },
  };
};

/** Returns activities that have begun and are offered at the shop; none without a shop. */
const soldAt = (world: World, object: string, branch_id: number | undefined): Fields[] =>
  branch_id
    ? activitiesIn(world, object).filter((each) => each.start_time <= world.time() && takesPart(each, branch_id))
    : [];
const isAsked = (pending: boolean | null, distributed_at: string | undefined): boolean =>
  pending === null || pending === !distributed_at;

/** The last time to fetch the goods. Some activities count the days from the confirmation. */
const pickEnd = ({ promise_end, after_distributed_days: days }: Fields, distributed_at: string | undefined) =>
  days && distributed_at ? dayjs(distributed_at).add(days, 'day').format(STAMP) : promise_end;

/** Calls for kinds where a shop confirms a whole activity. */
const byActivity = (object: GroupObject, arrival: string) => ({
  [`POST ${arrival}.promotion.find`]: takes(['branch_id', 'pending', 'promotion_name'], ({ body }, world) =>
    soldAt(world, object, body.branch_id)
      .map((each) => {
        const distributed_at = arrivedAt(world, object, each, body.branch_id);
        return {
          ...arriving(world, object, each, { shop: body.branch_id }).orders,
          promotion_id: each.id,
          promotion_name: each.name,
          promotion_end: each.end_time,
          distributed_at,
          pick_end: pickEnd(each, distributed_at),
          param: {
            after_distributed_days: each.after_distributed_days,
            after_distributed_time: each.after_distributed_time && `${each.after_distributed_time}:00`,
          },
        };
      })
      .filter(
        ({ promotion_name, distributed_at }) =>
          promotion_name.includes(body.promotion_name) && isAsked(body.pending, distributed_at),
      ),
  ),
  [`GET ${arrival}.promotion.detail.find`]: takes(['promotion_id', 'branch_id'], ({ query }, world) => {
    const promotion = activity(world, object, query.promotion_id);
    return promotion.products.map((line: Fields) => ({
      ...{ product_id: line.product_id, product_name: line.product_name, variant: line.variant },
      ...{ image: { url: line.image_url } },
      ...arriving(world, object, promotion, { goods: [line], shop: Number(query.branch_id) }).amounts,
    }));
  }),
  [`POST ${arrival}.distribute`]: takes(['branch_id', 'promotion_id'], ({ body }, world) => {
    arrivalsIn(world, object).push({ ...(body as Omit<Arrival, 'at'>), at: world.time() });
  }),
});

const PURCHASE = 'grouppurchasepromotion';
const GOODS = ['product_id', 'mix_product_id', 'promotion_id'] as const;

/** Returns one line for each product, as shops don't see variants. */
const goodsOf = (lines: Fields[]): Fields[] => [
  ...new Map([...lines].reverse().map((line) => [line.product_id, line])).values(),
];

export const groupBuying = area({
  prefix: '/zorvane-server-v2/quorix.zorvane.business.',
  payload: 'result',
  calls: {
    ...byActivity('groupchainpromotion', 'groupchaindistribution'),
    ...byActivity('qualitygrouppurchasepromotion', 'qualitygrouppurchasedistribution'),

    'POST grouppurchasedistribution.detail.find': takes(['branch_id', 'pending', 'product_name'], ({ body }, world) =>
      soldAt(world, PURCHASE, body.branch_id)
        .flatMap((sale) =>
          goodsOf(sale.products).map(({ product_id, product_name, image_url }) => {
            const distributed_at = arrivedAt(world, PURCHASE, sale, body.branch_id, product_id);
            const goods = sale.products.filter((line: Fields) => line.product_id === product_id);
            const { orders, amounts } = arriving(world, PURCHASE, sale, { goods, shop: body.branch_id });
            return {
              ...orders,
              sum_of_amount: amounts.sum_of_amount,
              ...{ promotion_id: sale.id, promotion_end: sale.end_time, product_id, mix_product_id: null },
              ...{ product_name, image: { id: product_id, url: image_url } },
              ...{ distributed_at, pick_end: pickEnd(sale, distributed_at) },
              param: { after_distributed_days: sale.after_distributed_days ?? null },
            };
          }),
        )
        .filter(
          ({ product_name, distributed_at }) =>
            product_name.includes(body.product_name) && isAsked(body.pending, distributed_at),
        ),
    ),
    'POST grouppurchasedistribution.distribute': takes(['branch_id', ...GOODS, { infos: GOODS }], ({ body }, world) => {
      const { branch_id, infos, ...one } = body as Fields;
      for (const { promotion_id, product_id } of infos ?? [one])
        arrivalsIn(world, PURCHASE).push({ branch_id, promotion_id, product_id, at: world.time() });
    }),

    'GET groupchainpromotion.summary': takes(['promotion_id'], ({ query }, world) => {
      const promotion = activity(world, 'groupchainpromotion', query.promotion_id);
      const { order_count, customer_count } = resultsOf(world, 'groupchainpromotion', promotion);
      return {
        ...{ order_count, customer_count },
        products: promotion.products.map((line: Fields) => ({
          ...{ product_name: line.product_name, show_name: line.show_name, variant: line.variant, price: line.price },
          ...resultsOf(world, 'groupchainpromotion', promotion, { goods: [line] }),
        })),
      };
    }),
    'GET grouppurchasepromotion.page.product.find': takes(['promotion_id'], ({ query }, world) => {
      const promotion = activity(world, PURCHASE, query.promotion_id);
      return promotion.products.map((line: Fields) => {
        const results = resultsOf(world, PURCHASE, promotion, { goods: [line] });
        // Two buyers make a group. None of them was new.
        const group_created_count = Math.ceil(results.order_count / 2);
        return {
          ...{ product_id: line.product_id, product_name: line.product_name, price: line.price, ...results },
          ...{ group_created_count, group_joined_count: results.order_count - group_created_count },
          ...{ new_purchase_order_count: 0, new_purchase_shipped_order_count: 0 },
        };
      });
    }),
    'POST grouppurchasepromotion.switch': takes(['id', 'enable'], ({ body }, world) => {
      activity(world, PURCHASE, body.id).enable = body.enable;
    }),
    'GET grouppurchasesettings.read': (_, world) => {
      const [{ id, product } = { id: 1, product: { id: 1 } }] = variants(world);
      return { self_create_product: { product_id: product.id, variant_id: id } };
    },

    'POST qualitygrouppurchasepromotion.attachinfo.find': takes(['type'], ({ body }) =>
      (({ LABEL: ['有机', '当季'], PROMISE: ['坏果包赔'], FANS: ['店长的群'] }) as Record<string, string[]>)[
        body.type
      ]!.map((name, place) => ({ id: place + 1, content: JSON.stringify({ name }) })),
    ),
  },
});
