import { cellText, drawnSizes, figureSizesOf, pressOf, type TableRow } from '#/components/table/tableRow';

const SIZES = { name: 160, cell: 150, row: 70 };

test('the figures of a column shrink together, and only where one lacks room', () => {
  const row = (key: string, ...cells: string[]): TableRow => ({ key, name: key, cells });
  const rows = [
    row('a', '-2,000.00', '1.00'),
    row('b', '371,604,934,015.89', '人民路店和湖滨店'),
    row('c', '5.00', ''),
  ];
  const sizes = drawnSizes(SIZES, 2, 0);
  const [amounts, counts] = figureSizesOf(rows, 2, sizes);
  expect(amounts).toBeLessThan(counts!);
  expect(figureSizesOf([rows[0]!, rows[2]!], 2, sizes)).toEqual([counts, counts]);
});

test('words take a second line before they shrink, and amounts never do', () => {
  const sizes = drawnSizes(SIZES, 2, 0);
  const look = (text: string) => cellText(sizes.figureText, sizes, text);
  expect(look('人民路店')).toEqual({ fontSize: sizes.figureText, lines: 1, lineHeight: sizes.row });
  expect(look('无锡人民路社区旗舰店')).toEqual({ fontSize: sizes.figureText, lines: 2, lineHeight: sizes.row / 2 });
  const long = '无锡人民路与湖滨路交叉口社区生鲜旗舰店';
  expect(look(long).fontSize * Math.ceil(long.length / 2)).toBeLessThan(sizes.cell);
  expect(look('371,604,934,015.89').lines).toBe(1);
});

test.each([
  [320, 24],
  [375, 24],
  [390, 4],
  [844, 24],
  [1280, 12],
])('whole columns fill a screen %i points wide beside the names', (width, columns) => {
  const { name, cell } = drawnSizes(SIZES, columns, width);
  const usual = drawnSizes(SIZES, columns, 0);
  expect(Math.abs((width - name) % cell)).toBe(0);
  expect(Math.abs(cell / usual.cell - 1)).toBeLessThan(0.2);
  expect(name - usual.name).toBeLessThan((width - name) / cell);
});

test('a press shows a name that is cut off, unless it means something else', () => {
  const sizes = drawnSizes(SIZES, 2, 375);
  const long = { key: 'a', name: '精品红富士苹果礼盒装十二枚入', cells: [] };
  const [onPress, onFold] = [jest.fn(), jest.fn()];
  expect(pressOf({ ...long, name: '红富士苹果' }, sizes)).toBeUndefined();
  expect(pressOf(long, sizes)).toBeDefined();
  expect(pressOf({ ...long, onPress }, sizes)).toBe(onPress);
  pressOf({ ...long, isOpen: false }, sizes, onFold)!();
  expect(onFold).toHaveBeenCalledWith('a');
});
