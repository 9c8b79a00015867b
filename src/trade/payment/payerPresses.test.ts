import { Modal } from '#/components/overlay/Modal';
import type { FundReceiptOrder } from '#/services/fund/fundPaymentService';
import { setTransport } from '#/services/http/wire';
import type { OpenScreen } from '#/services/navigation/routes';
import { dispatch, getSession } from '#/services/session/session';
import { setUnionUser } from '#/services/session/unionUser';
import { appeal, askAndVoid, markFailed } from '#/trade/payment/appealing';
import { choosePayType, pay } from '#/trade/payment/paying';
import { closeDialog, createPayment, orderOf, type Payment, reloadPayment } from '#/trade/payment/payment';
import { amountDue, isPaidOutside, isVoidable, waysOn } from '#/trade/payment/paymentOrder';
import { type BackOffice, createBackOffice } from '#backoffice/backOffice';
import { signInAs } from '#test/tradeOffice';

const PAY = 'receiptorder.payorappeal';
const PREPAY = 'receiptorder.prepay';

let office: BackOffice;
let order: FundReceiptOrder;
let minutes = 0;
const now = Date.now;
Date.now = () => now() + minutes * 60_000;
/** The messages shown to the payer, and the opened screens. */
let told: string[];
/** Runs while the next request to this path is being sent. */
let meanwhile: { path: string; happens: () => void } | undefined;
let hasLeft = false;

beforeEach(() => {
  office = createBackOffice();
  setTransport((request) => {
    if (meanwhile && request.url.includes(meanwhile.path)) {
      const { happens } = meanwhile;
      meanwhile = undefined;
      happens();
    }
    return office.handle(request);
  });
  signInAs(office, '陈晨', { branchNum: 2 });
  told = [];
  minutes = 0;
  hasLeft = false;
  meanwhile = undefined;
  jest.spyOn(Modal, 'error').mockImplementation((text) => void told.push(String(text)));
  // Answers every question with yes, except the one about a second code beside an open one.
  jest.spyOn(Modal, 'alert').mockImplementation((_, question, actions = []) => {
    told.push(String(question));
    actions.at(String(question).includes('付款码') ? 0 : -1)?.onPress?.();
  });
});

async function open(): Promise<Payment> {
  hasLeft = false;
  const payment = createPayment({
    id: order.id,
    cover: async (work) => (await work())(),
    isShown: () => !hasLeft,
    replace: ((route: string) => void told.push(route)) as OpenScreen,
    close: () => void told.push('closed'),
  });
  await payment.run(reloadPayment);
  return payment;
}

/** Presses the button that continues the payment until the order is paid. Finishes dialogs and waits for money. */
async function pressOn(payment: Payment): Promise<void> {
  const { dialog } = payment.get();
  minutes += 1;
  if (dialog?.kind === 'payTypes') return payment.run(() => choosePayType(payment, 'ALI'));
  if (dialog?.kind === 'newFigures') return payment.run(pay);
  payment.set({ dialog: undefined });
  const { status } = payment.get();
  const ways = waysOn({ order: orderOf(payment), status });
  if (ways.pay) return payment.run(pay);
  if (ways.appeal) await payment.run(appeal);
}

const drops = (drop: 'request' | 'reply') => (path: string) => void office.faults.push({ path, drop, times: 1 });

/** Pays the order on another device. */
function payElsewhere(): void {
  const { amount, frozen_amount } = office.world.payments.balancesOf(order).商品!;
  const due = isPaidOutside(order) ? order.total_amount! : Math.max(0, order.total_amount! - amount + frozen_amount);
  if (order.recharge_pay_type) office.world.payments.prepay(order.id, due);
  else office.world.payments.pay({ id: order.id, cash: due, transfer: true, pay_type: 'ALI' });
}

const payFaster = (path: string): void => {
  // A code isn't paid yet when it is shown.
  const happens = path === PREPAY ? () => office.world.payments.arrive(order.id) : payElsewhere;
  meanwhile = { path, happens };
};

const leaveOver = (path: string): void => {
  const happens = () => {
    hasLeft = true;
  };
  meanwhile = { path, happens };
};

const faults: [string, (path: string) => void][] = [
  ['nothing goes wrong', () => {}],
  ['the request is lost', drops('request')],
  ['the reply is lost', drops('reply')],
  [
    'the reply is lost, and nobody can read the order',
    (path) => {
      drops('reply')(path);
      meanwhile = { path, happens: () => drops('request')('receiptordernotchecked.find') };
    },
  ],
  [
    'the payment is refused',
    (path) => void office.faults.push({ path, times: 1, reply: { code: 1, msg: '系统繁忙' } }),
  ],
  ['another device has paid', () => office.world.payments.arrive(order.id)],
  ['another device is paying', payElsewhere],
  ['another device is faster', payFaster],
  ['the payer leaves meanwhile', leaveOver],
  [
    'the app is killed meanwhile',
    (path) => {
      drops('reply')(path);
      leaveOver(path);
    },
  ],
];

const orders: [string, Partial<FundReceiptOrder>, string][] = [
  ['from the balance', { total_amount: 300 }, PAY],
  ['by a link', { total_amount: 1000 }, PAY],
  ['by a code', { total_amount: 50, recharge_pay_type: 'ONLINE_PAY', is_recharge: true }, PREPAY],
];

const unsure: typeof faults = [...faults.slice(0, 3), ...faults.slice(4, 7)];

describe.each(orders)('an order that is paid %s', (_, fields, path) => {
  test.each(faults)('is paid once when %s', async (__, happens) => {
    order = office.world.payments.raise(fields);
    let payment = await open();
    happens(path);
    for (let presses = 0; presses < 8 && order.pay_type !== 'ALL_PAY'; presses += 1) {
      await pressOn(payment);
      if (hasLeft) payment = await open();
    }
    expect(order.pay_type).toBe('ALL_PAY');
    expect(office.world.payments.taken).toHaveLength(1);
  });

  test.each(unsure)('is void or paid, and never both, when %s', async (name, happens) => {
    order = office.world.payments.raise(fields);
    const payment = await open();
    happens('receiptorder.reject');
    const isOffered = () => isVoidable({ order: orderOf(payment), status: payment.get().status });
    for (let presses = 0; presses < 3 && isOffered(); presses += 1) await payment.run(askAndVoid);
    minutes += 1;
    office.world.payments.lastPay(order.id);
    const { taken } = office.world.payments;
    expect([order.pay_type, taken.length]).toEqual(name.startsWith('another') ? ['ALL_PAY', 1] : ['REJECT', 0]);
  });
});

test('an order that can’t be read again after it was made void is shown as void', async () => {
  order = office.world.payments.raise({ total_amount: 1000 });
  const payment = await open();
  meanwhile = { path: 'receiptorder.reject', happens: () => drops('request')('receiptordernotchecked.find') };
  await payment.run(askAndVoid);
  expect([order.pay_type, payment.get().status, told]).toEqual(['REJECT', 'REJECT', ['是否确认作废此单据？']]);
});

test('nobody makes an order void without the right to', async () => {
  order = office.world.payments.raise({ total_amount: 1000 });
  dispatch(setUnionUser({ ...getSession().unionUser, authorities: ['付款单管理'] }));
  await (await open()).run(askAndVoid);
  expect([order.pay_type, told]).toEqual(['NO_PAY', ['当前用户无权限，请联系管理员']]);
});

test('an order isn’t void while money is on its way to the one that goes with it', async () => {
  const linked = office.world.payments.raise({ total_amount: 1000 });
  office.world.payments.pay({ id: linked.id, cash: 199.5, transfer: true, pay_type: 'ALI' });
  order = office.world.payments.raise({ total_amount: 1000, ref_pay_order_id: linked.id });
  await (await open()).run(askAndVoid);
  expect([order.pay_type, linked.pay_type]).toEqual(['NO_PAY', 'CANCEL_PAY']);
  expect(told.at(-1)).toContain(linked.id);
});

test.each<[string, (path: string) => void, object]>([
  ...faults
    .slice(0, 3)
    .map(([name, happens]): [string, typeof happens, object] => [name, happens, { pay_state: 'FAILED' }]),
  ['it is paid meanwhile', () => office.world.payments.arrive(order.id), { pay_type: 'ALL_PAY', pay_state: 'SUCCESS' }],
  [
    'another payment has begun since',
    () => {
      office.world.payments.fail(order.id);
      minutes += 130;
      payElsewhere();
    },
    { pay_type: 'CANCEL_PAY', pay_state: 'PAYING' },
  ],
])('a payment is noted as failed only as the payer knows it: %s', async (_, happens, outcome) => {
  order = office.world.payments.raise({ total_amount: 1000 });
  office.world.payments.pay({ id: order.id, cash: 199.5, transfer: true, pay_type: 'TRANSFER' });
  const payment = await open();
  happens('fundpaylog.updatefail');
  await payment.run(markFailed);
  if (payment.get().order?.pay_state === 'PAYING' && !told.at(-1)?.includes('已变化')) await payment.run(markFailed);
  expect(order).toMatchObject(outcome);
});

test('a code that was closed by mistake is shown again, and a lost balance is shown before it is paid', async () => {
  order = office.world.payments.raise(orders[2]![1]);
  let payment = await open();
  await payment.run(pay);
  const { dialog } = payment.get();
  await payment.run(closeDialog);
  await payment.run(pay);
  expect(dialog).toEqual({ kind: 'code', text: expect.stringContaining('cashier') });
  expect(payment.get().dialog).toEqual(dialog);
  // A refused look tells nothing about the code, which can still be paid.
  await payment.run(closeDialog);
  office.faults.push({ path: 'receiptorder.lastpay', times: 1, reply: { code: 1, msg: '系统繁忙' } });
  await payment.run(pay);
  expect(told).toEqual([expect.stringContaining('上一个付款码还可以扫码付款')]);
  expect(office.requests.filter(({ path }) => path.endsWith(PREPAY))).toHaveLength(1);

  order = office.world.payments.raise({ total_amount: 1000 });
  drops('reply')('receiptorderbalance.read');
  payment = await open();
  expect(amountDue({ ...payment.get(), order: orderOf(payment) })).toBeUndefined();
  office.faults.push({ path: 'receiptorderbalance.read', drop: 'reply', times: 1 });
  await payment.run(pay);
  expect(payment.get().dialog).toBeUndefined();
  await payment.run(pay);
  expect(payment.get().dialog).toEqual({ kind: 'newFigures' });
  expect(office.requests.filter(({ path }) => path.endsWith(PAY))).toEqual([]);
});

test.each([
  ['nothing, as the balance pays it now, too', undefined, false],
  ['another amount than now', 50, true],
])(
  'an appeal is asked about only where the amount has changed; last time it was %s',
  async (_, pay_log_amount, asks) => {
    order = Object.assign(office.world.payments.raise({ total_amount: 100 }), {
      pay_type: 'CANCEL_PAY',
      pay_state: 'FAILED',
      pay_log_amount,
    });
    await (await open()).run(appeal);
    expect(told.some((text) => text.includes('往来账款变化'))).toBe(asks);
  },
);

test('the ways to pay are no longer offered once another device is paying', async () => {
  order = office.world.payments.raise({ total_amount: 1000 });
  const payment = await open();
  await payment.run(pay);
  expect(payment.get().dialog?.kind).toBe('payTypes');
  payElsewhere();
  await payment.run(() => choosePayType(payment, 'ALI'));
  expect([payment.get().dialog, told]).toEqual([undefined, ['付款正在进行，请稍后查询付款结果']]);
});
