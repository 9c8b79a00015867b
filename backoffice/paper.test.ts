import { builtInReceipt } from '#/devices/printing/receiptLayouts';
import { bindPlainSession } from '#test/wire';
import { readPaper } from './paper';

/** Returns the paper as text, with one place for each column. Wide and large characters are followed by blanks. */
const read = (bytes: number[]) =>
  readPaper(Uint8Array.from(bytes)).lines.map(({ glyphs }) => {
    const row: string[] = [];
    for (const { character, x } of glyphs) row[Math.round(x / 12)] = character;
    return Array.from(row, (character, i) => character ?? ((row[i - 1] ?? '') > '\u00ff' ? '' : ' '))
      .join('')
      .trimEnd();
  });

const order = {
  orderFid: 'DB1',
  orderTotalMoney: 1234.5,
  details: [
    { itemName: '红富士苹果特级大果', itemUseQty: 2, itemUseUnit: '箱', itemUsePrice: 600.25, itemMoney: 1200.5 },
    { itemName: '梨', itemUseQty: 1, itemUseUnit: '箱', itemUsePrice: 34, itemMoney: 34 },
  ],
};

test.each([
  [
    58,
    [
      '红富士苹果特级大果',
      '2       600.25元/箱     1200.5',
      '',
      '梨',
      '1       34元/箱         34',
      '',
      '-'.repeat(32),
      '备注：-',
      '合计：                  1234.5',
    ],
  ],
  [
    80,
    [
      '红富士苹果特级  2       600.25元/箱     1200.5',
      '大果',
      '',
      '梨              1       34元/箱         34',
      '-'.repeat(48),
      '备注：-',
      '合计：                                  1234.5',
    ],
  ],
])('a receipt on %s mm paper keeps its columns', (paper, lines) => {
  bindPlainSession({});
  const all = read(builtInReceipt('RECEIVE', order, paper));
  expect(all[0]!.trim()).toBe('收货单');
  expect(all.slice(all.findIndex((line) => line.startsWith('--')) + 1).slice(0, lines.length)).toEqual(lines);
});
