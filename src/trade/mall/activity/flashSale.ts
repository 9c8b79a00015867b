import { picked } from '#/components/form/formRows';
import { $t } from '#/services/text/intl';
import { type Activity, type ActivityGoods, newActivity } from '#/trade/mall/activity/activity';
import { activityKind } from '#/trade/mall/activity/activityKind';
import { goodsFact } from '#/trade/mall/activity/activityTexts';
import {
  couponField,
  productsField,
  reachFields,
  shareFields,
  tagField,
  usualFields,
} from '#/trade/mall/activity/commonFields';
import { type FlashHourDiscount, hourNames, pickFlashHours } from '#/trade/mall/activity/flashHours';
import {
  type LimitMode,
  limitFields,
  limitModeField,
  priceField,
  shownSalesFields,
  stockField,
  stockProblem,
  withLimits,
} from '#/trade/mall/activity/lineFields';
import { switchRows } from '#/trade/mall/activity/rows';

interface FlashGoods extends ActivityGoods {
  /** The hours at which the goods are sold, each with its own discount. */
  hour_discounts?: FlashHourDiscount[];
  /** The hours in activities of earlier versions, which have no discounts for them. */
  hours?: number[];
}

export interface FlashSale extends Activity {
  products?: FlashGoods[];
  limit_mode?: LimitMode;
  /** "NATURAL_DAY" is 过期抢购. */
  mode?: 'NATURAL_DAY' | 'HOUR';
  /** Resets the stock. */
  reset_limit?: boolean;
  coupon_disable?: boolean;
}

const openLine = (line: FlashGoods): FlashGoods => ({
  ...line,
  hour_discounts: line.hour_discounts ?? (line.hours ?? []).map((hour) => ({ hour })),
});

const lineProblem = (line: FlashGoods) =>
  line.hour_discounts?.length
    ? stockProblem(line)
    : $t({ defaultMessage: '商品"{name}"的秒杀点不能为空' }, { name: line.product_name });

/** 整点秒杀: goods that cost less at certain hours of the day. */
export const flashSale = activityKind<FlashSale>({
  right: '整点秒杀',
  hasEditRight: true,
  noun: () => $t({ defaultMessage: '整点秒杀' }),
  list: 'zorvane/zorvane-flashsale-promotion/orders',
  editor: 'zorvane/zorvane-flashsale-promotion/detail',
  object: 'flashsalepromotion',

  begin: () => ({
    ...newActivity(),
    tag: '整点秒杀',
    limit_mode: 'PER_LIMIT',
    coupon_disable: false,
    marked_member_labels: [],
  }),
  open: (stored) => ({
    ...stored,
    limit_mode: stored.limit_mode || 'PER_LIMIT',
    coupon_disable: !!stored.coupon_disable,
    products: stored.products?.map(openLine),
  }),
  fields: (held) => {
    const { record } = held;
    const goods = productsField(record);
    return {
      ...usualFields(held),
      tag: tagField(record, false),
      products: {
        ...goods,
        check: () => (record.products?.length ? record.products.map(lineProblem).find(Boolean) : goods.check?.()),
        sent: () => ({
          products: record.products?.map(({ hour_discounts = [], ...line }) => ({
            ...withLimits(line, record.limit_mode),
            hour_discounts,
            hours: hour_discounts.map(({ hour }) => hour),
          })),
        }),
      },
      ...reachFields(held),
      ...shareFields(),
      limit_mode: limitModeField(record),
      mode: {
        type: 'switch',
        title: $t({ defaultMessage: '过期抢购' }),
        value: record.mode === 'NATURAL_DAY',
        follow: (_, isOn) => ({ mode: isOn ? 'NATURAL_DAY' : 'HOUR' }),
        check: () =>
          record.mode === 'NATURAL_DAY' && record.reset_limit && $t({ defaultMessage: '开启过期抢购不允许重置库存' }),
      },
      ...switchRows({ reset_limit: $t({ defaultMessage: '库存重置' }) }),
      coupon_disable: couponField(record),
    };
  },
  goods: {
    products: {
      fields: (line, { record }) => ({
        price: priceField(line, $t({ defaultMessage: '秒杀价' })),
        max_amount: stockField(line, record),
        hour_discounts: {
          type: 'choice',
          title: $t({ defaultMessage: '秒杀点' }),
          placeholder: $t({ defaultMessage: '请选择秒杀点' }),
          required: true,
          text: hourNames(line.hour_discounts),
          open: () => picked(pickFlashHours(line.hour_discounts ?? []), (_, hour_discounts) => ({ hour_discounts })),
        },
        ...limitFields(line, record.limit_mode),
        ...shownSalesFields(line),
      }),
    },
  },
  summary: ({ products }) => [goodsFact(products)],
});
