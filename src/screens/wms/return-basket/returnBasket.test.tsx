import { screen, waitFor } from '@testing-library/react';
import { createBackOffice } from '#backoffice/backOffice';
import { answer, arriveAt, press, pressButton, scanCode, user } from '#test/hands';
import { later } from '#test/later';
import { renderApp } from '#test/renderApp';

jest.mock('#/services/http/filePart', () => ({
  filePart: async ({ name }: { name: string }) => new File(['x'], name),
}));

const shop = { branchNum: 11, branchName: '人民路店', centerBranchNum: 2 };
const picture = {
  id: 'p',
  url: 'data:image/png;base64,AA==',
  deleted: false,
  local: { name: 'a.png', mime: 'image/png' },
};

const sentTo = ({ requests }: ReturnType<typeof createBackOffice>, path: string) =>
  requests.filter((request) => request.path.endsWith(path));

async function count(container: string, quantity: string) {
  await press(container);
  const field = await screen.findByRole('textbox', { name: '还筐数量' });
  await user.clear(field);
  await user.type(field, quantity);
  await press('确定');
  await waitFor(() => expect(screen.queryByRole('textbox', { name: '还筐数量' })).toBeNull());
}

test('an application whose pictures failed is there once, and only its pictures go out again', async () => {
  const backOffice = createBackOffice();
  const { store } = await renderApp('wms/return-basket/add', {
    below: ['dealer/home', 'wms/return-basket/orders'],
    backOffice,
    user: shop,
    state: { basketReturn: { images: [picture] } },
  });
  await count('鸡蛋托', '2');
  expect(await screen.findAllByText(/2个\/￥5\.2/)).toHaveLength(2);

  backOffice.faults.push({ path: 'basketReturnOrder/image', drop: 'request', times: 1 });
  await press('提交');
  await answer('网络连接异常，请检查网络');
  await screen.findByText(/已保存，图片尚未上传/);
  // An application that has reached the centre can't be changed.
  expect(screen.queryByRole('button', { name: /鸡蛋托/ })).toBeNull();
  // The pictures arrive, but the reply is lost.
  backOffice.faults.push({ path: 'basketReturnOrder/image', drop: 'reply', times: 1 });
  await press('上传图片');
  await answer('网络连接异常，请检查网络');
  await press('上传图片');
  await arriveAt('wms/return-basket/result');

  expect(sentTo(backOffice, 'saveAndAudit')).toHaveLength(1);
  const [listed] = backOffice.world.kept.get('basketReturns') as { wmsAttachementDTOS: unknown[] }[];
  expect(listed!.wmsAttachementDTOS).toHaveLength(1);
  expect(store.getState().basketReturn).toMatchObject({ baskets: [], images: [] });
  await press('继续操作');
  await arriveAt('wms/return-basket/orders');
});

test.each([
  ['without a reply', { drop: 'reply' }, /可能已提交/],
  ['without a number', { reply: { code: 0, data: null } }, '服务端返回的内容无法识别'],
] as const)('a save %s makes one application', async (_, fault, words) => {
  const backOffice = createBackOffice();
  await renderApp('wms/return-basket/add', { below: ['dealer/home'], backOffice, user: shop });
  await count('保温箱', '1');
  await pressButton('清空');
  await answer('请确认是否清空已录入的内容?');
  await press('提交');
  await answer('请填写还筐数量和报损数量');

  await count('保温箱', '1');
  backOffice.faults.push({ path: 'saveAndAudit', times: 1, ...fault });
  await press('提交');
  await answer(words);
  later();
  await press('提交');
  await arriveAt('wms/return-basket/result');
  const returns = backOffice.world.kept.get('basketReturns') as { creator?: string }[];
  expect(returns.filter(({ creator }) => creator === '陈晨')).toHaveLength(1);
});

test('counts that were changed after a save without a reply are said to be too late, and no pictures are asked for', async () => {
  const backOffice = createBackOffice();
  await renderApp('wms/return-basket/add', { below: ['dealer/home'], backOffice, user: shop });
  await count('保温箱', '1');
  backOffice.faults.push({ path: 'saveAndAudit', drop: 'reply', times: 1 });
  await press('提交');
  await answer(/可能已提交/);
  await count('保温箱', '2');
  await press('提交');
  await answer(/之后的修改无法保存。是否放弃这些修改/, '取消');
  await screen.findByText(/^申请单HK\d+已提交，之后的修改无法保存$/);
  expect(screen.queryByText('上传图片')).toBeNull();

  await press('提交');
  await answer(/是否放弃这些修改/, '放弃修改');
  await arriveAt('wms/return-basket/result');
  const [made] = backOffice.world.kept.get('basketReturns') as { basketReturnOrderDetails: object[] }[];
  expect(made!.basketReturnOrderDetails).toMatchObject([{ containerName: '保温箱', returnQty: 1 }]);
  expect(sentTo(backOffice, 'saveAndAudit')).toHaveLength(1);
});

test('what is counted while the stock is read again stays, on its own line', async () => {
  const backOffice = createBackOffice();
  let answerNow = () => {};
  const until = new Promise<void>((resolve) => {
    answerNow = resolve;
  });
  backOffice.faults.push({ path: 'basketInventory/listInventory', until, times: 1 });
  const kind = { containerGroupNum: 2, containerGroupName: '其他', containerCode: 'K505', containerName: '鸡蛋托' };
  const egg = { ...kind, _id: '1', containerNum: 505, returnQty: 1, qty: 8 };
  const { store } = await renderApp('wms/return-basket/add', {
    below: ['dealer/home'],
    backOffice,
    user: shop,
    state: { basketReturn: { baskets: [egg] } },
  });
  await press('鸡蛋托');
  const field = await screen.findByRole('textbox', { name: '还筐数量' });
  await user.clear(field);
  await user.type(field, '3');
  answerNow();
  await screen.findByText('保温箱');
  await press('确定');
  await waitFor(() => expect(screen.queryByRole('textbox', { name: '还筐数量' })).toBeNull());
  const { baskets } = store.getState().basketReturn;
  expect(baskets.filter(({ returnQty }) => returnQty)).toMatchObject([{ containerName: '鸡蛋托', returnQty: 3 }]);
});

test('a driver takes the baskets by his code; a code that is no driver’s changes nothing', async () => {
  const backOffice = createBackOffice();
  backOffice.world.kept.set('driversTakeBaskets', true);
  backOffice.faults.push({ path: 'EnableDriverConfirm', reply: { code: 1, msg: '系统繁忙' }, times: 1 });
  await renderApp('wms/return-basket/add', { below: ['dealer/home'], backOffice, user: shop });
  await press('确定');
  await press('重试');
  await count('保温箱', '1');
  await press('提交');
  await arriveAt('wms/return-basket/driverconfirm');
  expect(sentTo(backOffice, 'saveAndAudit')).toHaveLength(0);

  await scanCode('999,无名');
  await answer('司机二维码无效');
  await scanCode('301,赵师傅');
  await arriveAt('wms/return-basket/result');
  expect(sentTo(backOffice, 'saveAndAudit').map(({ body }) => body)).toMatchObject([
    { driverNum: '301', clientNum: 7011, dcBranchNum: 2 },
  ]);
});

test('an application is taken back once, although the reply is lost', async () => {
  const backOffice = createBackOffice();
  await renderApp('wms/return-basket/add', {
    below: ['dealer/home', 'wms/return-basket/orders'],
    backOffice,
    user: shop,
  });
  await count('保温箱', '1');
  await press('提交');
  await arriveAt('wms/return-basket/result');
  await press('继续操作');
  await arriveAt('wms/return-basket/orders');
  await press('待批复');
  await arriveAt('wms/return-basket/detail');
  backOffice.faults.push({ path: 'basketReturnOrder/refuse', drop: 'reply', times: 1 });
  await pressButton('作废');
  await answer('请确认是作废单据?');
  await arriveAt('wms/return-basket/orders');
  await screen.findByText('已作废');
  await screen.findByText(/拒绝原因：.*作废/);
});

test('a branch returns baskets to its own centre, without pictures or a driver', async () => {
  const backOffice = createBackOffice();
  backOffice.world.kept.set('driversTakeBaskets', true);
  await renderApp('wms/direct-receipt/add', { below: ['dealer/home'], backOffice, user: shop });
  await press('保温箱');
  await user.type(await screen.findByRole('textbox', { name: '还筐数量' }), '99');
  await press('确定');
  await screen.findByText('不允许超过在库数量！');
  await press('取消');
  await count('鸡蛋托', '1');
  await press('提交');
  await arriveAt('wms/return-basket/result');
  expect(sentTo(backOffice, 'saveAndAudit')[0]!.body).toMatchObject({
    dcBranchNum: 2,
    basketReturnOrderDetails: [{ containerName: '鸡蛋托', returnQty: 1, money: 2.6 }],
  });
  expect(sentTo(backOffice, 'readtransferbranch')).toHaveLength(0);
});
