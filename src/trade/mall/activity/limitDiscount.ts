import { product, round } from '#/services/numbers/round';
import { $t } from '#/services/text/intl';
import { optionsOf } from '#/services/text/sharedEnums';
import { type Activity, type ActivityGoods, isGiven, newActivity } from '#/trade/mall/activity/activity';
import { activityKind } from '#/trade/mall/activity/activityKind';
import { goodsFact } from '#/trade/mall/activity/activityTexts';
import { overlapField, paramField, productsField, reachFields, taggedFields } from '#/trade/mall/activity/commonFields';
import { cycleField, cycleText, everyDay, openCycle, type PromotionCycleRule } from '#/trade/mall/activity/cycleRule';
import {
  type LimitMode,
  limitFields,
  limitModeField,
  priceField,
  shownSalesFields,
  stockField,
  withLimits,
} from '#/trade/mall/activity/lineFields';
import { tenths } from '#/trade/mall/activity/rate';
import { numberRow } from '#/trade/mall/activity/rows';

export interface LimitDiscountPromotion extends Activity {
  /** A price for each line, or one rate for all of them. */
  discount_type: 'SPECIAL_PRICE' | 'DISCOUNT';
  /** The share of the price to pay: 0.85 is 8.5折. */
  discount_rate?: number | null;
  order_limit?: number | null;
  overlap_allowances?: string[];
  param: { limit_mode?: LimitMode; cycle_rule: PromotionCycleRule };
}

const isRated = ({ discount_type }: LimitDiscountPromotion): boolean => discount_type === 'DISCOUNT';

/** Returns what buyers pay for a line; undefined without a rate. */
export const paidPrice = (record: LimitDiscountPromotion, { price, std_price, current_std_price }: ActivityGoods) => {
  if (!isRated(record)) return price;
  const usual = std_price ?? current_std_price;
  return record.discount_rate && usual ? round(product(usual, record.discount_rate), 2) : undefined;
};

/** Shows the picture of the product for variants without one. */
const withPicture = (line: ActivityGoods): ActivityGoods => {
  const image_url = line.image_url || line.images?.[0]?.url;
  return image_url ? { ...line, image_url } : line;
};

/** 限时折扣: chosen goods cost less for a while, or at certain hours of it. */
export const limitDiscount = activityKind<LimitDiscountPromotion>({
  right: '限时折扣',
  hasEditRight: true,
  noun: () => $t({ defaultMessage: '限时折扣活动' }),
  list: 'zorvane/zorvane-limitdiscount-promotion/orders',
  editor: 'zorvane/zorvane-limitdiscount-promotion/detail',
  object: 'limitdiscountpromotion',
  idName: 'promotion_id',
  query: { types: [] },

  begin: () => ({
    ...newActivity(),
    tag: '限时折扣',
    discount_type: 'SPECIAL_PRICE',
    discount_rate: null,
    order_limit: null,
    param: { limit_mode: 'PER_LIMIT', cycle_rule: everyDay },
    marked_member_labels: [],
    overlap_allowances: [],
  }),
  open: ({ param, ...stored }) => ({
    ...stored,
    param: { ...param, limit_mode: param?.limit_mode || 'PER_LIMIT', cycle_rule: openCycle(param?.cycle_rule) },
  }),
  fields: (held) => {
    const { record } = held;
    const { discount_rate, param } = record;
    const cycle = cycleField(param, 'zorvane/zorvane-limitdiscount-promotion/cycle-rule');
    const sentParam = { ...param, ...cycle.sent?.() };
    return {
      ...taggedFields(held),
      products: {
        ...productsField(record),
        sent: () => ({ products: record.products?.map((line) => withPicture(withLimits(line, param.limit_mode))) }),
      },
      ...reachFields(held),
      title: { isOpen: true },
      image: { isOpen: true },
      cycle_rule: paramField(record, cycle, sentParam),
      discount_type: {
        type: 'options',
        title: $t({ defaultMessage: '优惠方式' }),
        field: 'discount_type',
        required: true,
        options: optionsOf({
          SPECIAL_PRICE: $t({ defaultMessage: '特价' }),
          DISCOUNT: $t({ defaultMessage: '折扣' }),
        }),
        also: ['discount_rate'],
      },
      discount_rate: {
        ...numberRow('rate', record, 'discount_rate', $t({ defaultMessage: '折扣' }), {
          required: true,
          visible: isRated(record),
          unit: $t({ defaultMessage: '折' }),
          bounds: [0.1, 10],
        }),
        check: () => isRated(record) && !discount_rate && $t({ defaultMessage: '请输入折扣' }),
        isCheckedLast: true,
        sent: () => (isRated(record) ? { discount_rate } : {}),
      },
      limit_mode: paramField(record, limitModeField(param), sentParam),
      overlap_allowances: overlapField(record, ['优惠券', '满减送']),
    };
  },
  goods: {
    products: {
      fields: (line, { record }) => {
        const { product_name: name, price, max_amount, max_amount_per_order } = line;
        const { max_amount_per_order: limit, ...limits } = limitFields(line, record.param.limit_mode);
        const most = max_amount || Number.POSITIVE_INFINITY;
        return {
          price: isRated(record)
            ? undefined
            : {
                ...priceField(line, $t({ defaultMessage: '活动价' })),
                check: () => !isGiven(price) && $t({ defaultMessage: '商品"{name}"的活动价不能为空' }, { name }),
                isCheckedLast: true,
              },
          max_amount: stockField(line, record),
          max_amount_per_order: limit && {
            ...limit,
            check: () =>
              (max_amount_per_order ?? 0) > most &&
              $t({ defaultMessage: '商品"{name}"的单笔限购不能大于活动库存' }, { name }),
            isCheckedLast: true,
          },
          ...limits,
          ...shownSalesFields(line),
        };
      },
    },
  },
  summary: (record) => [
    isRated(record) && [
      $t({ defaultMessage: '价格：' }),
      $t({ defaultMessage: '打{rate}折' }, { rate: tenths(record.discount_rate) ?? 0 }),
    ],
    goodsFact(record.products),
    !!record.param.cycle_rule.switch && [$t({ defaultMessage: '重复：' }), cycleText(record.param.cycle_rule)],
  ],
});
