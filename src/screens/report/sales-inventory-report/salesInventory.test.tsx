import AsyncStorage from '@react-native-async-storage/async-storage';
import { screen, waitFor } from '@testing-library/react';
import { arriveAt, letTimePass, press, pressButton } from '#test/hands';
import { renderApp } from '#test/renderApp';

const DATA = 'report/sales-inventory-report/data';

test('a user who is limited to departments sees their goods', async () => {
  const { requests } = await renderApp(DATA, { user: { appUserDepartment: '生鲜部,食百部' } });
  await screen.findAllByRole('listitem');
  const asked = requests.find(({ path }) => path.includes('saleinventoryanalysis'));
  expect(asked?.body).toMatchObject({ departments: ['生鲜部', '食百部'] });
});

test('goods are left out, ordered in list and table, and followed to the branches; the view is remembered', async () => {
  const { requests, backOffice } = await renderApp(DATA);
  const last = () => requests.findLast(({ path }) => path.includes('saleinventoryanalysis'))?.body as object;
  await screen.findAllByRole('listitem');
  const none = { taoFlag: false, noSaleFlag: false, stockCreaseFlag: false, notZeroBranch: false };
  expect(last()).toMatchObject({ ...none, categoryCodes: [], sortField: 'saleQty', sortType: 'desc', limit: 10 });
  for (const name of ['departments', 'itemNums', 'itemFlagNum']) expect(last()).not.toHaveProperty(name);

  await pressButton('筛选');
  await press('停购商品');
  await press('商品销售数量');
  await press('确定');
  await waitFor(() => expect(last()).toMatchObject({ stockCreaseFlag: true, sortField: 'saleDays' }));
  await pressButton('表格');
  await waitFor(() => expect(last()).toMatchObject({ sortField: '', sortType: '', limit: 20 }));
  letTimePass();
  await press('库存数量');
  await waitFor(() => expect(last()).toMatchObject({ sortField: 'inventoryNum', sortType: 'asc' }));
  const stored = JSON.parse((await AsyncStorage.getItem('sales-inventory-report'))!);
  expect(stored).toMatchObject({ displayMode: 1, dateBranchParams: { type: '日' } });

  const goods = backOffice.world.goods.find(({ itemName }) => screen.queryByText(itemName));
  await press(goods!.itemName);
  await arriveAt('report/sales-inventory-report/detail');
  await screen.findByText('门店明细');
  await waitFor(() =>
    expect(last()).toMatchObject({ itemNums: [goods!.itemNum], stockCreaseFlag: true, sortField: '' }),
  );
  expect(screen.queryByText('商品销售数量')).toBeNull();
});
