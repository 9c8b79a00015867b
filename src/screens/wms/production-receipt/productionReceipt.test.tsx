import { screen } from '@testing-library/react';
import { createBackOffice } from '#backoffice/backOffice';
import { answer, arriveAt, press, pressButton, user } from '#test/hands';
import { renderApp } from '#test/renderApp';

const pending = (backOffice: ReturnType<typeof createBackOffice>) =>
  backOffice.world.documents('productionReceipt').find({ limit: 50, branchNums: '11', state: '待审核' })[0]!;

test('a receipt is counted, gets its day, and is taken in although the reply is lost', async () => {
  const backOffice = createBackOffice();
  const { orderFid } = pending(backOffice);
  const receipts = backOffice.world.documents('productionReceipt');
  const { details } = receipts.read(orderFid as string);
  // These goods have no price yet.
  receipts.note(orderFid as string, { details: [{ ...details[0], itemUsePrice: null }, ...details.slice(1)] });
  await renderApp('wms/production-receipt/orders', {
    below: ['dealer/home'],
    backOffice,
    user: { privileges: ['生产入库单编辑', '生产入库单审核'] },
  });
  await press(orderFid as string);
  await arriveAt('wms/production-receipt/order');

  await press('审核');
  await answer('请选择入库时间');
  await press('入库时间');
  await press('确定');
  await user.click(screen.getAllByLabelText('增加')[0]!);
  backOffice.faults.push({ path: 'processingInOrder/audit', drop: 'reply', times: 1 });
  await press('审核');
  await answer('请确认是否审核单据');
  await answer(/可能已提交/);
  await press('审核');
  await arriveAt('common/result');
  await screen.findByText(/^生产入库单\S+ 已审核$/);
  const sent = backOffice.requests.find(({ path }) => path.endsWith('processingInOrder/audit'))!;
  expect(sent.body).toMatchObject({
    orderDate: expect.stringMatching(/^\d{4}-\d\d-\d\d \d\d:\d\d:\d\d$/),
    details: [{ itemUseQty: details[0].itemUseQty + 1 }, ...details.slice(1).map(() => ({}))],
  });
  expect(receipts.read(orderFid as string).state.stateCode).not.toBe(1);
});

test('without the right to edit nothing can be changed or taken in', async () => {
  const backOffice = createBackOffice();
  const { orderFid } = pending(backOffice);
  await renderApp('wms/production-receipt/orders', {
    below: ['dealer/home'],
    backOffice,
    user: { privileges: ['生产入库单审核', '生产入库单删除'] },
  });
  await press(orderFid as string);
  await arriveAt('wms/production-receipt/order');
  expect(screen.queryByLabelText('增加')).toBeNull();
  expect(screen.getByRole('button', { name: '审核' }).getAttribute('aria-disabled')).toBe('true');

  await pressButton('删除');
  await answer('请确认是否删除单据');
  await arriveAt('wms/production-receipt/orders');
  expect(() => backOffice.world.documents('productionReceipt').read(orderFid as string)).toThrow();
});

test('an audited receipt that is deleted takes its goods out of the stock again', async () => {
  const backOffice = createBackOffice();
  const { documents, stock } = backOffice.world;
  const receipts = documents('productionReceipt');
  const { orderFid: id } = receipts.find({ state: '已审核' })[0]!;
  const { storehouseNum, details } = receipts.read(id);
  const [{ itemNum, itemQty }] = details;
  const place = `${storehouseNum}/${itemNum}`;
  const before = stock.get(place)!;
  const below = ['wms/production-receipt/orders'];
  await renderApp('wms/production-receipt/order', { below, params: { id }, backOffice });
  await pressButton('删除');
  await answer('请确认是否删除单据');
  await arriveAt('wms/production-receipt/orders');
  expect(stock.get(place)).toBeCloseTo(before - itemQty);
});
