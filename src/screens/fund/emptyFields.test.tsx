import { screen, waitFor } from '@testing-library/react';
import { moneyText } from '#/services/numbers/moneyText';
import { createBackOffice } from '#backoffice/backOffice';
import { arriveAt, press } from '#test/hands';
import { renderApp } from '#test/renderApp';

const emptied = (...fields: string[]) => Object.fromEntries(fields.map((field) => [field, null]));
const noNulls = () => expect(document.body.textContent).not.toMatch(/null|undefined|NaN/);

test('a transfer that was made elsewhere, without all that one needs, is opened and completed', async () => {
  const backOffice = createBackOffice();
  const transfers = backOffice.world.documents('cashTransfer');
  const [pending] = transfers.find({ orderState: 1, limit: 1 });
  transfers.note(
    pending!.orderFid,
    emptied('accountMoveOperator', 'accountMoveBillNo', 'accountMoveMemo', 'inAccountBankNo'),
  );
  await renderApp('vio/transfer-money/list', { backOffice });
  await press(pending!.orderFid);
  await arriveAt('vio/transfer-money/edit');
  await waitFor(() => expect(screen.getByRole('button', { name: '审核' }).getAttribute('aria-disabled')).toBe('true'));
  noNulls();
});

test('orders that were never paid in advance are offered for a receipt that has none', async () => {
  const backOffice = createBackOffice();
  const receipts = backOffice.world.documents('clientAdvance');
  const [receipt] = receipts.find({ orderState: 1, branchNum: 2, limit: 1 });
  receipts.note(receipt!.orderFid, emptied('wholesaleBooks', 'preSettlementBank', 'accountBankName'));
  const books = backOffice.world.documents('wholesale');
  const [book] = books.find({ clientFid: receipt!.clientFid, branchNum: 2, orderState: 3, limit: 1 });
  books.note(book!.orderFid, { advanced: null });
  await renderApp('vio/pre-client-settlements/orders', { backOffice, user: { branchNum: 2 } });
  await press(receipt!.orderFid);
  await arriveAt('vio/pre-client-settlements/order');
  await press('批发订单');
  await press(book!.orderFid);
  expect(await screen.findAllByText(`¥${moneyText(book!.orderTotalMoney)}`)).toHaveLength(2);
  noNulls();
});

test('a payable without lines has none', async () => {
  const backOffice = createBackOffice();
  const payables = backOffice.world.documents('supplierPayable');
  const [{ orderFid: id, dst_unit_id }] = payables.find({ limit: 1 }) as [Record<string, string>];
  payables.note(id!, emptied('payable_order_details', 'quick_order_info', 'deadline'));
  await renderApp('fund/supplier-fund-accounts/payable-order-detail', {
    backOffice,
    params: { id, supplier: { supplier_code: 'S', settlement_unit_id: dst_unit_id } },
  });
  await screen.findByText('单据类型');
  noNulls();
});
