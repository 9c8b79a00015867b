import { newCoupon } from '#/trade/mall/activity/couponSetting';
import type { FullDiscountActivity } from '#/trade/mall/activity/fullDiscount';
import { wholeRange } from '#/trade/mall/activity/goodsScope';
import { mallUser } from '#test/mallUser';
import type { Openings } from '#test/phone/openings/opening';

const state = mallUser();
const onChange = () => {};
const line = { product_id: 1, variant_id: 11, product_name: '苹果', variant_name: '一份', price: 3, max_amount: 9 };
/** A part of a new activity with one line. */
const part = <Draft extends object>(valueData: Draft) => ({
  params: { valueData: { ...valueData, products: [line] }, index: 0, onChange },
  state,
});
const limited = { discount_type: 'SPECIAL_PRICE', param: { cycle_rule: { switch: true } } } as const;
const rewarded = {
  calculate_rule: 'MONEY',
  use_rule: 'FLOOR',
  detail_params: [{}],
  cycle_rule: {},
  member_type: 'ALL',
  scope: wholeRange,
} satisfies FullDiscountActivity;
const stepped = { conditions: [{ id: 0, condition_money: 1, limit_amount: 1 }], scope: wholeRange };
const page = { params: { id: 101 }, state };

export const openings: Openings = {
  'zorvane/group-solitaire-v2/group-count': { params: { item: {}, onChange } },
  'zorvane/group-solitaire-v2/pay-type': { params: { value: ['WEAPP'], onChange } },
  'zorvane/group-solitaire-v2/pick-date-setting': { params: { valueData: {}, onChange } },
  'zorvane/zorvane-hht/pick-date-setting': { params: { valueData: { pick_date_type: 'DAYS' }, onChange } },
  'zorvane/zorvane-bale-promotion/detail': page,
  'zorvane/zorvane-bale-promotion/orders': { state },
  'zorvane/zorvane-flashsale-promotion/detail': page,
  'zorvane/zorvane-flashsale-promotion/flash-hours': { params: { value: [{ hour: 8 }], onChange } },
  'zorvane/zorvane-flashsale-promotion/good-settings': part({}),
  'zorvane/zorvane-flashsale-promotion/orders': { state },
  'zorvane/zorvane-flashsale-promotion/settings': part({}),
  'zorvane/zorvane-fulldiscount-promotion/coupon-detail': { params: { item: [newCoupon], onChange } },
  'zorvane/zorvane-fulldiscount-promotion/cycle-rule/index': { params: { value: {}, isEditable: true, onChange } },
  'zorvane/zorvane-fulldiscount-promotion/detail': page,
  'zorvane/zorvane-fulldiscount-promotion/discount-setting': part(rewarded),
  'zorvane/zorvane-fulldiscount-promotion/extra-setting': part(rewarded),
  'zorvane/zorvane-fulldiscount-promotion/orders': { state },
  'zorvane/zorvane-fulldiscount-promotion/present-detail': {
    params: { value: { presents: [{ amount: 1 }] }, onChange },
  },
  'zorvane/zorvane-limitdiscount-promotion/cycle-rule': {
    params: { value: { day_of_week: [1] }, isEditable: true, onChange },
  },
  'zorvane/zorvane-limitdiscount-promotion/detail': page,
  'zorvane/zorvane-limitdiscount-promotion/extra-setting': part(limited),
  'zorvane/zorvane-limitdiscount-promotion/good-setting': part(limited),
  'zorvane/zorvane-limitdiscount-promotion/orders': { state },
  'zorvane/zorvane-live-promotion/detail': { params: { id: 501 }, state },
  'zorvane/zorvane-live-promotion/goods': { params: { value: [], onChange } },
  'zorvane/zorvane-live-promotion/orders': { state },
  'zorvane/zorvane-bundlingsale-promotion/detail': page,
  'zorvane/zorvane-bundlingsale-promotion/list': { state },
  'zorvane/zorvane-markuppurchase-promotion/detail': page,
  'zorvane/zorvane-markuppurchase-promotion/discount-setting': { params: { value: stepped, onChange } },
  'zorvane/zorvane-markuppurchase-promotion/good-setting': part(stepped),
  'zorvane/zorvane-markuppurchase-promotion/orders': { state },
  'zorvane/zorvane-massbargain-promotion/coupon-detail': { params: { item: [newCoupon], onChange } },
  'zorvane/zorvane-massbargain-promotion/detail': page,
  'zorvane/zorvane-massbargain-promotion/orders': { state },
  'zorvane/zorvane-newcomerpurchase-promotion/detail': page,
  'zorvane/zorvane-newcomerpurchase-promotion/extra-setting': part({ param: {} }),
  'zorvane/zorvane-newcomerpurchase-promotion/good-setting': part({ param: {} }),
  'zorvane/zorvane-newcomerpurchase-promotion/orders': { state },
};
