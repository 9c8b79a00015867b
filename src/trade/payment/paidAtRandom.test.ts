import { Modal } from '#/components/overlay/Modal';
import { Toast } from '#/components/overlay/Toast';
import type { FundPayType, FundReceiptOrder } from '#/services/fund/fundPaymentService';
import { setTransport } from '#/services/http/wire';
import type { OpenScreen } from '#/services/navigation/routes';
import { delay } from '#/services/platform/delay';
import { appeal, askAndVoid } from '#/trade/payment/appealing';
import { askOutcome, choosePayType, confirmCode, pay, resumePayment } from '#/trade/payment/paying';
import { closeDialog, createPayment, type Payment, reloadPayment } from '#/trade/payment/payment';
import { isVoidable, waysOn } from '#/trade/payment/paymentOrder';
import { createBackOffice, type Fault } from '#backoffice/backOffice';
import { atRandom, type Random } from '#test/atRandom';
import { signInAs } from '#test/tradeOffice';

/** Two people press what their screens offer, in any order, while requests are refused, lost or late. */

let minutes = 0;
const now = Date.now;
Date.now = () => now() + minutes * 60_000;

const orders: Partial<FundReceiptOrder>[] = [
  { total_amount: 300 },
  { total_amount: 1000 },
  { total_amount: 300, amount_lock: true },
  { total_amount: 50, recharge_pay_type: 'ONLINE_PAY', is_recharge: true },
];
const WAYS: FundPayType[] = ['ALI', 'WX', 'TRANSFER', 'BALANCE', 'RECHARGE_BRANCH'];
const FAULTS: Partial<Fault>[] = [
  { drop: 'request' },
  { drop: 'reply' },
  { late: 5 },
  // A refusal to tell about the last code means that there is none.
  ...['notchecked.find', 'balance.read', 'payorappeal', 'prepay', 'smsconfirm', 'reject'].map((path) => ({
    path,
    reply: { code: 1, msg: '系统繁忙' },
  })),
];

/** Returns what the screen offers now, first the step that leads to a paid order. */
function offered(payment: Payment, way: FundPayType, mayVoid: boolean): ((payment: Payment) => Promise<void>)[] {
  const { order, status, dialog } = payment.get();
  if (!order) return [reloadPayment];
  const ways = waysOn({ order, status });
  if (dialog?.kind === 'payTypes') return [(each) => choosePayType(each, way), closeDialog];
  if (dialog?.kind === 'newFigures') return [pay];
  if (dialog?.kind === 'sms') return [(each) => confirmCode(each, '123456'), closeDialog];
  if (dialog) return [closeDialog];
  return [
    ...(ways.pay ? [pay] : []),
    ...(ways.appeal ? [appeal, askOutcome, resumePayment] : []),
    ...(mayVoid && isVoidable({ order, status }) ? [askAndVoid] : []),
  ];
}

test('an order is paid once or made void, and nobody is told otherwise', async () => {
  for (const kind of ['info', 'success'] as const) jest.spyOn(Toast, kind).mockImplementation();
  jest.spyOn(Modal, 'error').mockImplementation();
  // Answers every question with yes, except the one about a second code beside an open one.
  jest.spyOn(Modal, 'alert').mockImplementation((_, question, actions = []) => {
    actions.at(String(question).includes('付款码') ? 0 : -1)?.onPress?.();
  });
  await atRandom(150, async ({ pick }: Random) => {
    minutes = 0;
    const office = createBackOffice();
    setTransport(office.handle);
    signInAs(office, '陈晨', { branchNum: 2 });
    const { payments } = office.world;
    const order = payments.raise(pick(orders));
    const presses: string[] = [];
    const open = () =>
      createPayment({
        id: order.id,
        cover: async (work) => (await work())(),
        isShown: () => true,
        replace: (() =>
          expect({ presses, state: order.pay_type }).toEqual({ presses, state: 'ALL_PAY' })) as OpenScreen,
        close: () => {},
      });
    const screens = [open(), open()];
    const press = async (payment: Payment, isAtRandom: boolean) => {
      const steps = offered(payment, pick(WAYS), isAtRandom);
      const step = isAtRandom && steps.length ? pick(steps) : steps[0];
      if (!step) return;
      presses.push(`${screens.indexOf(payment) + 1} ${step.name}`);
      await payment.run(step);
    };
    for (let times = 12; times; times -= 1) {
      const fault = pick(FAULTS);
      if (pick([true, false, false])) {
        presses.push(JSON.stringify(fault));
        office.faults.push({ ...fault, times: 1 });
      }
      if (pick([true, false, false, false])) minutes += pick([1, 6]);
      const place = pick([0, 1]);
      // The app may be closed and opened again.
      if (pick([true, false, false, false, false])) screens[place] = open();
      await press(screens[place]!, true);
    }
    office.faults.length = 0;
    await delay(6);
    const last = open();
    for (let times = 12; times && order.state === 'CREATED'; times -= 1) {
      minutes += 6;
      await press(last, false);
    }
    const isVoid = order.pay_type === 'REJECT';
    expect({ presses, state: order.pay_type, taken: payments.taken.length }).toEqual({
      presses,
      state: isVoid ? 'REJECT' : 'ALL_PAY',
      taken: isVoid ? 0 : 1,
    });
  });
});
