import { filterItemsByKeywords } from '#/services/documents/filterItems';
import type { OrderLine } from '#/services/goods/records';
import { mentions } from '#/services/text/mentions';
import { findApplied } from '#/trade/transfer/application/applicationFacts';
import { createApplicationLine } from '#/trade/transfer/application/internalApply';
import { goodsDocuments } from '#test/goodsDocuments';
import { milkOf, openBackOffice } from '#test/tradeOffice';

test('the lines of a new document are found by the initials of their goods', () => {
  const milk = milkOf(openBackOffice());
  const lost = Object.entries(goodsDocuments).filter(
    ([, { line }]) => !filterItemsByKeywords([line(milk) as OrderLine], 'cnn').length,
  );
  expect(lost.map(([name]) => name)).toEqual([]);
  expect(findApplied([createApplicationLine(milk)], 'cnn')).toHaveLength(1);
});

test('goods and names are found by two of their words in any order', () => {
  const [milk, tea] = [{ itemName: '纯牛奶250ml', itemCode: '1007' }, { itemName: '绿茶250ml' }];
  expect(filterItemsByKeywords([milk, tea], '250 牛奶')).toEqual([milk]);
  expect([mentions('店 人民', '人民路店'), mentions('店 湖滨', '人民路店')]).toEqual([true, false]);
});
