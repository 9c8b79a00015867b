import { fireEvent, screen, waitFor } from '@testing-library/react';
import { fundRefunds } from '#backoffice/areas/funds/currentAccount';
import { type BackOffice, createBackOffice } from '#backoffice/backOffice';
import { transfersFor } from '#backoffice/requested';
import { currentAccountOf } from '#backoffice/seed/currentAccount';
import { answer, arriveAt, press, pressButton, user } from '#test/hands';
import { later } from '#test/later';
import { renderApp } from '#test/renderApp';

const LIST = 'fund/contact/list';
const group = { group_id: 301, group_name: '人民路店资金组织' };
const ofFund = {
  below: ['dealer/home'],
  state: { unionUser: { group, authorities: ['往来对账', '往来对账对账单下载'] } },
};
const askedOf = ({ requests }: BackOffice, path: string) => requests.filter((request) => request.path.endsWith(path));
type Condition = { query_key: string; query_value: unknown };
const conditions = (backOffice: BackOffice, path: string): Record<string, unknown> =>
  Object.fromEntries(
    (askedOf(backOffice, path).at(-1)!.body as { query_dtos: Condition[] }).query_dtos.map(
      ({ query_key, query_value }) => [query_key, query_value],
    ),
  );

test('a day tells all that it has moved, also what lies on the next page', async () => {
  const backOffice = createBackOffice();
  const { world } = backOffice;
  const [newest] = currentAccountOf(world).filter(({ order_type }) => order_type === '应付单');
  const today = world.time();
  const many = Array.from({ length: 130 }, (_, i) => ({
    ...newest!,
    id: `D${i}`,
    audit_at: today,
    order_amount: i % 2 ? -1 : 2,
    order_type: i % 2 ? '应付单' : '应收单',
  }));
  world.kept.set('currentAccount/501', many);
  await renderApp(LIST, { ...ofFund, backOffice });
  expect(await screen.findByText('出账65.00 入账130.00')).toBeDefined();
  expect(askedOf(backOffice, 'reconciliationdetail')).toHaveLength(1);
  await press(`日期：${today.slice(0, 10)}`);
  await screen.findByText('应收金额：130.00');
});

test('another business type begins with nothing, and an account that is not known is not shown', async () => {
  const backOffice = createBackOffice();
  await renderApp(LIST, { ...ofFund, backOffice, params: { type: '储值卡' } });
  const balance = async () => (await screen.findAllByRole('button', { name: /余额明细/ })).at(-1)!.textContent;
  await waitFor(async () => expect(await balance()).toMatch(/^1,200.00/));
  expect(conditions(backOffice, 'reconciliationdetail')).toMatchObject({ business_type: '储值卡', srcGroupId: 301 });
  backOffice.faults.push({ path: 'reconciliationdetail', drop: 'request', times: 1 });
  await press('商品');
  await waitFor(async () => expect(await balance()).toMatch(/^0.00/));
});

test('whose account it is has to be known before anything is asked', async () => {
  const backOffice = createBackOffice();
  backOffice.faults.push({ path: 'defaultsrcgroup', drop: 'reply', times: 1 });
  await renderApp(LIST, { ...ofFund, backOffice });
  await press(/重试/);
  await screen.findByText('余额明细');
  await waitFor(() => expect(conditions(backOffice, 'reconciliationdetail').srcGroupId).toBe(301));
  expect(askedOf(backOffice, 'reconciliationdetail')).toHaveLength(1);
});

test('a branch without an account is shown none, nor those of others', async () => {
  const backOffice = createBackOffice();
  backOffice.faults.push({ path: 'defaultsrcgroup', reply: { code: 0, result: null } });
  await renderApp(LIST, { ...ofFund, backOffice });
  await screen.findByText('余额');
  await screen.findByText('人民路店资金组织');
  for (const way of ['余额明细', '冻结单', '申请退款']) expect(screen.queryByText(way)).toBeNull();
  expect(askedOf(backOffice, 'reconciliationdetail')).toEqual([]);
});

test('a group that could not be read is looked for again when the user returns', async () => {
  const backOffice = createBackOffice();
  backOffice.faults.push({ path: 'settlementgroup.read', drop: 'request', times: 1 });
  await renderApp(LIST, { ...ofFund, backOffice });
  await answer('网络连接异常，请检查网络');
  expect(screen.queryByText('申请退款')).toBeNull();
  await press('余额明细');
  await arriveAt('fund/contact/balance-detail');
  await pressButton('返回');
  await arriveAt(LIST);
  await screen.findByText('申请退款');
  await screen.findByText('冻结单');
});

test('where balances are kept by unit, the account is that of one unit', async () => {
  const backOffice = createBackOffice();
  const units = [501, 502].map((id) => ({ id, name: `单位${id}`, group_id: 301, out_id: '911' }));
  const byUnit = { system_settings: { fund_balance_calculation_type: 2 } };
  backOffice.faults.push(
    { path: 'ordersettings.read', reply: { code: 0, result: byUnit } },
    { path: 'settlementunit.findall', reply: { code: 0, result: { content: units } } },
  );
  await renderApp(LIST, { ...ofFund, backOffice });
  const asked = () => [
    conditions(backOffice, 'reconciliationdetail').dst_unit_id,
    (askedOf(backOffice, 'receivableorderbalances.find').at(-1)!.body as { dst_unit_ids: number[] }).dst_unit_ids,
  ];
  await press('单位501');
  expect(asked()).toEqual([501, [501]]);
  await press('单位502');
  await press('确定');
  await waitFor(() => expect(asked()).toEqual([502, [502]]));
});

test('a refund whose reply was lost is applied for once, also when its form was closed', async () => {
  const backOffice = createBackOffice();
  await renderApp(LIST, { ...ofFund, backOffice });
  const applied = () => fundRefunds(backOffice.world).map(({ total_amount }) => total_amount);
  await press('申请退款');
  const amount = await screen.findByLabelText('退款金额：');
  await user.clear(amount);
  await user.type(amount, '800.51');
  await press('确定');
  await answer('人民路店的退款金额超出允许范围');
  await user.clear(amount);
  await user.type(amount, '300');
  backOffice.faults.push({ path: 'savepaymentordermarkfund', drop: 'reply', times: 1 });
  await press('确定');
  await answer(/可能已提交/);
  // Head office has already audited the refund.
  fundRefunds(backOffice.world)[0]!.state = 'AUDITED';
  await pressButton('关闭');
  await press('申请退款');
  await press('确定');
  await arriveAt('fund/contact/result');
  expect(applied()).toEqual([300]);
  // The refund has no payment order.
  expect(screen.queryByText('前往付款')).toBeNull();
  await press('继续操作');
  await arriveAt(LIST);
  await press('申请退款');
  await screen.findByText(/3.未审核收付款300元，无法申请/);
});

test('a refund of one business type waits for the result of another one', async () => {
  const backOffice = createBackOffice();
  await renderApp(LIST, { ...ofFund, backOffice });
  await press('申请退款');
  backOffice.faults.push({ path: 'savepaymentordermarkfund', drop: 'request', times: 1 });
  await press('确定');
  await answer(/可能已提交/);
  await pressButton('关闭');
  await press('储值卡');
  await press('申请退款');
  await answer('“商品”的退款申请还没有查到结果，请稍后再试');
  later();
  await press('申请退款');
  await screen.findByText('申请退款(储值卡)');
  expect(fundRefunds(backOffice.world)).toHaveLength(0);
});

describe('a recharge', () => {
  const open = async (own: object = {}, backOffice = createBackOffice()) => {
    const { orders } = backOffice.world.payments;
    const known = new Set(orders);
    const params = {
      date: { start: '2026-12-01', end: '2026-12-24' },
      defaultGroup: { id: 301, name: '鲜果汇资金组织' },
      ruleConfig: { tamblo_pay_recharge_rate: 0.6 },
      ...own,
    };
    await renderApp('fund/contact/recharge', { ...ofFund, backOffice, params });
    const made = () => orders.filter((order) => order.is_recharge && !known.has(order));
    return { backOffice, made };
  };
  const type = async (amount: string) => {
    const field = await screen.findByLabelText('充值金额');
    await user.clear(field);
    await user.type(field, amount);
  };
  const isOff = async () =>
    (await screen.findByRole('button', { name: '生成付款码' })).getAttribute('aria-disabled') === 'true';

  test('needs an amount and somebody who takes it', async () => {
    await open({ defaultGroup: { id: '', name: '' } });
    await type('100');
    await screen.findByText('手续费￥0.6');
    expect(await isOff()).toBe(true);
  });

  test.each(['request', 'reply'] as const)('whose %s was lost makes one order and one code', async (drop) => {
    const { backOffice, made } = await open();
    await type('100');
    await waitFor(async () => expect(await isOff()).toBe(false));
    backOffice.faults.push({ path: 'receiptorder.recharge', drop, times: 1 });
    await press('生成付款码');
    await answer(/可能已提交/);
    // A colleague orders goods for the same amount.
    backOffice.world.payments.raise({ total_amount: 100 });
    later();
    // The order was made, but its code hasn't arrived.
    backOffice.faults.push({ path: 'receiptorder.payorappeal', drop, times: 1 });
    await press('生成付款码');
    await answer('网络连接异常，请检查网络');
    await press('生成付款码');
    await arriveAt('fund/contact/recharge-transfer');
    expect(made()).toHaveLength(1);
    await screen.findByText(made()[0]!.id.slice(-6));
  });

  test('whose reply was lost is found again when its screen was left', async () => {
    const backOffice = createBackOffice();
    const { orders } = backOffice.world.payments;
    const recharges = () => orders.filter(({ is_recharge }) => is_recharge);
    const known = recharges().length;
    await renderApp(LIST, { ...ofFund, backOffice });
    const make = async () => {
      await press('充值');
      await type('100');
      await waitFor(async () => expect(await isOff()).toBe(false));
      await press('生成付款码');
    };
    backOffice.faults.push({ path: 'receiptorder.recharge', drop: 'reply', times: 1 });
    await make();
    await answer(/可能已提交/);
    await pressButton('返回');
    await arriveAt(LIST);
    await make();
    await arriveAt('fund/contact/recharge-transfer');
    const code = orders[0]!.id.slice(-6);
    await screen.findByText(code);

    // The same code is shown after a return to the recharge.
    for (const place of ['fund/contact/recharge', LIST]) {
      await pressButton('返回');
      await arriveAt(place);
    }
    await make();
    await arriveAt('fund/contact/recharge-transfer');
    await screen.findByText(code);
    await screen.findByText('收款方:鲜果汇资金组织');
    expect(recharges()).toHaveLength(known + 1);
  });

  test('by bank transfer tells what the account holds, also where the screen could not show it', async () => {
    const backOffice = createBackOffice();
    backOffice.faults.push({ path: 'reconciliationdetail', drop: 'request', times: 1 });
    await open({}, backOffice);
    await answer('网络连接异常，请检查网络');
    await type('100');
    await press('生成付款码');
    await arriveAt('fund/contact/recharge-transfer');
    expect(askedOf(backOffice, 'receiptorder.payorappeal')[0]!.body).toMatchObject({ balance: 860.5, frozen: 60 });
  });

  test('by bank transfer gets a code of its own once the last transfer has arrived', async () => {
    const { made } = await open();
    await type('100');
    for (const orders of [1, 1, 2]) {
      if (orders === 2) later();
      await press('生成付款码');
      await arriveAt('fund/contact/recharge-transfer');
      expect(made()).toHaveLength(orders);
      await pressButton('返回');
      await arriveAt('fund/contact/recharge');
    }
  });

  test('by bank transfer asks for another code once the transfer was given up', async () => {
    const { backOffice, made } = await open();
    await type('100');
    for (const codes of [1, 1, 2]) {
      if (codes === 2) backOffice.world.payments.fail(made()[0]!.id);
      await press('生成付款码');
      await arriveAt('fund/contact/recharge-transfer');
      expect([made().length, askedOf(backOffice, 'receiptorder.payorappeal').length]).toEqual([1, codes]);
      await pressButton('返回');
      await arriveAt('fund/contact/recharge');
    }
  });

  test('that is paid by a scanned code shows the same code again; one that is void or paid is followed by another', async () => {
    const { backOffice, made } = await open();
    await type('100');
    await press('在线支付');
    await press('生成付款码');
    await arriveAt('fund/contact/recharge-transfer');
    await press('查询支付结果');
    await answer('支付中');
    await pressButton('返回');
    await arriveAt('fund/contact/recharge');
    await press('生成付款码');
    await arriveAt('fund/contact/recharge-transfer');
    expect([made().length, askedOf(backOffice, 'receiptorder.prepay').length]).toEqual([1, 1]);
    expect(askedOf(backOffice, 'receiptorder.prepay')[0]!.body).toMatchObject({ cash: 100.6 });

    await pressButton('返回');
    await arriveAt('fund/contact/recharge');
    backOffice.world.payments.void(made()[0]!.id);
    await press('生成付款码');
    await arriveAt('fund/contact/recharge-transfer');
    expect(made()).toHaveLength(2);
    await pressButton('返回');
    await arriveAt('fund/contact/recharge');
    backOffice.world.payments.arrive(made()[0]!.id);
    await press('生成付款码');
    await arriveAt('fund/contact/recharge-transfer');
    expect(made()).toHaveLength(3);
    // The fund server no longer lists the order.
    await pressButton('返回');
    await arriveAt('fund/contact/recharge');
    backOffice.world.payments.orders.splice(0, 1);
    await press('生成付款码');
    await arriveAt('fund/contact/recharge-transfer');
    expect(made()).toHaveLength(3);
    // Users with the right to recharge may lack the one to payment orders.
    backOffice.world.payments.arrive(made()[0]!.id);
    await press('查询支付结果');
    await arriveAt('fund/contact/result');
    await screen.findByText('操作成功');
  });
});

describe('a statement', () => {
  const open = async (backOffice: BackOffice) => {
    const opened = jest.spyOn(window, 'open').mockReturnValue(window);
    opened.mockClear();
    await renderApp('fund/contact/download-bill', { ...ofFund, backOffice });
    await screen.findByText('全部往来单位');
    return opened;
  };
  const units = (backOffice: BackOffice) => conditions(backOffice, 'franchisebill').dst_unit_id;

  test('is about all units where none is chosen, and about none that could not be read', async () => {
    const backOffice = createBackOffice();
    backOffice.faults.push({ path: 'settlementunit.findall', drop: 'request', times: 2 });
    const opened = await open(backOffice);
    await press('确定');
    await answer(/导出失败/);
    expect(askedOf(backOffice, 'franchisebill')).toHaveLength(0);
    await press('确定');
    await waitFor(() => expect(opened).toHaveBeenCalled());
    expect((units(backOffice) as unknown[]).length).toBeGreaterThan(1);
  });

  test('is about the chosen unit alone', async () => {
    const backOffice = createBackOffice();
    const opened = await open(backOffice);
    await press('选择往来单位');
    await press('湖滨店');
    await press('确定');
    await arriveAt('fund/contact/download-bill');
    // Browsers block the window of a statement that took long.
    opened.mockReturnValueOnce(null);
    await press('确定');
    await arriveAt('common/share-result');
    expect(units(backOffice)).toEqual([502]);
    await pressButton('查看');
    expect(opened).toHaveBeenCalledTimes(2);
  });
});

test('each figure of a day leads to the documents that head office keeps on the other side', async () => {
  const backOffice = createBackOffice();
  const { world } = backOffice;
  const due = currentAccountOf(world).find(({ quick_order_type }) => quick_order_type === '调出单')!;
  const day = due.audit_at.slice(0, 10);
  await renderApp('fund/contact/calculate-detail', {
    ...ofFund,
    backOffice,
    params: {
      calculationType: 1,
      groupName: '人民路店资金组织',
      business_type: '商品',
      searchUnit: { id: 501, name: '人民路店' },
      defaultDate: { start: day, end: day, type: '日' },
      defaultGroup: { id: '' },
    },
  });
  await pressButton(/^应付金额 [1-9]/);
  await arriveAt('fund/contact/order-list');
  await screen.findByText(due.id);
  expect(conditions(backOffice, 'receivableorder.find')).toEqual({
    audit_at: [day, day],
    business_type: '商品',
    src_group_id: 301,
    not_filter_src_group: true,
    dst_group_id: 301,
    dst_unit_id: 501,
  });
});

test('other days look again for a group that could not be found', async () => {
  const backOffice = createBackOffice();
  backOffice.faults.push({ path: 'defaultsrcgroup', drop: 'request', times: 1 });
  const day = backOffice.world.time().slice(0, 10);
  await renderApp('fund/contact/calculate-detail', {
    ...ofFund,
    backOffice,
    params: { calculationType: 1, business_type: '商品', defaultDate: { start: day, end: day, type: '日' } },
  });
  await answer('网络连接异常，请检查网络');
  expect(askedOf(backOffice, 'reconciliationdetail')).toEqual([]);
  await press('月');
  await waitFor(() => expect(conditions(backOffice, 'reconciliationdetail').srcGroupId).toBe(301));
});

test('a transfer leads to the documents that belong to it, where the company keeps shops', async () => {
  const backOffice = createBackOffice();
  const [request] = backOffice.world.documents('request').find({ branchNum: 11, transferStateCode: 3 });
  const [transfer] = transfersFor(backOffice.world, request!.orderFid);
  const sent = currentAccountOf(backOffice.world).find(({ ref_bill_nos }) =>
    ref_bill_nos?.includes(transfer!.orderFid),
  )!;
  const opening = { ...ofFund, backOffice, params: { contact: sent } };
  const { unmount } = await renderApp('fund/contact/detail', opening);
  backOffice.faults.push({ path: 'findRefOrderInfo', drop: 'reply', times: 1 });
  await press('点击展开');
  // Related documents that couldn't be read aren't shown as missing.
  await press('重试');
  await screen.findByText('关联要货单');
  await screen.findByText(request!.orderFid);
  await press(transfer!.orderFid);
  await arriveAt('vio/transfer-out-orders/order');
  unmount();

  const unionUser = { ...ofFund.state.unionUser, app_types: ['FUND'] };
  await renderApp('fund/contact/detail', { ...opening, state: { unionUser } });
  await screen.findByText(sent.ref_bill_nos![0]!);
  expect(screen.queryByText('点击展开')).toBeNull();
});

test('a payment for cards names what it has settled, also where head office knows no cards of it', async () => {
  const backOffice = createBackOffice();
  const paid = currentAccountOf(backOffice.world).find(({ settles }) => settles)!;
  backOffice.faults.push({ path: 'payableorder.read', reply: { code: 1, msg: '单据不存在' } });
  await renderApp('fund/contact/detail', {
    ...ofFund,
    backOffice,
    params: { contact: { ...paid, business_type: '储值卡' } },
  });
  await screen.findByText(paid.settles![0]!);
});

test('freezes in force are asked for half a year, those that have ended for the chosen days', async () => {
  const backOffice = createBackOffice();
  await renderApp('fund/contact/freeze-list', {
    ...ofFund,
    backOffice,
    params: { group: { id: 301 }, unit: { id: '' }, dst_group: { id: group.group_id } },
  });
  await screen.findByText('DJ0001');
  const asked = () => conditions(backOffice, 'receiveapply.find');
  const [from, to] = asked().date as string[];
  expect((Date.parse(to!) - Date.parse(from!)) / 86_400_000).toBe(180);
  expect(Object.keys(asked())).toEqual(['date', 'src_group_id', 'dst_group_id', 'state']);
  expect(screen.queryByRole('button', { name: '筛选' })).toBeNull();
  fireEvent.click(screen.getByRole('tab', { name: '已解冻' }));
  await waitFor(() => expect(asked()).toMatchObject({ state: ['CANCELED'], date: [to, to] }));
  await pressButton('筛选');
  await press('上月');
  await pressButton('确定');
  await waitFor(() => expect(asked().date).toEqual(['2026-11-01', '2026-11-30']));
});

test('freezes of an organisation that isn’t known are not asked for', async () => {
  const backOffice = createBackOffice();
  await renderApp('fund/contact/freeze-list', {
    ...ofFund,
    backOffice,
    params: { group: { id: 301 }, unit: { id: '' } },
  });
  await screen.findByText(/未能确定查询范围/);
  expect(askedOf(backOffice, 'receiveapply.find')).toEqual([]);
});

const days = { start: '2026-12-01', end: '2026-12-24', type: '月' };
const holders = { group: { id: 301, name: '' }, unit: { id: '', name: '' }, business_type: '储值卡' };
const contact = { id: 'X1', audit_at: '', business_type: '储值卡', order_type: '付款单' };
test.each<[string, object, string]>([
  ['list', {}, '余额'],
  ['balance-detail', { ...holders, groupName: '', calculationType: 1, orderType: [], defaultDate: days }, '未付款'],
  ['calculate-detail', { ...holders, calculationType: 2, defaultDate: days, defaultGroup: { id: 301 } }, '每日汇总'],
  ['detail', { contact }, '储值卡付款单'],
  ['freeze-list', holders, '冻结中'],
  ['recharge', { date: days, defaultGroup: holders.group }, '该组织没有充值账户'],
  ['download-bill', {}, '全部往来单位'],
  // Missing figures aren't shown as 0.
  ['order-list', { title: '应收明细', businessType: '', groupId: 301, defaultDate: days }, '--'],
  ['record', { id: 'X1' }, '暂无数据~'],
])('%s stands answers without anything in them', async (name, params, text) => {
  const backOffice = createBackOffice();
  const complaints = jest.spyOn(console, 'error').mockImplementation(() => {});
  const start = renderApp(`fund/contact/${name}`, { ...ofFund, backOffice, params });
  backOffice.faults.push({ path: 'fund-server/', reply: { code: 0, result: null } });
  await start;
  expect((await screen.findAllByText(text)).length).toBeGreaterThan(0);
  expect(complaints.mock.calls).toEqual([]);
  complaints.mockRestore();
});
