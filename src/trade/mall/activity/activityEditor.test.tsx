import { fireEvent, screen, waitFor, within } from '@testing-library/react';
import type { RouteName } from '#/services/navigation/routes';
import { activitiesIn } from '#backoffice/areas/mallActivities';
import { type BackOffice, createBackOffice } from '#backoffice/backOffice';
import type { Fields } from '#backoffice/documents';
import { mallAuthorities } from '#backoffice/seed/privileges';
import { asRead } from '#test/asRead';
import { answer, arriveAt, chooseIn, press, user } from '#test/hands';
import { mallUser } from '#test/mallUser';
import { renderApp } from '#test/renderApp';

const type = async (name: string, value: string) =>
  fireEvent.change(await screen.findByRole('textbox', { name }), { target: { value } });
const openTab = async (name: string) => user.click(await screen.findByRole('tab', { name }));
const save = async () => {
  await press('保存');
  await answer('请确认是否保存?');
};

let backOffice: BackOffice;
beforeEach(() => {
  backOffice = createBackOffice();
});
const bales = () => activitiesIn(backOffice.world, 'balepromotion');
const open = (editor: RouteName, id?: number, rights?: readonly string[]) =>
  renderApp(editor, { backOffice, params: { id }, state: mallUser(rights) });
const openBale = (id?: number, rights?: readonly string[]) => open('zorvane/zorvane-bale-promotion/detail', id, rights);
/** Starts an activity that was to begin the day after tomorrow. */
const begin = (activity: Fields) => {
  activity.start_time = '2026-01-01 00:00:00';
};

test('an activity that begins while it is edited is saved as far as it can be, and the rest is named', async () => {
  const waiting = bales()[1]!;
  const { param } = waiting;
  await openBale(waiting.id);
  await type('活动名称', '三件九元');
  await openTab('优惠设置');
  await type('打包金额', '9');
  begin(waiting);
  await press('保存');
  await answer('活动已经开始，不能再修改打包金额。是否保存其他修改？', '取消');
  // The form now treats the activity as running.
  await waitFor(() => expect(screen.getByRole<HTMLInputElement>('textbox', { name: '打包金额' }).readOnly).toBe(true));
  await save();
  await arriveAt('common/result');
  expect(waiting).toMatchObject({ name: '三件九元', param });
});

test('a name that a colleague has changed since is replaced only after a question, which names it', async () => {
  const waiting = bales()[1]!;
  await openBale(waiting.id);
  await type('活动名称', '三件九元');
  await openTab('优惠设置');
  waiting.name = '三件十元';
  await press('保存');
  await screen.findByText('活动名称：现为三件十元，保留您的修改则为三件九元');
  expect(screen.getAllByText(/现为/)).toHaveLength(1);
  await answer(/^您打开后，以下内容已在别处修改/);
  await answer('请确认是否保存?');
  await arriveAt('common/result');
  expect(waiting).toMatchObject({ name: '三件九元', param: { full_money: 10 } });
});

test('goods of a step that was removed too late stay in the offer', async () => {
  const waiting = activitiesIn(backOffice.world, 'extrapurchasepromotion')[1]!;
  const before = JSON.parse(JSON.stringify(waiting)) as Fields;
  await open('zorvane/zorvane-markuppurchase-promotion/detail', waiting.id);
  await openTab('换购商品');
  await press(/^优惠设置/);
  await press('删除');
  await press('保存');
  await screen.findByText('1个阶梯');
  begin(waiting);
  await press('保存');
  await answer('活动已经开始，不能再修改优惠设置。是否保存其他修改？');
  await answer('请确认是否保存?');
  await arriveAt('common/result');
  expect(waiting.conditions).toEqual(before.conditions);
  expect(waiting.products).toHaveLength(before.products.length);
});

test('a first save without a reply makes one activity, also when it is renamed and runs by then', async () => {
  await openBale();
  await type('活动名称', '周五一口价');
  await openTab('优惠设置');
  await type('打包金额', '10');
  backOffice.faults.push({ path: 'balepromotion.save', drop: 'reply', times: 1 });
  await save();
  await answer(/网络/);
  await openTab('基本信息');
  await type('活动名称', '周六一口价');
  await openTab('优惠设置');
  await type('打包金额', '8');
  await press('保存');
  await answer('活动已经开始，不能再修改打包金额。是否保存其他修改？');
  await answer('请确认是否保存?');
  await arriveAt('common/result');
  expect(bales().map(({ name, param }) => [name, param.full_money])[0]).toEqual(['周六一口价', 10]);
  expect(bales()).toHaveLength(4);
});

test('the question before a save says what is sold to whom, and since when', async () => {
  await openBale();
  await type('活动名称', '手滑');
  await openTab('优惠设置');
  await press('保存');
  const dialog = (await screen.findByText('请确认是否保存?')).closest<HTMLElement>('[role=alertdialog]')!;
  for (const text of ['价格：任选1件，共0.01元', '商品：全部商品', '门店：全部门店', /^时间：保存后立即开始/])
    within(dialog).getByText(text);
  await answer('请确认是否保存?', '取消');
  expect(bales()).toHaveLength(3);
});

test('what is wrong is shown where it can be mended', async () => {
  await openBale();
  await openTab('优惠设置');
  await press('保存');
  await answer('请输入活动名称');
  await type('活动名称', '周五一口价');
});

test('missing groups of goods are asked for where they are chosen, not in the tab of goods', async () => {
  await open('zorvane/zorvane-fulldiscount-promotion/detail');
  await type('活动名称', '满减');
  await chooseIn('商品范围', '商品分组');
  await press('保存');
  await answer('请选择商品分组');
  await press(/^商品分组/);
  await arriveAt('common/multi-select');
});

test('a fault on a further screen leads to the link of that screen', async () => {
  const waiting = activitiesIn(backOffice.world, 'limitdiscountpromotion')[1]!;
  Object.assign(waiting, { discount_type: 'DISCOUNT', discount_rate: null });
  await open('zorvane/zorvane-limitdiscount-promotion/detail', waiting.id);
  await openTab('活动商品');
  await press('保存');
  await answer('请输入折扣');
  await press('高级设置');
  await screen.findByRole('textbox', { name: '折扣' });
});

test('goods that have sold better than expected meanwhile need more stock', async () => {
  const [running] = activitiesIn(backOffice.world, 'limitdiscountpromotion') as [Fields];
  const [line] = running.products as [Fields];
  await open('zorvane/zorvane-limitdiscount-promotion/detail', running.id);
  await type('活动名称', '晚市');
  line.sold_amount = line.max_amount + 1;
  await press('保存');
  await answer(/的活动库存设置需不小于当前销量$/);
  await openTab('活动商品');
  // One rate applies to all goods, and the list shows the resulting price.
  const paid = (line.std_price * running.discount_rate).toFixed(2);
  await press(`活动价：￥${paid}`);
  await screen.findByText(`活动库存(销量：${line.sold_amount})`);
});

test('goods without any price are shown at 0', async () => {
  const [running] = activitiesIn(backOffice.world, 'flashsalepromotion') as [Fields];
  Object.assign(running.products[0], { price: null, std_price: null, current_std_price: null });
  await open('zorvane/zorvane-flashsale-promotion/detail', running.id);
  await openTab('活动商品');
  await screen.findByText('秒杀价：￥0.00');
  await screen.findByText(/^标准售价：￥0.00/);
});

test('what is over is shown, and so is all to users without rights', async () => {
  const [running, , past] = bales() as [Fields, Fields, Fields];
  const { unmount } = await openBale(past.id);
  await screen.findByText(past.name);
  await openTab('优惠设置');
  for (const text of ['保存', '中止活动', '删除活动']) expect(screen.queryByText(text)).toBeNull();
  unmount();

  await renderApp('zorvane/zorvane-bale-promotion/orders', {
    backOffice,
    state: mallUser(['Tamblo零售APP-砍价-新增']),
  });
  await screen.findByText(running.name);
  for (const text of ['新建打包一口价', '中止']) expect(screen.queryByText(text)).toBeNull();
});

test('a running activity is shared, then stopped from its editor; a waiting one is deleted from the list', async () => {
  const [running, waiting] = bales() as [Fields, Fields];
  await renderApp('zorvane/zorvane-bale-promotion/orders', { backOffice, state: mallUser(mallAuthorities) });
  await press('分享');
  await screen.findByRole('img', { name: '分享二维码' });
  await user.keyboard('{Escape}');
  await press(running.name);
  await press('中止活动');
  await answer('请确认是否中止活动?');
  await screen.findByText('中止成功');
  expect(running.stopped).toBe(true);
  await press('继续操作');
  await arriveAt('zorvane/zorvane-bale-promotion/orders');
  await openTab('未开始');
  await screen.findByText(waiting.name);
  await press('删除');
  await screen.findByText('删除成功');
  expect(bales()).not.toContain(waiting);
});

test('a line that is taken out and picked again still knows its price and its sales', async () => {
  const sales = activitiesIn(backOffice.world, 'limitdiscountpromotion');
  const [, waiting] = sales as [Fields, Fields];
  const before = JSON.parse(JSON.stringify(waiting.products)) as Fields[];
  const taken = before[2]!;
  await open('zorvane/zorvane-limitdiscount-promotion/detail', waiting.id);
  await openTab('活动商品');
  fireEvent.click((await screen.findAllByText('删除')).at(-1)!);
  await waitFor(() => expect(screen.queryByText(taken.product_name)).toBeNull());
  await press('新增商品');
  await user.click((await screen.findAllByRole('checkbox', { name: new RegExp(taken.product_name) }))[0]!);
  await press('清单');
  await arriveAt('zorvane/zorvane-limitdiscount-promotion/detail');
  await screen.findByText(taken.product_name);
  await save();
  await arriveAt('common/result');
  expect(waiting.products).toEqual(before);
});

test('goods of a saved bargain keep their prices until they are picked again', async () => {
  const [, waiting] = activitiesIn(backOffice.world, 'massbargainpromotion') as [Fields, Fields];
  const [line] = waiting.products as [Fields];
  waiting.products = [line];
  const firstPrice = () => screen.findByRole<HTMLInputElement>('textbox', { name: '初始价格' });
  await open('zorvane/zorvane-massbargain-promotion/detail', waiting.id);
  await openTab('活动商品');
  expect((await firstPrice()).readOnly).toBe(true);
  fireEvent.click(await screen.findByText('删除'));
  await press('新增商品');
  await user.click((await screen.findAllByRole('checkbox', { name: new RegExp(line.product_name) }))[0]!);
  await press('清单');
  expect((await firstPrice()).readOnly).toBe(false);
});

test('numbers that are typed in the list of goods are settled by a save from another tab', async () => {
  const [, waiting] = activitiesIn(backOffice.world, 'bundlingsalepromotion') as [Fields, Fields];
  const before = JSON.parse(JSON.stringify(waiting)) as Fields;
  await open('zorvane/zorvane-bundlingsale-promotion/detail', waiting.id);
  await openTab('主商品');
  await type('套餐价', '12.5');
  await type('活动库存', '0');
  await openTab('优惠设置');
  await type('积分支付上限', '50');
  await save();
  await arriveAt('common/result');
  const [goods] = before.products;
  const after = { ...before, point_max_ratio: 0.5, products: [{ ...goods, price: 12.5, max_amount: 1 }] };
  expect(asRead(waiting)).toEqual(asRead(after));
});

test('a threshold that still has the keyboard gives way to its neighbours, and all others stay', async () => {
  const [, waiting] = activitiesIn(backOffice.world, 'fulldiscountpromotion') as [Fields, Fields];
  // Such a small rate can't be typed.
  waiting.detail_params = JSON.parse(JSON.stringify(waiting.detail_params));
  waiting.detail_params[1].discount_contents[0].discount_rate = 0.05;
  await open('zorvane/zorvane-fulldiscount-promotion/detail', waiting.id);
  await press(/^优惠设置/);
  const [, second] = await screen.findAllByRole('textbox', { name: '满多少元' });
  fireEvent.change(second!, { target: { value: '5' } });
  await press('保存');
  await screen.findByText(/满100.01元打0.5折/);
  await save();
  await arriveAt('common/result');
  expect(waiting.detail_params.map(({ full_money }: Fields) => full_money)).toEqual([100, 100.01, 300]);
  expect(waiting.detail_params[1].discount_contents[0].discount_rate).toBe(0.05);
});

test('goods that no step offers, and that have no name, can be seen and taken out', async () => {
  const [running] = activitiesIn(backOffice.world, 'extrapurchasepromotion') as [Fields];
  const [first, second] = running.products;
  running.products = [first, second, { product_id: 9, variant_id: 99, condition_id: 7, max_amount: 1, sold_amount: 2 }];
  await open('zorvane/zorvane-markuppurchase-promotion/detail', running.id);
  await press('保存');
  await answer(/活动库存设置需不小于当前销量$/);
  await openTab('换购商品');
  await screen.findByText('不属于任何阶梯的商品');
  fireEvent.click((await screen.findAllByText('删除')).at(-1)!);
  await save();
  await arriveAt('common/result');
  expect(running.products).toMatchObject(asRead([first, second]) as object);
});

test('names of member levels are read again after a failure; offers to newcomers need none', async () => {
  const [, waiting] = activitiesIn(backOffice.world, 'flashsalepromotion') as [Fields, Fields];
  waiting.member_levels = [2];
  backOffice.faults.push({ path: 'viperlevel.find', drop: 'reply', times: 1 });
  const { requests, unmount } = await open('zorvane/zorvane-flashsale-promotion/detail', waiting.id);
  const asked = () => requests.filter(({ path }) => path.endsWith('viperlevel.find')).length;
  await answer(/网络/, '重试');
  await waitFor(() => expect(asked()).toBe(2));
  await press('高级设置');
  await screen.findByText('金卡会员');
  expect(asked()).toBe(2);
  unmount();
  await open('zorvane/zorvane-newcomerpurchase-promotion/detail');
  await screen.findByRole('textbox', { name: '活动名称' });
  expect(asked()).toBe(0);
});
