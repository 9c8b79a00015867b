import { filterItemsByKeywords } from '#/services/documents/filterItems';
import type { OrderLine } from '#/services/goods/records';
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
