import { bearsCode, findByEitherForm } from '#/services/goods/barcode';

test.each([
  ['6901', true],
  ['6902', true],
  ['690', false],
  ['', false],
])('goods whose barcodes were copied from a table bear the code "%s": %s', (code, expected) => {
  expect(bearsCode('6901 , 6902,', code)).toBe(expected);
});

test.each([
  ['012345678905', '0012345678905'],
  ['0012345678905', '012345678905'],
])('a code that is read as %s finds goods stored with %s', async (read, stored) => {
  expect(bearsCode(stored, read)).toBe(true);
  expect(await findByEitherForm(read, async (code) => (code === stored ? [stored] : []))).toEqual([stored]);
});
