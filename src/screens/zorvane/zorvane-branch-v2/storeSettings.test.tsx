import { screen } from '@testing-library/react';
import { mallStores } from '#backoffice/areas/mallRecords';
import { createBackOffice } from '#backoffice/backOffice';
import { answer, arriveAt, press, user } from '#test/hands';
import { mallUser } from '#test/mallUser';
import { renderApp } from '#test/renderApp';

test('a store is closed to buyers after a question; what others have changed meanwhile stays', async () => {
  const backOffice = createBackOffice();
  const store = mallStores(backOffice.world)[0]!;
  await renderApp('zorvane/zorvane-branch-v2/list', { backOffice, state: mallUser() });
  await press(/^人民路店/);
  const isOpen = await screen.findByRole('switch', { name: '门店状态' });
  await user.click(isOpen);
  await answer(/^禁用门店后/, '取消');
  expect(store.local_enable).toBe(true);
  await user.click(isOpen);
  await answer(/^禁用门店后/);
  await press(/^打印机/);
  await press('后厨打印机');
  await press('确定');
  store.closed = true;
  await press('保存');
  await answer('请确认是否保存?');
  await arriveAt('common/result');
  expect(store).toMatchObject({ local_enable: false, closed: true, printer_id: 2 });
  expect(backOffice.requests.filter(({ path }) => path.endsWith('printer.plan.choose'))).toEqual([]);
});

test('a printer that a colleague has chosen meanwhile stays', async () => {
  const backOffice = createBackOffice();
  const store = mallStores(backOffice.world)[0]!;
  Object.assign(store, { printer_id: 1, printer_plan_id: 1, label_printer_id: 1, label_printer_plan_id: 1 });
  const params = { branch_id: store.id };
  await renderApp('zorvane/zorvane-branch-v2/detail', { backOffice, params, state: mallUser() });
  await user.click(await screen.findByRole('switch', { name: '手动打烊' }));
  store.printer_id = 2;
  await press('保存');
  await answer('请确认是否保存?');
  await arriveAt('common/result');
  expect(store).toMatchObject({ closed: true, printer_id: 2, label_printer_id: 1 });
  const chosen = backOffice.requests.filter(({ path }) => path.endsWith('printer.plan.choose'));
  expect(chosen.map(({ body }) => body)).toMatchObject([
    { printer_id: 2, plan_type: 'normal' },
    { printer_id: 1, plan_type: 'label' },
  ]);
});

test('a printer that is changed back after a save without a reply is chosen again', async () => {
  const backOffice = createBackOffice();
  const store = mallStores(backOffice.world)[0]!;
  Object.assign(store, { printer_id: 1, printer_plan_id: 1 });
  const params = { branch_id: store.id };
  await renderApp('zorvane/zorvane-branch-v2/detail', { backOffice, params, state: mallUser() });
  backOffice.faults.push({ path: 'branch.update', drop: 'reply', times: 1 });
  for (const printer of ['后厨打印机', '前台打印机']) {
    await press(/^打印机/);
    await press(printer);
    await press('确定');
    await press('保存');
    await answer('请确认是否保存?');
    if (printer === '后厨打印机') await answer(/网络/);
  }
  await arriveAt('common/result');
  const chosen = backOffice.requests.filter(({ path }) => path.endsWith('printer.plan.choose'));
  expect(chosen.map(({ body }) => body)).toMatchObject([{ printer_id: 2 }, { printer_id: 1 }]);
});

test('who may not edit finds no way to save', async () => {
  const backOffice = createBackOffice();
  await renderApp('zorvane/zorvane-branch-v2/detail', { backOffice, params: { branch_id: 911 }, state: mallUser([]) });
  const isOpen = await screen.findByRole('switch', { name: '门店状态' });
  expect(isOpen).toHaveProperty('disabled', true);
  expect(screen.queryByText('保存')).toBeNull();
});
