import { act, screen, waitFor, within } from '@testing-library/react';
import userEvent from '@testing-library/user-event';
import { Linking } from 'react-native';
import { navigate, navigationRef } from '#/services/navigation/rootNavigation';
import type { RouteName } from '#/services/navigation/routes';
import { delay } from '#/services/platform/delay';
import { createBackOffice } from '#backoffice/backOffice';
import { renderApp } from '#test/renderApp';

const user = userEvent.setup();
const BUSY = { code: 1, msg: '服务繁忙' };
const HOME = { below: ['dealer/home'] };

const route = () => navigationRef.getCurrentRoute()?.name;
/** Notes the picker's result, and whether the picker was still on top by then. */
const listen = () => {
  const calls: { args: unknown[]; from?: string }[] = [];
  return { calls, hear: (...args: unknown[]) => void calls.push({ args, from: route() }) };
};
/** Returns the element with the role around a text. Searching a whole screen by role takes seconds. */
async function holder(text: string | RegExp, role: string) {
  const element = (await screen.findByText(text)).closest<HTMLElement>(`[role="${role}"]`);
  if (!element) throw new Error(`${text} is no ${role}.`);
  return element;
}
const press = async (name: string) => user.click(await holder(name, 'button'));
const row = (name: string, role = 'checkbox') => holder(name, role);
const isTicked = (element: HTMLElement) => element.getAttribute('aria-checked') === 'true';
async function readDialog(text: string) {
  const dialog = await holder(text, 'alertdialog');
  await user.click(within(dialog).getByText('确定'));
  await waitFor(() => expect(dialog.isConnected).toBe(false));
}
/** Waits, as faster presses count as a double tap. */
const breathe = () => delay(300);
const left = () => waitFor(() => expect(route()).toBe('dealer/home'));

describe('pickers where one tap chooses', () => {
  test.each([
    ['common/select-branch', /人民路店/, 'branchName'],
    ['common/select-client', /^小张水果摊/, 'clientName'],
    ['common/select-supplier', /山东果品合作社/, 'supplierName'],
  ] satisfies [RouteName, RegExp, string][])('%s answers once, however it is left', async (name, text, key) => {
    const back = listen();
    await renderApp(name, { ...HOME, params: { onBack: back.hear } });
    await user.dblClick(await holder(text, 'button'));
    await left();
    expect(back.calls).toEqual([{ args: [expect.objectContaining({ [key]: expect.any(String) })], from: name }]);

    const select = listen();
    const unheard = listen();
    act(() => navigate(name as RouteName, { onSelect: select.hear, onBack: unheard.hear }));
    await waitFor(() => expect(route()).toBe(name));
    act(() => navigationRef.goBack());
    await waitFor(() => expect(unheard.calls).toEqual([{ args: [], from: 'dealer/home' }]));
    expect(select.calls).toEqual([]);
  });

  test('the drivers are those of the supplying centre, and a number ticks like its text', async () => {
    const change = listen();
    const backOffice = createBackOffice();
    const { userNum, personnelName } = backOffice.world.drivers[0]!;
    const params = { value: [{ userNum: String(userNum) }], onChange: change.hear };
    await renderApp('common/select-driver', { ...HOME, backOffice, user: { branchNum: 11 }, params });
    const chosen = await row(personnelName, 'radio');
    expect(isTicked(chosen)).toBe(true);
    await user.click(chosen);
    await left();
    expect(change.calls).toEqual([{ args: [[{ userNum, personnelName }]], from: 'common/select-driver' }]);
  });

  test('who has departments of their own chooses among those, without a request', async () => {
    const { requests } = await renderApp('common/select-department', { user: { appUserDepartment: '水果,蔬菜' } });
    await row('所有部门', 'radio');
    const offered = document.querySelectorAll('[role="radio"]');
    expect([...offered].map(({ textContent }) => textContent)).toEqual(['所有部门', '水果', '蔬菜']);
    expect(requests).toEqual([]);
  });
});

describe('pickers over a list that is loaded once', () => {
  test('go back first and then hand over the choice, in the order in which it was made', async () => {
    const change = listen();
    const params = { value: [{ employeeNum: 9, employeeName: '老周' }], onChange: change.hear };
    await renderApp('common/select-employees', { ...HOME, params });
    await user.click(await row('Y02|钱磊'));
    await user.click(await row('Y01|赵燕'));
    expect(screen.queryByText(/离职/)).toBeNull();
    await press('确定');
    const [{ args, from } = { args: [] }] = change.calls;
    expect((args[0] as { employeeName: string }[]).map(({ employeeName }) => employeeName)).toEqual([
      '老周',
      '钱磊',
      '赵燕',
    ]);
    expect(from).toBe('dealer/home');
  });

  test('keep the choice when the list can not be had', async () => {
    const backOffice = createBackOffice();
    backOffice.faults.push({ path: 'itemBrand', reply: BUSY });
    const change = listen();
    const value = [{ posItemBrandCode: 'x', posItemBrandName: '旧品牌' }];
    await renderApp('common/select-brands', { ...HOME, backOffice, params: { value, onChange: change.hear } });
    await readDialog('服务繁忙');
    await press('确定');
    expect(change.calls.map(({ args }) => args)).toEqual([[value]]);
  });

  test('what the back office leaves empty is searched too', async () => {
    const backOffice = createBackOffice();
    const unnamed = { posItemBrandCode: '1', posItemBrandName: '晨光', posItemBrandPinYin: null };
    const known = { posItemBrandCode: '2', posItemBrandName: '福满', posItemBrandPinYin: 'FM' };
    backOffice.faults.push({ path: 'itemBrand', reply: { code: 0, content: [unnamed, known] } });
    await renderApp('common/select-brands', { backOffice, params: { onChange: () => {} } });
    await row('晨光');
    await user.type(await screen.findByLabelText('输入名称查询'), 'fm');
    await waitFor(() => expect(screen.queryByText('晨光')).toBeNull());
    await row('福满');
  });

  test('agreements travel as a body when they are asked for many branches', async () => {
    const params = { supplierNum: 1, branchNums: [1, 2], postMethods: true, onChange: () => {} };
    const { requests } = await renderApp('common/select-supplier-agreements', { params });
    await screen.findByText('代销合同');
    expect(requests).toMatchObject([{ method: 'POST', body: { supplierNum: 1, branchNums: [1, 2] } }]);
    expect(requests[0]!.body).not.toHaveProperty('postMethods');
  });

  test('storehouses that are handed in are not asked for', async () => {
    const change = listen();
    const data = [
      { value: 1, label: '前仓' },
      { value: 2, label: '后仓' },
    ];
    const params = { data, multiple: false, onChange: change.hear };
    const { requests } = await renderApp('common/select-storehouses', { ...HOME, params });
    await user.click(await row('后仓', 'radio'));
    await press('确定');
    expect(change.calls.map(({ args }) => args)).toEqual([[[data[1]]]]);
    expect(requests).toEqual([]);
  });
});

describe('branches', () => {
  const branchs = [
    { branchNum: 1, branchCode: '01', branchName: '东门店', branchType: '直营', branchStatus: 0, branchRegionNum: 5 },
    { branchNum: 2, branchCode: '02', branchName: '西门店', branchType: '加盟', branchStatus: 0, branchRegionNum: 6 },
    { branchNum: 3, branchCode: '03', branchName: '老店', branchType: '直营', branchStatus: 1, branchRegionNum: 5 },
  ] as never;

  test('the open ones are offered, and the picker waits until the choice has been taken', async () => {
    let take: () => void = () => {};
    const onChange = jest.fn(() => new Promise<void>((resolve) => (take = resolve)));
    await renderApp('common/select-branches', { ...HOME, user: { branchs }, params: { onChange } });
    await row('01|东门店');
    expect(screen.queryByText('03|老店')).toBeNull();
    await press('确定');
    await readDialog('请选择门店');

    await user.click(await row('全选'));
    expect(screen.getByText('已选门店：2家')).toBeTruthy();
    await press('确定');
    expect(onChange).toHaveBeenCalledWith([expect.objectContaining({ branchNum: 1 }), expect.anything()]);
    expect(route()).toBe('common/select-branches');
    await breathe();
    await press('确定');
    expect(onChange).toHaveBeenCalledTimes(1);
    take();
    await left();
  });

  test('a label chooses among the branches on offer; one that can not be had changes nothing', async () => {
    const backOffice = createBackOffice();
    const fault = { path: 'branch/findAll', reply: BUSY, times: 1 };
    await renderApp('common/select-branches', {
      backOffice,
      user: { branchs },
      params: { value: [{ branchNum: 2, branchName: '西门店' }] },
    });
    await row('01|东门店');
    backOffice.faults.push(fault);
    await user.click(await screen.findByLabelText('筛选'));
    await user.click(await row('社区店', 'radio'));
    await user.click(screen.getAllByText('确定').at(-1)!);
    await readDialog('服务繁忙');
    expect(screen.getByText('已选门店：1家')).toBeTruthy();
    await breathe();

    backOffice.faults.push({
      path: 'branch/findAll',
      reply: { code: 0, content: [{ branchNum: 1 }, { branchNum: 77 }] },
    });
    await user.click(screen.getAllByText('确定').at(-1)!);
    await waitFor(() => expect(screen.queryByText('02|西门店')).toBeNull());
    expect(screen.getByText('已选门店：1家')).toBeTruthy();
    expect(isTicked(await row('01|东门店'))).toBe(true);
  });
});

describe('trees', () => {
  test('a category takes in what lies below it, and a search only itself', async () => {
    const change = listen();
    await renderApp('common/select-categories', { ...HOME, params: { onChange: change.hear } });
    const [parent] = await screen.findAllByLabelText(/\|/);
    await user.click(parent!);
    const withChildren = Number(screen.getByText(/^已选：/).textContent!.replace(/\D/g, ''));
    expect(withChildren).toBeGreaterThan(1);
    await user.click(parent!);
    expect(screen.getByText('已选：0')).toBeTruthy();

    const name = parent!.getAttribute('aria-label')!;
    await user.type(screen.getByLabelText('输入类别名称查询'), name.split('|')[1]!);
    await waitFor(() => expect(screen.queryByText(/蔬菜/)).toBeNull());
    await user.click(await row(name));
    await press('确定');
    expect(change.calls[0]!.args[0]).toMatchObject([{ categoryCode: name.split('|')[0] }]);
  });

  test('a tree that never arrived leaves the choice to its owner', async () => {
    const backOffice = createBackOffice();
    backOffice.faults.push({ path: 'branchRegion', reply: BUSY });
    const change = listen();
    const params = { value: [{ value: 5, label: '华南' }], onChange: change.hear };
    await renderApp('common/select-branch-regions', { ...HOME, backOffice, params });
    await readDialog('服务繁忙');
    expect(screen.getByText('已选：1')).toBeTruthy();
    await press('确定');
    await left();
    expect(change.calls).toEqual([]);
  });
});

test('goods are found by a scanned code, ticked, looked through and handed over', async () => {
  const change = listen();
  const value = [{ itemNum: 9999, itemName: '旧商品' }];
  const { requests } = await renderApp('common/select-goods', { ...HOME, params: { value, onChange: change.hear } });
  const [first] = await screen.findAllByText(/^规格：\d/);
  await user.click(first!);
  await holder('已选择(2)', 'tab');

  const { deviceEvents } = await import('#/services/platform/deviceEvents');
  act(() => deviceEvents.emit('onScanSuccess', ' 690123 \n'));
  await waitFor(() => expect(requests.at(-1)).toMatchObject({ body: { queryFields: '690123', branchNum: 99 } }));
  expect(screen.getByLabelText<HTMLInputElement>(/输入商品名称/).value).toBe('690123');

  await press('确定');
  expect(change.calls[0]).toMatchObject({ args: [[{ itemNum: 9999 }, {}]], from: 'common/select-goods' });
});

test('a lot that does not exist yet is proposed by the day or by the second', async () => {
  const change = listen();
  const params = { itemNum: 1, branchNum: 11, onChange: change.hear };
  await renderApp('common/select-lot', { ...HOME, params, state: { setting: { lotNumberAutoRule: '年月日时分秒' } } });
  await press('新批次');
  const input = await screen.findByLabelText<HTMLInputElement>('批次号');
  expect(input.value).toMatch(/^20\d{12}$/);
  await user.clear(input);
  await user.type(input, 'A7{Enter}');
  await left();
  expect(change.calls.map(({ args }) => args)).toEqual([
    [{ lotNumber: 'A7', lotAmount: 0, itemNum: 1, lotProducingDate: expect.stringMatching(/^20.{17}$/) }],
  ]);
});

test('a period is handed over when it is not too long', async () => {
  const close = listen();
  const params = { start: '2024-01-01', end: '2024-02-01', onClose: close.hear };
  await renderApp('common/date-picker', { ...HOME, params });
  await press('确定');
  await readDialog('最大支持查询31天');
  expect(close.calls).toEqual([]);

  act(() => navigationRef.setParams({ timeSpan: 31 }));
  await press('确定');
  expect(close.calls).toEqual([{ args: ['2024-01-01', '2024-02-01'], from: 'common/date-picker' }]);
});

test.each([
  ['common/month-picker', /^20\d\d-\d\d$/],
  ['common/hour-picker', /^\d\d:\d\d$/],
  ['common/date-picker', /^20\d\d-\d\d-\d\d$/],
])('%s begins now where nothing is given, and hands over what it shows', async (name, text) => {
  const close = listen();
  await renderApp(name, { ...HOME, params: { onClose: close.hear } });
  const shown = (await screen.findAllByText(text)).map(({ textContent }) => textContent);
  await press('确定');
  expect(close.calls).toEqual([{ args: shown, from: name }]);
});

test('a remark that could not be sent comes back into the field', async () => {
  const backOffice = createBackOffice();
  await renderApp('common/order-memo', { backOffice, params: { id: 'DB 1/2', branchNum: 11 } });
  const input = await screen.findByLabelText<HTMLTextAreaElement>('输入备注');
  backOffice.faults.push({ path: 'orderMemo/save', reply: BUSY, times: 1 });
  await user.type(input, '缺两箱');
  await press('确定');
  await readDialog('服务繁忙');
  expect(input.value).toBe('缺两箱');
  await breathe();

  await user.dblClick(await holder('确定', 'button'));
  expect(await screen.findByText('缺两箱', { selector: 'div,span' })).toBeTruthy();
  expect(input.value).toBe('');
  expect(backOffice.world.kept.get('memos/DB 1/2')).toHaveLength(1);
});

test('a result says what to do next, and its first step runs each time it comes to the front', async () => {
  const didFocus = jest.fn();
  const params = { type: 'success', title: '提交成功', didFocus };
  await renderApp('common/result', { ...HOME, params });
  expect(await screen.findByText('提交成功')).toBeTruthy();
  expect(didFocus).toHaveBeenCalledTimes(1);
  act(() => navigate('common/select-bank'));
  await screen.findByText('中国工商银行');
  act(() => navigationRef.goBack());
  await waitFor(() => expect(didFocus).toHaveBeenCalledTimes(2));
  await press('返回首页');
  await left();
});

test('a browser leaves a produced document by its back button, without opening it', async () => {
  const open = jest.spyOn(Linking, 'openURL').mockResolvedValue(undefined);
  await renderApp('common/order-pdf', { ...HOME, params: { url: 'https://files.example/1.pdf' } });
  await screen.findByText('单据表格下载成功');
  await user.keyboard('{Escape}');
  await left();
  expect(open).not.toHaveBeenCalled();
});
