import { columns, gbk } from '#/devices/printing/gbk';

const hex = (text: string) => Buffer.from(gbk(text)).toString('hex');

test('Chinese takes two bytes, ASCII one', () => {
  expect(hex('合计：12.5')).toBe('bacfbcc6a3ba31322e35');
  expect(hex('丂龥镕')).toBe('8140fd9be946');
});

test('what GBK lacks is written alike, and invisible characters leave no mark', () => {
  expect(gbk('a\u00a0b\u200b ¥5/m²')).toEqual(gbk('a b ￥5/m2'));
});

test('what GBK can’t write is one question mark in one column', () => {
  expect(hex('A😀B€한')).toBe('413f423f3f');
  expect(columns('苹果😀')).toBe(5);
});
