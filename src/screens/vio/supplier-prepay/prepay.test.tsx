import { screen, waitFor } from '@testing-library/react';
import { createBackOffice } from '#backoffice/backOffice';
import { answer, arriveAt, chooseIn, press, pressButton, pressRow, user } from '#test/hands';
import { renderApp } from '#test/renderApp';

const right = { privileges: ['供应商预付编辑'] };

test('money is paid once, though the first reply is lost', async () => {
  const backOffice = createBackOffice();
  await renderApp('vio/supplier-prepay/orders', { below: ['dealer/home'], backOffice, user: right });
  await pressButton('新增');
  await arriveAt('vio/supplier-prepay/order');
  await press('供应商');
  await user.click(await screen.findByText('晨光乳业'));
  // The usual account is the second of the list.
  await screen.findByText('工商银行');
  await press('保存');
  await answer('请输入预付金额');
  const paid = screen.getByRole('textbox', { name: /预付金额/ });
  await user.clear(paid);
  await user.type(paid, '800');
  await chooseIn('付款方式', '转账');
  await chooseIn('现金银行', '基本户');

  const payments = () => backOffice.world.documents('supplierPrepay').count;
  const before = payments();
  backOffice.faults.push({ path: 'saveAndAudit', drop: 'reply', times: 1 });
  await press('审核');
  await answer('请确认是否审核供应商预付?');
  await answer(/可能已提交/);
  // The payment of the first press is found.
  await press('审核');
  await arriveAt('common/result');
  expect(payments()).toBe(before + 1);
  await press(/^供应商预付.+ 已审核$/);
  await arriveAt('vio/supplier-prepay/order');
});

test('the account of a supplier is there again when the same one is chosen, also after it could not be read', async () => {
  const backOffice = createBackOffice();
  await renderApp('vio/supplier-prepay/orders', { below: ['dealer/home'], backOffice, user: right });
  await pressButton('新增');
  await arriveAt('vio/supplier-prepay/order');
  const chooseSupplier = async () => {
    await press('供应商');
    await arriveAt('common/select-supplier');
    await press('晨光乳业');
    await arriveAt('vio/supplier-prepay/order');
  };
  backOffice.faults.push({ path: 'readSupplier', drop: 'request', times: 1 });
  await chooseSupplier();
  await answer('网络连接异常，请检查网络');
  expect(screen.queryByText('工商银行')).toBeNull();
  await chooseSupplier();
  await screen.findByText('工商银行');
  await chooseSupplier();
  await screen.findByText('工商银行');
});

test('ways of payment that could not be read are read again when they are wanted', async () => {
  const backOffice = createBackOffice();
  backOffice.faults.push({ path: 'paymentType/find', drop: 'request', times: 1 });
  await renderApp('vio/supplier-prepay/order', { below: ['vio/supplier-prepay/orders'], backOffice, user: right });
  await answer('网络连接异常，请检查网络');
  await pressRow('付款方式');
  await waitFor(() =>
    expect(backOffice.requests.filter(({ path }) => path.endsWith('paymentType/find'))).toHaveLength(1),
  );
  await chooseIn('付款方式', '转账');
});

test('a saved account is shown and kept, not replaced by the usual one', async () => {
  const backOffice = createBackOffice();
  await renderApp('vio/supplier-prepay/orders', {
    below: ['dealer/home'],
    backOffice,
    user: { ...right, branchNum: 2 },
  });
  await user.click((await screen.findAllByText(/^YF/))[0]!);
  await arriveAt('vio/supplier-prepay/order');
  await waitFor(() => expect(backOffice.requests.some(({ path }) => path.endsWith('readSupplier'))).toBe(true));
  await press('保存');
  await answer('请确认是否保存供应商预付?');
  await arriveAt('common/result');
  const saved = backOffice.requests.find(({ path }) => path.endsWith('saveAndAudit'))!;
  expect(saved.body).toMatchObject({ preSettlementBank: '农业银行' });
});
