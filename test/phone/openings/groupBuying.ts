import { newOwnLine } from '#/trade/mall/group/groupPurchase';
import { mallUser } from '#test/mallUser';
import type { Openings } from '#test/phone/openings/opening';

const state = mallUser();
const onChange = () => {};
const line = { product_id: 1, variant_id: 11, product_name: '苹果', variant_name: '一份', price: 3, max_amount: 9 };
const page = { params: { id: 101 }, state };
const item = { params: { item: { full_discount_params: [{ full_money: 9, discount_money: 1 }] }, onChange }, state };
const members = { params: { item: { member_discount_params: [{ member_level: 1, discount: 0.9 }] }, onChange }, state };
const good = { params: { valueData: { products: [line] }, index: 0, onChange }, state };
const sums = { sum_of_order: 3, sum_of_un_pick_order: 1, sum_of_picked_order: 2 };
const promotion = { promotion_id: 101, promotion_name: '接龙', promotion_end: '2099-01-01 00:00:00', ...sums };
const branch = { value: 911, label: '人民路店' };

export const openings: Openings = {
  'zorvane/group-solitaire-v2/create': page,
  'zorvane/group-solitaire-v2/distribution': { state },
  'zorvane/group-solitaire-v2/distribution-detail': { params: { promotion, branch }, state },
  'zorvane/group-solitaire-v2/first-discount': item,
  'zorvane/group-solitaire-v2/full-discount': item,
  'zorvane/group-solitaire-v2/good-setting': good,
  'zorvane/group-solitaire-v2/group-data': page,
  'zorvane/group-solitaire-v2/member': members,
  'zorvane/group-solitaire-v2/orders': { state },
  'zorvane/group-solitaire-v2/settings': { params: { valueData: { group_following: 'LABEL' }, onChange }, state },
  'zorvane/group-solitaire-v2/wecom-discount': item,
  'zorvane/zorvane-grouppurchase-promotion/crowds': { params: { valueData: {}, onChange }, state },
  'zorvane/zorvane-grouppurchase-promotion/detail': page,
  'zorvane/zorvane-grouppurchase-promotion/distribution': { state },
  'zorvane/zorvane-grouppurchase-promotion/distribution-detail': {
    params: { goods: { ...promotion, product_id: 1, product_name: '草莓' }, branch },
    state,
  },
  'zorvane/zorvane-grouppurchase-promotion/good-setting': {
    params: {
      valueData: {},
      productIndex: 0,
      variantGood: newOwnLine({ product_id: 1, variant_id: 11 }),
      autoCreate: true,
      isSelfCreate: true,
      onChange,
    },
    state,
  },
  'zorvane/zorvane-grouppurchase-promotion/group-data': { params: { item: { id: 101 } }, state },
  'zorvane/zorvane-grouppurchase-promotion/member': {
    params: { item: { discount_rules: [{ member_level: 1 }] }, onChange },
    state,
  },
  'zorvane/zorvane-grouppurchase-promotion/orders': { state },
  'zorvane/zorvane-grouppurchase-promotion/pick-type-select': {
    params: { saveData: {}, setSaveData: onChange, multiple: true, showDelivry: true },
    state,
  },
  'zorvane/zorvane-grouppurchase-promotion/pick-up-time-setting': {
    params: { valueData: {}, selectItem: 'days', onChange },
    state,
  },
  'zorvane/zorvane-hht/detail': page,
  'zorvane/zorvane-hht/distribution': { state },
  'zorvane/zorvane-hht/distribution-detail': { params: { promotion, branch }, state },
  'zorvane/zorvane-hht/first-discount': item,
  'zorvane/zorvane-hht/full-discount': item,
  'zorvane/zorvane-hht/good-setting': good,
  'zorvane/zorvane-hht/member': members,
  'zorvane/zorvane-hht/orders': { state },
  'zorvane/zorvane-hht/wecom-discount': item,
};
