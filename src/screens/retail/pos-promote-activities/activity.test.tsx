import { act, cleanup, screen, waitFor } from '@testing-library/react';
import { navigate, navigationRef } from '#/services/navigation/rootNavigation';
import { type BackOffice, createBackOffice } from '#backoffice/backOffice';
import { answer, arriveAt, press, pressButton, shownRoute, user } from '#test/hands';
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
  await press('确定');
  await answer('请输入特价');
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
  // The list now shows the promotion, and opens the same one.
  await pressButton('返回');
  const [{ orderFid: number }] = documents.find({ limit: 1 }) as [{ orderFid: string }];
  await press(number);
  await arriveAt('retail/pos-promote-activities/edit');
  expect(navigationRef.getCurrentRoute()?.params).toMatchObject({ id: undefined });
  backOffice.world.locks.set(`RETAIL-促销特价/${number}`, '小王');
  await press('审核');
  await answer(/^用户小王正在操作/);
  backOffice.world.locks.clear();

  backOffice.faults.push({ path: 'policypromotion.audit', drop: 'reply', times: 1 });
  await audit();
  await arriveAt('common/result');
  expect(documents.count).toBe(before + 1);
  expect(documents.read(number)).toMatchObject({
    orderStateName: 'AUDITED',
    details: [{ posVariant: { itemName: '纯牛奶200ml' }, policyPromotionDetailSpecialPrice: 2.5 }],
  });
  await waitFor(() => expect(screen.getByText('操作成功')).toBeTruthy());
  await waitFor(() => expect(backOffice.world.locks.size).toBe(0));
});

/** Returns the numbers of promotions in that state, the newest first. */
const numbersIn = ({ world }: BackOffice, orderState: string): string[] =>
  world
    .documents('promoteActivity')
    .find({ orderState, limit: 100 })
    .map(({ orderFid }) => orderFid);

test('head office can have something against a promotion, wherever it is audited', async () => {
  const backOffice = createBackOffice();
  const [number] = numbersIn(backOffice, 'CREATED');
  const stateOf = () => backOffice.world.documents('promoteActivity').read(number!).orderStateName;
  backOffice.world.documents('promoteActivity').note(number!, { objection: '低于总部最低折扣' });
  await renderApp('retail/pos-promote-activities/orders', { ...HOME, backOffice });
  await press(number!);
  await arriveAt('retail/pos-promote-activities/edit');
  expect([...backOffice.world.locks.keys()]).toContain(`RETAIL-促销特价/${number}`);
  await user.click(screen.getByRole('switch', { name: '会员仅参与一次' }));
  await press('审核');
  await answer('请确认是否审核促销活动?');
  await answer('低于总部最低折扣', '取消');
  expect([stateOf(), shownRoute()]).toEqual(['CREATED', 'retail/pos-promote-activities/edit']);
  await pressButton('返回');
  await arriveAt('retail/pos-promote-activities/orders');
  await waitFor(() => expect(backOffice.world.locks.size).toBe(0));

  // The detail screen asks the same question. If head office forbids the price, there is no question.
  backOffice.world.kept.set('retailSettings', { notAllowHigherCenter: true });
  act(() => navigate('retail/pos-promote-activities/detail', { id: number! }));
  await press('审核');
  await answer('是否确认审核', '确认');
  await answer('低于总部最低折扣');
  expect(stateOf()).toBe('CREATED');
  backOffice.world.kept.delete('retailSettings');
  await press('审核');
  await answer('是否确认审核', '确认');
  await answer('低于总部最低折扣');
  await arriveAt('common/result');
  expect(stateOf()).toBe('AUDITED');
});

test.each(['detail', 'edit'] as const)('nobody audits in the %s what gives more than they may', async (screenName) => {
  const backOffice = createBackOffice();
  const id = numbersIn(backOffice, 'CREATED')[0]!;
  await renderApp(`retail/pos-promote-activities/${screenName}`, {
    ...HOME,
    backOffice,
    user: { privileges: rights, userMaxPolicyDiscount: 0.95 },
    params: { id },
  });
  await press('审核');
  await answer(/^以下商品超过当前用户最大促销折扣率：/);
  expect(backOffice.requests.filter(({ path }) => /save|audit/.test(path))).toEqual([]);
});

test.each(['detail', 'edit'] as const)('what is over is audited in the %s only on purpose', async (screenName) => {
  const backOffice = createBackOffice();
  const id = numbersIn(backOffice, 'CREATED')[1]!;
  const past = { policyPromotionDateFrom: '2026-01-01', policyPromotionDateTo: '2026-01-02' };
  backOffice.world.documents('promoteActivity').note(id, past);
  await renderApp(`retail/pos-promote-activities/${screenName}`, { ...HOME, backOffice, params: { id } });
  await press('审核');
  await answer(/^活动的结束时间已过/, '取消');
  expect(screen.queryByRole('alertdialog')).toBeNull();
  expect(backOffice.requests.filter(({ path }) => /save|audit/.test(path))).toEqual([]);
});

test.each([
  ['detail', '是否确认审核', '确认', '单据已被修改，请核对后再审核'],
  ['edit', '请确认是否审核促销活动?', '确定', '单据已在别处修改，请核对后再提交'],
])('a price that a colleague has changed is seen before an audit in the %s', async (name, question, ok, refusal) => {
  const backOffice = createBackOffice();
  const documents = backOffice.world.documents('promoteActivity');
  const id = numbersIn(backOffice, 'CREATED')[0]!;
  await renderApp(`retail/pos-promote-activities/${name as 'detail' | 'edit'}`, {
    ...HOME,
    backOffice,
    params: { id },
  });
  await screen.findByText('审核');
  const [first, ...others] = documents.read(id).details;
  documents.note(id, { details: [{ ...first, policyPromotionDetailSpecialPrice: 2.2 }, ...others] });
  await press('审核');
  await answer(question, ok);
  await answer(refusal);
  expect(documents.read(id).orderStateName).toBe('CREATED');
  await press('审核');
  await answer(question, ok);
  await arriveAt('common/result');
  expect(documents.read(id)).toMatchObject({
    orderStateName: 'AUDITED',
    details: [{ policyPromotionDetailSpecialPrice: 2.2 }, {}],
  });
});

test('what a colleague has audited meanwhile can neither be changed nor deleted any more', async () => {
  const backOffice = createBackOffice();
  const id = numbersIn(backOffice, 'CREATED')[0]!;
  await renderApp('retail/pos-promote-activities/edit', { ...HOME, backOffice, params: { id } });
  await screen.findByText('删除');
  backOffice.world.documents('promoteActivity').audit(id, '小王');
  await press('保存');
  await answer('请确认是否保存促销活动?');
  await answer('单据已审核，不能修改');
  await waitFor(() => expect(screen.queryByText('删除')).toBeNull());
  await press('保存');
  expect(screen.queryByRole('alertdialog')).toBeNull();
});

test('up to ten are made void at once, found one by one, and none of somebody else', async () => {
  const backOffice = createBackOffice();
  const audited = numbersIn(backOffice, 'AUDITED');
  await renderApp('retail/pos-promote-activities/orders', { ...HOME, backOffice });
  await press('管理');
  await press('批量作废');
  await screen.findByText('请先勾选要作废的单据');
  const search = screen.getByPlaceholderText('输入促销单号查询');
  for (const number of audited.slice(0, 2)) {
    await user.clear(search);
    await user.type(search, number);
    await waitFor(() => expect(screen.getAllByText(/^CX/)).toHaveLength(1));
    await user.click((await screen.findByText(number)).closest('[role=checkbox]')!);
  }
  await press('批量作废');
  await answer('确认是否要作废选中的2条单据?');
  await screen.findByText('操作成功');
  expect(numbersIn(backOffice, 'CANCELED')).toEqual(expect.arrayContaining(audited.slice(0, 2)));
  expect(numbersIn(backOffice, 'AUDITED')).toHaveLength(audited.length - 2);
});

test('who may not edit looks at a pending promotion, and one of other branches stays closed', async () => {
  const backOffice = createBackOffice();
  const [number] = numbersIn(backOffice, 'CREATED');
  await renderApp('retail/pos-promote-activities/orders', {
    below: ['dealer/home'],
    backOffice,
    user: { privileges: ['促销特价审核'] },
  });
  expect(screen.queryByText('管理')).toBeNull();
  await press(number!);
  await arriveAt('retail/pos-promote-activities/detail');
  await screen.findByText('审核');
  expect(screen.queryByText('删除')).toBeNull();

  cleanup();
  const policyPromotionAppliedBranch = [{ branchNum: 11 }, { branchNum: 21 }];
  backOffice.world.documents('promoteActivity').note(number!, { policyPromotionAppliedBranch });
  await renderApp('retail/pos-promote-activities/orders', {
    below: ['dealer/home'],
    backOffice,
    user: {
      privileges: ['促销特价审核'],
      branchNum: 21,
      branchs: [{ branchNum: 21, branchName: '大学城店' }] as never,
    },
    state: { unionUser: { type: 'ADMIN', all_branch_region: false } as never },
  });
  await press(number!);
  await answer('请选择制单、应用门店均在自己管理范围内的单据进行操作');
  expect(shownRoute()).toBe('retail/pos-promote-activities/orders');
});

test.each([
  [true, '例外门店', '无'],
  [false, '应用门店', '人民路店、大学城店'],
])('an empty list of branches, with exceptBranch %s, reads "%s" "%s"', async (exceptBranch, title, text) => {
  const backOffice = createBackOffice();
  const id = numbersIn(backOffice, 'AUDITED')[0]!;
  backOffice.world.documents('promoteActivity').note(id, { exceptBranch, policyPromotionAppliedBranch: [] });
  const branchs = [
    { branchNum: 11, branchName: '人民路店' },
    { branchNum: 21, branchName: '大学城店' },
  ];
  await renderApp('retail/pos-promote-activities/detail', {
    ...HOME,
    backOffice,
    user: { privileges: rights, branchs: branchs as never },
    params: { id },
  });
  await screen.findByText(title);
  expect(screen.getByText(text)).toBeTruthy();
});

test.each([
  [false, 11],
  [true, 99],
])('of one branch, with exceptBranch %s, the prices are those of branch %i', async (exceptBranch, branchNum) => {
  const backOffice = createBackOffice();
  const number = numbersIn(backOffice, 'CREATED')[0]!;
  const policyPromotionAppliedBranch = [{ branchNum: 11, branchName: '人民路店' }];
  backOffice.world.documents('promoteActivity').note(number, { exceptBranch, policyPromotionAppliedBranch });
  await renderApp('retail/pos-promote-activities/orders', { ...HOME, backOffice });
  await press(number);
  await press('设置商品');
  await arriveAt('retail/pos-promote-activities/add-goods');
  await waitFor(() =>
    expect(backOffice.requests).toContainEqual(
      expect.objectContaining({ body: expect.objectContaining({ branchNum, queryBranchSalePrice: true }) }),
    ),
  );
});
