import { offeredLevels } from '#/trade/till/priceAdjustment/adjustableLevels';
import { expectedMargin, readCosts } from '#/trade/till/priceAdjustment/costFigures';
import type { PriceAdjustmentLine } from '#/trade/till/priceAdjustment/priceAdjustment';
import type { BackOffice } from '#backoffice/backOffice';
import { openBackOffice, signInAs } from '#test/tradeOffice';

let office: BackOffice;
let line: PriceAdjustmentLine;
const signIn = (...privileges: string[]) => signInAs(office, '陈晨', { branchNum: 2, privileges });

beforeEach(() => {
  office = openBackOffice();
  const goods = office.world.goods.find(({ posItemGrades }) => posItemGrades?.length)!;
  const [grade] = goods.posItemGrades!;
  Object.assign(goods, { itemLatestInPrice: 3.1, itemBranchTransferPrice: undefined, itemMaxPrice: 10 });
  grade!.itemGradeRate = 2;
  line = { itemNum: goods.itemNum, itemGradeNum: grade!.itemGradeNum, itemName: '特级', itemUnit: '袋' };
});

test('a grade costs what its product does, at its rate, and has its bounds', async () => {
  signIn('收货单价查看', '商品档案配送价查询');
  const { costs, lastInPrice, bounds } = await readCosts(line, 2);
  expect(costs).toEqual([{ name: '最近进价', price: 6.2, isHidden: false }]);
  expect([lastInPrice, bounds.itemMaxPrice]).toEqual([6.2, 20]);
  // The line of a chosen grade has limits of its own.
  expect((await readCosts({ ...line, itemMaxPrice: 8 }, 2)).bounds.itemMaxPrice).toBe(8);
  expect([10, 0, 5].map((price) => expectedMargin(price, costs![0]))).toEqual(['38.00%', '0.00%', '-24.00%']);
  expect(expectedMargin(10, costs![1])).toBe('---');
  expect(office.requests.at(-1)!.body).toMatchObject({ lastPriceType: '收货单,调入单', branchNum: 2 });
});

test('a right for one cost tells nothing of the other, and without any none is shown', async () => {
  signIn('配送价查看');
  const { costs } = await readCosts(line, 2);
  expect(expectedMargin(10, costs![0])).toBe('***');
  signIn();
  expect((await readCosts(line, 2)).costs).toBeUndefined();
});

test('only prices that the user may change are offered', () => {
  signIn('商品调价标准售价编辑');
  expect(offeredLevels()).toEqual(['LEVEL_1', 'LEVEL_3', 'LEVEL_4', 'MIN', 'MAX']);
  signIn('商品调价售价2编辑');
  expect(offeredLevels()).toEqual(['LEVEL_2', 'LEVEL_3', 'LEVEL_4', 'MIN', 'MAX']);
});
