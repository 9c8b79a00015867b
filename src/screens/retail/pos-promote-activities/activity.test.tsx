import { screen, waitFor } from '@testing-library/react';
import { createBackOffice } from '#backoffice/backOffice';
import { answer, arriveAt, press, pressButton, user } from '#test/hands';
import { renderApp } from '#test/renderApp';

const rights = ['促销特价编辑', '促销特价审核', '促销特价作废', '促销特价删除'];
const HOME = { below: ['dealer/home'], user: { privileges: rights } };

test('a promotion whose audit is refused, then lost, is there once', async () => {
  const backOffice = createBackOffice();
  await renderApp('retail/pos-promote-activities/orders', { ...HOME, backOffice });
  await screen.findAllByText(/^CX/);
  await press('新增促销活动');
  await arriveAt('retail/pos-promote-activities/edit');
  await press('审核');
  await answer('商品明细不可为空');
  await press('设置商品');
  await arriveAt('retail/pos-promote-activities/add-goods');
  await press('添加商品');
  await arriveAt('common/retail/select-promotion-goods');
  await user.type(screen.getAllByRole('textbox').at(-1)!, '牛奶');
  await press('纯牛奶200ml');
  await arriveAt('retail/pos-promote-activities/item');
  const price = await screen.findByRole('textbox', { name: /特价/ });
  await user.clear(price);
  await user.type(price, '2.5');
  await press('确定');
  await arriveAt('retail/pos-promote-activities/add-goods');
  await screen.findByText('¥2.5');
  await pressButton('返回');
  await arriveAt('retail/pos-promote-activities/edit');

  const documents = backOffice.world.documents('promoteActivity');
  const before = documents.count;
  backOffice.faults.push({ path: 'policypromotion.audit', reply: { code: 1, msg: '门店未开通' }, times: 1 });
  const audit = async () => {
    await press('审核');
    await answer('请确认是否审核促销活动?');
  };
  await audit();
  await answer('门店未开通');
  expect(documents.count).toBe(before + 1);
  backOffice.faults.push({ path: 'policypromotion.audit', drop: 'reply', times: 1 });
  await audit();
  await answer('网络连接异常，请检查网络');
  await audit();
  await arriveAt('common/result');
  expect(documents.count).toBe(before + 1);
  const [made] = documents.find({ limit: 1 });
  expect(documents.read(made!.orderFid)).toMatchObject({
    orderStateName: 'AUDITED',
    details: [{ posVariant: { itemName: '纯牛奶200ml' }, policyPromotionDetailSpecialPrice: 2.5 }],
  });
  await waitFor(() => expect(screen.getByText('操作成功')).toBeTruthy());
});
