import { withRowKeys } from '#/trade/fund/rowKeys';

test('equal rows stay two, and a row keeps its key when the page is loaded again', () => {
  const fee = { title: '手续费', amount: 2 };
  const keysOf = (rows: object[]) => withRowKeys(rows).map(({ key }) => key);
  const [first, second, other] = keysOf([fee, fee, { ...fee, amount: 3 }]);
  expect(new Set([first, second, other]).size).toBe(3);
  expect(keysOf([{ title: '转入' }, fee, fee]).slice(1)).toEqual([first, second]);
});
