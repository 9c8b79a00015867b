import { fireEvent, screen, waitFor, within } from '@testing-library/react';
import { userEvent } from '@testing-library/user-event';
import { noStorehouses, type Preferences } from '#/services/session/preferences';
import { createBackOffice } from '#backoffice/backOffice';
import { demoDevices, paperBluetooth } from '#backoffice/bluetooth';
import { renderApp } from '#test/renderApp';

Object.assign(navigator, { bluetooth: paperBluetooth(demoDevices, () => {}) });

const user = userEvent.setup();
type App = Awaited<ReturnType<typeof renderApp>>;
const preferences = ({ store }: App) => store.getState().preferences;
const flip = async (title: string) => fireEvent.click(await screen.findByRole('switch', { name: title }));
const row = async (title: string) => (await screen.findByText(title)).closest<HTMLElement>('[role=button]')!;
const pick = async (title: string, option: string) => {
  fireEvent.click(await row(title));
  const wheels = await screen.findByRole('dialog');
  fireEvent.click(within(wheels).getByText(option));
  fireEvent.click(within(wheels).getByText('确定'));
};

test('a document printer is chosen and kept while it is off', async () => {
  // In the form of an earlier version.
  const orderPrinter = { enable: false, device: { id: '', name: '' } } as Preferences['orderPrinter'];
  const app = await renderApp('user/order-printer-setting', { state: { preferences: { orderPrinter } } });
  await screen.findByText('启用单据打印机');
  expect(screen.queryByText('硬件设置')).toBeNull();
  await flip('启用单据打印机');
  expect((await row('纸张格式')).textContent).toContain('58mm');
  await pick('纸张格式', '80mm');
  await waitFor(() => expect(preferences(app).orderPrinter.paper).toBe(80));

  fireEvent.click(await row('打印机连接'));
  await user.click(await screen.findByRole('button', { name: '搜索' }));
  await user.click(await screen.findByRole('radio', { name: '小票打印机' }));
  const device = { id: 'paper-0', name: '小票打印机', ble: true };
  await waitFor(() => expect(preferences(app).orderPrinter).toEqual({ enable: true, paper: 80, device }));
  await user.click(screen.getByRole('button', { name: '移除' }));
  await waitFor(() => expect(preferences(app).orderPrinter.device).toEqual({ id: '', name: '' }));
});

test('a print format is chosen among both kinds, and given up again', async () => {
  const labelType = { webPriceTag: 'web-1', packingPrice: 'tag-1' };
  const app = await renderApp('homepage/printer-setting', {
    state: { preferences: { labelType }, unionUser: { branch: { region_id: 0 } as never } },
  });
  await waitFor(() => expect(app.requests.filter(({ path }) => path.includes('formatparams')).length).toBe(3));
  expect(app.requests[0]!.query).toEqual({ report_type: 'Tamblo价签打印', branch_nums: '99' });
  await screen.findByText('标准价签');
  await pick('便携价签打印', '旧版价签');
  await waitFor(() => expect(preferences(app).labelType).toEqual({ ...labelType, priceTag: 'old-1' }));
  await pick('便携价签打印', '请选择');
  await waitFor(() => expect(preferences(app).labelType).toEqual(labelType));

  await flip('启用标签打印机');
  await waitFor(() => expect(screen.queryByText('打印格式选择')).toBeNull());
  expect(preferences(app).labelType).toEqual(labelType);
});

test('each kind of document has a storehouse of its own', async () => {
  const app = await renderApp('homepage/storehouse', { user: { branchNum: 2 } });
  const { storehouseName, storehouseNum } = app.backOffice.world.storehouses.find(({ branchNum }) => branchNum === 2)!;
  await waitFor(async () => expect(await row('调拨出库')).toBeTruthy());
  await pick('调拨出库', storehouseName);
  await waitFor(() => expect(preferences(app).storehouse).toEqual({ ...noStorehouses, transferOut: storehouseNum }));
});

describe('the layout of a product list', () => {
  const open = (key: string, options: Parameters<typeof renderApp>[1] = {}) =>
    renderApp('user/goods-layout-config', { below: ['homepage/price-level'], params: { key, title: key }, ...options });
  const confirm = () => fireEvent.click(screen.getByRole('button', { name: '确定' }));

  test('has room for three fields, in the order in which they were chosen', async () => {
    // The account set has no second extension any more.
    const goodsLayout = { goodsFiles: ['itemCode', 'itemBarcode', 'itemExtend2Name'] } as never;
    const state = { setting: { itemExtend1Name: '颜色' }, preferences: { goodsLayout } };
    const app = await open('goodsFiles', { state });
    for (const title of ['拓展属性1：颜色', '规格', '商品代码']) await flip(title);
    await flip('商品代码');
    confirm();
    expect(await screen.findByText('最多开启3个字段')).toBeTruthy();
    expect(screen.queryByText(/^拓展属性2/)).toBeNull();
    fireEvent.click(within(screen.getByRole('alertdialog')).getByRole('button', { name: '确定' }));
    await waitFor(() => expect(screen.queryByRole('alertdialog')).toBeNull());
    await flip('商品条码');
    confirm();
    await waitFor(() =>
      expect(preferences(app).goodsLayout.goodsFiles).toEqual([
        ['itemExtend1Name', null],
        ['itemSpec', null],
        ['itemCode', null],
      ]),
    );
  });

  test('counts figures over days, and reaches everybody as it was confirmed last', async () => {
    const backOffice = createBackOffice();
    const goodsLayout = { replenishment: ['itemSpec', ['itemSaleAmount', 7]] } as unknown as Preferences['goodsLayout'];
    const app = await open('replenishment', { backOffice, state: { preferences: { goodsLayout } } });
    await flip('商品代码');
    await pick('销售量(天内)', '14');
    await user.click(screen.getByRole('button', { name: '上传' }));
    await user.click(within(await screen.findByRole('alertdialog')).getByRole('button', { name: '确定' }));
    await screen.findByText('上传成功');
    const published = JSON.parse(backOffice.world.kept.get('preferences/goodsLayout/replenishment') as string);
    expect(published.data).toEqual([
      ['itemSpec', null],
      ['itemSaleAmount', 7],
    ]);

    confirm();
    await waitFor(() =>
      expect(preferences(app).goodsLayout.replenishment).toEqual([
        ['itemSpec', null],
        ['itemSaleAmount', 14],
        ['itemCode', null],
      ]),
    );
  });

  test.each([
    ['transferOut', 99],
    ['goodsFiles', 11],
  ])('of %s is not for branch %s to give away', async (key, branchNum) => {
    await open(key, { user: { branchNum } });
    await screen.findByText('档案字段');
    expect(screen.queryByText('上传')).toBeNull();
  });

  test('is shown for every list that the branch has', async () => {
    await renderApp('homepage/goods-layout', { user: { branchRdc: true } });
    expect(await screen.findByText('库存查询')).toBeTruthy();
    expect(screen.queryByText('内部申请单')).toBeNull();
    expect(screen.getAllByText('商品条码').length).toBeGreaterThan(3);
  });
});
