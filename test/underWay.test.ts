import { createAppStore } from '#/app/appStore';
import { Modal } from '#/components/overlay/Modal';
import { createRecord, draftOf } from '#/documents/documentStore';
import { saveDocument } from '#/documents/saveDocument';
import { talk } from '#/documents/useDocumentSubmit';
import { setTransport } from '#/services/http/wire';
import { LogoutReason, logout, setSlice } from '#/services/session/appActions';
import { bindSession, dispatch, flushState, getSession } from '#/services/session/session';
import { branchFeeKind, type EditedBranchFee } from '#/trade/branch/fee/branchFeeKind';
import { accountRechargeKind, beginAccountRecharge } from '#/trade/fund/account/accountRecharge';
import { beginWithdrawal, withdrawalKind } from '#/trade/fund/account/withdrawal';
import { accountRechargeSlice, isUnsure, withdrawalSlice } from '#/trade/fund/requestDrafts';
import { refundOrderCreate } from '#/trade/mall/refundOrder/refundOrderService';
import { askAndVoid } from '#/trade/payment/appealing';
import { pay } from '#/trade/payment/paying';
import { createPayment, type Payment, reloadPayment } from '#/trade/payment/payment';
import { branchCosts } from '#backoffice/areas/companyBranches';
import { accountRecharges } from '#backoffice/areas/funds/accountRecharges';
import { type BackOffice, createBackOffice } from '#backoffice/backOffice';
import { signInAs } from '#test/tradeOffice';

let office: BackOffice;
/** Questions and messages that the user has seen. */
let said: string[];
/** Answers the question whether to repeat the request, if a test sets it. */
let answerLater: ((answers: { onPress?: () => void }[]) => void) | undefined;

/** Starts the app again: the device keeps its data, and the store is new. */
async function start(): Promise<void> {
  signInAs(office, '陈晨', { branchNum: 2 });
  const { user, unionUser, login } = getSession();
  const { store, persistor } = createAppStore();
  bindSession(store, persistor);
  await persistor.restored;
  for (const [key, state] of Object.entries({ user, unionUser, login })) dispatch(setSlice({ key, state }));
}

beforeEach(async () => {
  jest.useFakeTimers({ now: new Date('2026-12-24 10:00:00') });
  localStorage.clear();
  said = [];
  answerLater = undefined;
  jest.spyOn(Modal, 'error').mockImplementation((text) => void said.push(String(text)));
  // The user declines to repeat the request.
  jest.spyOn(Modal, 'alert').mockImplementation((_, question, actions = []) => {
    said.push(String(question));
    const isAgain = /^上次操作|^相同内容/.test(String(question));
    if (isAgain && answerLater) answerLater(actions as never);
    else actions.at(isAgain ? 0 : -1)?.onPress?.();
  });
  office = createBackOffice();
  setTransport(office.handle);
  await start();
});
afterEach(() => jest.useRealTimers());

async function withPayment(step: (payment: Payment) => Promise<void>): Promise<void> {
  const [order] = office.world.payments.orders;
  const payment = createPayment({
    id: order!.id,
    cover: async (work) => (await work())(),
    isShown: () => true,
    replace: () => {},
    close: () => {},
  });
  await payment.run(reloadPayment);
  await payment.run(step);
}

interface Case {
  path: string;
  press: () => Promise<unknown>;
  /** Returns what the back office has carried out. */
  done: () => unknown[];
}
const cases: Record<string, () => Case> = {
  提现: () => {
    const [account] = office.world.fundAccounts;
    return {
      path: 'account.withdraw',
      async press() {
        await beginWithdrawal(account!, 1234);
        return saveDocument(withdrawalKind, draftOf(withdrawalSlice), { audit: false }, talk);
      },
      done: () => office.world.withdrawals.filter(({ amount }) => amount === 1234),
    };
  },
  充值: () => {
    const account = { id: 'CZ501', name: '人民路店货款户' };
    return {
      path: 'bank.abc.recharge',
      async press() {
        await beginAccountRecharge(account);
        const draft = draftOf(accountRechargeSlice);
        if (!isUnsure(draft.get())) draft.set({ record: { account, total_amount: 1234, desc: '' } });
        return saveDocument(accountRechargeKind, draft, { audit: false }, talk);
      },
      done: () => accountRecharges(office.world).filter(({ total_amount }) => total_amount === 1234),
    };
  },
  门店费用: () => {
    const record = { branch_id: 911, archive_date: '202612', cost_type: 'RENT', cost: 12_345 } as const;
    return {
      path: 'cost.detail.save',
      // Each press is made in a new editor.
      press: () => saveDocument(branchFeeKind, createRecord<EditedBranchFee>({ record }), { audit: false }, talk),
      done: () => branchCosts(office.world).filter(({ cost }) => cost === record.cost),
    };
  },
  商城退款: () => {
    const order = office.world.mallOrders.find(
      ({ refunds, sale_order_state }) => !refunds.length && sale_order_state === 'PAID',
    )!;
    const { product_id, variant_id } = order.sale_order_detail_dtos[0]!;
    return {
      path: 'refundorder.create',
      press: () =>
        refundOrderCreate({
          application: {
            order_id: order.id,
            reason: '少货',
            refund_order_detail_saves: [{ product_id, variant_id, order_detail_num: 1, amount: 1 }],
          },
          known: 0,
        }),
      done: () => order.refunds,
    };
  },
  付款: () => {
    office.world.payments.raise({ total_amount: 300 });
    const path = 'receiptorder.payorappeal';
    // Counts all requests, as a second one might be refused or not.
    const sent = () => office.requests.filter((each) => each.path.endsWith(path));
    return { path, press: () => withPayment(pay), done: () => (office.world.payments.taken.length ? sent() : []) };
  },
  付款后作废: () => {
    office.world.payments.raise({ total_amount: 300 });
    let presses = 0;
    return {
      path: 'receiptorder.payorappeal',
      press: () => withPayment(presses++ ? askAndVoid : pay),
      done: () => (office.requests.some((each) => each.path.endsWith('.reject')) ? [] : office.world.payments.taken),
    };
  },
};

describe.each(Object.entries(cases))('%s', (_, begin) => {
  describe.each([
    ['the connection breaks', {}],
    ['the gateway gives up', { status: 504 }],
    ['one service has waited in vain for another', { reply: { code: 500, msg: 'Read timed out' } }],
  ])('whose reply is lost because %s', (__, fault) => {
    test.each([
      ['goes on', 9_000, 0],
      ['starts again', 9_000, 0],
      ['goes on', 40_000, 1],
      ['starts again', 40_000, 1],
    ])('is done once where the app %s and the back office acts after %d ms', async (app, late, questions) => {
      const { path, press, done } = begin();
      office.faults.push({ path, late, times: 1, ...fault });
      const first = press().catch(() => {});
      await jest.advanceTimersByTimeAsync(3_000);
      await first;
      expect(done()).toHaveLength(0);
      if (app === 'starts again') await start();
      const second = press().catch(() => {});
      await jest.advanceTimersByTimeAsync(60_000);
      await second;
      expect(done()).toHaveLength(1);
      expect(said.filter((text) => text.startsWith('上次操作') && text.endsWith('？'))).toHaveLength(questions);
    });

    test('is done once where the back office acts while the user thinks about another try', async () => {
      const { path, press, done } = begin();
      office.faults.push({ path, late: 40_000, times: 1, ...fault });
      answerLater = (actions) => void setTimeout(() => actions.at(-1)?.onPress?.(), 30_000);
      const first = press().catch(() => {});
      await jest.advanceTimersByTimeAsync(3_000);
      await first;
      const second = press().catch(() => {});
      await jest.advanceTimersByTimeAsync(90_000);
      await second;
      expect(done()).toHaveLength(1);
    });
  });
});

test.each(['提现', '门店费用', '商城退款', '付款'])(
  '%s is done once where the clock of the device is set right before the next try',
  async (name) => {
    let behind = 480_000;
    setTransport(async (request) => {
      const { headers, ...reply } = await office.handle(request);
      return { ...reply, headers: { ...headers, date: new Date(Date.now() + behind).toUTCString() } };
    });
    const { path, press, done } = cases[name]!();
    office.faults.push({ path, late: 9_000, times: 1 });
    const first = press().catch(() => {});
    await jest.advanceTimersByTimeAsync(3_000);
    await first;
    jest.setSystemTime(Date.now() + behind);
    behind = 0;
    const second = press().catch(() => {});
    await jest.advanceTimersByTimeAsync(60_000);
    await second;
    expect(done()).toHaveLength(1);
  },
);

test('a withdrawal without a reply is found again by whoever has signed out since and begins an equal one', async () => {
  const [account] = office.world.fundAccounts;
  const draft = draftOf(withdrawalSlice);
  const withdraw = async (balance: number) => {
    await beginWithdrawal(account!, balance);
    draft.set({ record: { ...draft.get().record, money: 1234 } });
    return saveDocument(withdrawalKind, draft, { audit: false }, talk);
  };
  office.faults.push({ path: 'account.withdraw', drop: 'reply', times: 1 });
  await withdraw(5000).catch(() => {});
  dispatch(logout(LogoutReason.account));
  await flushState();
  await start();
  expect(isUnsure(draft.get())).toBe(false);
  await withdraw(5000 - 1234);
  expect(office.world.withdrawals.filter(({ amount }) => amount === 1234)).toHaveLength(1);
});
