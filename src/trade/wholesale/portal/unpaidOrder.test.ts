import { createDocument } from '#/documents/documentStore';
import { saveDocument } from '#/documents/saveDocument';
import { queryReceiptDetail } from '#/services/fund/fundPaymentService';
import { getSession } from '#/services/session/session';
import { bookingSlice } from '#/trade/wholesale/booking/wholesaleDrafts';
import { clientOrderKind, clientOrderOpening, isClientOrderSettled } from '#/trade/wholesale/portal/clientOrder';
import { createWholesaleLine } from '#/trade/wholesale/wholesaleLines';
import { getWholesaleOrders } from '#/trade/wholesale/wholesaleService';
import type { BackOffice } from '#backoffice/backOffice';
import { milkOf, openBackOffice, signInAs } from '#test/tradeOffice';

let office: BackOffice;
beforeEach(() => {
  office = openBackOffice();
});
const talk = {
  say: jest.fn(),
  saveAgain: async () => false,
  dropChanges: async () => true,
  replace: async () => false,
};

/** An order that may or may not be covered by the client's balance. */
function orderOf(itemUseQty: number) {
  const client = office.world.accounts.find(({ clientFid }) => clientFid)!;
  signInAs(office, client.name, { userType: 'WHOLESALEUSER', clientFid: client.clientFid, branchNum: 2 });
  const { setting, user } = getSession();
  const { initialState } = bookingSlice;
  const line = {
    ...createWholesaleLine(milkOf(office), setting, user),
    itemUseQty,
    itemQty: itemUseQty * 12,
    itemMoney: itemUseQty * 10,
  };
  const order = { ...initialState.order, branchNum: 2, clientFid: client.clientFid!, details: [line] };
  return createDocument(bookingSlice, 'new', { ...initialState, order });
}

test('an order whose reply is lost still asks for its payment after a restart, until it is paid', async () => {
  const kind = { ...clientOrderKind, checks: [] };
  const order = orderOf(500);
  office.faults.push({ path: 'wholesalebook.saveoraudit', drop: 'reply', times: 1 });
  await expect(saveDocument(kind, order, { audit: true }, talk)).rejects.toThrow('网络连接异常');
  // Prices have changed since.
  const { order: sent } = order.get();
  order.set({ ...order.get(), order: { ...sent, details: sent.details.map((line) => ({ ...line, itemPrice: 1 })) } });
  const { number, reply } = (await saveDocument(kind, order, { audit: true }, talk))!;
  const payment = office.world.payments.read(reply?.fundPaymentId);
  expect(payment).toMatchObject({ ref_bill_no: number, pay_type: 'NO_PAY' });

  const stateOf = async () =>
    (await clientOrderOpening({ orderFid: number }).read()).order.wholesaleBookSettlementState;
  expect(await stateOf()).toBe(1);
  office.world.payments.arrive(payment.id);
  expect(await stateOf()).toBe(2);

  // Head office only finds the order among the paid ones.
  signInAs(office, '陈晨', { branchNum: 2 });
  const listed = async (enablePayConfirm: boolean) =>
    (await getWholesaleOrders({ enablePayConfirm, limit: 1000, offset: 0 })).map(({ orderFid }) => orderFid);
  const [paid, unpaid] = [await listed(true), await listed(false)];
  expect(paid).toContain(number);
  expect(unpaid.length).toBeGreaterThan(0);
  expect(unpaid).not.toContain(number);
});

test('an order that grows after it was paid asks for the rest', async () => {
  const kind = { ...clientOrderKind, checks: [] };
  const order = orderOf(500);
  const { number, reply } = (await saveDocument(kind, order, { audit: false }, talk))!;
  const { total_amount: paid = 0 } = office.world.payments.read(reply?.fundPaymentId);
  office.world.payments.arrive(reply!.fundPaymentId!);
  const owes = async () => !isClientOrderSettled((await clientOrderOpening({ orderFid: number }).read()).order);
  expect(await owes()).toBe(false);

  const { order: saved } = order.get();
  const details = saved.details.map((line) => ({ ...line, itemUseQty: 900, itemQty: 10_800, itemMoney: 9000 }));
  order.set({ ...order.get(), order: { ...saved, details } });
  const grown = (await saveDocument(kind, order, { audit: false }, talk))!;
  expect(await owes()).toBe(true);
  expect(office.world.payments.read(grown.reply?.fundPaymentId)).toMatchObject({
    state: 'CREATED',
    total_amount: 9000 - paid!,
  });
  office.world.payments.arrive(grown.reply!.fundPaymentId!);
  expect(await owes()).toBe(false);
});

test('a paid order that grows within the balance waits for the rest, which "付款" asks for', async () => {
  const kind = { ...clientOrderKind, checks: [] };
  const order = orderOf(500);
  const { number, reply } = (await saveDocument(kind, order, { audit: false }, talk))!;
  const { total_amount: paid = 0 } = office.world.payments.read(reply?.fundPaymentId);
  office.world.payments.arrive(reply!.fundPaymentId!);
  office.world.payments.balancesOf(office.world.payments.read(reply!.fundPaymentId)).商品!.amount = 5000;
  const { order: saved } = order.get();
  const details = saved.details.map((line) => ({ ...line, itemUseQty: 600, itemQty: 7200, itemMoney: 6000 }));
  order.set({ ...order.get(), order: { ...saved, details } });
  expect((await saveDocument(kind, order, { audit: false }, talk))!.reply?.fundPaymentId).toBeUndefined();

  const opened = await clientOrderOpening({ orderFid: number }).read();
  expect(isClientOrderSettled(opened.order)).toBe(false);
  expect(await queryReceiptDetail(number)).toMatchObject({ state: 'CREATED', total_amount: 6000 - paid! });
});

test('an order that becomes small enough for the balance needs no payment any more', async () => {
  const kind = { ...clientOrderKind, checks: [] };
  const order = orderOf(500);
  const { number, reply } = (await saveDocument(kind, order, { audit: false }, talk))!;
  expect(reply?.fundPaymentId).toBeTruthy();
  const { order: saved } = order.get();
  const details = saved.details.map((line) => ({ ...line, itemUseQty: 1, itemQty: 12, itemMoney: 1 }));
  order.set({ ...order.get(), order: { ...saved, details } });
  expect((await saveDocument(kind, order, { audit: false }, talk))!.reply?.fundPaymentId).toBeUndefined();
  expect(office.world.payments.read(reply?.fundPaymentId).pay_type).toBe('REJECT');
  // Opening the payment creates a new payment order that can be paid.
  expect(await queryReceiptDetail(number)).toMatchObject({ state: 'CREATED', total_amount: 1 });
});

test('a client pays the rest of an order for which the seller has taken cash', async () => {
  const kind = { ...clientOrderKind, checks: [] };
  const { number } = (await saveDocument(kind, orderOf(1), { audit: false }, talk))!;
  const orders = office.world.documents('wholesale');
  orders.note(number, { orderPayMoney: 4 });
  const { id, total_amount } = (await queryReceiptDetail(number))!;
  expect(total_amount).toBe(orders.read(number).orderTotalMoney - 4);
  office.world.payments.arrive(id);
  expect(orders.read(number).orderPayMoney).toBe(orders.read(number).orderTotalMoney);
});
