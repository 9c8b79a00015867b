import { screen } from '@testing-library/react';
import { arriveAt, press, user } from '#test/hands';
import { renderApp } from '#test/renderApp';

const shop = { branchNum: 11, branchName: '人民路店', centerBranchNum: 2 };

test('the guide proposes a requisition, and goods at 0 are taken out in one step', async () => {
  const { store } = await renderApp('vio/replenish-guide/guide', { below: ['dealer/home'], user: shop });
  await press('系统建议量');
  await press('固定数量');
  await press('确定');
  await user.type(await screen.findByLabelText('要货数量'), '4');
  await press('生成要货单');
  await arriveAt('vio/replenishment/cart');
  const lines = () => store.getState().cart.details;
  expect(lines().length).toBeGreaterThan(5);
  expect(lines().every(({ count }) => count === 4)).toBe(true);
  expect(store.getState().cart).toMatchObject({ isUnAuto: true, branchNum: 11, outBranchNum: 2 });
});
