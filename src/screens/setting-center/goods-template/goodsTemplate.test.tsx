import { screen } from '@testing-library/react';
import { answer, arriveAt, press } from '#test/hands';
import { renderApp } from '#test/renderApp';

test('a template leads to its goods, which are only shown', async () => {
  const { backOffice } = await renderApp('setting-center/goods-template/orders');
  await press('当季新品');
  const [gone, apple] = backOffice.world.goods;
  backOffice.faults.push({ path: 'queryField', times: 1, reply: { code: 0, content: [] } });
  await press(gone!.itemName);
  await answer('未查询到相关商品');
  await press(apple!.itemName);
  await arriveAt('vio/goods-info/detail');
  expect(screen.queryByRole('button', { name: '编辑' })).toBeNull();
});

test('a template also opens with goods that were removed', async () => {
  const { backOffice } = await renderApp('setting-center/goods-template/orders');
  const posItem = { itemNum: 2, itemName: '红富士苹果', itemCode: '2' };
  const itemFlagDetails = [
    { itemNum: 1, posItem: null },
    { itemNum: 2, posItem },
  ];
  backOffice.faults.push({
    path: 'itemFlag/read',
    reply: { code: 0, content: { itemFlagNum: 1, itemFlagName: '当季新品', itemFlagDetails } },
  });
  await press('当季新品');
  await screen.findByText('红富士苹果');
});
