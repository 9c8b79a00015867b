import { getAccounts } from '#/services/fund/accounts';
import { getFundAccounts, getReadBalance } from '#/services/fund/fundAccountService';
import { getHfDataNew } from '#/services/fund/fundFlowService';
import {
  confirmSms,
  getBalance,
  getUncheckedReceiptOrders,
  receiptorderPayorappeal,
} from '#/services/fund/fundPaymentService';
import { where } from '#/services/fund/fundQuery';
import { sum } from '#/services/numbers/round';
import { enterGroup } from '#/services/user/userCenterService';
import { bankRecharge, findRechargeAccounts } from '#/trade/fund/account/abcRechargeService';
import { findRecharges } from '#/trade/fund/account/accountRecharge';
import {
  type ClientReceipt,
  preClientSettlementSaveOrAudit,
} from '#/trade/fund/advanceReceipt/preClientSettlementService';
import { preSettlementSaveOrAudit, type StoreReceipt } from '#/trade/fund/advanceReceipt/preSettlementService';
import { getBills, getTettlementOrder } from '#/trade/fund/bill/billsService';
import { readCashTransfer, saveCashTransfer } from '#/trade/fund/cashTransfer/accountMoveService';
import { getContactBills } from '#/trade/fund/contact/contactService';
import { saveTransferOutOrder } from '#/trade/transfer/out/transferOutService';
import { getWholesaleBlanceOrders } from '#/trade/wholesale/portal/balanceFlow';
import { getWholesaleReturn, saveWholesaleReturn } from '#/trade/wholesale/return/wholesaleBackService';
import { saleOfBooking } from '#/trade/wholesale/sale/saleOfBooking';
import { saveSaleOrder } from '#/trade/wholesale/sale/saleService';
import type { WholesaleOrder, WholesaleSaleOrder } from '#/trade/wholesale/wholesaleOrders';
import {
  deleteWholesaleOrder,
  getClientBalance,
  getWholesaleClientMoney,
  getWholesaleOrder,
  saveWholesaleBooking,
  voidWholesaleOrder,
} from '#/trade/wholesale/wholesaleService';
import { cents } from '#backoffice/amounts';
import { payRecharge } from '#backoffice/areas/funds/accountRecharges';
import { complete } from '#backoffice/documentFields';
import type { Fields } from '#backoffice/documents';
import { partiesOf } from '#backoffice/payers';
import { COLLECTING, payers } from '#backoffice/seed/payments';
import type { World } from '#backoffice/world';
import { openBackOffice, signInAs } from '#test/tradeOffice';

const SHOP = payers[0].parties;
const all = { page: 1, size: 1000, query_dtos: [] };
const statement = (query_dtos = [where('business_type', 'EQUAL', '商品')]) => getContactBills({ ...all, query_dtos });

test.each<[string, held: Record<number, number>]>([
  ['小周', { 501: 860.5 }],
  ['李老板', { 601: 900, 604: 350 }],
])('%s sees the money of nobody else, whoever is asked about', async (name, held) => {
  const office = openBackOffice();
  signInAs(office, name);
  expect((await getFundAccounts(all)).map(({ id }) => id)).toEqual(
    payers.flatMap(({ parties }) => (parties.dst_unit_id in held ? parties.dst_account_id : [])),
  );
  const orders = await getUncheckedReceiptOrders({});
  expect([...new Set(orders.map(({ dst_unit_id }) => String(dst_unit_id)))].sort()).toEqual(Object.keys(held));
  for (const { dst_unit_id, dst_account_id } of payers.map(({ parties }) => parties)) {
    const looks = [
      () => getBalance({ business_types: ['商品'], dst_unit_id }),
      () => statement([where('business_type', 'EQUAL', '商品'), where('dst_unit_id', 'EQUAL', dst_unit_id)]),
      () => getReadBalance(dst_account_id),
    ] as const;
    if (!(dst_unit_id in held))
      for (const look of looks) await expect(look()).rejects.toThrow(/^(您没有该往来账户|资金账户不存在)$/);
    else {
      expect((await looks[0]())?.amount).toBe(held[dst_unit_id]);
      expect((await looks[1]())?.responses?.amount).toBe(held[dst_unit_id]);
      expect((await looks[2]())?.withdraw_available_amount).toBeGreaterThan(0);
    }
  }
  const bills = getBills({ branchNum: 21, outBranchNum: 2, dateFrom: '', dateTo: '', accountTypes: '' });
  await expect(bills).rejects.toThrow('您没有该门店的权限');
  const foreign = office.world.payments.raise(payers[1]!.parties);
  const paying = receiptorderPayorappeal({ id: foreign.id, cash: 0, transfer: true });
  await expect(paying).rejects.toThrow('付款单不存在');
});

test('what is paid from an account leaves it, and stands in its flows and in the statement', async () => {
  const office = openBackOffice();
  signInAs(office, '小周');
  const before = await statement();
  const collected = () => office.world.fundAccounts.find(({ id }) => id === COLLECTING)!.total_amount!;
  const collectedBefore = collected();
  const { id } = office.world.payments.raise({ total_amount: 2468.3 });
  await receiptorderPayorappeal({ id, cash: 1667.8, transfer: true, pay_type: 'TRANSFER' });
  await confirmSms({ order_id: id, order_type: '收款单', sms_code: '123456' });

  const { dst_account_id: account } = SHOP;
  expect((await getReadBalance(account))?.withdraw_available_amount).toBe(3532.2);
  const today = office.world.time().slice(0, 10).replaceAll('-', '');
  const [newest] = await getHfDataNew({ app_id: '', out_sub_id: account, page: 1, size: 10, date: today });
  expect(newest).toMatchObject({ total_amt: 166_780, debit_type: 'D', balance_amt: 353_220 });
  expect(collected() - collectedBefore).toBeCloseTo(1667.8);
  const after = await statement();
  expect(after?.content?.slice(0, 2)).toMatchObject([
    { id, order_type: '付款单', order_amount: 1667.8, balance: 60 },
    { order_type: '应付单', order_amount: -2468.3 },
  ]);
  expect(after?.content?.slice(2)).toEqual(before?.content);
  expect(after?.responses).toMatchObject({ amount: 60, end_amount: 60, start_amount: before?.responses?.start_amount });
});

test('a recharge adds to its balance once it is paid, in the list and in the statement', async () => {
  const office = openBackOffice();
  signInAs(office, '小周');
  const [account] = await findRechargeAccounts({ dst_unit_id: SHOP.dst_unit_id });
  const reply = await bankRecharge({ src_account_id: account!.id, total_amount: 500, desc: '' });
  expect((await statement())?.responses?.amount).toBe(860.5);
  // Opening the page twice pays once.
  for (const _ of [1, 2]) payRecharge(office.world, reply!.order_id!);
  expect((await findRecharges()).find(({ id }) => id === reply!.order_id)?.state).toBe('AUDITED');
  expect((await findRechargeAccounts({ dst_unit_id: SHOP.dst_unit_id }))[0]?.amount).toBe(1360.5);
  const { content = [], responses } = (await statement())!;
  expect(content[0]).toMatchObject({ id: reply!.order_id, order_amount: 500, balance: 1360.5 });
  expect(responses?.amount).toBe(1360.5);
  // Recharges from before are in the account, too.
  const [, done] = (await findRecharges()).filter(({ state }) => state === 'AUDITED');
  expect(content.find(({ id }) => id === done!.id)).toMatchObject({ order_amount: 3000, audit_at: done!.audit_at });
});

test('what a client reads of its balance is its current account', async () => {
  const office = openBackOffice();
  signInAs(office, '李老板');
  const [order] = await getUncheckedReceiptOrders({ state: 'CREATED' });
  const balance = await getBalance({ business_types: ['商品'], dst_unit_id: order!.dst_unit_id });
  const cash = cents(order!.total_amount! - balance!.amount! + balance!.frozen_amount!);
  await receiptorderPayorappeal({ id: order!.id, cash, transfer: true, pay_type: 'BALANCE_CENTER' });
  const seat = { branchNum: 2, clientFid: 'C001' };
  const days = { dateFrom: '2000-01-01 00:00:00', dateTo: '2100-01-01 00:00:00' };
  const read = await getWholesaleBlanceOrders({ ...seat, ...days, offset: 0, limit: 1000, page: true });
  const { content = [], responses } = (await statement())!;
  expect(read?.clientBalanceFlows?.map(({ accountBalance }) => accountBalance)).toEqual(
    content.filter(({ order_amount }) => order_amount).map(({ balance }) => balance),
  );
  const moved = read?.clientBalanceFlows?.map(({ symbol, operationMoney }) => Number(`${symbol}${operationMoney}`));
  expect(cents(sum([read?.clientBalanceFlow?.accountBalance ?? 0, ...moved!]))).toBe(responses?.amount);
  expect((await getClientBalance(seat)).clientBranchBalance).toBe(responses?.amount);
  expect((await getWholesaleClientMoney(seat))?.clientMoney).toBe(responses?.amount);
});

test('a client that acts for an outlet reads the balance of the outlet, and pays its orders', async () => {
  const office = openBackOffice();
  signInAs(office, '李老板');
  const seat = { bookCode: '10001', branchNum: 2 };
  for (const [partner_id, clientFid, units] of [
    [5002, 'C002', [604]],
    [undefined, 'C001', [601, 604]],
  ] as const) {
    const { unit_id } = await enterGroup(seat, { partner_id });
    const { amount } = (await getBalance({ business_types: ['商品'], dst_unit_id: unit_id }))!;
    expect((await getClientBalance({ branchNum: 2, clientFid })).clientBranchBalance).toBe(amount);
    expect(unit_id).toBe(units[0]);
    const orders = await getUncheckedReceiptOrders({ state: 'CREATED' });
    expect(new Set(orders.map(({ dst_unit_id }) => dst_unit_id))).toEqual(new Set(units));
  }
});

test('goods that a client has paid for since the start are in its account once, in the order of time', async () => {
  const office = openBackOffice();
  const { world } = office;
  const [{ orderFid, orderTotalMoney }] = world
    .documents('wholesale')
    .find({ orderState: 1, branchNum: 2, clientFid: 'C002' }) as [Fields];
  await saveWholesaleBooking(await getWholesaleOrder(orderFid), true);
  const { order } = saleOfBooking(await getWholesaleOrder(orderFid), { goods: [], userName: '陈晨', scans: false });
  await saveSaleOrder(order, true);
  signInAs(office, '李老板');
  expect((await getUncheckedReceiptOrders({})).some(({ ref_bill_no }) => ref_bill_no === orderFid)).toBe(false);
  const { content = [] } = (await statement([where('dst_unit_id', 'EQUAL', 604)]))!;
  expect(content[0]).toMatchObject({ quick_order_type: '批发销售单', order_amount: -orderTotalMoney });
  for (const [place, { balance, order_amount, audit_at }] of content.slice(0, -1).entries()) {
    expect(content[place + 1]!.balance).toBeCloseTo(balance! - order_amount!);
    expect(content[place + 1]!.audit_at! <= audit_at!).toBe(true);
  }
});

const advance = (requestOrderFid: string, preSettlementPaid: number) => {
  const places = { branchNum: 11, centerBranchNum: 2, accountBankNum: 2 };
  const receipt = { ...places, preSettlementPaid, requestOrders: [{ requestOrderFid }], auditFlag: true };
  return preSettlementSaveOrAudit(receipt as StoreReceipt & { auditFlag: boolean });
};
test.each<[string, (world: World, orderFid: string) => unknown, change: number]>([
  ['later', () => {}, -60],
  ['with its requisition', (world, id) => world.documents('request').note(id, { requestOrderSettlementState: 2 }), 0],
  ['in advance', (_, id) => advance(id, 60), 0],
  ['in advance, and more', (_, id) => advance(id, 100), 40],
])('what is sent to a shop is in its account once, paid %s', async (_, pay, change) => {
  const { world } = openBackOffice();
  const balance = world.payments.balancesOf(SHOP).商品!;
  const before = balance.amount;
  const places = { branchNum: 11, outBranchNum: 2 };
  const line = { itemNum: 1001, itemUseQty: 1, itemUseRate: 10, itemQty: 10, itemPrice: 6, itemUsePrice: 60 };
  const order = complete({ ...places, details: [line] }, world);
  const { orderFid } = world.documents('request').save(order, { creator: '小周', auditor: '小周' });
  world.documents('request').note(orderFid, { requestOrderTransferState: '待处理' });
  await pay(world, orderFid);
  await saveTransferOutOrder({ ...order, storehouseNum: 21 } as never, true);
  expect(balance.amount).toBeCloseTo(before + change);
  const { content = [] } = (await statement())!;
  expect(content[0]!.balance).toBe(balance.amount);
});

test('cash that a shop hands over leaves its account for the one of head office', async () => {
  const office = openBackOffice();
  signInAs(office, '小周');
  const held = async () =>
    (await Promise.all([11, 99].map((branchNum) => getAccounts({ branchNum })))).map(
      ([first]) => first!.accountBankBalance!,
    );
  const before = await held();
  const [waiting] = office.world.documents('cashTransfer').find({ branchNum: 11, orderState: 1, limit: 1 });
  const record = await readCashTransfer(Number(waiting!.orderFid));
  const moved = { ...record, inAccountBankNum: 901, accountMoveMoney: 250.5 };
  await saveCashTransfer(moved);
  expect(await held()).toEqual(before);
  const { accountMoveNum } = await saveCashTransfer(moved, true);
  expect((await readCashTransfer(accountMoveNum!)).outAccountBankBalance).toBe(before[0]! - 250.5);
  expect(await held()).toEqual([before[0]! - 250.5, before[1]! + 250.5]);
});

test.each([
  ['audited with less than was paid', (order: WholesaleOrder) => saveWholesaleBooking(order, true), 100],
  ['deleted', ({ orderFid }: WholesaleOrder) => deleteWholesaleOrder({ wholesaleBookFid: orderFid }), undefined],
  [
    'audited and made void',
    async (order: WholesaleOrder) => {
      await saveWholesaleBooking(order, true);
      await voidWholesaleOrder({ wholesaleBookFid: order.orderFid });
    },
    undefined,
  ],
])('a client keeps the money of an order that is %s, once', async (name, step, more) => {
  const { world } = openBackOffice();
  const orders = world.documents('wholesale');
  const { orderFid, orderTotalMoney, clientFid } = orders.find({ orderState: 1, branchNum: 2 })[0]!;
  const paid = more ? orderTotalMoney + more : orderTotalMoney;
  orders.note(orderFid, { orderPayMoney: paid });
  const { 商品: balance } = world.payments.balancesOf(partiesOf({ clientFid }));
  const before = balance!.amount;
  await step(await getWholesaleOrder(orderFid));
  const kept = more ?? orderTotalMoney;
  expect(balance!.amount).toBeCloseTo(before + kept);
  expect(world.documents('clientAdvance').find({ clientFid })[0]?.preSettlementPaid).toBeCloseTo(kept);
  if (name === 'deleted') return;
  // A later sale of the order must not use this money again.
  expect((await getWholesaleOrder(orderFid)).wholesaleBookPayMoney ?? 0).toBeCloseTo(paid - kept);
});

test.each<[string, (world: World, order: Fields) => Partial<WholesaleSaleOrder> | void, (price: number) => number]>([
  ['its balance covers', () => {}, (price) => -price],
  ['it pays at once', (_, { orderTotalMoney }) => ({ payMoney: orderTotalMoney }), () => 0],
  ['it pays with more than they cost', (_, { orderTotalMoney }) => ({ payMoney: orderTotalMoney + 50 }), () => 50],
  [
    'it has paid with the order',
    ({ documents }, { orderFid, orderTotalMoney }) =>
      documents('wholesale').note(orderFid, { orderPayMoney: orderTotalMoney }),
    () => 0,
  ],
  [
    'it has paid with the order and its freight',
    ({ documents }, { orderFid, orderTotalMoney }) =>
      documents('wholesale').note(orderFid, { orderPayMoney: orderTotalMoney + 12.5, wholesaleBookPostFee: 12.5 }),
    () => 0,
  ],
  [
    'a payment order asks for',
    ({ payments }, { orderFid, orderTotalMoney, clientFid }) =>
      void payments.raise({
        ...{ ref_bill_no: orderFid, quick_order_type: '批发订单', total_amount: orderTotalMoney },
        ...partiesOf({ clientFid }),
      }),
    () => 0,
  ],
])('a client owes goods that %s only once', async (_, pay, change) => {
  const { world } = openBackOffice();
  const orders = world.documents('wholesale');
  const { orderFid, orderTotalMoney, clientFid } = orders.find({ orderState: 1, branchNum: 2 })[0]!;
  await saveWholesaleBooking(await getWholesaleOrder(orderFid), true);
  const paid = pay(world, orders.read(orderFid));
  const { 商品: balance } = world.payments.balancesOf(partiesOf({ clientFid }));
  const before = balance!.amount;
  const { order } = saleOfBooking(await getWholesaleOrder(orderFid), { goods: [], userName: '陈晨', scans: false });
  await saveSaleOrder({ ...order, ...paid }, true);
  expect(balance!.amount).toBeCloseTo(before + change(orderTotalMoney));
  const asked = world.payments.waitingFor(orderFid);
  expect(world.payments.dueFor(orders.read(orderFid))).toBe(asked?.total_amount ?? 0);
  expect(orders.read(orderFid).orderSettlementState).toBe(asked ? 1 : 2);
});

test('an order that is paid covers all of its sales, also when the seller moves money between them', async () => {
  const { world } = openBackOffice();
  const orders = world.documents('wholesale');
  const { orderFid, orderTotalMoney, clientFid } = orders.find({ orderState: 1, branchNum: 2 })[0]!;
  await saveWholesaleBooking(await getWholesaleOrder(orderFid), true);
  orders.note(orderFid, { orderPayMoney: orderTotalMoney });
  const { 商品: balance } = world.payments.balancesOf(partiesOf({ clientFid }));
  const before = balance!.amount;
  const { order } = saleOfBooking(await getWholesaleOrder(orderFid), { goods: [], userName: '陈晨', scans: false });
  const [first, second, ...others] = order.details;
  const dearer = (line: typeof first, money: number) => ({ ...line!, itemMoney: line!.itemMoney! + money });
  await saveSaleOrder({ ...order, uuid: 'first', details: [dearer(first, -5)] }, true);
  await saveSaleOrder({ ...order, uuid: 'second', details: [dearer(second, 5), ...others] }, true);
  expect(balance!.amount).toBe(before);
});

test('what a client has paid beyond the price of all goods that were sent is kept for it', async () => {
  const { world } = openBackOffice();
  const orders = world.documents('wholesale');
  const { orderFid, orderTotalMoney, clientFid } = orders.find({ orderState: 1, branchNum: 2 })[0]!;
  await saveWholesaleBooking(await getWholesaleOrder(orderFid), true);
  orders.note(orderFid, { orderPayMoney: orderTotalMoney + 8, wholesaleBookPostFee: 8 });
  const { 商品: balance } = world.payments.balancesOf(partiesOf({ clientFid }));
  const before = balance!.amount;
  const { order } = saleOfBooking(await getWholesaleOrder(orderFid), { goods: [], userName: '陈晨', scans: false });
  const [first, ...others] = order.details;
  await saveSaleOrder({ ...order, details: [{ ...first!, itemMoney: first!.itemMoney! - 5 }, ...others] }, true);
  expect(balance!.amount).toBeCloseTo(before + 5);
});

test('what a client gives back is in its account once', async () => {
  const { world } = openBackOffice();
  const [{ orderFid, orderTotalMoney, clientFid }] = world.documents('saleReturn').find({ orderState: 1 }) as [Fields];
  const { 商品: balance } = world.payments.balancesOf(partiesOf({ clientFid }));
  const before = balance!.amount;
  const order = { ...(await getWholesaleReturn(orderFid)), uuid: 'once' };
  for (const _ of [1, 2]) await saveWholesaleReturn(order, true);
  expect(balance!.amount).toBeCloseTo(before + orderTotalMoney);
});

test('nobody pays for an order that is gone, and none goes while it is paid', async () => {
  const { world } = openBackOffice();
  const [{ orderFid, clientFid }] = world.documents('wholesale').find({ orderState: 1, branchNum: 2 }) as [Fields];
  const payment = world.payments.raise({
    ...{ ref_bill_no: orderFid, quick_order_type: '批发订单', total_amount: 2000 },
    ...partiesOf({ clientFid }),
  });
  payment.pay_state = 'PAYING';
  await expect(deleteWholesaleOrder({ wholesaleBookFid: orderFid })).rejects.toThrow('订单正在付款');
  payment.pay_state = undefined;
  await deleteWholesaleOrder({ wholesaleBookFid: orderFid });
  expect(payment).toMatchObject({ state: 'CANCELED', pay_type: 'REJECT' });
});

test('what a client has paid in advance for an order, its payment no longer asks for', () => {
  const { world } = openBackOffice();
  const [{ orderFid, clientFid }] = world.documents('wholesale').find({ orderState: 1, branchNum: 2 }) as [Fields];
  const money = { total_amount: 2000, confirmed_total_amount: 2000 };
  const payment = world.payments.raise({
    ...{ ref_bill_no: orderFid, quick_order_type: '批发订单', ...money },
    ...partiesOf({ clientFid }),
  });
  world.payments.askForLess(orderFid, 500.5);
  expect(payment.total_amount).toBe(1499.5);
  world.payments.askForLess(orderFid, 1499.5);
  expect(payment.state).toBe('CANCELED');
});

test('the seller sees what a client has paid in advance for an order, and a void order gives it back', async () => {
  const { world } = openBackOffice();
  const { orderFid, clientFid } = world.documents('wholesale').find({ orderState: 1, branchNum: 2 })[0]!;
  await saveWholesaleBooking(await getWholesaleOrder(orderFid), true);
  const { 商品: balance } = world.payments.balancesOf(partiesOf({ clientFid }));
  const before = balance!.amount;
  const wholesaleBooks = [{ wholesaleBookFid: orderFid }];
  const receipt = {
    branchNum: 2,
    clientFid,
    accountBankNum: 2,
    preSettlementPaid: 50,
    wholesaleBooks,
    auditFlag: true,
  };
  await preClientSettlementSaveOrAudit(receipt as ClientReceipt & { auditFlag: boolean });
  expect((await getWholesaleOrder(orderFid)).wholesaleBookPayMoney).toBe(50);
  await voidWholesaleOrder({ wholesaleBookFid: orderFid });
  expect(balance!.amount).toBeCloseTo(before + 50);
});

test('the payment of an order asks for what the seller has left of it', async () => {
  const { world } = openBackOffice();
  const orders = world.documents('wholesale');
  const { orderFid, orderTotalMoney, clientFid } = orders.find({ orderState: 1, branchNum: 2 })[0]!;
  const money = { total_amount: orderTotalMoney, confirmed_total_amount: orderTotalMoney };
  const payment = world.payments.raise({
    ...{ ref_bill_no: orderFid, quick_order_type: '批发订单', ...money },
    ...partiesOf({ clientFid }),
  });
  const order = await getWholesaleOrder(orderFid);
  await saveWholesaleBooking({ ...order, details: order.details.slice(1) }, true);
  expect(payment.total_amount).toBeLessThan(orderTotalMoney);
  expect(payment.total_amount).toBe(orders.read(orderFid).orderTotalMoney);
});

test('what a franchise branch pays in advance lowers its debt', async () => {
  const { world } = openBackOffice();
  const day = world.time().slice(0, 10);
  const owed = async () => {
    const asked = { branchNum: 21, outBranchNum: 2, dateFrom: day, dateTo: day, accountTypes: '' };
    return (await getBills(asked)).summary!.accNowMoney;
  };
  const before = await owed();
  for (const preSettlementPaid of [100, 200])
    world.documents('storeAdvance').save({ branchNum: 21, preSettlementPaid }, { auditor: '陈晨' });
  expect(await owed()).toBeCloseTo(before - 300);
});

test('each Monday a franchise branch pays what it owes, and the settlement tells for which documents', async () => {
  const { world } = openBackOffice();
  const asked = { branchNum: 21, outBranchNum: 2, accountTypes: '' };
  const { bills, summary } = await getBills({ ...asked, dateFrom: '', dateTo: world.time().slice(0, 10) });
  const settlements = bills.filter(({ orderType }) => orderType === '门店结算单');
  expect(settlements.length).toBeGreaterThan(2);
  for (const { orderNo, accMoney, actualDueMoney } of settlements) {
    expect(accMoney).toBe(0);
    const { details = [] } = (await getTettlementOrder({ orderNo }))!;
    expect(details.reduce((sum, { settlementMoney = 0 }) => sum + settlementMoney, 0)).toBeCloseTo(actualDueMoney);
  }
  const open = bills.filter(({ paymentState }) => paymentState === '未结算');
  expect(open.reduce((sum, { dueMoney }) => sum + dueMoney, 0)).toBeCloseTo(summary!.accNowMoney);
});
