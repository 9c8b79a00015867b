import { screen, waitFor } from '@testing-library/react';
import { payLogs } from '#backoffice/areas/funds/payLogs';
import { createBackOffice } from '#backoffice/backOffice';
import { answer, arriveAt, press, pressButton, scanCode, user } from '#test/hands';
import { renderApp } from '#test/renderApp';

const below = ['dealer/home'];
const LIST = 'fund/transactions/list';
const DETAIL = 'fund/transactions/detail';

const shopOf = (branchNum: number) => ({ branchNum, branchs: [{ branchNum }] as never });

test('a payment is refunded once, however its reply is lost', async () => {
  const backOffice = createBackOffice();
  const [log] = payLogs(backOffice.world);
  log!.refunds.push({ refund_no: 'TK1', refund_amount: 100, refund_fee: 0, refund_state: 0 });
  log!.refunded_state = 0;
  await renderApp(LIST, { below, backOffice });
  await screen.findAllByText(/^支付时间/);
  await scanCode(log!.pay_id_str);
  await arriveAt(DETAIL);
  backOffice.faults.push({ path: 'server.refundpart', drop: 'reply', times: 1 });
  await pressButton('退款');
  await answer('是否确认全额退款?');
  await screen.findByText('退款信息2');
  expect(log!.refunds.map(({ refund_amount }) => refund_amount)).toEqual([100, log!.amount - 100]);
  expect(screen.queryByRole('button', { name: '退款' })).toBeNull();
});

test('what a colleague has refunded meanwhile isn’t refunded again', async () => {
  const backOffice = createBackOffice();
  await renderApp(LIST, { below, backOffice });
  await press(/^支付时间/);
  await arriveAt(DETAIL);
  await screen.findByText('支付信息');
  const { amount, refunds } = payLogs(backOffice.world).find(({ pay_id_str }) => screen.queryByText(pay_id_str))!;
  refunds.push({ refund_no: 'TK1', refund_amount: 100, refund_fee: 0, refund_state: 0 });
  await pressButton('退款');
  await answer('是否确认全额退款?');
  await screen.findByText('退款信息2');
  expect(refunds.map(({ refund_amount }) => refund_amount)).toEqual([100, amount - 100]);
});

test('a shop sees its own payments; others can be read by their code, and no more', async () => {
  const backOffice = createBackOffice();
  const logs = payLogs(backOffice.world);
  await renderApp(LIST, { below, backOffice, user: shopOf(11) });
  await screen.findAllByText(/^支付时间/);
  const asked = () => backOffice.requests.filter(({ path }) => path.endsWith('paylog.find'));
  expect(asked()[0]!.body).toMatchObject({ sub_app_ids: [1] });
  await scanCode(logs.find(({ sub_app_id }) => sub_app_id === 2)!.pay_id_str);
  await arriveAt(DETAIL);
  await screen.findByText('支付信息');
  expect(screen.queryByRole('button', { name: '退款' })).toBeNull();
  await pressButton('返回');
  await scanCode('NONE');
  await answer('单据不存在');
});

test('a payment of another shop that a link has opened can’t be refunded', async () => {
  const backOffice = createBackOffice();
  const log = payLogs(backOffice.world).find(({ sub_app_id }) => sub_app_id === 2)!;
  await renderApp(DETAIL, { below, backOffice, user: shopOf(11), params: { log } });
  await pressButton('退款');
  await answer('当前用户无权限，请联系管理员');
  expect(log.refunds).toEqual([]);
});

test('who has no merchant asks for nothing', async () => {
  const backOffice = createBackOffice();
  await renderApp(LIST, { below, backOffice, user: shopOf(13) });
  await screen.findByText('暂无数据~');
  expect(backOffice.requests.filter(({ path }) => /paylog|tradesum/.test(path))).toEqual([]);
});

test('days, their settlement, and a filter by shop', async () => {
  const { backOffice } = await renderApp(LIST, { below });
  await press('交易汇总');
  await press('查看清算状态');
  await answer('暂无数据～');
  await pressButton('筛选');
  await user.click((await screen.findAllByText('选择'))[0]!);
  await arriveAt('fund/transactions/branches');
  await press('湖滨店');
  await press('确定');
  await press('确定');
  const last = () => backOffice.requests.filter(({ path }) => path.endsWith('tradesum.find')).at(-1)!.body;
  await waitFor(() => expect(last()).toMatchObject({ sub_app_ids: [2] }));
});
