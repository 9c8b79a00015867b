import dayjs from 'dayjs';
import type { SubApp } from '#/services/fund/trelixPayLogService';
import { findMerchants, merchantsFor } from '#/trade/fund/payLog/merchants';
import { isOwnLog } from '#/trade/fund/payLog/openPayLog';
import { incomeCards, tradeCards } from '#/trade/fund/payLog/payLogCards';
import { isTooLong, payLogQuery, quickPeriod, usualPayLogFilter } from '#/trade/fund/payLog/payLogQuery';
import { stateOfLog } from '#/trade/fund/payLog/payLogStates';
import { refundStep } from '#/trade/fund/payLog/payLogSteps';
import { payLogs } from '#backoffice/areas/funds/payLogs';
import { openBackOffice } from '#test/tradeOffice';
import { answerWith, bindPlainSession, speakChinese } from '#test/wire';

speakChinese();

const all = ['100010011', '100010012', '1000110011'].map(
  (id): SubApp => ({ sub_app_id: id, sub_app_name: id, out_sub_id: id }),
);
const shops = (...numbers: number[]) => numbers.map((branchNum) => ({ branchNum })) as never;

test.each([
  ['head office sees all', { branchNum: 99 }, [], ['100010011', '100010012', '1000110011']],
  [
    'a region sees its shops',
    { branchNum: 99, branchRegionNum: 3, branchs: shops(11, 12) },
    [],
    ['100010011', '100010012'],
  ],
  ['a client of head office sees none', { branchNum: 99, userType: 'WHOLESALEUSER' }, [], []],
  ['a shop sees its own', { branchNum: 11, branchs: shops(11) }, [], ['100010011']],
  ['or what is assigned', { branchNum: 11, branchs: shops(11) }, ['100010012'], ['100010012']],
  ['five digits are five digits', { branchNum: 10_011, branchs: shops(10_011) }, [], ['1000110011']],
  ['nobody’s shop sees none', { branchNum: 13, branchs: shops(13) }, [], []],
])('%s', (_, user, assigned, ids) => {
  const offered = merchantsFor({ bookCode: '10001', userType: '', branchs: shops(), ...user }, all, assigned);
  expect(offered.map(({ out_sub_id }) => out_sub_id)).toEqual(ids);
});

test('a list that holds the user’s own merchants alone doesn’t make the user head office', async () => {
  answerWith(({ url }) => ({ body: { code: 0, data: url.includes('findbyappid') ? all.slice(0, 1) : [] } }));
  bindPlainSession({ user: { bookCode: '10001', branchNum: 11, branchs: shops(11) } });
  expect(await findMerchants()).toEqual({ merchants: all.slice(0, 1), isAll: false });
  bindPlainSession({ user: { bookCode: '10001', branchNum: 99 } });
  expect(await findMerchants()).toMatchObject({ isAll: true });
});

test('a shop has its payment also where a newer record holds the same number', async () => {
  const logs = payLogs(openBackOffice().world);
  const [own] = logs;
  logs.unshift({ ...own!, pay_id_str: `${own!.pay_id_str}1` });
  const merchants = all.map((merchant) => ({ ...merchant, sub_app_id: own!.sub_app_id }));
  expect(await isOwnLog(own!.pay_id_str, { merchants, isAll: false })).toBe(true);
  expect(await isOwnLog(own!.pay_id_str.slice(0, -1), { merchants, isAll: false })).toBe(false);
});

const now = dayjs('2026-12-24T15:00:00');

test.each([
  ['2026-12-14 23:59', '2026-12-24 23:59', false],
  ['2026-12-14 23:58', '2026-12-24 23:59', true],
  // Periods that ended before yesterday have no limit.
  ['2026-10-01 00:00', '2026-12-22 23:59', false],
])('from %s to %s', (start, end, tooLong) => {
  expect(isTooLong({ start, end }, now)).toBe(tooLong);
});

test('a month can be asked for up to its tenth day, a week always', () => {
  const month = (day: string) => isTooLong(quickPeriod('月', dayjs(day)), dayjs(day));
  expect([month('2026-12-10T08:00'), month('2026-12-11T08:00')]).toEqual([false, true]);
  expect(isTooLong(quickPeriod('周', dayjs('2026-12-27T23:00')), dayjs('2026-12-27T23:00'))).toBe(false);
});

test('what isn’t chosen isn’t sent; without merchants all that are offered', () => {
  const period = { start: '2026-12-24 00:00', end: '2026-12-24 23:59' };
  expect(JSON.parse(JSON.stringify(payLogQuery(period, [1, 2], usualPayLogFilter, now)))).toEqual({
    date_from: '2026-12-24 00:00:00',
    date_to: '2026-12-24 23:59:59',
    sub_app_ids: [1, 2],
    realtime: true,
  });
  const chosen = { ...usualPayLogFilter, merchants: [{ value: 2, label: '' }], pay: 0, settlement: 2 };
  expect(payLogQuery(period, [1, 2], chosen, now)).toMatchObject({
    sub_app_ids: [2],
    pay_states: [0],
    settlement_flag: false,
  });
});

test('figures are in yuan, and what is missing is 0', () => {
  const fen = { pay_amount: 123_450, refund_amount: 10_000, fee: 50, pay_count: 3, refund_count: 1 };
  expect(tradeCards(fen as never).map(({ value }) => value)).toEqual([
    '1,134',
    '1,134.50',
    '0.50',
    '4',
    '3',
    '1,234.50',
    '1',
    '100',
  ]);
  expect(incomeCards({ total_amount: 123_456 } as never).map(({ value }) => value)).toEqual([
    '1,234.56',
    '0',
    '0.00',
    '0',
    '0.00',
    '0.00',
  ]);
});

const log = {
  pay_id_str: '1',
  amount: 1000,
  pay_state: 0,
  reverse_state: -1,
  refunded_state: -1,
} as never as Parameters<typeof stateOfLog>[0];
const refund = (refund_amount: number, refund_state: number) =>
  ({ refund_no: '', refund_amount, refund_state }) as never;

test.each([
  ['支付成功', {}, true],
  ['支付中', { pay_state: 1 }, false],
  ['已撤销', { reverse_state: 0 }, false],
  ['退款中', { refunded_state: 1, reverse_state: 0 }, false],
  ['已退款', { refunded_state: 0, refunds: [refund(1000, 0)] }, false],
  ['已退款', { refunded_state: 0, refunds: [refund(400, 0)] }, true],
  ['退款失败', { refunded_state: 2, refunds: [refund(1000, 2)] }, true],
])('%s %j', (text, change, mayRefund) => {
  const now = { log: { ...log, ...change } };
  expect([stateOfLog(now.log).text, refundStep().isOffered(now)]).toEqual([text, mayRefund]);
  expect(refundStep().isOffered({ ...now, isForeign: true })).toBe(false);
});
