import { bearsCode } from '#/services/goods/barcode';

test.each([
  ['6901', true],
  ['6902', true],
  ['690', false],
  ['', false],
])('goods whose barcodes were copied from a table bear the code "%s": %s', (code, expected) => {
  expect(bearsCode('6901 , 6902,', code)).toBe(expected);
});
