import { figureSizesOf, type TableRow } from '#/components/table/tableRow';

test('the figures of a column shrink together, and only where one lacks room', () => {
  const row = (key: string, ...cells: string[]): TableRow => ({ key, name: key, cells });
  const rows = [
    row('a', '-2,000.00', '1.00'),
    row('b', '371,604,934,015.89', '人民路店和湖滨店'),
    row('c', '5.00', ''),
  ];
  const sizes = { name: 160, cell: 150, row: 70 };
  const [amounts, counts] = figureSizesOf(rows, 2, sizes);
  expect(amounts).toBeLessThan(counts!);
  expect(figureSizesOf([rows[0]!, rows[2]!], 2, sizes)).toEqual([counts, counts]);
});
