import dayjs from 'dayjs';
import { type Setting, settingSlice } from '#/services/session/setting';
import { cutToCentre, deliveryProblem } from '#/trade/wholesale/booking/bookingChecks';
import { deliveryWindow } from '#/trade/wholesale/booking/newBooking';
import { catalogueMenu, specialQuery } from '#/trade/wholesale/catalogueFilter';
import type { WholesaleLine } from '#/trade/wholesale/wholesaleLines';
import { bindPlainSession } from '#test/wire';

beforeAll(() => void bindPlainSession());

const usualSetting = settingSlice.initialState;
const now = dayjs('2026-05-08 10:20:30');
const onDay = (day: string) => ({ deadline: `2026-05-${day} 00:00:00` });
const bound = { purchaseDateByOrderDate: 1, requestTransferDay: 2 };
const inWindows = { enableWholesaleDay: true };

test.each<[string, Parameters<typeof deliveryProblem>[0], Partial<Setting>, string | undefined]>([
  ['no day', { deadline: '' }, {}, '请选择交货日期'],
  ['yesterday', onDay('07'), {}, '交货日期不能＜当天日期'],
  ['today', onDay('08'), bound, undefined],
  ['the last day of the account set', onDay('10'), bound, undefined],
  ['the day after', onDay('11'), bound, '交货日期不能＞参数对应交货日期'],
  ['no last day', onDay('30'), { ...bound, requestTransferDay: 0 }, undefined],
  ['half a window', { ...onDay('08'), startTime: '2026-05-09 08:00:00' }, inWindows, '请选择配送时间'],
])('the delivery of an order: %s', (_, order, book, expected) => {
  expect(deliveryProblem(order, { ...usualSetting, ...book }, now)).toBe(expected);
});

test('a new order is delivered in a window of half an hour from tomorrow on, unless the account set says more', () => {
  const book = { ...usualSetting, ...inWindows, wholesaleDay: 0, wholesaleTime: 0 };
  expect(deliveryWindow(book, now)).toEqual({ startTime: '2026-05-09 10:20:30', endTime: '2026-05-09 10:50:30' });
  expect(deliveryWindow(usualSetting, now)).toEqual({});
});

test('each finding of the stock check cuts one line, also where several hold the same goods', () => {
  const line = (itemNum: number, itemUseQty: number, itemUseUnit = '箱', inBox = 2) => {
    const itemUseRate = itemUseUnit === '箱' ? inBox : 1;
    const itemQty = itemUseQty * itemUseRate;
    return { itemNum, itemUseQty, itemUseUnit, itemUseRate, itemQty, itemPrice: 1.5 } as WholesaleLine;
  };
  const found = (itemNum: number, suggestUseQty: number, centerInventoryUseQty = 5) => ({
    itemNum,
    suggestUseQty,
    itemName: '',
    useUnit: '箱',
    centerInventoryUseQty,
  });
  const cut = cutToCentre([line(1, 9), line(1, 8), line(2, 7)], [found(1, 5), found(1, 0)]);
  expect(cut.map(({ itemUseQty, itemQty, itemMoney }) => [itemUseQty, itemQty, itemMoney])).toEqual([
    [5, 10, 15],
    [0, 0, 0],
    [7, 14, undefined],
  ]);

  // Lines of the same goods share the stock, whatever their units are, and their quantities never grow.
  const quantities = (...lines: WholesaleLine[]) =>
    cutToCentre(lines, [found(1, 5)]).map(({ itemUseQty, itemUseUnit }) => `${itemUseQty}${itemUseUnit}`);
  expect(quantities(line(1, 3, '个'), line(1, 9))).toEqual(['3个', '3.5箱']);
  expect(quantities(line(1, 4), line(1, 4))).toEqual(['4箱', '1箱']);
  expect(quantities(line(1, 9), line(1, 8))).toEqual(['5箱', '0箱']);
  // 10 of 24 pieces are reported as 0.417 of a box, and leave none for the other line.
  const tenPieces = cutToCentre([line(1, 1, '箱', 24), line(1, 5, '个')], [found(1, 0.417, 0.417)]);
  expect(tenPieces.map(({ itemQty }) => itemQty)).toEqual([10, 0]);
});

test('the menu begins with the labels of the app, and is empty without categories', () => {
  const labels = [
    { itemLabelNum: 12, paramName: '当季', appType: true },
    { itemLabelNum: 13, paramName: '内部' },
  ];
  const keys = catalogueMenu(labels, [{ key: 'A', label: 'a', children: [] }]).map(({ key }) => key);
  expect(keys).toEqual(['itemLabelNums=12', '__new__', '__recent__', '__promote__', 'A']);
  expect(specialQuery(keys[0]!)).toEqual({ itemLabelNums: '12' });
  expect(catalogueMenu(labels, [])).toEqual([]);
});
