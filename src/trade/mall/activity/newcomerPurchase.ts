import { $t } from '#/services/text/intl';
import { type Activity, newActivity } from '#/trade/mall/activity/activity';
import { activityKind } from '#/trade/mall/activity/activityKind';
import { goodsFact } from '#/trade/mall/activity/activityTexts';
import { couponField, paramField, productsField, reachFields, taggedFields } from '#/trade/mall/activity/commonFields';
import { priceField, shownSalesFields, stockField } from '#/trade/mall/activity/lineFields';
import { numberRows } from '#/trade/mall/activity/rows';

export interface NewcomerPurchasePromotion extends Activity {
  /** How many goods one order may hold. */
  max_amount_per_order?: number | null;
  param: { coupon_disable?: boolean };
}

/** 新人购: special prices for first-time buyers. */
export const newcomerPurchase = activityKind<NewcomerPurchasePromotion>({
  right: '新人购',
  hasEditRight: true,
  noun: () => $t({ defaultMessage: '新人购活动' }),
  list: 'zorvane/zorvane-newcomerpurchase-promotion/orders',
  editor: 'zorvane/zorvane-newcomerpurchase-promotion/detail',
  object: 'newcomerpurchasepromotion',
  idName: 'promotion_id',
  query: { types: [] },

  begin: () => ({ ...newActivity(), tag: '新人专享', param: { coupon_disable: false }, products: [] }),
  open: ({ param, products, ...stored }) => ({
    ...stored,
    param: { ...param, coupon_disable: !!param?.coupon_disable },
    products: products?.map((line) => ({ ...line, new_product: false })),
  }),
  fields: (held) => {
    const { record } = held;
    return {
      ...taggedFields(held, { title: $t({ defaultMessage: '活动日期' }) }),
      products: productsField(record),
      ...reachFields(held),
      ...numberRows(
        'choice',
        record,
        { max_amount_per_order: $t({ defaultMessage: '商品购买数量' }) },
        { placeholder: $t({ defaultMessage: '请输入商品购买数量' }), bounds: [1] },
      ),
      coupon_disable: paramField(record, couponField(record.param)),
      // Newcomers have no level yet.
      member_levels: { sent: () => ({}) },
    };
  },
  goods: {
    products: {
      fields: (line, { record }) => ({
        price: priceField(line, $t({ defaultMessage: '新人价' })),
        max_amount: stockField(line, record),
        // Here 0 isn't the same as no limit.
        ...numberRows(
          'choice',
          line,
          { max_amount_per_order: $t({ defaultMessage: '单笔限购' }) },
          { placeholder: $t({ defaultMessage: '不填代表不限购' }) },
        ),
        ...shownSalesFields(line),
      }),
    },
  },
  summary: ({ products }) => [goodsFact(products)],
});
