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
  orderTotalMoney: 112034.45,
  details: [
    { itemName: '红富士苹果特级大果', itemUseQty: 3, itemUseUnit: '箱', itemUsePrice: 4000.15, itemMoney: 12000.45 },
    { itemName: '梨', itemUseQty: 2, itemUseUnit: 'kg', itemUsePrice: 17, itemMoney: 34 },
  ],
};

test.each([
  [
    58,
    [
      '红富士苹果特级大果',
      '3       4000.15元/箱    12000.45',
      '',
      '梨',
      '2       17元/kg         34',
      '',
      '-'.repeat(32),
      '备注：-',
      '合计：          112034.45',
    ],
  ],
  [
    80,
    [
      '红富士苹果特级  3       4000.15元/箱    12000.45',
      '大果',
      '',
      '梨              2       17元/kg         34',
      '-'.repeat(48),
      '备注：-',
      '合计：                          112034.45',
    ],
  ],
])('a receipt on %s mm paper keeps its columns', (paper, lines) => {
  bindPlainSession({});
  const all = read(builtInReceipt('RECEIVE', order, paper));
  expect(all[0]!.trim()).toBe('收货单');
  expect(all.slice(all.findIndex((line) => line.startsWith('--')) + 1).slice(0, lines.length)).toEqual(lines);
});
