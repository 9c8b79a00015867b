import { unbroken } from '#/services/documents/quantityText';
import { round } from '#/services/numbers/round';
import { approveAll, approvedQty, isReplied, stateTag } from '#/trade/transfer/application/applicationDocument';
import { applicationTotals } from '#/trade/transfer/application/applicationFacts';
import { appliedGoods } from '#/trade/transfer/application/applicationKind';
import { initOrderItem } from '#/trade/transfer/application/applicationLines';
import { saveTransferApplication } from '#/trade/transfer/application/innerOrderService';
import {
  approvedUseQty,
  changeApplied,
  createApplicationLine,
  type InnerOrder,
  type InnerOrderLine,
  internalApplySlice,
} from '#/trade/transfer/application/internalApply';
import { type ReturnApplyParams, returnedLines } from '#/trade/transfer/application/returnedGoods';
import { openBackOffice } from '#test/tradeOffice';
import { answerWith, bindPlainSession } from '#test/wire';

const line = (useQty: number, rate: number) =>
  ({
    innerOrderDetailUseQty: useQty,
    innerOrderDetailUseRate: rate,
    innerOrderDetailQty: useQty * rate,
    innerOrderDetailUseUnit: '箱',
  }) as InnerOrderLine;

test.each([
  ['in the unit that was applied for', false, { quantity: 5, unit: '箱' }, true, 10],
  ['more than was applied for', false, { quantity: 6, unit: '箱' }, true, undefined],
  ['in the assist unit', true, { quantity: 5, unit: '箱' }, true, 10],
  ['in base units', true, { quantity: 10, unit: '个' }, true, 10],
  ['more in base units', true, { quantity: 11, unit: '个' }, true, undefined],
  ['where the account set has no assist units', true, { quantity: 6, unit: '个' }, false, undefined],
])('what the centre approves: %s', (_, hasAssistUnit, decided, enableAssistUnit, expected) => {
  expect(approvedQty(line(5, 2), hasAssistUnit, decided, { enableAssistUnit })).toBe(expected);
});

test.each([
  ['0.208', 0.208, 5],
  ['0.667, which is more than two thirds', 0.66666667, 16],
])('all of part of a box is approved and costs what it costs, though it reads %s', (_, useQty, pieces) => {
  bindPlainSession({ user: { privileges: ['配送价查看'] } });
  const part = { ...line(useQty, 24), innerOrderDetailQty: pieces, innerOrderDetailUsePrice: 2400 };
  const setting = { enableAssistUnit: false };
  expect(approvedQty(part, false, { quantity: round(useQty, 3), unit: '箱' }, setting)).toBe(pieces);
  const order = { innerOrderDetails: [part] } as InnerOrder;
  expect(approveAll(order).innerOrderDetails[0]!.innerOrderDetailAuditQty).toBe(pieces);
  expect([order, approveAll(order)].map((each) => applicationTotals(each).money)).toEqual([100 * pieces, 100 * pieces]);
});

test('7 pieces are approved as 7, though their weight is rounded', () => {
  const pieces = line(7, 0.26015);
  const innerOrderDetailAuditQty = approvedQty(pieces, false, { quantity: 7, unit: '箱' }, { enableAssistUnit: true });
  expect(approvedUseQty({ ...pieces, innerOrderDetailAuditQty })).toBe(7);
});

test('bags and boxes of an application are not added up', () => {
  const bags = { ...line(3, 1), innerOrderDetailUseUnit: '袋' };
  const { amount } = applicationTotals({ innerOrderDetails: [line(5, 2), bags] } as InnerOrder);
  expect(amount).toBe(`${unbroken('5箱')} + ${unbroken('3袋')}`);
});

test('a void application bears the code of a replied one', () => {
  const order = (innerOrderStateName: string) => ({ innerOrderStateCode: 7, innerOrderStateName }) as InnerOrder;
  expect([stateTag(order('制单|审核|作废'))?.text, isReplied(order('制单|审核|作废'))]).toEqual(['已作废', false]);
  expect([stateTag(order('批复'))?.text, isReplied(order('批复'))]).toEqual(['已批复', true]);
});

test.each([
  ['2026-01-05', '2026-01-05'],
  ['2026-01-05,2026-01-06', undefined],
])('goods that a review found missing go back with their production date: %s', (itemProducingDate, date) => {
  const details = [{ itemNum: 1, itemName: '苹果', itemProducingDate }] as ReturnApplyParams['details'];
  const [returned] = returnedLines({ details, orderFrom: 'branchReview' } as ReturnApplyParams);
  expect(returned!.innerOrderDetailProducingDate).toBe(date);
});

test('of half the goods that are returned by weight, half the pieces go back', () => {
  const ducks = { itemNum: 1, itemName: '鸭', itemUnit: '公斤', itemAssistUnit: '只', itemQty: 10, itemAssistQty: 4 };
  const [line] = returnedLines({ details: [ducks] } as unknown as ReturnApplyParams);
  expect(changeApplied(line!, { useQty: 5 })).toMatchObject({ innerOrderDetailQty: 5, innerOrderDetailAssistQty: 2 });
});

test('goods whose price nobody knows are applied for without one, which the question before the audit says', async () => {
  bindPlainSession({ user: { privileges: ['配送价查看'] } });
  const requests = answerWith(() => ({ body: { code: 0, content: {} } }));
  const apples = createApplicationLine({ itemNum: 1, itemName: '苹果', itemCode: '1', itemUnit: '公斤' });
  const innerOrderDetails = [changeApplied(apples, { useQty: 5 })];
  const order = { ...internalApplySlice.initialState.order, innerOrderDetails };
  expect(appliedGoods({ order }).warnings).toContain('没有单价：苹果');
  await saveTransferApplication(order);
  const [sent] = JSON.parse(requests[0]!.body as string).innerOrderDetails;
  expect(sent).toMatchObject({ innerOrderDetailUseQty: 5, innerOrderDetailQty: 5 });
  expect(Object.keys(sent).filter((field) => /Price|Money/.test(field))).toEqual([]);
});

test('goods kept by lot are applied for from the first lot that isn’t sold out', async () => {
  const { world } = openBackOffice();
  const places = { storehouseNum: 21, branchNum: 2, outBranchNum: 11 };
  const lots = world.lots.filter(
    ({ storehouseNum, itemNum }) => storehouseNum === 21 && itemNum === world.lots[0]!.itemNum,
  );
  expect(lots.map(({ lotAmount }) => lotAmount > 0)).toEqual([false, true, true]);
  const goods = world.goods.find(({ itemNum }) => itemNum === lots[0]!.itemNum)!;
  const line = await initOrderItem(goods, { ...internalApplySlice.initialState.order, ...places });
  expect(line).toMatchObject({ innerOrderDetailLotNumber: lots[1]!.lotNumber, innerOrderDetailUseQty: 1 });
});
