import {
  beginReceiving,
  departmentsOf,
  isComplete,
  missingInReceiving,
  taskState,
  usualStorehouse,
  withWeight,
} from '#/trade/warehouse/directReceipt/receiveTask';
import type { ReceiveTaskDetail, WarehouseStorehouse } from '#/trade/warehouse/directReceipt/receiveTaskService';
import { speakChinese } from '#test/wire';

beforeAll(speakChinese);

const line = (more: Partial<ReceiveTaskDetail> = {}): ReceiveTaskDetail => ({
  receiveTaskFid: 'SR1',
  receiveTaskDetailSupplierNum: 1,
  receiveTaskDetailSupplierName: '海丰水产',
  purchaseTaskFid: 'CR1',
  purchaseTaskDetailNum: 1,
  purchaseUseQty: 10,
  purchaseBaseQty: 25,
  receiveTaskDetailUseRate: 2.5,
  ...more,
});

test.each([
  ['nothing yet', {}, 10, 25],
  ['a part', { receiveTaskDetailUseQty: 4, receiveTaskDetailBaseQty: 9.6 }, 6, 15.4],
  ['all', { receiveTaskDetailUseQty: 10, receiveTaskDetailBaseQty: 25 }, undefined, undefined],
  ['nothing of an unknown quantity', { purchaseUseQty: undefined }, undefined, undefined],
])('%s was received: the rest is proposed', (_, more, useQty, baseQty) => {
  const draft = beginReceiving(line(more as Partial<ReceiveTaskDetail>), 'append');
  expect([draft.receiveTaskDetailUseQty, draft.receiveTaskDetailBaseQty]).toEqual([useQty, baseQty]);
});

test('the weight follows the quantity until somebody has weighed', () => {
  const draft = beginReceiving(line(), 'append');
  expect(withWeight(draft, { receiveTaskDetailUseQty: 8 })).toMatchObject({ receiveTaskDetailBaseQty: 20 });
  const weighed = { ...draft, receiveTaskDetailBaseQty: 24.2, isWeighed: true };
  expect(withWeight(weighed, { receiveTaskDetailUseQty: 8 })).toEqual({ receiveTaskDetailUseQty: 8 });
});

test.each([
  [25, 20],
  [24.2, 24.2],
])('10 boxes received with %s kilos weigh %s kilos once they are corrected to 8', (stored, weight) => {
  const received = line({ receiveTaskDetailUseQty: 10, receiveTaskDetailBaseQty: stored });
  const draft = beginReceiving(received, 'update');
  const corrected = { ...draft, ...withWeight(draft, { receiveTaskDetailUseQty: 8 }) };
  expect(corrected.receiveTaskDetailBaseQty).toBe(weight);
});

test('a line is complete when the warehouse says so, or when all has come', () => {
  expect(isComplete(line({ receiveTaskDetailUseQty: 9 }))).toBe(false);
  expect(isComplete(line({ receiveTaskDetailUseQty: 10 }))).toBe(true);
  expect(isComplete(line({ receiveTaskDetailCompleteTime: '2026-01-01 08:00:00' }))).toBe(true);
});

test.each([
  ['制单|部分收货', '部分收货', 'process'],
  ['制单|已生成收货单', '已生成', 'warning'],
  ['未生成收货单', '未生成收货单', undefined],
  [undefined, '', undefined],
])('the state %s reads %s', (name, text, type) => expect(taskState(name)).toEqual(type ? { text, type } : { text }));

test.each([
  ['所有部门', '生鲜部,食百部', ['生鲜部', '食百部']],
  ['所有部门', '', []],
  [undefined, '', []],
  ['生鲜部', '生鲜部,食百部', ['生鲜部']],
])('%s of a user with the departments "%s"', (chosen, appUserDepartment, names) =>
  expect(departmentsOf(chosen, { appUserDepartment })).toEqual(names),
);

test('quantity, weight and storehouse are asked for in this order', () => {
  const [main, cold] = ['主仓库', '冷库'].map((storehouseName, i) => ({
    storehouseNum: i + 1,
    storehouseName,
    storehouseActived: true,
    storehouseReceiveTag: i === 1,
  })) as [WarehouseStorehouse, WarehouseStorehouse];
  expect(usualStorehouse(line(), [main, cold])).toBe(2);
  expect(usualStorehouse(line(), [main])).toBe(1);
  expect(usualStorehouse(line(), [])).toBeUndefined();
  const done = line({ receiveTaskDetailCompleteTime: '2026-01-01 08:00:00', receiveTaskDetailToStorehouseNum: 1 });
  expect(usualStorehouse(done, [main, cold])).toBe(1);

  const draft = beginReceiving(line(), 'append');
  expect(missingInReceiving({ images: [] }, undefined)).toBe('实收量不能为空或0');
  expect(missingInReceiving({ ...draft, receiveTaskDetailUseQty: -2 }, main)).toBe('实收量不能为空或0');
  expect(missingInReceiving({ ...draft, receiveTaskDetailBaseQty: 0 }, undefined)).toBe('实收重量不能为空或0');
  expect(missingInReceiving(draft, undefined)).toBe('请选择收货仓库！');
  expect(missingInReceiving(draft, main)).toBeUndefined();
});
