import dayjs from 'dayjs';
import { getBranchSalePrice } from '#/services/goods/goodsService';
import { barcodeKind } from '#/trade/till/promotionBarcode/barcodeKind';
import { barcodeProblem } from '#/trade/till/promotionBarcode/barcodeRules';
import {
  type BarcodeEntry,
  limitTimePolicyBarcodeBatchCancel,
  limitTimePolicyBarcodeFindCode,
  limitTimePolicyBarcodeSave,
} from '#/trade/till/promotionBarcode/promotionBarcodeService';
import { setBranchPrice } from '#backoffice/branchPrices';
import { milkOf, openBackOffice, signInAs } from '#test/tradeOffice';

test('a barcode that is not there to look at was not made void', async () => {
  const path = 'limittimepolicybarcode.batchcancel';
  const { faults } = openBackOffice();
  const cancel = () => limitTimePolicyBarcodeBatchCancel({ branch_num: 11, barcodes: ['2200001'] });
  faults.push({ path, drop: 'reply', times: 1 });
  await expect(cancel()).rejects.toThrow();
  faults.push({ path, reply: { code: 1, msg: '条码不存在' }, times: 1 });
  await expect(cancel()).rejects.toThrow('条码不存在');
});

test('a barcode of the same goods with another discount is a colleague’s', async () => {
  const { itemNum } = milkOf(openBackOffice());
  const times = { date_from: '2026-12-24 08:00:00', date_to: '2099-12-25 08:00:59' };
  const entry = { ...times, policy_type: 'DISCOUNT', memo: '', pos_variant_num: { item_num: itemNum } } as const;
  const form = (discount_rate: number) => ({ entries: [{ ...entry, discount_rate }] }) as never;
  await barcodeKind.send(form(0.8), { audit: false }, { arrived: 0, report: () => {} });
  const isOwn = async (discount: number) => (await barcodeKind.find!(form(discount))).some(({ holds }) => holds());
  expect([await isOwn(0.8), await isOwn(0.7)]).toEqual([true, false]);
});

test('a shop’s own price stands beside what it scans, and on its barcodes', async () => {
  const office = openBackOffice();
  const { itemNum } = milkOf(office);
  signInAs(office, '陈晨', { branchNum: 11 });
  setBranchPrice(office.world, { branchNum: 11, itemNum, level: 'LEVEL_1', price: 5 });
  expect(await getBranchSalePrice(itemNum)).toEqual({ itemSalePrice: 5 });
  const entry = { policy_type: 'DISCOUNT', discount_rate: 0.8, pos_variant_num: { item_num: itemNum } } as BarcodeEntry;
  const barcodes = (await limitTimePolicyBarcodeSave({ branch_num: 11, detail_saves: [entry] })) as string[];
  const [made] = await limitTimePolicyBarcodeFindCode({ branch_num: 11, barcodes });
  expect(made).toMatchObject({ regular_price: 5, pay_money: 4 });
});

test.each([
  [-1, '活动结束时间必须晚于当前时间'],
  [1, undefined],
])('barcodes that end %s hours from now: %s', (hours, problem) => {
  const [dateFrom, dateTo] = [-20, hours].map((each) => dayjs().add(each, 'hour').format('YYYY-MM-DD HH:mm'));
  const goods = { itemNum: 1, itemName: '苹果', itemUnit: '个' };
  const form = { mode: 'ITEM', goods, type: 'DISCOUNT', discountRate: 0.8, memo: '' } as const;
  expect(barcodeProblem({ ...form, dateFrom: dateFrom!, dateTo: dateTo! })).toBe(problem);
});
