import type { Openings } from '#test/phone/openings/opening';

const order = { id: 'F00000000011', name: '人民路店汇付账户', group: { name: '人民路店资金组织' } };
const atChannel = { order, merchant_no: 'M1', user_id: 'U1' };
const detail = { transaction_order: { id: 'ZJ1', business_type: '商品' }, transaction_withdraw: { amount: 5 } };
const log = { pay_id_str: '73261400200009000', pay_state: 0, reverse_state: -1, refunded_state: -1 };

export const openings: Openings = {
  'fund/contact/result': { params: { type: 'success', title: '操作成功' } },
  'fund/receipts/result': { params: { type: 'success', title: '操作成功' } },
  'fund/accounts/bind': { params: atChannel },
  'fund/accounts/confirm': { params: { order, balance: { withdraw_available_amount: 5200 } } },
  'fund/accounts/order': { params: { order } },
  'fund/accounts/recharge': { params: atChannel },
  'fund/accounts/record': { params: { order, id: 'T1' } },
  'fund/accounts/result': { params: { type: 'success', title: '操作成功' } },
  'fund/accounts-record/accounts': {
    params: { accounts: [], data: [{ accountId: order.id, accountName: order.name }], onChange: () => {} },
  },
  'fund/accounts-record/citic-detail': {
    params: { res: { item: { type: '01', date_time: '2026-12-24 10:15:00', memo: '' }, detail } },
  },
  'fund/accounts-record/detail': { params: { res: { item: { memo: null }, detail } } },
  'fund/fund-accounts-recharge/order': { params: { order: { id: 'CZ100001', state: 'CREATED' } } },
  'fund/fund-accounts-recharge/recharge': { params: { account: { id: 'CZ501', name: '人民路店货款户' } } },
  'fund/transactions/branches': { params: { branches: [] } },
  'fund/transactions/detail': { params: { log } },
};
