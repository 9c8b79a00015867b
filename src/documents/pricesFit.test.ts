import { pricesFit } from '#/documents/pricesFit';
import { may } from '#/services/rights/may';
import { speakChinese } from '#test/wire';

jest.mock('#/services/rights/may', () => ({ may: jest.fn(() => true) }));
beforeAll(speakChinese);

test.each<[string, number | undefined, boolean, string | true]>([
  ['a price', 3, true, true],
  ['goods that cost nothing', 0, true, true],
  ['a price that nobody has given', undefined, true, '商品牛奶：请输入单价'],
  ['a price below 0', -3, true, '商品牛奶：价格不能小于0'],
  ['a price that the user may not see', undefined, false, true],
])('%s', (_, itemPrice, sees, verdict) => {
  jest.mocked(may).mockReturnValue(sees);
  const check = pricesFit('收货单价查看', (lines: { itemName: string; itemPrice?: number }[]) => lines);
  expect(check([{ itemName: '牛奶', itemPrice }])).toBe(verdict);
});
