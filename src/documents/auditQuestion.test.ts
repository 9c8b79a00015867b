import { totalsOf } from '#/documents/auditQuestion';
import { unbroken } from '#/services/documents/quantityText';
import { bindPlainSession } from '#test/wire';

test.each([
  [0, 1, ['品项：1，数量：0', `赠品：${unbroken('1箱')}`]],
  [2, 0, [`品项：1，数量：${unbroken('2瓶')}`]],
])('before an audit %p sold and %p free are told', (itemUseQty, itemPresentUseQty, told) => {
  bindPlainSession();
  const line = { itemUseUnit: '瓶', itemUseQty, itemPresentUnit: '箱', itemPresentUseQty };
  expect(totalsOf({ lines: [line] }).filter(Boolean)).toEqual(told);
});
