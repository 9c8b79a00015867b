import { newPrices } from '#/trade/till/newPrices';
import { bindPlainSession, speakChinese } from '#test/wire';

speakChinese();

test('a price that changes is told, however many stay as they are', () => {
  bindPlainSession();
  const staying = Array.from({ length: 12 }, (_, place) => ({
    itemNum: place,
    itemName: `苹果${place}#`,
    before: 4,
    price: 4,
  }));
  const { facts } = newPrices([...staying, { itemNum: 99, itemName: '梨', before: 4, price: 5 }]);
  expect(facts).toEqual(expect.arrayContaining(['品项：13', '梨  ¥4.00 → ¥5.00']));
});
