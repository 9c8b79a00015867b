import dayjs from 'dayjs';
import type { Fact } from '#/documents/DocumentRow';
import { serverNow } from '#/services/http/serverClock';
import { $t } from '#/services/text/intl';
import type { Option } from '#/services/text/sharedEnums';
import type { MallMedia } from '#/trade/mall/media/uploads';

/** Goods of a group activity at one shop, which await their buyers as soon as the shop confirms them. */
export interface GroupDistribution {
  promotion_id: number;
  promotion_name?: string;
  /** "YYYY-MM-DD HH:mm:ss". Until then more may be ordered. */
  promotion_end: string;
  /** When the shop has confirmed them. */
  distributed_at?: string;
  /** Until then they can be fetched. */
  pick_end?: string;
  sum_of_order: number;
  sum_of_un_pick_order: number;
  sum_of_picked_order: number;
  param?: {
    /** So many days after the confirmation. */
    after_distributed_days?: number;
    /** The time of that day, as "HH:mm:ss". */
    after_distributed_time?: string;
  };
  /** Group purchases are confirmed goods by goods. */
  product_id?: number;
  mix_product_id?: number | null;
  product_name?: string;
  image?: MallMedia | null;
  sum_of_amount?: number;
}

/** The shop that is looked at; users may have none. */
export type ArrivalShop = Option<number> & { show_name?: string };

export const keyOfArrival = ({ promotion_id, mix_product_id, product_id }: GroupDistribution): string =>
  `${promotion_id}-${mix_product_id || product_id || ''}`;

const FULL = 'YYYY-MM-DD HH:mm:ss';
const timeNow = (): string => dayjs(serverNow()).format(FULL);

/** Nobody orders any more. */
export const isOrderingOver = ({ promotion_end }: GroupDistribution, now = timeNow()): boolean => promotion_end <= now;
export const awaitsShop = ({ distributed_at }: GroupDistribution): boolean => !distributed_at;

/** Until when the goods can be fetched, as long as it depends on the confirmation. */
export function pickEndText({ param }: GroupDistribution): string {
  const { after_distributed_days: days, after_distributed_time: time } = param ?? {};
  if (typeof days !== 'number') return '';
  return $t({ defaultMessage: '确认后{days}天 {time}' }, { days, time: time?.slice(0, 5) ?? '' }).trim();
}

/** How much lies at the shop, or comes to it. */
export const arrivalFacts = (row: GroupDistribution): (Fact | false)[] =>
  awaitsShop(row)
    ? [
        [$t({ defaultMessage: '订单数：' }), row.sum_of_order],
        row.sum_of_amount !== undefined && [$t({ defaultMessage: '商品数：' }), row.sum_of_amount],
      ]
    : [
        [$t({ defaultMessage: '待提货订单数：' }), row.sum_of_un_pick_order],
        [$t({ defaultMessage: '已提货订单数：' }), row.sum_of_picked_order],
      ];
