import { type Fen, less, money, plain, signOf, type Told, toYuan, wholeCents } from '#/services/fund/money';

/** An amount in a reply: a number, a text, or nothing. */
const fen = (amount: unknown) => amount as Told<Fen>;

test.each([
  [123_450, '1,234.50', '1234.5'],
  ['1050', '10.50', '10.5'],
  [-200, '-2', '-2'],
  ['', '0', '0'],
  [null, '0', '0'],
  [undefined, '0', '0'],
])('%p fen are %s', (amount, shown, bare) => {
  expect([money(toYuan(fen(amount))), plain(toYuan(fen(amount)))]).toEqual([shown, bare]);
});

test('what is left is exact, and knows its direction', () => {
  const change = less(fen(500), fen(700));
  expect([money(toYuan(change)), signOf(change), signOf(less(fen('700'), fen(null)))]).toEqual(['-2', -1, 1]);
});

test('a balance is paid out in whole cents, and never with one more than there is', () => {
  expect([wholeCents(100.125), wholeCents(100.129), wholeCents(100)]).toEqual([100.12, 100.12, 100]);
});
