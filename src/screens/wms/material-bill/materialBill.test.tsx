import { screen } from '@testing-library/react';
import { createBackOffice } from '#backoffice/backOffice';
import { answer, arriveAt, press, pressButton, user } from '#test/hands';
import { renderApp } from '#test/renderApp';

const bills = (backOffice: ReturnType<typeof createBackOffice>) => backOffice.world.documents('materialBill');

test('goods get another material, with an amount, and the bill holds for the chosen branches', async () => {
  const backOffice = createBackOffice();
  const known = bills(backOffice).count;
  await renderApp('wms/material-bill/orders', {
    below: ['dealer/home'],
    backOffice,
    user: { privileges: ['物料调整单制单', '物料调整单审核'] },
  });
  await press('新增');
  await press('应用门店');
  await press('011|人民路店');
  await press('确定');
  await arriveAt('wms/material-bill/preselect');
  await press('确定');
  await arriveAt('wms/material-bill/goods');
  await pressButton('搜索');
  await user.type((await screen.findAllByPlaceholderText(/^输入商品名称/)).at(-1)!, '吐司原味');
  await press('吐司原味');
  await arriveAt('wms/material-bill/detail');

  await press('添加物料');
  await arriveAt('wms/material-bill/deep-goods');
  const material = backOffice.world.goods[1]!;
  await press(material.itemName);
  await arriveAt('wms/material-bill/detail');
  await press('确定');
  await answer('物料单位用量必须大于零，请重新检查');
  await user.type((await screen.findAllByLabelText(material.itemName)).at(-1)!, '2');
  await pressButton('返回');
  await answer('有未保存数据，是否退出？', '取消');
  await press('确定');
  // A new bill continues with the next product.
  await arriveAt('wms/material-bill/goods');
  await press('清单');
  await press('提交');
  await answer('请确认是否提交物料调整单?');
  await arriveAt('common/result');
  expect(bills(backOffice).count).toBe(known + 1);
  expect(backOffice.requests.findLast(({ path }) => path.endsWith('saveOrUpdate'))!.body).toMatchObject({
    auditFlag: true,
    branchs: [{ branchNum: 11 }],
    details: [{ posItemMaterialAmount: 0.1 }, {}, { itemMaterialNum: material.itemNum, posItemMaterialAmount: 2 }],
  });
});

test('typed amounts stay while another entry of the bill is opened from the choice of materials', async () => {
  const [one, other] = createBackOffice()
    .world.goods.slice(0, 2)
    .map(({ itemNum, itemCode, itemName, itemUnit }) => ({
      itemWorkNum: itemNum,
      itemWorkCode: itemCode,
      itemWorkName: itemName,
      itemWorkUnit: itemUnit,
      details: [{ itemMaterialNum: 1, itemMaterialName: '白糖', posItemMaterialAmount: 1 }],
    }));
  await renderApp('wms/material-bill/detail', {
    below: ['dealer/home', 'wms/material-bill/goods'],
    user: { privileges: ['物料调整单制单'] },
    state: { materialBill: { order: { orderState: 1, branchs: [], details: [one, other] } } as never },
    params: { orderItem: one },
  });
  await user.type(await screen.findByLabelText('白糖'), '5');
  await press('添加物料');
  await press('清单');
  await press(other!.itemWorkName);
  await press('确定');
  await answer('有未保存数据，是否退出？', '取消');
});

test('whoever may not make bills only looks at them', async () => {
  await renderApp('wms/material-bill/orders', { below: ['dealer/home'], user: { privileges: [] } });
  expect(screen.queryByText('新增')).toBeNull();
  await user.click((await screen.findAllByText(/^WL/))[0]!);
  await arriveAt('wms/material-bill/order');
  expect(screen.queryByText('提交')).toBeNull();
  await press(/^吐司/);
  await arriveAt('wms/material-bill/detail');
  await screen.findByText('物料清单');
  expect(screen.queryByText('添加物料')).toBeNull();
});
