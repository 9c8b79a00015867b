import type { FundReceiptOrder, PayOrAppealResult, ReceiptOrderPayRequest } from '#/services/fund/fundPaymentService';
import { isPaidOutside } from '#/trade/payment/paymentOrder';
import { comesFromAccount } from '#/trade/payment/payTypes';
import { cents } from './amounts';
import { Refusal } from './area';
import { DAY, stamp } from './clock';
import type { Fields, StoredDocuments } from './documents';
import { outsideAddress } from './outsidePages';
import { partiesOf } from './payers';
import { entryOf, type LedgerEntry, settled } from './seed/currentAccount';
import { type Balances, COLLECTING, payers, paymentsBefore } from './seed/payments';
import { withFreight } from './wholesaleLine';

/** The time until external money arrives, in milliseconds. */
const ON_ITS_WAY = 8000;

const escaped = (html: string): string =>
  html.replaceAll('&', '&amp;').replaceAll('<', '&lt;').replaceAll('>', '&gt;').replaceAll('"', '&quot;');

/** Payment orders, and the money that is paid for them. */
export class Payments {
  readonly orders: FundReceiptOrder[];
  /** When the stand-in was started. What is audited since is entered in the accounts at once. */
  readonly begun: string;
  /** Orders that were already paid at the start. */
  readonly paidBefore: FundReceiptOrder[];
  private readonly balances = new Map<unknown, Balances>(
    payers.map(({ parties, balances }) => [parties.dst_unit_id, JSON.parse(JSON.stringify(balances))]),
  );
  /** Changes of current accounts by payments, the newest first. */
  readonly booked: (LedgerEntry & { dst_unit_id: unknown })[] = [];
  /** Money that payers have paid. Two entries for one order mean that the app has paid twice. */
  readonly taken: { id: string; amount: number }[] = [];
  /** Money under way for an order, with the time of its arrival. It can't be stopped. */
  private arrivals: { id: string; at: number }[] = [];

  constructor(
    private readonly world: {
      clock: () => number;
      url: string;
      documents: (name: string) => Pick<StoredDocuments, 'note' | 'read'>;
      /** Returns the balance of a fund account. */
      heldIn: (account: unknown) => number;
      /** Adds money to a fund account, or takes it out when negative. */
      move: (account: unknown, amount: number) => void;
    },
    private readonly issue: () => number,
  ) {
    this.begun = stamp(world.clock());
    this.orders = paymentsBefore(world.clock());
    this.paidBefore = this.orders.filter(({ pay_type }) => pay_type === 'ALL_PAY');
  }

  /** Returns the balances of a settlement unit with head office. */
  balancesOf = ({ dst_unit_id }: Pick<FundReceiptOrder, 'dst_unit_id'>): Balances => this.balances.get(dst_unit_id)!;

  read(id: unknown): FundReceiptOrder {
    const found = this.orders.find((order) => order.id === id);
    if (!found) throw new Refusal('付款单不存在');
    return found;
  }

  private complete(fields: Partial<FundReceiptOrder>): FundReceiptOrder {
    const now = this.world.clock();
    return {
      id: `FK${200000 + this.issue()}`,
      state: 'CREATED',
      pay_type: 'NO_PAY',
      business_type: '商品',
      original_total_amount: null,
      create_at: stamp(now),
      date: stamp(now).slice(0, 10),
      deadline: stamp(now + DAY),
      ...payers[0].parties,
      ...fields,
    };
  }

  /** Makes a payment order for a document that the balance doesn't cover. */
  raise(fields: Partial<FundReceiptOrder>): FundReceiptOrder {
    const order = this.complete(fields);
    this.orders.unshift(order);
    this.tellDocument(order, 1);
    return order;
  }

  /** Adds a payment order of before the start. */
  addEarlier(fields: Partial<FundReceiptOrder>): void {
    const order = this.complete(fields);
    this.orders.push(order);
    if (order.state === 'AUDITED') this.paidBefore.push(order);
  }

  /** Returns the open payment order of a document. */
  waitingFor(document: string): FundReceiptOrder | undefined {
    return this.orders.find(({ ref_bill_no, state }) => ref_bill_no === document && state === 'CREATED');
  }

  /** Reduces the payment order of a document after a part was paid otherwise. Money under way isn't changed. */
  askForLess(document: string, paid: number): void {
    const waiting = this.waitingFor(document);
    if (!waiting || waiting.pay_state === 'PAYING') return;
    const due = cents(waiting.total_amount! - paid);
    if (due > 0) Object.assign(waiting, { total_amount: due, confirmed_total_amount: due });
    else this.void(waiting.id);
  }

  /** Returns what is left to pay for a document. One that grows after its payment has several orders. */
  dueFor(document: Fields): number {
    const { orderFid, orderTotalMoney, advanced = 0, orderPayMoney } = document;
    const orders = this.orders.filter(({ ref_bill_no, state }) => ref_bill_no === orderFid && state === 'AUDITED');
    const paid = orders.reduce((sum, { original_total_amount }) => sum + (original_total_amount ?? 0), 0);
    // A client's order holds all that was paid for it, also in cash and in advance.
    return cents(withFreight(document, orderTotalMoney) - (orderPayMoney ?? advanced + paid));
  }

  /** Notes the payment state on the document: 0 for no payment, 1 for an open order, 2 for paid. */
  private tellDocument(order: FundReceiptOrder, state: 0 | 1 | 2) {
    const { ref_bill_no, quick_order_type, original_total_amount } = order;
    if (!ref_bill_no) return;
    const { documents } = this.world;
    if (quick_order_type === '批发订单') {
      const orders = documents('wholesale');
      orders.note(ref_bill_no, { orderSettlementState: state });
      if (state !== 2) return;
      const orderPayMoney = cents((orders.read(ref_bill_no).orderPayMoney ?? 0) + (original_total_amount ?? 0));
      orders.note(ref_bill_no, { orderEnablePayConfirm: true, orderPayMoney, orderPayType: '在线支付' });
    } else {
      const payment = {
        requestOrderFundPayMoney: order.total_amount,
        requestOrderFundBalanceDeduct: cents((original_total_amount ?? 0) - (order.total_amount ?? 0)),
      };
      documents('request').note(ref_bill_no, { requestOrderSettlementState: state, ...(state === 2 && payment) });
    }
  }

  /** Books the money of an order when it arrives. */
  arrive(id: string): void {
    const order = this.read(id);
    const amount = order.pay_log_amount ?? order.total_amount ?? 0;
    this.taken.push({ id, amount });
    if (comesFromAccount(order.transfer_type ?? '')) this.world.move(order.dst_account_id, -amount);
    this.world.move(COLLECTING, amount);
    if (order.state !== 'CREATED') return;
    this.book(order, amount);
    Object.assign(order, {
      state: 'AUDITED',
      pay_type: 'ALL_PAY',
      pay_state: 'SUCCESS',
      original_total_amount: order.total_amount,
      total_amount: isPaidOutside(order) ? order.total_amount : amount,
      audit_at: stamp(this.world.clock()),
    });
    this.tellDocument(order, 2);
  }

  /** Books a recharge through the bank. */
  recharge(order: FundReceiptOrder): void {
    this.world.move(COLLECTING, order.total_amount ?? 0);
    this.book(order, order.total_amount ?? 0);
  }

  /** Changes the balance of the order's account, and adds an entry to it. */
  private book(order: FundReceiptOrder, paid: number): void {
    const balance = this.balancesOf(order)[order.business_type ?? ''];
    if (!balance) return;
    const { dst_unit_id } = order;
    for (const entry of settled(order, paid, stamp(this.world.clock())).reverse()) {
      balance.amount = cents(balance.amount + entry.order_amount);
      const collected_amount = Math.abs(entry.order_amount);
      this.booked.unshift({ ...entry, collected_amount, amount: 0, balance: balance.amount, dst_unit_id });
    }
  }

  /** Enters a document in the account of its payer: below 0 for goods, above 0 for money that the payer gets back. */
  enter(quick_order_type: string, document: Fields, order_amount: number): void {
    const { dst_unit_id } = partiesOf(document);
    const balance = this.balancesOf({ dst_unit_id }).商品!;
    balance.amount = cents(balance.amount + order_amount);
    const entry = entryOf(quick_order_type, document, order_amount);
    this.booked.unshift({
      ...entry,
      id: `${entry.id.slice(0, 2)}${200000 + this.issue()}`,
      audit_at: stamp(this.world.clock()),
      collected_amount: Math.abs(order_amount),
      amount: 0,
      balance: balance.amount,
      dst_unit_id,
    });
  }

  /** Books money whose time of arrival has passed. */
  private receive(id: string): void {
    const isDue = (money: { id: string; at: number }) => money.id === id && money.at <= this.world.clock();
    const due = this.arrivals.filter(isDue);
    this.arrivals = this.arrivals.filter((money) => !isDue(money));
    for (const _ of due) this.arrive(id);
  }

  private isExpected(id: string): boolean {
    return this.arrivals.some((money) => money.id === id);
  }

  pay({ id, cash, pay_type, extra }: ReceiptOrderPayRequest): PayOrAppealResult {
    const order = this.read(id);
    if (order.pay_state === 'PAYING' || order.pay_type === 'ALL_PAY') throw new Refusal('单据正在支付或已支付');
    if (order.state !== 'CREATED') throw new Refusal('单据非制单状态，无法支付！');
    const { amount, frozen_amount } = this.balancesOf(order)[order.business_type ?? '']!;
    const due = isPaidOutside(order) ? order.total_amount! : cents(order.total_amount! - amount + frozen_amount);
    if (Math.max(0, due) !== cash) throw new Refusal('往来账余额已变动，请刷新后重试');
    order.pay_log_amount = cash;
    if (cash === 0) {
      this.arrive(id);
      return {};
    }
    return this.begin(order, pay_type, extra);
  }

  private begin(
    order: FundReceiptOrder,
    payType: string | undefined,
    extra: ReceiptOrderPayRequest['extra'],
  ): PayOrAppealResult {
    const link = outsideAddress(this.world, `/outside/cashier?order=${order.id}`);
    const target = { in_acct_flag: `HF${order.id.slice(2)}` };
    const steps: Record<string, () => PayOrAppealResult> = {
      ALI: () => ({ action: 'ALI_URL', outside_url: link }),
      WX: () => ({ action: 'WX_URL', outside_url: link }),
      TRANSFER: () => ({ action: 'VERIFICATION' }),
      BALANCE: () => ({
        action: 'HTML',
        outside_url: escaped(
          `<form action="${link}" method="get"><input type="hidden" name="order" value="${order.id}"></form>` +
            '<script>document.forms[0].submit()</script>',
        ),
      }),
      RECHARGE_BRANCH: () => {
        order.pay_outside_url = JSON.stringify({ code: order.id.slice(-6) });
        return { action: 'RECHARGE_INFO', outside_url: order.pay_outside_url };
      },
      RECHARGE: () => {
        if (!extra?.bank_card_no) throw new Refusal('付款银行卡不能为空');
        const outside_url = JSON.stringify(target);
        Object.assign(order, { pay_extra: extra, pay_outside_url: outside_url });
        return { action: 'HUIFUNEW_RECHARGE_INFO', outside_url };
      },
    };
    if (comesFromAccount(payType ?? '') && this.world.heldIn(order.dst_account_id) < order.pay_log_amount!)
      throw new Refusal('资金账户余额不足');
    const step = steps[payType ?? ''];
    if (!step) {
      this.arrive(order.id);
      return {};
    }
    const next = step();
    const now = this.world.clock();
    Object.assign(order, {
      pay_type: 'CANCEL_PAY',
      pay_state: 'PAYING',
      transfer_type: payType,
      pay_start_at: stamp(now),
    });
    // A transfer first needs the code of a text message.
    if (payType !== 'TRANSFER') this.arrivals.push({ id: order.id, at: now + ON_ITS_WAY });
    return next;
  }

  /** Returns the state of a payment that was made outside the app. */
  appeal({ id }: ReceiptOrderPayRequest): PayOrAppealResult {
    this.receive(id);
    const order = this.read(id);
    if (order.pay_type === 'ALL_PAY') return {};
    if (order.state !== 'CREATED') throw new Refusal('单据非制单状态，无法申诉！');
    if (this.isExpected(id)) throw new Refusal('转账仍在进行中，请稍后再试');
    if (order.transfer_type === 'TRANSFER' && order.pay_state === 'PAYING') return { action: 'VERIFICATION' };
    throw new Refusal('申诉失败');
  }

  /** Returns the code that another phone scans, and pays the order a little later. */
  prepay(id: string, cash: number): string {
    const order = this.read(id);
    if (order.state !== 'CREATED') throw new Refusal('单据非制单状态，无法支付！');
    if (cents(order.total_amount! + (order.recharge_fee ?? 0)) !== cash) throw new Refusal('付款金额不正确');
    order.pay_log_amount = order.total_amount;
    this.arrivals.push({ id, at: this.world.clock() + ON_ITS_WAY });
    return outsideAddress(this.world, `/outside/cashier?order=${id}`);
  }

  lastPay(id: string) {
    this.receive(id);
    const { pay_type, pay_state } = this.read(id);
    if (pay_type === 'ALL_PAY') return { scan_state_code: null, state: 'SUCCESS' };
    return this.isExpected(id) ? { scan_state_code: 0 } : { scan_state_code: null, state: pay_state ?? 'PAYING' };
  }

  confirm(id: string, code: string): void {
    if (code !== '123456') throw new Refusal('验证码错误');
    if (this.read(id).pay_type === 'ALL_PAY') throw new Refusal('验证码已失效');
    this.arrive(id);
  }

  fail(id: string): void {
    Object.assign(this.read(id), { pay_state: 'FAILED' });
  }

  void(id: string): void {
    const order = this.read(id);
    if (order.state !== 'CREATED') throw new Refusal('单据非制单状态，无法作废！');
    for (const each of [order, ...this.orders.filter((other) => other.id === order.ref_pay_order_id)])
      Object.assign(each, { state: 'CANCELED', pay_type: 'REJECT', audit_at: stamp(this.world.clock()) });
    this.tellDocument(order, 0);
  }
}
