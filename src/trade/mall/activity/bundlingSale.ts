import { $t } from '#/services/text/intl';
import { optionsOf } from '#/services/text/sharedEnums';
import { type Activity, type ActivityGoods, isRunning, newActivity } from '#/trade/mall/activity/activity';
import { activityKind } from '#/trade/mall/activity/activityKind';
import { goodsFact } from '#/trade/mall/activity/activityTexts';
import { couponField, type Paid, payFields, reachFields, usualFields } from '#/trade/mall/activity/commonFields';
import { priceField, shownSalesFields, stockField } from '#/trade/mall/activity/lineFields';
import { chosenRow, numberRow, numberRows } from '#/trade/mall/activity/rows';

interface AccessoryGoods extends ActivityGoods {
  /** The quantity that comes with each bundle. */
  fixed_amount?: number;
}

export interface BundlingSale extends Activity, Paid {
  accessory_products?: AccessoryGoods[];
  /** How buyers get the goods. */
  pick_types?: string[];
  /** The only way to get the goods, in activities of earlier versions. */
  pick_type?: string;
  /** The least and the most accessories that a buyer takes. */
  sub_variant_lower_limit?: number;
  sub_variant_upper_limit?: number | null;
  max_amount_per_customer?: number | null;
  coupon_disable?: boolean;
}

const pickTypes = () =>
  optionsOf({
    SELF_PICK: $t({ defaultMessage: '到店自提' }),
    DELIVERY: $t({ defaultMessage: '同城配送' }),
    EXPRESS: $t({ defaultMessage: '快递发货' }),
  });

/** 商品套餐: goods that are sold together with others, at prices of the bundle. */
export const bundlingSale = activityKind<BundlingSale>({
  right: '商品套餐',
  noun: () => $t({ defaultMessage: '商品套餐' }),
  list: 'zorvane/zorvane-bundlingsale-promotion/list',
  editor: 'zorvane/zorvane-bundlingsale-promotion/detail',
  object: 'bundlingsalepromotion',
  query: { types: [] },

  begin: () => ({
    ...newActivity(),
    pick_types: ['SELF_PICK'],
    point_max_ratio: 0,
    pay_types: ['WEAPP', 'ALIPAY', 'CARD', 'POINT'],
    max_amount_per_customer: null,
    sub_variant_lower_limit: 1,
    sub_variant_upper_limit: null,
    coupon_disable: true,
  }),
  open: (stored) => ({
    ...stored,
    pick_types: stored.pick_types?.length ? stored.pick_types : [stored.pick_type || 'SELF_PICK'],
  }),
  fields: (held) => {
    const { record } = held;
    const ways = pickTypes();
    const { products, accessory_products, pick_types } = record;
    const { sub_variant_lower_limit: least, sub_variant_upper_limit: most } = record;
    return {
      ...usualFields(held),
      products: { isOpen: true, check: () => !products?.length && $t({ defaultMessage: '请选择主商品' }) },
      accessory_products: {
        isOpen: true,
        check: () => !accessory_products?.length && $t({ defaultMessage: '请选择搭配商品' }),
        // The limit for one order can't change while the activity runs, even if it was never set.
        sent: () => ({
          accessory_products: accessory_products?.map((line) => ({
            ...line,
            fixed_amount: line.fixed_amount || null,
            ...(!isRunning(record) && { max_amount_per_order: line.max_amount_per_order || 1 }),
          })),
        }),
      },
      ...reachFields(held),
      ...payFields(record, true),
      pick_types: {
        ...chosenRow<BundlingSale, string>(
          {
            title: $t({ defaultMessage: '配送方式' }),
            required: true,
            value: (pick_types ?? []).map(
              (value) => ways.find((way) => way.value === value) ?? { value, label: value },
            ),
            asks: $t({ defaultMessage: '选择配送方式' }),
            fetch: async () => ways,
          },
          (chosen) => ({ pick_types: chosen.map(({ value }) => value) }),
        ),
        check: () => !pick_types?.length && $t({ defaultMessage: '请选择配送方式' }),
      },
      sub_variant_lower_limit: {
        ...numberRow('choice', record, 'sub_variant_lower_limit', $t({ defaultMessage: '搭配商品起购量' }), {
          required: true,
        }),
        check: () => {
          if (!least) return $t({ defaultMessage: '请输入搭配商品起购量' });
          return most && least > most && $t({ defaultMessage: '搭配商品起购量 ≤ 搭配商品限购量' });
        },
      },
      ...numberRows('limit', record, {
        sub_variant_upper_limit: $t({ defaultMessage: '搭配商品限购量' }),
        max_amount_per_customer: $t({ defaultMessage: '每人限购数量' }),
      }),
      coupon_disable: couponField(record),
    };
  },
  goods: {
    products: {
      stays: true,
      fields: (line, { record }) => ({
        price: priceField(line, $t({ defaultMessage: '套餐价' })),
        max_amount: stockField(line, record, { kind: $t({ defaultMessage: '主商品' }) }),
        ...shownSalesFields(line),
      }),
    },
    accessory_products: {
      stays: true,
      fixed: ['max_amount_per_order'],
      fresh: (line) => ({ ...line, max_amount_per_order: 1 }),
      fields: (line, { record }) => {
        const [most, fixed] = [line.max_amount_per_order || 1, line.fixed_amount || 1];
        return {
          price: priceField(line, $t({ defaultMessage: '套餐价' })),
          max_amount_per_order: {
            ...numberRow('count', line, 'max_amount_per_order', $t({ defaultMessage: '单笔限购' }), {
              bounds: [fixed],
            }),
            check: () => most < fixed && $t({ defaultMessage: '搭配商品的单笔限购必须大于等于固定加购数量' }),
            isCheckedLast: true,
          },
          max_amount: stockField(line, record, { kind: $t({ defaultMessage: '搭配商品' }) }),
          ...shownSalesFields(line),
          ...numberRows(
            'limit',
            line,
            { fixed_amount: $t({ defaultMessage: '固定加购数量' }) },
            { placeholder: undefined, bounds: isRunning(record) ? [0, most] : undefined },
          ),
        };
      },
    },
  },
  summary: ({ products = [], accessory_products = [] }) => [goodsFact([...products, ...accessory_products])],
});
