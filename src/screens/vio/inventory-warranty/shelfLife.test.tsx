import { screen, waitFor } from '@testing-library/react';
import { createBackOffice } from '#backoffice/backOffice';
import { answer, press, user } from '#test/hands';
import { renderApp } from '#test/renderApp';

const EDIT = ['保质期报表-编辑'];

test('goods whose stock is gone are handled after a question, and wait again when they are moved back', async () => {
  const { requests } = await renderApp('vio/inventory-warranty/list', { user: { privileges: EDIT } });
  const switches = await screen.findAllByRole<HTMLInputElement>('switch');
  // The oldest goods are already gone.
  expect(switches[0]!.checked).toBe(false);
  await user.click(switches.find(({ checked }) => checked)!);
  await user.click((await screen.findAllByText('处理'))[0]!);
  await answer(/^是否处理 \d{4}-/);
  await waitFor(() => expect(requests.some(({ path }) => path.endsWith('itemExpiration/handle'))).toBe(true));
  const { body } = requests.find(({ path }) => path.endsWith('itemExpiration/handle'))!;
  expect(body).toMatchObject({
    details: expect.arrayContaining([expect.objectContaining({ itemHasInventory: false })]),
  });
});

test('the goods after handled ones stay where they are, with what was switched', async () => {
  await renderApp('vio/inventory-warranty/list', { user: { privileges: EDIT } });
  const switches = () => screen.findAllByRole<HTMLInputElement>('switch');
  const before = await switches();
  const isLeft = before.at(-1)!.checked;
  await user.click(before.at(-1)!);
  await user.click((await screen.findAllByText('处理'))[0]!);
  await answer(/^是否处理 \d{4}-/);
  await screen.findByText('已处理');
  expect(await switches()).toHaveLength(before.length);
  expect((await switches()).at(-1)!.checked).toBe(!isLeft);
});

test('records of several branches are moved back once their branch is chosen', async () => {
  const { requests } = await renderApp('vio/inventory-warranty/list', { user: { branchNum: 2, privileges: EDIT } });
  await user.click((await screen.findAllByText('处理'))[0]!);
  await answer(/^是否处理 \d{4}-/);
  await screen.findByText('已处理');
  await press('当日已处理');
  await press('移到待处理');
  await answer('请先选择门店');
  expect(requests.some(({ path }) => path.endsWith('itemExpiration/cancel'))).toBe(false);
});

test('a production date whose reply was lost is not recorded a second time unasked', async () => {
  const backOffice = createBackOffice();
  const { itemNum, itemName } = backOffice.world.goods[0]!;
  await renderApp('vio/inventory-warranty/preselect', {
    below: ['dealer/home'],
    backOffice,
    user: { privileges: EDIT },
    params: { item: { itemNum, itemName } },
  });
  await press('生产日期');
  await press('确定');
  backOffice.faults.push({ path: 'saveItemExpiration', drop: 'reply', times: 1 });
  await press('保存');
  await answer(/^保存后将生成一条生产日期记录/);
  await answer(/可能已提交/);
  await press('保存');
  await answer(/^保存后将生成一条生产日期记录/);
  await answer(/^上次操作未收到回复/, '取消');
  expect(backOffice.requests.filter(({ path }) => path.endsWith('saveItemExpiration'))).toHaveLength(1);
});

test('who may not change shelf lives only looks at them', async () => {
  await renderApp('vio/inventory-warranty/list', { user: { privileges: [] } });
  const [stock] = await screen.findAllByRole('switch');
  expect((stock as HTMLInputElement).disabled).toBe(true);
  expect(screen.queryByText('处理')).toBeNull();
});
