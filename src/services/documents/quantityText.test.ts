import { quantityIn, unbroken } from '#/services/documents/quantityText';
import { orderStatistic } from '#/services/documents/statistics';
import { moneyText } from '#/services/numbers/moneyText';

test.each<[...Parameters<typeof quantityIn>, string]>([
  [3.666666666666667, '箱', undefined, '3.667箱'],
  [1200, '个', undefined, '1,200个'],
  [0.12345, '公斤', 4, '0.1235公斤'],
  [3, undefined, undefined, '3'],
  ['***', '箱', undefined, '***箱'],
  [null, '箱', undefined, '--'],
  [Number.NaN, '箱', undefined, '--'],
])('%p in %p with %p decimals is %s', (quantity, unit, digits, text) => {
  expect(quantityIn(quantity, unit, digits)).toBe(text);
});

test('quantities of one unit add up, those of several stand side by side', () => {
  const of = (itemUseQty: number, itemUseUnit: string) => ({ itemUseQty, itemUseUnit, itemUsePrice: 1 });
  const together = (...quantities: string[]) => quantities.map(unbroken).join(' + ');
  expect(orderStatistic([of(0.1, '箱'), of(0.2, '箱'), of(0, '瓶')]).amount).toBe(0.3);
  expect(orderStatistic([of(8, '瓶'), of(3, '箱'), of(2, '箱')])).toMatchObject({
    amount: together('8瓶', '5箱'),
    money: 13,
  });
  expect(orderStatistic([of(1, '瓶'), of(2, '箱'), of(3, '袋'), of(4, '包')]).amount).toBe(
    `${together('1瓶', '2箱', '3袋')}等4种单位`,
  );
  const gifts = [{ itemPresentUseQty: 1 }, { itemPresentUseQty: 2, itemPresentUnit: '瓶' }];
  expect(orderStatistic(gifts).present).toBe(together('1', '2瓶'));
});

test.each([
  [1234.5, '1,234.50'],
  [-0.001, '0.00'],
  ['***', '***'],
  [undefined, '--'],
])('money of %p reads %s', (amount, text) => {
  expect(moneyText(amount)).toBe(text);
});
