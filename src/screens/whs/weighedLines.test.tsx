import { screen } from '@testing-library/react';
import { createBackOffice } from '#backoffice/backOffice';
import { answer, press, user } from '#test/hands';
import { renderApp } from '#test/renderApp';

const rights = ['批发订单制单', '批发销售单制单', '批发退货单制单'];
const head = { branchNum: 2, storehouseNum: 21, clientFid: 'C001', state: { stateCode: 1, stateName: '制单' } };

test.each([
  ['whs/wholesale/detail', 'wholesale', '订货数量'],
  ['whs/wholesale-out/detail', 'wholesaleOut', '销售数量'],
  ['whs/wholesale-back/edit', 'wholesaleBack', '退货数量'],
  ['vio/transfer-out/detail', 'transferOut', '调出数量'],
] as const)('%s keeps neither pieces without a weight nor a weight without pieces', async (route, slice, pieces) => {
  const backOffice = createBackOffice();
  const [goods] = backOffice.world.goods;
  const { itemNum, itemName, itemUnit } = Object.assign(goods!, { itemAssistUnit: '只', itemAssistRate: 3 });
  const unit = { itemUnit, itemAssistUnit: '只', itemUseUnit: '只', itemUseRate: 3 };
  const item = {
    orderDetailNum: 1,
    itemNum,
    itemName,
    ...unit,
    itemUseQty: 1,
    itemQty: 3,
    itemPrice: 2,
    itemUsePrice: 6,
  };
  const { store } = await renderApp(route, {
    backOffice,
    user: { branchNum: 2, privileges: rights },
    params: { item, doc: undefined },
    state: {
      setting: { enableAssistUnit: true, centerInvenoryIgnore: true },
      [slice]: { order: { ...head, details: [item] } },
    },
  });
  const weight = await screen.findByLabelText('基本数量');
  await user.clear(weight);
  await press('确定');
  await answer('数量不可以为0');
  await user.clear(screen.getByLabelText(pieces));
  await user.type(weight, '5');
  await press('确定');
  await answer('数量不可以为0');
  expect(store.getState()[slice].order.details).toMatchObject([{ itemUseQty: 1, itemQty: 3 }]);
});
