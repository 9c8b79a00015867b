import { screen, waitFor } from '@testing-library/react';
import { createBackOffice } from '#backoffice/backOffice';
import { answer, arriveAt, press, user } from '#test/hands';
import { later } from '#test/later';
import { renderApp } from '#test/renderApp';

const shop = { branchNum: 11, branchName: '人民路店', centerBranchNum: 2, privileges: ['要货单制单'] };

async function propose(quantity?: string) {
  const { store } = await renderApp('vio/replenish-guide/guide', { below: ['dealer/home'], user: shop });
  await press('系统建议量');
  await press('固定数量');
  await press('确定');
  if (quantity) await user.type(await screen.findByLabelText('要货数量'), quantity);
  await press('生成要货单');
  await arriveAt('vio/replenishment/cart');
  const cart = () => store.getState().cart;
  return { cart, counts: () => cart().details.map(({ count }) => count) };
}

test('the guide proposes a requisition', async () => {
  const { cart, counts } = await propose('4');
  expect(counts().length).toBeGreaterThan(5);
  expect(counts().every((count) => count === 4)).toBe(true);
  expect(cart()).toMatchObject({ isUnAuto: true, branchNum: 11, outBranchNum: 2 });
});

test('goods that it proposes at 0 are taken out one by one or in one step', async () => {
  const { counts } = await propose();
  const proposed = counts();
  const place = proposed.indexOf(0);
  const rest = proposed.filter((_, at) => at !== place);
  expect(rest).toContain(0);
  await user.click((await screen.findAllByRole('button', { name: '删除' }))[place]!);
  expect(counts()).toEqual(rest);
  await press('功能');
  await press('删除0数量');
  await waitFor(() => expect(counts()).toEqual(rest.filter((count) => count > 0)));
});

test.each(['request', 'reply'] as const)(
  'a requisition that the back office makes is made once, though the %s is lost',
  async (drop) => {
    const backOffice = createBackOffice();
    const made = () => backOffice.world.documents('request').find({ limit: 1000 }).length;
    const before = made();
    await renderApp('vio/replenish-guide/guide', { below: ['dealer/home'], backOffice, user: shop });
    await user.click(await screen.findByRole('switch', { name: '自动生成要货单' }));
    backOffice.faults.push({ path: 'requestOrder/auto', drop, times: 1 });
    await press('生成要货单');
    await answer(/网络/);
    later();
    await press('生成要货单');
    await arriveAt('common/result');
    expect(made()).toBe(before + 1);
  },
);
