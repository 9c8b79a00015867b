import { screen, within } from '@testing-library/react';
import { moneyText } from '#/services/numbers/moneyText';
import { createBackOffice } from '#backoffice/backOffice';
import type { Fields } from '#backoffice/documents';
import { answer, arriveAt, chooseIn, press, pressButton, user } from '#test/hands';
import { renderApp } from '#test/renderApp';

const CLIENT = '李记餐饮';

test('a receipt over three orders, of which one was paid by somebody else meanwhile', async () => {
  const backOffice = createBackOffice();
  const { world, requests } = backOffice;
  const books = world.documents('wholesale');
  const [one, two, three] = books
    .find({ clientFid: 'C001', orderState: 3, branchNum: 2, limit: 100 })
    .map(({ orderFid }) => books.read(orderFid)) as [Fields, Fields, Fields];
  const money = ({ orderTotalMoney }: Fields) => orderTotalMoney as number;
  const sum = (...amounts: number[]) => (Math.round(amounts.reduce((all, each) => all + each) * 100) / 100).toFixed(2);

  await renderApp('vio/pre-client-settlements/orders', { below: ['dealer/home'], backOffice, user: { branchNum: 2 } });
  await pressButton('新增');
  await arriveAt('vio/pre-client-settlements/order');
  await press('批发订单');
  await answer('请选择客户和门店');
  await press('客户');
  await user.click((await screen.findAllByText(new RegExp(`^${CLIENT} `))).at(-1)!);

  // After a failure the choice is disabled, not emptied.
  backOffice.faults.push({ path: 'wholesalebook.find2', drop: 'reply', times: 1 });
  await press('批发订单');
  await answer('网络连接异常，请检查网络');
  expect(screen.queryByText('全选')).toBeNull();
  await press('重试');
  for (const { orderFid } of [one, two, three]) await press(orderFid);
  await screen.findByText(`¥${moneyText(Number(sum(money(one), money(two), money(three))))}`);
  await press('确定');
  await arriveAt('vio/pre-client-settlements/order');
  await screen.findByText('3张');

  books.note(one.orderFid, { advanced: 10 });
  books.note(two.orderFid, { advanced: money(two) });
  await press('批发订单');
  const left = sum(money(one) - 10, money(three));
  await screen.findByText(`¥${moneyText(Number(left))}`);
  expect(screen.queryByText(two.orderFid)).toBeNull();
  await press('确定');
  await screen.findByText('2张');

  await chooseIn('现金银行', '基本户');
  const receipts = () => world.documents('clientAdvance').count;
  const before = receipts();
  backOffice.faults.push({ path: 'clientpresettlement.saveOrUpdate', drop: 'reply', times: 1 });
  await press('审核');
  await answer('请确认是否审核客户预收?');
  await answer(/可能已提交/);
  await press('审核');
  await arriveAt('common/result');
  expect(receipts()).toBe(before + 1);
  const sent = requests.filter(({ path }) => path.endsWith('saveOrUpdate'));
  expect(sent).toHaveLength(1);
  expect(sent[0]!.body).toMatchObject({ preSettlementPaid: Number(left), preSettlementBank: '工商银行人民路支行' });
  expect(books.read(three.orderFid).advanced).toBe(money(three));
});

test('without the right there is nothing to add or change; a voided receipt says so', async () => {
  const backOffice = createBackOffice();
  const receipts = backOffice.world.documents('clientAdvance');
  const [voided] = receipts.find({ orderState: 2, limit: 1 });
  receipts.void(voided!.orderFid);
  await renderApp('vio/pre-client-settlements/orders', { backOffice, user: { branchNum: 2, privileges: [] } });
  const row = (await screen.findByText(voided!.orderFid)).closest<HTMLElement>('[role=button]')!;
  expect(within(row).getByText('已作废')).toBeTruthy();
  expect(within(row).getByText('审核人：')).toBeTruthy();
  expect(screen.queryByRole('button', { name: '新增' })).toBeNull();
  await user.click((await screen.findAllByText('待审核'))[0]!);
  await arriveAt('vio/pre-client-settlements/order');
  expect(screen.queryByText('保存')).toBeNull();
});
