import { screen, waitFor } from '@testing-library/react';
import { createBackOffice } from '#backoffice/backOffice';
import { answer, arriveAt, press, pressButton, scanCode, shownRoute, user } from '#test/hands';
import { renderApp } from '#test/renderApp';

const GOODS = 'report/arrival-rate-report/goods';
const branches = [{ branchNum: 11, branchName: '人民路店' }];
const params = { start: '2026-05-01', end: '2026-05-31', type: '月', branches };

test('a scanned product is opened whole, while words and filters stay on the list below', async () => {
  const backOffice = createBackOffice();
  const { requests } = await renderApp(GOODS, { params, backOffice });
  const last = () => requests.findLast(({ path }) => path.endsWith('branchreceiverate'))?.body as object;
  await user.type(await screen.findByPlaceholderText('输入商品名称搜索'), '苹果');
  await pressButton('筛选');
  await user.click((await screen.findAllByRole('button', { name: '选择' }))[1]!);
  await press('生鲜部');
  await press('确定');
  await arriveAt(GOODS);
  await press('确定');
  const found = { filterItemName: '苹果', itemDepartments: ['生鲜部'] };
  await waitFor(() => expect(last()).toMatchObject({ ...found, summary: '商品' }));

  await press('类别');
  await waitFor(() => expect(last()).toMatchObject({ summary: '类别', itemDepartments: ['生鲜部'] }));
  expect(last()).not.toHaveProperty('filterItemName');
  expect(screen.getByRole('button', { name: '扫码' })).toBeTruthy();
  await scanCode('0000');
  await answer('无匹配商品');
  expect(shownRoute()).toBe(GOODS);

  const goods = backOffice.world.goods.find(({ itemDepartment }) => itemDepartment !== '生鲜部')!;
  // Another product with the same code raises no question.
  backOffice.world.goods.at(-1)!.itemBarcodes = goods.itemBarcodes;
  await scanCode(goods.itemBarcode!);
  await arriveAt('report/arrival-rate-report/branches');
  await waitFor(() => expect(last()).toMatchObject({ summary: '门店', itemNums: [goods.itemNum] }));
  for (const name of Object.keys(found)) expect(last()).not.toHaveProperty(name);

  await pressButton('返回');
  await arriveAt(GOODS);
  await press('商品');
  await waitFor(() => expect(last()).toMatchObject({ ...found, summary: '商品' }));
  const field = screen.getByPlaceholderText<HTMLInputElement>('输入商品名称搜索');
  expect(field.value).toBe('苹果');
  // Another tab doesn't wait for the pause after the last letter.
  await user.type(field, '汁');
  await press('类别');
  await waitFor(() => expect(last()).toMatchObject({ summary: '类别' }));
  await new Promise((resolve) => setTimeout(resolve, 500));
  await press('商品');
  await waitFor(() => expect(last()).toMatchObject({ summary: '商品', filterItemName: '苹果汁' }));
});
