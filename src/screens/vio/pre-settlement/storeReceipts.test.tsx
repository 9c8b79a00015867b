import { screen } from '@testing-library/react';
import { createBackOffice } from '#backoffice/backOffice';
import { answer, arriveAt, chooseIn, press, pressButton } from '#test/hands';
import { renderApp } from '#test/renderApp';

test('a centre receives money for the requisitions of a franchise branch', async () => {
  const backOffice = createBackOffice();
  const requests = backOffice.world.documents('request');
  const [order] = requests.find({ branchNum: 21, outBranchNum: 2, orderState: 3, limit: 1 });
  await renderApp('vio/pre-settlement/orders', {
    below: ['dealer/home'],
    backOffice,
    user: { branchNum: 2, branchName: '城南配送中心' },
  });
  await pressButton('新增');
  await arriveAt('vio/pre-settlement/order');
  expect(screen.queryByText('要货单')).toBeNull();
  await press('门店');
  await screen.findByText('021|大学城店');
  // The other branches belong to the company.
  expect(screen.queryByText('011|人民路店')).toBeNull();
  await press('021|大学城店');
  await press('要货单');
  await press(order!.orderFid);
  await press('确定');
  await screen.findByText('1张');
  await chooseIn('付款方式', '现金');
  await chooseIn('现金银行', '基本户');
  await press('审核');
  await answer('请确认是否审核门店预收?');
  await arriveAt('common/result');
  expect(backOffice.requests.find(({ path }) => path.endsWith('saveAndAudit'))!.body).toMatchObject({
    branchNum: 21,
    centerBranchNum: 2,
    preSettlementPaid: order!.orderTotalMoney,
    requestOrders: [{ requestOrderFid: order!.orderFid }],
    auditFlag: true,
  });
  expect(requests.read(order!.orderFid).advanced).toBe(order!.orderTotalMoney);
});
