import type { FundReceiptOrder, PayOrAppealResult } from '#/services/fund/fundPaymentService';
import { appealReaction, quickAppealReaction } from '#/trade/payment/appealReplies';
import { bankOfApp } from '#/trade/payment/bankApps';
import { nextPaymentStep } from '#/trade/payment/nextStep';
import { cardFault } from '#/trade/payment/payerCard';
import { outcomeOf } from '#/trade/payment/paying';
import {
  amountDue,
  cashOf,
  deduction,
  isPaidByBalance,
  isSeen,
  isVoidable,
  type MoneyStep,
  mayGiveUp,
  refusalOf,
  waysOn,
} from '#/trade/payment/paymentOrder';
import { payOptions } from '#/trade/payment/payTypes';
import { businessTypeOptions } from '#/trade/payment/useBusinessTypes';
import { timeLeft } from '#/trade/payment/VoidCountdown';

const order = (fields: Partial<FundReceiptOrder> = {}): FundReceiptOrder => ({
  id: 'FK1',
  total_amount: 100,
  ...fields,
});
const balance = (amount: number | null, frozen_amount: number | null = 0) => ({ amount, frozen_amount });

test.each([
  ['a part of it', order(), balance(30.1, 0.2), 70.1],
  ['none of it, with a debt', order(), balance(-20), 120],
  ['all of it', order(), balance(100), 0],
  ['nobody knows what', order(), balance(null), undefined],
  ['nobody knows what is frozen of', order(), balance(300, null), undefined],
  ['nothing: it is paid outside', order({ amount_lock: true }), balance(500), 100],
  ['nothing: it is recharged', order({ is_recharge: true }), balance(500), 100],
  ['something that wasn’t read', order(), undefined, undefined],
  ['an order of which nobody knows the amount', order({ total_amount: undefined }), balance(500), undefined],
])('when the balance pays %s', (_, paid, held, cash) => {
  expect(cashOf(paid, held)).toBe(cash);
});

test.each([
  ['the same', order(), balance(30), order(), balance(30), true],
  ['another balance that covers it as well', order(), balance(900), order(), balance(800), false],
  ['another amount that is covered as well', order({ total_amount: 110 }), balance(800), order(), balance(800), false],
  ['a figure that was missing, and nothing to pay', order(), balance(100), order(), balance(null), false],
  ['a figure that was missing, and 70 to pay', order(), balance(30), order(), balance(null), false],
  ['a balance that wasn’t read before', order(), balance(100), order(), undefined, false],
  ['the same, paid outside', order({ amount_lock: true }), undefined, order({ amount_lock: true }), balance(3), true],
])('the payer has seen what is paid: %s', (_, now, held, before, heldBefore, isKnown) => {
  expect(isSeen({ order: now, balance: held }, { order: before, balance: heldBefore })).toBe(isKnown);
});

const BEGUN = '2024-05-10 08:00:00';
/** The refusals of each step: first for paying and voiding, then for marking the last payment as failed. */
test.each<[string, Partial<FundReceiptOrder>, string | undefined, string | undefined]>([
  ['is unpaid', { pay_type: 'NO_PAY' }, undefined, undefined],
  ['is being paid', { pay_type: 'CANCEL_PAY', pay_state: 'PAYING' }, '正在进行', undefined],
  ['is being paid, though it reads unpaid', { pay_type: 'NO_PAY', pay_state: 'PAYING' }, '正在进行', undefined],
  ['is being paid anew', { pay_type: 'CANCEL_PAY', pay_state: 'PAYING', pay_start_at: BEGUN }, '正在进行', '已变化'],
  ['has its money, but isn’t booked', { pay_type: 'CANCEL_PAY', pay_state: 'SUCCESS' }, '还没有结果', '已变化'],
  ['has failed', { pay_type: 'CANCEL_PAY', pay_state: 'FAILED' }, undefined, undefined],
  ['is paid after a failure', { pay_type: 'ALL_PAY', pay_state: 'FAILED' }, '已付款', '已付款'],
  ['is frozen', { pay_type: 'CONFIRMED' }, '已付款', '已付款'],
  ['is void after a failure', { pay_type: 'REJECT', pay_state: 'FAILED' }, '已作废', '已作废'],
])('an order that %s', (_, fields, moved, failed) => {
  const now = order(fields);
  const asked = (step: MoneyStep) => refusalOf(step, now, order());
  const said = (words?: string) => (words ? expect.stringContaining(words) : undefined);
  expect([asked('pay'), asked('void'), asked('fail')]).toEqual([said(moved), said(moved), said(failed)]);
  expect(isVoidable({ order: { ...now, business_type: '商品' }, status: now.pay_type })).toBe(!moved);
});

test('the original amount decides whether the balance covers an order', () => {
  expect(isPaidByBalance(order({ original_total_amount: 200 }), balance(150))).toBe(false);
  expect(isPaidByBalance(order({ original_total_amount: null }), balance(150, 50))).toBe(true);
  expect(isPaidByBalance(order(), balance(150, null))).toBe(true);
});

test.each<[string, Partial<FundReceiptOrder>, string, number | undefined, number | undefined]>([
  ['unpaid', {}, 'NO_PAY', 70, 30],
  ['on its way', { pay_state: 'PAYING', pay_log_amount: 80 }, 'CANCEL_PAY', 80, 20],
  ['failed, after which the balance has moved', { pay_state: 'FAILED', pay_log_amount: 80 }, 'CANCEL_PAY', 70, 30],
  ['arrived, but not booked', { pay_state: 'SUCCESS', pay_log_amount: 55 }, 'CANCEL_PAY', 55, 45],
  ['paid', { original_total_amount: 160 }, 'ALL_PAY', 100, 60],
  ['unpaid, without an amount', { total_amount: undefined }, 'NO_PAY', undefined, undefined],
])('the amounts of an order that is %s', (_, fields, status, due, deducted) => {
  const figures = { order: order(fields), status, balance: balance(30) };
  expect([amountDue(figures), deduction(figures)]).toEqual([due, deducted]);
});

test('a recharge is due with its fee', () => {
  expect(amountDue({ order: order({ is_recharge: true, recharge_fee: 0.6 }), status: 'NO_PAY' })).toBe(100.6);
});

test.each([
  ['NO_PAY', undefined, true, false],
  ['NO_PAY', 'PAYING', false, true],
  ['CANCEL_PAY', 'PAYING', false, true],
  ['CANCEL_PAY', 'FAILED', true, true],
  ['ALL_PAY', 'SUCCESS', false, false],
  ['REJECT', 'FAILED', false, false],
])('an order that is %s and %s', (status, pay_state, pay, appeal) => {
  expect(waysOn({ order: order({ pay_state }), status })).toEqual({ pay, appeal });
});

test('a transfer may be given up after more than two hours', () => {
  const begun = order({ pay_state: 'PAYING', pay_start_at: '2024-05-10 08:00:00' });
  expect(mayGiveUp(begun, new Date('2024-05-10T10:00:00').getTime())).toBe(false);
  expect(mayGiveUp(begun, new Date('2024-05-10T10:00:01').getTime())).toBe(true);
  expect(mayGiveUp({ ...begun, pay_state: 'FAILED' })).toBe(false);
});

test.each<[PayOrAppealResult | string | null, object]>([
  [null, { kind: 'done' }],
  ['', { kind: 'done' }],
  ['https://pay/1', { kind: 'code', text: 'https://pay/1' }],
  [
    { error_msg: '苹果缺2;梨缺1', action: 'VERIFICATION' },
    { kind: 'shortage', text: '苹果缺2;梨缺1' },
  ],
  [{ action: 'VERIFICATION' }, { kind: 'sms' }],
  [
    { action: 'HTML', outside_url: '&lt;a b=&quot;&#39;&#x4e2d;&amp;lt;' },
    { kind: 'bankPage', html: '<a b="\'中&lt;' },
  ],
  [
    { action: 'ALI_URL', outside_url: 'https://a' },
    { kind: 'link', url: 'https://a' },
  ],
  [
    { action: 'WX_URL', outside_url: 'weixin://a' },
    { kind: 'code', text: 'weixin://a', app: 'wechat' },
  ],
  [
    { action: 'RECHARGE_INFO', outside_url: '{"code":"8812"}' },
    { kind: 'recharge', target: { code: '8812' } },
  ],
  [
    { action: 'HUIFUNEW_RECHARGE_INFO', outside_url: '{"in_acct_flag":"H1"}' },
    { kind: 'transfer', data: { in_acct_flag: 'H1' } },
  ],
  [
    { action: 'NEW', outside_url: 'https://b' },
    { kind: 'link', url: 'https://b' },
  ],
])('%j leads on', (answer, step) => {
  expect(nextPaymentStep(answer)).toEqual(step);
});

test.each([
  ['HTML', undefined, '未获取到html数据'],
  ['ALI_URL', undefined, '没有返回支付宝支付链接'],
  ['WX_URL', '', '没有返回微信支付链接'],
  ['RECHARGE_INFO', '<html>', '没有返回支付信息'],
  ['FACE_CHECK', undefined, '没有返回支付信息'],
])('%s with %p says what is missing', (action, outside_url, message) => {
  expect(() => nextPaymentStep({ action, outside_url })).toThrow(message);
});

test.each([
  ['转账仍在进行中，请稍后', 'underWay', 'underWay'],
  ['交易仍在进行中', 'other', 'underWay'],
  ['交易不存在', 'underWay', 'failed'],
  ['申诉失败', 'failed', 'failed'],
  ['申诉失败：渠道超时', 'other', 'failed'],
  ['单据非制单状态，无法申诉！', 'notOpen', 'other'],
  ['网络连接异常，请检查网络', 'other', 'other'],
])('an appeal refused with %s', (message, usual, quick) => {
  expect([appealReaction(message), quickAppealReaction(message)]).toEqual([usual, quick]);
});

test('a payment by code waits, succeeds or tells its failure', () => {
  expect(outcomeOf({ scan_state_code: 0, state: 'SUCCESS' })).toBe('waiting');
  expect(outcomeOf({ scan_state_code: null, state: 'SUCCESS' })).toBe('paid');
  expect(outcomeOf({ state: 'PAYING' })).toBe('waiting');
  expect(() => outcomeOf({ scan_state_code: 3, scan_state_msg: '余额不足' })).toThrow('余额不足');
  expect(() => outcomeOf({ state: 'FAILED' })).toThrow('未获取到失败信息');
});

test('ways to pay keep the order of the server; the balance is for those who may see it', () => {
  const labels = (transferBalance?: Parameters<typeof payOptions>[1]) =>
    payOptions(['TRANSFER', 'NEW', 'ALI'], transferBalance).map(({ label }) => label);
  expect(labels(12.5)).toEqual(['资金账户余额支付(剩余￥12.50)', '支付宝']);
  expect(labels('****')).toEqual(['资金账户余额支付(剩余￥****)', '支付宝']);
  expect(labels()).toEqual(['资金账户余额支付(剩余￥--)', '支付宝']);
});

test('a company with more than four business types names them itself', () => {
  const own = ['甲', '乙', '丙', '丁', '戊'].map((name, i) => ({ name, business_type: String(i) }));
  expect(businessTypeOptions(own)[4]).toEqual({ label: '戊', value: '4' });
  expect(businessTypeOptions(own.slice(1)).map(({ value }) => value)).toEqual(['商品', '储值卡', '费用', '业务费用']);
});

test.each([
  [{}, '请选择银行名称'],
  [{ bank_name: '工商银行' }, '请填写付款方名称'],
  [{ bank_name: '工商银行', pay_name: '周敏' }, '请填写付款方银行卡号'],
  [
    { bank_name: '工商银行', pay_name: '周敏', pay_bankcard_no: '6222-1' },
    '付款方银行卡号存在其他不是数字的字符，请检查后提交',
  ],
  [{ bank_name: '工商银行', pay_name: '周敏', pay_bankcard_no: '62221' }, undefined],
])('the card %j', (card, fault) => {
  expect(cardFault({ bank_name: '', pay_name: '', pay_bankcard_no: '', ...card })).toBe(fault);
});

test('an unpaid order counts down in hours and minutes, then in seconds', () => {
  const left = (deadline?: string) => {
    const found = timeLeft(deadline, new Date('2024-05-10T08:00:00').getTime());
    return found && found.time + found.after;
  };
  expect(left('2024-05-10 10:05:00')).toBe('2小时5分钟后自动作废');
  expect(left('2024-05-10 08:00:45')).toBe('45秒后作废');
  expect([left('2024-05-10 08:00:00'), left()]).toEqual([undefined, undefined]);
});

test('a bank page leads to the app of its bank', () => {
  expect(bankOfApp('ccbapp://pay')).toBe('中国建设银行');
  expect(bankOfApp('https://ccb.example/?to=ccbapp://')).toBeUndefined();
});
