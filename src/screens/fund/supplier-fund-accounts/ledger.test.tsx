import { screen, waitFor } from '@testing-library/react';
import { createBackOffice } from '#backoffice/backOffice';
import { answer, arriveAt, chooseIn, press, user } from '#test/hands';
import { renderApp } from '#test/renderApp';

const below = ['dealer/home'];
const supplier = {
  supplier_code: 'S105',
  supplier_name: '晨光乳业',
  settlement_unit_id: 80_105,
  user_center_partner_id: 60_105,
};
const LEDGER = 'fund/supplier-fund-accounts/list';
const PAYABLE = 'fund/supplier-fund-accounts/payable-order-detail';
const PAYMENT = 'fund/supplier-fund-accounts/payment-order-detail';
const isOff = (name: string) => screen.getByRole('button', { name }).getAttribute('aria-disabled') === 'true';

test('a payable has one payment, however often it is asked for, and its money leaves the account', async () => {
  const backOffice = createBackOffice();
  const payables = backOffice.world.documents('supplierPayable');
  const payments = backOffice.world.documents('supplierPayment');
  const paid = JSON.stringify(payments.all());
  const payable = payables.find({ orderState: 2 }).find(({ orderFid }) => !paid.includes(orderFid));
  // A voided payment doesn't reduce the payable.
  const voided = payments.save({ dst_unit_id: payable!.dst_unit_id, payable_order_id: payable!.orderFid }).orderFid;
  payments.audit(voided, '陈晨');
  payments.void(voided);
  const before = payments.count;
  await renderApp(PAYABLE, {
    below,
    backOffice,
    state: { unionUser: { authorities: ['供应商资金账务付款单编辑', '供应商资金账务付款单审核'] } },
    params: { id: payable!.orderFid, supplier: { ...supplier, settlement_unit_id: payable!.dst_unit_id } },
  });

  backOffice.faults.push({ path: 'savepaymentorderbypayable', drop: 'reply', times: 1 });
  await press('生成付款单');
  await answer('请确认是否生成付款单?');
  await arriveAt(PAYMENT);
  expect(payments.count).toBe(before + 1);
  await screen.findByText('在线支付');

  const account = backOffice.world.fundAccounts.find(({ id }) => id === 'F00000000001')!;
  const left = account.total_amount! - payable!.total_amount;
  await press('审核');
  await answer('请确认是否审核?');
  await waitFor(() => expect(account.total_amount).toBeCloseTo(left));
});

test.each([
  [PAYABLE, 'supplierPayable', 'auditpayableorder'],
  [PAYMENT, 'supplierPayment', 'auditpaymentorder'],
])('%s stores a changed day, also when the audit is refused, and says no more than why', async (route, kind, path) => {
  const backOffice = createBackOffice();
  const orders = backOffice.world.documents(kind);
  const order = { dst_unit_id: 80_105, date: '2026-12-20', src_account_id: 'F1', settlement_type: '银行转账' };
  const { orderFid: id } = orders.save(order);
  const authorities = ['供应商资金账务应付单审核', '供应商资金账务付款单审核'];
  await renderApp(route, { below, backOffice, state: { unionUser: { authorities } }, params: { id, supplier } });
  await chooseIn('业务日期', '22日');
  backOffice.faults.push({ path, reply: { code: 1, msg: '余额不足' }, times: 1 });
  await press('审核');
  await answer('请确认是否审核?');
  await answer('余额不足');
  expect(orders.read(id).date).toBe('2026-12-22');
});

test('without rights at the fund server buttons stay and do nothing', async () => {
  const privileges = ['供应商资金账务应付单编辑', '供应商资金账务应付单审核', '供应商资金账务付款单编辑'];
  const backOffice = createBackOffice();
  const payables = backOffice.world.documents('supplierPayable');
  const created = payables.save({ dst_unit_id: 80_105, total_amount: 20, business_type: '商品' });
  await renderApp(LEDGER, {
    below,
    backOffice,
    user: { privileges },
    state: { unionUser: { authorities: ['供应商资金账务应付单审核'] } },
    params: { supplier },
  });
  await screen.findByText('新增应付单');
  expect(isOff('新增应付单')).toBe(true);
  await press(created.orderFid);
  await arriveAt(PAYABLE);
  await screen.findByText('审核');
  expect([isOff('保存'), isOff('审核')]).toEqual([true, false]);
});

test('the account is told by day, with its sums, and leads to its orders', async () => {
  const backOffice = createBackOffice();
  await renderApp(LEDGER, { below, backOffice, params: { supplier } });
  await user.click(await screen.findByRole('tab', { name: '往来账款' }));
  await screen.findByText('应付总额');
  await user.click(await screen.findByRole('button', { name: '筛选' }));
  await press('最近一月');
  await press('确定');
  await waitFor(() => expect(screen.getAllByText(/^日期：/).length).toBeGreaterThan(3));
  const asked = backOffice.requests.filter(({ path }) => path.endsWith('currentaccounts')).at(-1)!;
  expect(asked.body).toMatchObject({
    query_dtos: [
      { query_key: 'audit_at', query_status: 'BETWEEN' },
      { query_key: 'dst_unit_id', query_value: 80_105 },
      { query_key: 'src_unit_id' },
    ],
  });
  // Prepayments are listed, too.
  await screen.findAllByText('预付款单');
  const first = screen.getAllByText('付款单').at(-1)!;
  // Only the account has the filter.
  await user.click(screen.getByRole('tab', { name: '应付单' }));
  await waitFor(() => expect(screen.queryByRole('button', { name: '筛选' })).toBeNull());
  await user.click(screen.getByRole('tab', { name: '往来账款' }));
  await waitFor(() => expect(screen.getAllByText('付款单').at(-1)).not.toBe(first));
  await user.click(screen.getAllByText('付款单').at(-1)!);
  await arriveAt(PAYMENT);
});
