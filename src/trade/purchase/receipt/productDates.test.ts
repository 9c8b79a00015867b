import { expiryOf, withExpiry, withReceiptProductDate } from '#/trade/purchase/receipt/productDates';
import type { ReceiveOrderLine } from '#/trade/purchase/receipt/receipt';

const line = (itemCostMode: string, itemLotNumber = '') => ({ itemCostMode, itemLotNumber }) as ReceiveOrderLine;
const shelf = { validPeriod: 7, lotRule: '', now: new Date(2026, 4, 3, 14, 30, 5) };

test('a production date names the lot anew, with the time where the account set wants it', () => {
  const lotBy = (lotRule: string) =>
    withReceiptProductDate(line('先进先出法', 'OLD'), '2026-05-01', { ...shelf, lotRule }).itemLotNumber;
  expect([lotBy(''), lotBy('年月日时分秒')]).toEqual(['20260501', '20260501143005']);
});

test.each([
  ['手工指定', 'OLD', 'OLD'],
  ['手工指定', '', '20260501'],
  ['加权平均法', 'OLD', '20260501'],
  ['先进先出法', '', ''],
])('an expiry of goods by %s with the lot "%s" leaves the lot "%s"', (costMode, lot, expected) => {
  const changed = withExpiry(line(costMode, lot), '2026-05-08', shelf);
  expect(changed).toMatchObject({ itemProductDate: '2026-05-01', itemLotNumber: expected });
  expect(expiryOf(changed.itemProductDate, 7)).toBe('2026-05-08');
});
