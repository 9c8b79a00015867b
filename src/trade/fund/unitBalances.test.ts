import { balanceRow, balanceTypes } from '#/trade/fund/unitBalances';
import { speakChinese } from '#test/wire';

speakChinese();

const named = (...types: string[]) => types.map((business_type) => ({ business_type, name: `我的${business_type}` }));
const usual = ['商品', '储值卡', '费用', '业务费用'];

test.each([
  [usual, ['商品货款', '储值卡款', '业务费用', '费用']],
  [
    ['商品', '费用', '拓展单据类型1', '拓展单据类型2'],
    ['商品货款', '储值卡款', '业务费用', '费用'],
  ],
  [
    [...usual, '拓展单据类型2'],
    ['商品货款', '储值卡款', '业务费用', '费用', '我的拓展单据类型2'],
  ],
])('of %j', (types, titles) => {
  expect(balanceTypes(named(...types)).map(({ title }) => title)).toEqual(titles);
});

test.each([
  ['more may be frozen than there is', { amount: 0, frozen_amount: 10 }, ['0.00', '10.00', '-10.00']],
  ['what can be used depends on what is frozen', { amount: 500, frozen_amount: null }, ['500.00', '--', '--']],
])('%s', (_, balance, figures) => {
  const row = balanceRow({ title: '费用', type: '费用' }, balance);
  expect([row.amount, row.frozen_amount, row.use_amount]).toEqual(figures);
});
