import { requisitionTag } from '#/trade/requisition/requisitionState';

test.each([
  [1, '制单', '待处理', '待审核'],
  [0, '制单|作废', '待处理', '已作废'],
  [3, '制单|审核|中止', '部分发货', '已中止'],
  [3, '制单|审核|作废', '待处理', '已作废'],
  [9, '制单|审核|失效', '待处理', '已失效'],
  [9, '制单|审核|失效', '部分发货', '部分发货'],
  [2, '制单|审核', '全部发货', '全部发货'],
])('a requisition in state %s, %s, %s reads %s', (orderState, orderStateName, requestOrderTransferState, text) => {
  expect(requisitionTag({ orderState, orderStateName, requestOrderTransferState })?.text).toBe(text);
});
