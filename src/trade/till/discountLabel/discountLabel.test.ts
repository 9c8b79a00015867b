import type { GoodsRecord } from '#/services/goods/records';
import {
  barcodeOf,
  followMoney,
  followQuantity,
  followRate,
  type LabelForm,
  labelProblem,
  labelRecord,
  noLabel,
  scannedLabel,
} from '#/trade/till/discountLabel/discountLabel';
import { destructBarCode, type ScaleBarcodeSettings } from '#/trade/till/discountLabel/scaleBarcode';
import { asGrade } from '#/trade/till/grades';

const settings: ScaleBarcodeSettings = {
  chooseBarType: 1,
  lengthOfMoney: 5,
  lengthOfWeight: 5,
  precisionOfMoney: 2,
  precisionOfWeight: 3,
  preBarcode: '20',
  discountPrefix: '99',
};
const byWeight = { ...settings, chooseBarType: 2 };

test.each([
  ['2001234008505', settings, { money: 8.5, quantity: 0.85, originalMoney: 8.5, discount: 100, tail: '5' }],
  ['2001234008505', { ...settings, chooseBarType: 3 }, { money: 8.5, quantity: 0.85 }],
  ['2001234008505', byWeight, { money: 8.5, quantity: 0.85, originalMoney: 8.5 }],
  ['200123400850012345', settings, { money: 8.5, quantity: 1.234, originalMoney: 12.34, tail: '5' }],
])('%s is read as its scale has written it', (code, how, expected) => {
  expect(destructBarCode(code, how, 10)).toMatchObject(expected);
});
test('a price that the scale has rounded up is no rise', () => {
  expect(destructBarCode('200123400333003335', settings, 9.99)).toMatchObject({ originalMoney: 3.33, discount: 100 });
});
test('a code that ends in something else says nothing', () => {
  expect(destructBarCode('2001234ABCDE5', settings, 10)).toBeUndefined();
  expect(destructBarCode('2001234008505', settings, 0)).toMatchObject({ quantity: 0 });
});

const apples = {
  itemNum: 1,
  itemName: '苹果',
  itemCode: '1234',
  itemUnit: '公斤',
  itemBarcode: '2001234',
  itemBranchSalePrice: 10,
  itemWeightFlag: true,
} as GoodsRecord;
const milk = { ...apples, itemName: '牛奶', itemBarcode: '6901234567892', itemWeightFlag: false } as GoodsRecord;

test.each([
  [apples, '2001234', 'PRICE'],
  [apples, '6900000000001', 'DISCOUNT'],
  [milk, '6901234567892', 'DISCOUNT'],
  [apples, '200123400850012345', 'PRICE'],
] as const)('%j scanned as %s', (item, code, mode) => {
  expect(scannedLabel(item, code, settings, 1).mode).toBe(mode);
});

test('the barcode of a scale may be that of a grade', () => {
  const grade = { itemGradeNum: 7, itemGradeName: '特级', itemGradeBarcode: '2001235', itemGradeRegularPrice: 20 };
  const graded = { ...apples, itemType: 10, posItemGrades: [grade] } as GoodsRecord;
  const label = scannedLabel(graded, '200123500850005005', settings, 1);
  expect(label).toMatchObject({ item: { itemName: '特级' }, itemOriginalMoney: 10, discount: 85 });
  expect(labelRecord(label, '1', settings, '')).toMatchObject({ itemNum: 7, itemName: '特级' });
  expect(barcodeOf(label, settings)).toBe('200123500850005005');
});

test('a grade says what it knows, and its product the rest', () => {
  const grade = { itemGradeNum: 7, itemGradeName: '特级', itemGradeCode: '12341', itemGradeRate: 2 };
  expect(asGrade({ ...apples, itemMinPrice: 3 }, grade)).toMatchObject({
    itemGradeNum: 7,
    itemName: '特级',
    itemBranchSalePrice: 10,
    itemMinPrice: 6,
    itemUnit: '公斤',
  });
});

const weighed = (own: Partial<LabelForm>, item: Partial<GoodsRecord> = {}): LabelForm => ({
  ...noLabel,
  mode: 'PRICE',
  barCode: '2001234',
  item: { ...apples, ...item },
  itemQty: 2,
  itemMoney: 15,
  ...own,
});
const cheaper = (discount?: number): LabelForm => ({ ...noLabel, item: milk, discount });

test.each([
  ['nothing scanned', noLabel, 0, '请先扫描商品'],
  ['no rate', cheaper(), 0.5, '请输入大于0的折扣率'],
  ['a rate of 0', cheaper(0), 0, '请输入大于0的折扣率'],
  ['more than the price', cheaper(101), 0, '折扣率不能超过100%'],
  ['exactly what the user may', cheaper(50), 0.5, undefined],
  ['a rate below that', cheaper(49), 0.5, '不允许超过最大折扣率0.5\n最低5.0折'],
  ['any rate without a limit', cheaper(1), 0, undefined],
  ['money at the limit', weighed({ itemMoney: 10 }), 0.5, undefined],
  ['money below the limit', weighed({ itemMoney: 9.99 }), 0.5, '不允许超过最大折扣率0.5\n最低5.0折'],
  ['the rate at the limit, in whole cents', weighed({ itemQty: 1.234, itemMoney: 9.87 }), 0.8, undefined],
  ['no regular price, no limit', weighed({ itemMoney: 1 }, { itemBranchSalePrice: 0 }), 0.5, undefined],
  ['no weight', weighed({ itemQty: 0 }), 0, '数量不可以为0'],
  ['no money', weighed({ itemMoney: 0 }), 0, '请输入大于0的金额'],
  ['the highest price', weighed({ itemMoney: 24 }, { itemMaxPrice: 12 }), 0, undefined],
  ['a cent above', weighed({ itemMoney: 24.02 }, { itemMaxPrice: 12 }), 0, '单价12.01元，不允许高于最高售价12元'],
  ['below the lowest', weighed({ itemMoney: 15.98 }, { itemMinPrice: 8 }), 0, '单价7.99元，不允许低于最低售价8元'],
])('%s', (_, form, userMaxDiscountRate, expected) => {
  expect(labelProblem(form, { userMaxDiscountRate })).toBe(expected);
});

test('rate, weight and money follow each other', () => {
  const begun = scannedLabel(apples, '2001234', settings, 1);
  const rated = { ...begun, ...followRate(begun, 80) };
  const weighedOut = { ...rated, ...followQuantity(rated, 1.5) };
  expect(weighedOut).toMatchObject({ itemOriginalMoney: 15, itemMoney: 12, discount: 80 });
  const agreed = { ...weighedOut, ...followMoney(weighedOut, 20) };
  expect(agreed).toMatchObject({ itemMoney: 20, discount: undefined });
  // At the first digit the agreed price happens to be the regular one.
  const corrected = { ...agreed, ...followQuantity(agreed, 2) };
  expect(corrected).toMatchObject({ itemOriginalMoney: 20, itemMoney: 20 });
  expect(followQuantity(corrected, 2.5)).toMatchObject({ itemOriginalMoney: 25, itemMoney: 20 });
  const regular = { ...begun, ...followQuantity(begun, 1) };
  expect(followQuantity(regular, 1.5)).toMatchObject({ itemMoney: 15 });
});

test('barcodes are read by tills as they are meant', () => {
  const priced = barcodeOf(weighed({ itemQty: 1.234, itemMoney: 8.5, tail: '5' }), settings);
  expect(priced).toBe('200123400850012345');
  expect(destructBarCode(priced, settings, 10)).toMatchObject({ money: 8.5, quantity: 1.234 });
  expect(barcodeOf({ ...cheaper(5), tail: '3' }, settings)).toBe('99000569012345678923');
  expect(barcodeOf({ ...cheaper(100), tail: '3' }, settings)).toBe('990010069012345678923');
  expect(() => barcodeOf(weighed({ itemMoney: 1000 }), settings)).toThrow('金额或数量超出条码的位数');
});

test('a label says what is saved, and nothing without a regular price', () => {
  const sold = weighed({ itemOriginalMoney: 20 });
  expect(labelRecord(sold, '1', settings, '人民路店')).toMatchObject({
    save: '25.00%',
    discount: '7.5折',
    itemMoney: '15.00',
    itemBranchSalePrice: '10.00',
    itemBarcode: '1',
  });
  const unpriced = labelRecord({ ...cheaper(80), item: { ...milk, itemBranchSalePrice: 0 } }, '1', settings, '');
  expect(unpriced).toMatchObject({ save: '', discount: '', itemMoney: '', itemBranchSalePrice: '' });
});
