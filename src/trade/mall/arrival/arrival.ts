import dayjs from 'dayjs';
import type { Fact } from '#/documents/DocumentRow';
import { serverNow } from '#/services/http/serverClock';
import { $t } from '#/services/text/intl';
import type { Option } from '#/services/text/sharedEnums';
import type { MallMedia } from '#/trade/mall/media/uploads';

/** Goods of a group activity at one shop. Buyers can fetch them after the shop has confirmed them. */
export interface GroupDistribution {
  promotion_id: number;
  promotion_name?: string;
  /** "YYYY-MM-DD HH:mm:ss". Orders can still come until then. */
  promotion_end: string;
  /** The time of the shop's confirmation. */
  distributed_at?: string;
  /** The last time to fetch the goods. */
  pick_end?: string;
  sum_of_order: number;
  sum_of_un_pick_order: number;
  sum_of_picked_order: number;
  param?: {
    /** Days after the confirmation. */
    after_distributed_days?: number;
    /** The time on that day, as "HH:mm:ss". */
    after_distributed_time?: string;
  };
  /** Only in group purchases, which are confirmed product by product. */
  product_id?: number;
  mix_product_id?: number | null;
  product_name?: string;
  image?: MallMedia | null;
  sum_of_amount?: number;
}

/** The shown shop. Users may have none. */
export type ArrivalShop = Option<number> & { show_name?: string };

export const keyOfArrival = ({ promotion_id, mix_product_id, product_id }: GroupDistribution): string =>
  `${promotion_id}-${mix_product_id || product_id || ''}`;

const FULL = 'YYYY-MM-DD HH:mm:ss';
const timeNow = (): string => dayjs(serverNow()).format(FULL);

/** Whether orders can no longer come. */
export const isOrderingOver = ({ promotion_end }: GroupDistribution): boolean => promotion_end <= timeNow();
export const awaitsShop = ({ distributed_at }: GroupDistribution): boolean => !distributed_at;

/** The last time to fetch the goods, where it depends on the confirmation. */
export function pickEndText({ param }: GroupDistribution): string {
  const { after_distributed_days: days, after_distributed_time: time } = param ?? {};
  if (typeof days !== 'number') return '';
  return $t({ defaultMessage: '确认后{days}天 {time}' }, { days, time: time?.slice(0, 5) ?? '' }).trim();
}

/** The quantity that lies at the shop, or that will arrive. */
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
