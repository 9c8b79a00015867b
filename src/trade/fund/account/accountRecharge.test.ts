import { getPayState, timeToPay } from '#/trade/fund/account/accountRecharge';
import { speakChinese } from '#test/wire';

speakChinese();

const now = new Date('2026-12-24T10:00:00').getTime();
const [before, ahead] = ['2026-12-24 09:59:59', '2026-12-24 10:10:00'];

test.each([
  ['CANCELED', undefined, ahead, 'error', '交易关闭', false],
  ['CREATED', 'SUCCESS', before, 'error', '交易关闭', false],
  ['CREATED', 'SUCCESS', ahead, 'warning', '等待付款', false],
  ['CREATED', 'FAILED', undefined, 'warning', '等待付款', false],
  ['CREATED', undefined, ahead, 'warning', '等待付款', true],
  ['CREATED', undefined, '', 'warning', '制单', false],
  ['AUDITED', 'SUCCESS', before, 'process', '交易成功', false],
  ['VERIFYING', undefined, undefined, 'warning', '核销中', false],
  ['NEW', undefined, undefined, 'warning', '', false],
])('%s, %s, until %s', (state, pay_state, deadline, labelType, label, realWaiting) => {
  expect(getPayState({ state, pay_state, deadline }, now)).toEqual({ labelType, label, realWaiting });
});

test('the time that is left counts whole minutes', () => {
  expect(timeToPay('2026-12-26 11:05:59', now)).toBe('2天01小时05分');
  expect(timeToPay(before, now)).toBe('0天00小时00分');
});
