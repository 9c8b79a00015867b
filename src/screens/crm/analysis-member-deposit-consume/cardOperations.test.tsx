import { screen, waitFor, within } from '@testing-library/react';
import dayjs from 'dayjs';
import {
  billOf,
  currencyText,
  giftOf,
  operationFacts,
} from '#/screens/crm/analysis-member-deposit-consume/cardOperations';
import { memberPhone } from '#backoffice/areas/members/asked';
import { createBackOffice } from '#backoffice/backOffice';
import { billsOn } from '#backoffice/seed/bills';
import { arriveAt, press, pressButton, user } from '#test/hands';
import { renderApp } from '#test/renderApp';
import { bindPlainSession } from '#test/wire';

const record = { operate_fid: 'CC1', operate_date: '2026-05-17 09:00:00', operate_money: 100.1, operate_cash: 80 };

test('amounts say what was given, and which bill was paid', () => {
  bindPlainSession();
  expect([currencyText(-12.345), currencyText(12.5), currencyText(null)]).toEqual(['-￥12.35', '￥12.5', '￥0']);
  expect([giftOf(record), giftOf({ ...record, operate_cash: null })]).toEqual([20.1, 100.1]);
  expect(operationFacts('deposit', record)).toContainEqual(['赠金储值', '20.1']);
  const paid = { ...record, consume_order_no: 'B1' };
  expect([
    billOf('consume', paid),
    billOf('consume', { ...paid, operate_channel: 'OFFLINE' }),
    billOf('consume', { ...paid, operate_channel: 'ONLINE' }),
    billOf('deposit', paid),
  ]).toEqual(['B1', 'B1', undefined, undefined]);
});

test('a member is found by the whole number of a card or phone, and what was paid in a shop shows its goods', async () => {
  const paid = billsOn(11, dayjs()).find(
    ({ channel, payments }) => channel === 'SHOP' && payments[0]!.way === '储值卡',
  );
  const phone = memberPhone(11, paid!.member!);
  const { requests } = await renderApp('crm/analysis-member-deposit-consume/list');
  const asked = (call: string) => requests.filter(({ path }) => path.endsWith(call)).map(({ body }) => body as object);
  await screen.findAllByText(/^CD/);
  expect(asked('carddeposit.page').at(-1)).toMatchObject({ cardPrintedNum: '' });
  expect(asked('carddeposit.page').at(-1)).not.toHaveProperty('operateChannel');

  await pressButton('筛选');
  await press('手机号查询');
  await press('确定');
  await user.type(await screen.findByPlaceholderText('输入完整手机号查询'), phone);
  await pressButton(/^消费明细/);
  await waitFor(() => expect(asked('cardconsume.page').at(-1)).toMatchObject({ customerPhone: phone }));
  expect(asked('cardconsume.sum')).toHaveLength(1);
  await waitFor(() => expect(screen.getAllByText(/^CC/)).toHaveLength(1));
  await press(/^CC/);
  await arriveAt('crm/analysis-member-deposit-consume/detail');
  const page = within((await screen.findByText('商品详情')).parentElement!);
  expect(page.getByText(phone)).toBeTruthy();
});

test('payments are listed although the totals fail', async () => {
  const backOffice = createBackOffice();
  backOffice.faults.push({ path: 'cardconsume.sum', reply: { code: 500, msg: '合计读取失败' } });
  await renderApp('crm/analysis-member-deposit-consume/list', { backOffice });
  await screen.findByText('合计读取失败');
  await pressButton(/^消费明细/);
  expect(await screen.findAllByText(/^CC/)).not.toHaveLength(0);
});
