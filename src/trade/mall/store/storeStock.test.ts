import { storePrice } from '#/trade/mall/store/StoreGoodsRow';
import { shelfQuery } from '#/trade/mall/store/StoreShelves';
import { stockAfter, withStock, withUseful } from '#/trade/mall/store/storeStock';
import type { StockDirection, ZorvaneInventory } from '#/trade/mall/store/zorvaneInventoryService';

test.each<[direction: string | undefined, amount: number, after: number | undefined, useful: number]>([
  ['IN', 4, 14, 6],
  ['OUT', 4, 6, 0],
  ['TO', 4, 4, 0],
  ['TO', 12, 12, 4],
  [undefined, 4, undefined, 0],
])('an order %s of %p on 10 with 8 locked leaves %p, of which %p can be sold', (direction, amount, after, useful) => {
  const line = { variant_id: 1, product_name: '苹果', amount, inventory_amount: 10, inventory_lock_amount: 8 };
  expect(stockAfter(line, direction as StockDirection)).toEqual({ amount: after, useful });
});

test('stock and what can be sold follow each other', () => {
  const row = { lock_amount: 3 } as ZorvaneInventory;
  expect(withStock(row, 2)).toEqual({ amount: 2, useful_amount: -1 });
  expect(withUseful(row, 5)).toEqual({ amount: 8, useful_amount: 5 });
});

test.each([
  [0, 0, 99_999],
  [0, 12.5, 12.5],
  [9, 12.5, 9],
  [null, undefined, 99_999],
])('a store that asks %p for goods at %p in the library sells at %p', (own, library, price) => {
  expect(storePrice(own, library)).toBe(price);
});

test.each([
  ['', 'all', undefined],
  ['', '1010', [1010]],
  ['苹果', '1010', []],
])('the name %p in the group %p looks in the groups %p', (name, group, groups) => {
  expect(shelfQuery(name, group).product_group_ids).toEqual(groups);
});
