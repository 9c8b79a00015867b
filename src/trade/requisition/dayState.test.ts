import { dayState, nextRequestStep } from '#/trade/requisition/dayState';

test.each([
  ['a received order that was taken back', { orderState: 3, inDate: '2026-12-20' }, '已收货', 'return'],
  ['a pending one that is partly sent', { orderState: 1, requestOrderTransferState: '部分发货' }, '配送中', 'decide'],
  ['an audited one that is partly sent', { orderState: 2, requestOrderTransferState: '部分发货' }, '配送中', 'receive'],
  ['an audited one that waits', { orderState: 2, requestOrderTransferState: '待处理' }, '待处理', 'revoke'],
  ['a void one', { orderState: 3, requestOrderTransferState: '待处理' }, '已作废', undefined],
])('%s', (...each) => {
  const [, order, state, step] = each;
  expect([dayState(order), nextRequestStep(order)]).toEqual([state, step]);
});
