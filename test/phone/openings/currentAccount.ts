import { currentAccountOf } from '#backoffice/seed/currentAccount';
import { type Openings, world } from '#test/phone/openings/opening';

const group = { id: 301, name: '鲜果汇资金组织' };
const unit = { id: '', name: '' };
const days = { start: '2026-12-01', end: '2026-12-24' };
const defaultDate = { ...days, type: '月' };
const business_type = '商品';
const contact = {
  id: 'YS1',
  audit_at: '2026-12-24 08:00:00',
  business_type,
  order_type: '应付单',
  quick_order_type: '调出单',
  show_business_type: 'ITEM_BRANCH',
  ref_bill_nos: ['MO1'],
  order_details: [{ detail_num: 1, item_name: '苹果', initial_amount: 5 }],
};

/** The user's organisation. */
const state = { unionUser: { group: { group_id: 302, group_name: '人民路店资金组织' } } };

const payment = currentAccountOf(world).find(({ settles }) => settles)!;

export const openings: Openings = {
  'fund/contact/balance-detail': {
    params: { group, unit, business_type, groupName: '', calculationType: 1, orderType: [], defaultDate },
  },
  'fund/contact/calculate-detail': { params: { calculationType: 1, business_type, defaultDate } },
  'fund/contact/detail': { params: { contact } },
  'fund/contact/freeze-details': { params: { order: { id: 'DJ1', state: 'CONFIRMED', amount: 5 } } },
  'fund/contact/freeze-list': { state, params: { group, unit, dst_group: { id: 301 } } },
  'fund/contact/order-list': {
    state,
    params: { title: '应收明细', businessType: business_type, groupId: 301, defaultDate },
  },
  'fund/contact/recharge': { params: { date: days, defaultGroup: group } },
  'fund/contact/recharge-transfer': {
    params: { order: { id: 'FK1' }, rechargeType: 'ONLINE_PAY', codeCardUrl: 'https://example.com' },
  },
  'fund/contact/record': { params: { id: payment.id } },
};
