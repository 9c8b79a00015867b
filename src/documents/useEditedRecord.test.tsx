import { cleanup, fireEvent, screen, waitFor } from '@testing-library/react';
import type { RouteName } from '#/services/navigation/routes';
import { newSupplier } from '#/trade/purchase/supplier/supplier';
import { newApplication } from '#/trade/user/application/application';
import { activitiesIn } from '#backoffice/areas/mallActivities';
import { platformStock } from '#backoffice/areas/outsideGoods';
import { tillAccounts } from '#backoffice/areas/tillAccounts';
import { createBackOffice } from '#backoffice/backOffice';
import { answer, arriveAt, press, pressButton, user, visitOtherApp } from '#test/hands';
import { mallUser } from '#test/mallUser';
import { renderApp } from '#test/renderApp';

const RESTORED = '已恢复上次未保存的修改';
const SUPPLIER = 'vio/supplier-manage/detail';
const backOffice = createBackOffice();

const open = (route: RouteName, params: object, state: object = {}) =>
  renderApp(route, { backOffice, params, below: ['dealer/home'], state: { ...mallUser(), ...state } });
const field = (name: string) => screen.findByRole<HTMLInputElement>('textbox', { name });

/** Ends the app in the background. Returns what the device has kept. */
function endApp({ store }: Awaited<ReturnType<typeof open>>) {
  visitOtherApp();
  const { unsavedChanges, openTries } = store.getState();
  cleanup();
  return JSON.parse(JSON.stringify({ unsavedChanges, openTries })) as object;
}

test('a typed stock returns with its own goods only, although others have the same stock', async () => {
  const [productItem] = platformStock(backOffice.world);
  const params = { branchId: 911, branchName: '人民路店', productItem };
  const app = await open('oms/store-stock/product-detail', params);
  fireEvent.change(await field('安全留存'), { target: { value: '77' } });
  const kept = endApp(app);

  const others = { ...params, productItem: { ...productItem, spec_id: 4711 } };
  await open('oms/store-stock/product-detail', others, kept);
  expect((await field('安全留存')).value).not.toBe('77');
  expect(screen.queryByText(RESTORED)).toBeNull();
  cleanup();
  await open('oms/store-stock/product-detail', params, kept);
  expect((await field('安全留存')).value).toBe('77');
});

test('a role that went with its branch stays empty', async () => {
  const [account] = tillAccounts(backOffice.world);
  const params = { id: account!.appUserNum };
  const app = await open('retail/pos-front-user/edit', params);
  const role = '收银员';
  await screen.findByText(role);
  await press(/^所属门店/);
  await press(/湖滨/);
  await press('确定');
  await arriveAt('retail/pos-front-user/edit');
  await waitFor(() => expect(screen.queryByText(role)).toBeNull());
  await open('retail/pos-front-user/edit', params, endApp(app));
  await screen.findByText(RESTORED);
  expect(screen.queryByText(role)).toBeNull();
});

test('what was typed returns although the record has changed since, and replaces others’ work after a question only', async () => {
  const activity = activitiesIn(backOffice.world, 'balepromotion')[1]!;
  const openActivity = (kept?: object) => open('zorvane/zorvane-bale-promotion/detail', { id: activity.id }, kept);
  const app = await openActivity();
  fireEvent.change(await field('活动名称'), { target: { value: '三件九元' } });
  const kept = endApp(app);
  activity.name = '三件十元';
  const again = await openActivity(kept);
  await screen.findByText(RESTORED);
  await openActivity(endApp(again));
  expect((await field('活动名称')).value).toBe('三件九元');
  await press('优惠设置');
  await press('保存');
  await screen.findByText('活动名称：现为三件十元，保留您的修改则为三件九元');

  // What can't be saved any more isn't shown as if it were.
  cleanup();
  activity.end_time = '2020-01-01 23:59:59';
  await openActivity(kept);
  await screen.findByText('三件十元');
});

test('a typed password is not kept, also after it was sent', async () => {
  const [account] = tillAccounts(backOffice.world);
  const app = await open('retail/pos-front-user/edit', { id: account!.appUserNum });
  fireEvent.change(await field('显示名称'), { target: { value: '小陈' } });
  await user.type(await screen.findByLabelText('前台密码'), 'hush-77');
  backOffice.faults.push({ path: 'appuser.save', drop: 'request', times: 1 });
  await press('保存');
  await answer('请确认是否保存前台用户?');
  await answer(/再按一次/);
  const kept = JSON.stringify(endApp(app));
  expect(kept).toContain('小陈');
  expect(kept).not.toContain('hush-77');
});

test('the password of a stored application stays out of the device, and isn’t lost with the restored changes', async () => {
  const person = { name: '小陈', phone: '13700000000', exists_flag: false, password: 'hush-77' };
  const stored = { ...newApplication(), ...person, id: 7, creator: { name: '陈晨' } };
  backOffice.world.applications.push(stored);
  const app = await open('setting-center/user-apply/detail', { id: 7 });
  await user.type(await field('用户名'), '东');
  const kept = endApp(app);
  expect(JSON.stringify(kept)).not.toContain('hush-77');
  await open('setting-center/user-apply/detail', { id: 7 }, kept);
  expect((await field('用户名')).value).toBe('小陈东');
  expect((await screen.findByLabelText<HTMLInputElement>('密码')).value).toBe('hush-77');
});

test('a new record whose reply was lost before the app ended is found, and gets what was typed since', async () => {
  const app = await open(SUPPLIER, { supplier: { ...newSupplier, supplierName: '南山', supplierCode: 'NS1' } });
  await user.type(await field('名称'), '茶');
  backOffice.faults.push({ path: 'saveOrUpdateSupplier', drop: 'reply', times: 1 });
  await pressButton('保存');
  await answer('请确认是否保存供应商?');
  await press('确定');
  const kept = endApp(app);
  await open(SUPPLIER, { supplier: { ...newSupplier, supplierName: '南山', supplierCode: 'NS1' } }, kept);
  await user.type(await field('名称'), '业');
  await pressButton('保存');
  await answer('请确认是否保存供应商?');
  await arriveAt('vio/supplier-manage/result');
  const named = backOffice.world.suppliers.filter(({ supplierName }) => supplierName.startsWith('南山'));
  expect(named.map(({ supplierName }) => supplierName)).toEqual(['南山茶业']);
});
