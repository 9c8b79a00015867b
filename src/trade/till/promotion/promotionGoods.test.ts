import { createDocument } from '#/documents/documentStore';
import type { GoodsRecord } from '#/services/goods/records';
import { amountOffer } from '#/trade/till/promotion/amountOffer';
import type { Promotion } from '#/trade/till/promotion/promotion';
import {
  addPromoted,
  clearPromoted,
  exceptionsOf,
  removePromoted,
  replacePromoted,
  setExceptions,
} from '#/trade/till/promotion/promotionGoods';
import type { PromotionKind } from '#/trade/till/promotion/promotionKind';
import { quantityOffer } from '#/trade/till/promotion/quantityOffer';

const apple = { itemNum: 1, itemName: '苹果', itemUnit: '公斤', itemCode: '1', itemBranchSalePrice: 10 } as GoodsRecord;
const grade = (itemGradeNum: number, itemGradeName: string) => ({
  itemGradeNum,
  itemGradeName,
  itemGradeCode: '',
  itemGradeRegularPrice: 12,
});
const open = <Order extends Promotion>(kind: PromotionKind<Order>, order: Partial<Order>) =>
  createDocument(kind.slice, 'open', { order: { ...kind.usual, ...order } });

test('each grade is a line of its own, and the same one is taken once', () => {
  const offer = open(quantityOffer, {});
  const first = addPromoted(quantityOffer, offer, { goods: apple, grade: grade(5, '特级') });
  addPromoted(quantityOffer, offer, { goods: apple, grade: grade(6, '苹果(一级)') });
  expect(addPromoted(quantityOffer, offer, { goods: apple, grade: grade(5, '特级') })).toBeUndefined();
  replacePromoted(offer, { ...first!, specialPrice: 9 });
  const lines = () =>
    offer.get().order.details.map(({ posVariant, specialPrice }) => [posVariant.itemName, specialPrice]);
  expect(lines()).toEqual([
    ['苹果(特级)', 9],
    ['苹果(一级)', 12],
  ]);
  removePromoted(quantityOffer, offer, '1,,6');
  expect(lines()).toEqual([['苹果(特级)', 9]]);
});

test('goods without a sale price are sold at none until somebody gives one', () => {
  const offer = open(quantityOffer, {});
  const line = addPromoted(quantityOffer, offer, { goods: { ...apple, itemBranchSalePrice: undefined } });
  const priced = (specialPrice?: number) =>
    quantityOffer.problem({ ...quantityOffer.usual, details: [{ ...line!, specialPrice, minAmount: 1 }] });
  expect([line!.specialPrice, priced(line!.specialPrice), priced(-1), priced(0)]).toEqual([
    undefined,
    '商品苹果：请输入特价',
    '商品苹果：价格不能小于0',
    undefined,
  ]);
});

test('exceptions go without the goods that were named before', () => {
  const offer = open(quantityOffer, {});
  addPromoted(quantityOffer, offer, { goods: apple });
  offer.set({ order: { ...offer.get().order, scopeType: 'CATEGORY' } });
  setExceptions(quantityOffer, offer, [apple]);
  expect(exceptionsOf(quantityOffer, offer.get().order)).toHaveLength(1);
  clearPromoted(quantityOffer, offer);
  expect([offer.get().order.exceptItem, offer.get().order.details.length]).toEqual([[], 1]);
});

test('the exceptions of an over-amount discount keep their remarks', () => {
  const details = [{ posVariant: { itemNum: 1, itemName: '苹果' }, memo: '礼盒' }];
  const offer = open(amountOffer, { assignedType: 'WHOLE', details });
  setExceptions(amountOffer, offer, [...exceptionsOf(amountOffer, offer.get().order), { itemNum: 2, itemName: '梨' }]);
  expect(offer.get().order.details).toEqual([...details, { posVariant: { itemNum: 2, itemName: '梨' } }]);
});
