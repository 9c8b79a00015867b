import { fireEvent, screen, waitFor } from '@testing-library/react';
import type { RouteName } from '#/services/navigation/routes';
import { activitiesIn } from '#backoffice/areas/mallActivities';
import { library } from '#backoffice/areas/mallRecords';
import { type BackOffice, createBackOffice } from '#backoffice/backOffice';
import type { Fields } from '#backoffice/documents';
import { mallAuthorities } from '#backoffice/seed/privileges';
import { asRead } from '#test/asRead';
import { answer, arriveAt, press, pressButton, user } from '#test/hands';
import { mallUser } from '#test/mallUser';
import { renderApp } from '#test/renderApp';

const CHAIN = 'zorvane/group-solitaire-v2/create';
const PURCHASE = 'zorvane/zorvane-grouppurchase-promotion/detail';

let backOffice: BackOffice;
beforeEach(() => {
  backOffice = createBackOffice();
});
const open = (route: RouteName, id?: number) => renderApp(route, { backOffice, params: { id }, state: mallUser() });
const stored = (object: string) => activitiesIn(backOffice.world, object);
const type = async (name: string, value: string) =>
  fireEvent.change(await screen.findByRole('textbox', { name }), { target: { value } });
const openTab = async (name: string) => user.click(await screen.findByRole('tab', { name }));

test('a copy of a running chain is a new one, which is created and audited at once', async () => {
  const [running] = stored('groupchainpromotion') as [Fields];
  const before = JSON.parse(JSON.stringify(running));
  await open(CHAIN, running.id);
  await press('复制');
  // The copy starts now, so it can be audited.
  await screen.findByText('审核');
  await type('活动名称', '第二批');
  await press('审核');
  await answer('请确认是否审核?');
  await arriveAt('common/result');
  const [made] = stored('groupchainpromotion') as [Fields];
  expect(made).toMatchObject({ name: '第二批', state: 'AUDITED', member_levels: running.member_levels });
  expect(made.id).not.toBe(running.id);
  expect(made.products.map(({ sold_amount }: Fields) => sold_amount)).toEqual([undefined, undefined, undefined]);
  expect(running).toEqual(before);
});

test('who may only audit a chain audits it as it is', async () => {
  const waiting = stored('groupchainpromotion')[1]!;
  const rights = mallAuthorities.filter((right) => right !== 'Tamblo零售APP-群接龙-编辑');
  await renderApp(CHAIN, { backOffice, params: { id: waiting.id }, state: mallUser(rights) });
  const before = JSON.parse(JSON.stringify(waiting));
  // All parts can be opened before the audit.
  const parts = {
    提货时间: 'pick-date-setting',
    新人首单优惠: 'first-discount',
    满减优惠: 'full-discount',
    会员特权价: 'member',
    群友价: 'wecom-discount',
    活动内容: 'poster-setting',
    拼团设置: 'group-count',
  } as const;
  for (const [part, route] of Object.entries(parts)) {
    await press(part);
    await arriveAt(`zorvane/group-solitaire-v2/${route}`);
    expect(screen.queryAllByRole('button', { name: /^(确定|保存|添加|新增会员等级)$/ })).toEqual([]);
    await pressButton('返回');
    await arriveAt(CHAIN);
  }
  expect(screen.queryByText('保存')).toBeNull();
  await press('审核');
  await answer('请确认是否审核?');
  await arriveAt('common/result');
  expect(asRead(waiting)).toEqual(asRead({ ...before, state: 'AUDITED' }));
});

test('nobody audits what a colleague has changed since', async () => {
  const waiting = stored('groupchainpromotion')[1]!;
  waiting.state = 'CREATED';
  await open(CHAIN, waiting.id);
  await screen.findByDisplayValue(waiting.name);
  waiting.start_money = 88;
  await press('审核');
  await answer('单据已被修改，请核对后再审核');
  await screen.findByDisplayValue('88');
  await press('审核');
  await answer('请确认是否审核?');
  await arriveAt('common/result');
  expect(waiting).toMatchObject({ state: 'AUDITED', start_money: 88 });
});

test('a chain that has begun meanwhile is saved, not audited', async () => {
  const waiting = stored('groupchainpromotion')[1]!;
  waiting.state = 'CREATED';
  await open(CHAIN, waiting.id);
  await type('活动名称', '已经开始');
  waiting.start_time = '2026-01-01 00:00:00';
  await press('审核');
  await answer('活动已经开始，不能再审核');
  await press('保存');
  await answer('请确认是否保存?');
  await arriveAt('common/result');
  expect(waiting).toMatchObject({ name: '已经开始', state: 'CREATED' });
});

test('a warning about reminders lets the save go on', async () => {
  backOffice.world.kept.set('mall-settings', { enable_promotion_start_remind: false });
  await open(CHAIN, stored('groupchainpromotion')[1]!.id);
  await press('保存');
  await answer('请先联系总部开启服务推送参数再操作');
  await answer('请确认是否保存?');
  await arriveAt('common/result');
});

test('shops that were chosen count again for whoever thinks better of parcels', async () => {
  const waiting = stored('groupchainpromotion')[1]!;
  const { branch_range_type, branch_ids } = waiting;
  await open(CHAIN, waiting.id);
  for (const way of ['快递到家', '门店自提']) {
    await press('配送方式');
    await user.click(await screen.findByRole('switch', { name: '启用快递' }));
    await screen.findByText(way);
    await press('确定');
    await arriveAt(CHAIN);
  }
  await press('保存');
  await answer('请确认是否保存?');
  await arriveAt('common/result');
  expect(waiting).toMatchObject({ pick_types: ['SELF_PICK'], branch_range_type, branch_ids });
});

test('shops that are left out stay so for whoever may act for some only', async () => {
  const waiting = stored('grouppurchasepromotion')[1]!;
  Object.assign(waiting, { branch_range_type: 'EXCEPT', branch_ids: [912] });
  const { unionUser } = mallUser();
  const state = { unionUser: { ...unionUser, type: 'ADMIN', all_branch_region: false } as never };
  await renderApp(PURCHASE, { backOffice, params: { id: waiting.id }, state });
  await press('配送方式');
  await press('确定');
  await arriveAt(PURCHASE);
  await press('保存');
  await answer('存在您无权查看或修改的门店信息');
});

test('parcels take the shops with them, and need a template', async () => {
  const waiting = stored('groupchainpromotion')[1]!;
  await open(CHAIN, waiting.id);
  await press('配送方式');
  await user.click(await screen.findByRole('switch', { name: '启用快递' }));
  await press('确定');
  await press('保存');
  await answer('请选择快递模板');
  await press('运费模板');
  await press('包邮(统一运费)');
  await press('确定');
  await press('保存');
  await answer('请确认是否保存?');
  await arriveAt('common/result');
  expect(waiting).toMatchObject({
    ...{ pick_types: ['EXPRESS'], branch_range_type: 'ALL', branch_ids: null },
    ...{ express_template_id: 2, auto_call: false },
  });
});

/** Adds goods that aren't in the library. */
async function addOwn(name: string) {
  const field = await screen.findByRole('textbox', { name: '商品名称' });
  fireEvent.change(field, { target: { value: name } });
  // The field is still there, so it keeps the keyboard.
  expect(field.isConnected).toBe(true);
  await pressButton('添加图片');
  await press('从素材库选择');
  await pressButton('水果');
  await pressButton(library(backOffice.world)[0]!.name);
  for (const title of ['拼团价', '活动库存', '开团数量', '每团人数']) await type(title, '5');
  // An emptied price isn't stored as 0, nor an emptied stock as 1.
  for (const title of ['拼团价', '活动库存']) {
    await type(title, '');
    await press('保存');
    await answer(`请输入${title}`);
    await type(title, '5');
  }
  await press('保存');
  await arriveAt(PURCHASE);
  await screen.findByText(name);
}

test('goods that belong to one activity alone are made with it, and each will be an activity', async () => {
  await open(PURCHASE);
  await type('活动名称', '自家腌菜');
  await press('活动时间');
  await press('确定');
  await openTab('活动商品');
  await press('新增商品');
  await press('自建商品');
  await press('保存');
  await answer('请输入商品名称');
  await addOwn('萝卜');
  await press('新增商品');
  await addOwn('黄瓜');
  await press('保存');
  // Whether buyers see it yet depends on the list.
  await screen.findByText(/^时间：2026-12-24 10:\d\d到/);
  await answer('请确认是否保存?');
  const before = stored('grouppurchasepromotion').length;
  backOffice.faults.push({ path: 'grouppurchasepromotion.save', drop: 'reply', times: 1 });
  await answer('多个活动商品会拆分成多个活动，且活动名称相同');
  await answer(/网络/);
  // The first try has made them.
  await press('保存');
  await arriveAt('common/result');
  const made = stored('grouppurchasepromotion').slice(0, -before);
  expect(made.map(({ products }) => products.map(({ show_name }: Fields) => show_name))).toEqual([['萝卜'], ['黄瓜']]);
});

test('an emptied stock of goods that belong to a stored activity alone is not saved as none', async () => {
  const waiting = stored('grouppurchasepromotion')[1]!;
  waiting.products = [{ ...waiting.products[0], product_name: '', show_name: '萝卜' }];
  await open(PURCHASE, waiting.id);
  await openTab('活动商品');
  await press('萝卜');
  await type('活动库存', '');
  await press('保存');
  await arriveAt(PURCHASE);
  await press('保存');
  await answer('请确认是否保存?');
  await arriveAt('common/result');
  expect(waiting.products[0].max_amount).toBe(1);
});

test('emptied days for fetching the goods are asked for, and not saved as one day', async () => {
  const waiting = stored('grouppurchasepromotion')[1]!;
  Object.assign(waiting, { prepare_days: null, after_distributed_days: 3 });
  await open(PURCHASE, waiting.id);
  await press('提货时间');
  await type('门店确认收货后截止提货天数', '');
  await press('保存');
  await arriveAt(PURCHASE);
  await press('保存');
  await answer('请输入截止提货天数');
});

test('a variant that leaves a running purchase is asked about, and stays away', async () => {
  const [running] = stored('grouppurchasepromotion') as [Fields];
  const [, , gone] = JSON.parse(JSON.stringify(running.products)) as Fields[];
  await open(PURCHASE, running.id);
  await openTab('活动商品');
  await screen.findAllByText(/拼团价：/);
  fireEvent.click(screen.getAllByText('删除').at(-1)!);
  await answer(/^商品规格删除后不允许再添加到该活动/);
  await press('新增商品');
  const row = (await screen.findAllByRole('checkbox', { name: new RegExp(gone!.product_name) }))[0]!;
  expect(row.getAttribute('aria-disabled')).toBe('true');
});

test.each([
  ['qualitygrouppurchasepromotion', 'zorvane/zorvane-hht/detail', undefined],
  ['grouppurchasepromotion', PURCHASE, /^商品规格删除后不允许再添加到该活动/],
] as const)('goods of a running %s are unticked as they are deleted', async (object, route, question) => {
  const [running] = stored(object) as [Fields];
  const name = new RegExp(running.products.at(-1).product_name);
  await open(route, running.id);
  await openTab('活动商品');
  await press(/^(新增|添加)商品$/);
  const row = (await screen.findAllByRole('checkbox', { name }))[0]!;
  expect(row.getAttribute('aria-disabled') === 'true').toBe(!question);
  await user.click(row);
  await press('清单');
  if (question) await answer(question, '取消');
  await waitFor(() => expect(screen.getAllByText('设置')).toHaveLength(3));
});

test('parcels that are chosen after a chain has begun leave its shops alone', async () => {
  const waiting = stored('groupchainpromotion')[1]!;
  const before = JSON.parse(JSON.stringify(waiting));
  await open(CHAIN, waiting.id);
  await type('活动名称', '已经开始');
  await press('配送方式');
  await user.click(await screen.findByRole('switch', { name: '启用快递' }));
  await press('确定');
  await press('运费模板');
  await press('包邮(统一运费)');
  await press('确定');
  waiting.start_time = '2026-01-01 00:00:00';
  await press('保存');
  await answer(/^活动已经开始，不能再修改配送方式、自动呼叫配送、运费模板。/);
  // The question names what is saved.
  await screen.findByText('配送方式：门店自提、同城配送');
  await answer('请确认是否保存?');
  await arriveAt('common/result');
  expect(asRead(waiting)).toEqual(asRead({ ...before, name: '已经开始', start_time: waiting.start_time }));
});

test('a purchase that begins while it is edited keeps its start', async () => {
  const waiting = stored('grouppurchasepromotion')[1]!;
  await open(PURCHASE, waiting.id);
  await type('活动名称', '已经开始');
  waiting.start_time = '2026-01-01 00:00:00';
  await press('保存');
  await answer('请确认是否保存?');
  await arriveAt('common/result');
  expect(waiting).toMatchObject({ name: '已经开始', start_time: '2026-01-01 00:00:00' });
});

test('the page of a quality group has one block of labels', async () => {
  const waiting = stored('qualitygrouppurchasepromotion')[1]!;
  await open('zorvane/zorvane-hht/detail', waiting.id);
  expect((await screen.findByText('+标签')).closest('[role=button]')!.getAttribute('aria-disabled')).toBe('true');
  await press('+承诺');
  await press('请选择');
  await press('坏果包赔');
  await press('确定');
  await press('保存');
  await answer('请确认是否保存?');
  await arriveAt('common/result');
  expect(JSON.parse(waiting.poster.at(-1).content)).toMatchObject([{ id: 1, content: { name: '坏果包赔' } }]);
});
