import dayjs from 'dayjs';
import type { ItemExpirationRecord } from '#/trade/stock/shelfLife/itemExpirationService';
import { handleQuestion, remainingDays } from '#/trade/stock/shelfLife/shelfLife';

test.each([
  ['2026-12-20 00:00:00', 0],
  ['2026-12-23 00:00:00', 0],
  ['2026-12-24 00:00:00', 1],
  ['2026-12-31 00:00:00', 8],
  [undefined, 0],
])('until %s there are %p days', (date, days) => expect(remainingDays(date, dayjs('2026-12-23 09:00:00'))).toBe(days));

const record = (itemHasInventory: boolean, more: Partial<ItemExpirationRecord> = {}): ItemExpirationRecord => ({
  itemExpirationId: 1,
  itemProducingDate: '2026-12-01 23:59:59',
  itemExpirationDate: '2026-12-30 00:00:00',
  itemHasInventory,
  itemHasInventoryCompare: true,
  ...more,
});
test.each<[string, ItemExpirationRecord[], ReturnType<typeof handleQuestion>]>([
  ['all of it is left', [record(true)], undefined],
  ['one date is sold out', [record(false), record(true)], { date: '2026-12-01', hasMore: false }],
  [
    'two dates are',
    [record(false), record(false, { itemProducingDate: '2026-12-02 23:59:59' })],
    { date: '2026-12-02', hasMore: true },
  ],
  ['one without an end is', [record(false, { itemExpirationDate: undefined })], { hasMore: false }],
  ['it was before', [record(false, { itemExpirationDate: '', itemHasInventoryCompare: false })], undefined],
])('%s', (_, records, question) => expect(handleQuestion(records)).toEqual(question));
