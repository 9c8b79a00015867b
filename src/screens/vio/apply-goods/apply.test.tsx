import { fireEvent, screen, waitFor } from '@testing-library/react';
import { branchesAskedFor } from '#/screens/vio/apply-goods/orders';
import { GoodsApplicationState, type NewGoodsApplication } from '#/trade/goods/application/application';
import { answer, arriveAt, press, pressButton, user } from '#test/hands';
import { renderApp } from '#test/renderApp';

const LIST = 'vio/apply-goods/orders';
const LOCK = 'older/新品申请/AP1001';

const field = async (name: string) => (await screen.findAllByLabelText<HTMLInputElement>(name)).at(-1)!;
const type = async (name: string, text: string) => fireEvent.change(await field(name), { target: { value: text } });

test('a shop asks for goods that are like others, and head office takes them into the archive', async () => {
  const { backOffice } = await renderApp(LIST);
  const nuts = backOffice.world.goods.find(({ itemName }) => itemName === '坚果75g')!;
  nuts.itemBars = [nuts.itemBarcode!, '6977777777770'].map((itemBarCode) => ({ itemBarCode, itemBarRate: 1 }));
  await pressButton('新品申请');
  await type('商品名称', '巴旦木');
  await press('相似商品');
  await arriveAt('vio/apply-goods/search');
  const search = screen.getAllByPlaceholderText('输入商品名称').at(-1)!;
  await user.clear(search);
  await user.type(search, '坚果75g');
  await press('坚果75g');
  await arriveAt('vio/apply-goods/preselect');
  await press('编辑申请新品档案');
  await arriveAt('vio/apply-goods/edit');
  expect((await field('商品名称')).value).toBe('巴旦木');
  await type('长', '2');
  await type('宽', '3');
  await type('高', '4');
  expect((await field('体积')).value).toBe('24');

  backOffice.faults.push({ path: 'applyPosItem/saveOrUpdate', drop: 'reply', times: 1 });
  // Code and barcode were copied from the similar goods.
  await pressButton('保存');
  await answer(/使用，是否继续保存\?$/);
  await answer(/网络/);
  await pressButton('保存');
  await answer(/使用，是否继续保存\?$/);
  await arriveAt('common/result');
  await press('继续操作');
  expect(await screen.findAllByText('巴旦木')).toHaveLength(1);
  await press('巴旦木');
  await arriveAt('vio/apply-goods/edit');
  await type('条码', '6988888888880');
  await pressButton('审核通过');
  backOffice.faults.push({ path: 'applyPosItem/audit', drop: 'reply', times: 1 });
  await answer(/^商品代码.*已存在，是否按代码规则重新生成\?$/);
  await pressButton('确定');
  const { length } = backOffice.world.goods;
  // The goods are in the archive, so no question is asked and they aren't made again.
  await pressButton('审核通过');
  await arriveAt('common/result');
  expect(backOffice.world.goods).toHaveLength(length);
  const saved = backOffice.world.goods.at(-1)!;
  expect(saved).toMatchObject({ itemName: '巴旦木', itemBarcode: '6988888888880' });
  expect(saved.itemBars).not.toContainEqual(expect.objectContaining({ itemBarCode: '6977777777770' }));
  expect(saved.itemCode).not.toBe(nuts.itemCode);
});

test.each([
  ['早餐组合', '组合明细'],
  ['红富士苹果70#', '分级明细'],
])('an application like %s begins with its parts', async (name, parts) => {
  await renderApp('vio/apply-goods/preselect');
  await type('商品名称', name);
  await press('相似商品');
  await press(new RegExp(`^${name}`));
  await press('编辑申请新品档案');
  await arriveAt('vio/apply-goods/edit');
  await screen.findByRole('button', { name: new RegExp(`^${parts}.*2`) });
});

test('goods whose code and barcode are both taken get other ones, and a next try keeps them', async () => {
  const { backOffice } = await renderApp(LIST, { state: { setting: { itemBarcodeCannotRepeat: true } } });
  const { world, faults } = backOffice;
  await press('妮娜皇后葡萄');
  await arriveAt('vio/apply-goods/edit');
  const nuts = world.goods.find(({ itemName }) => itemName === '坚果75g')!;
  await type('条码', nuts.itemBarcode!);
  await type('商品代码', nuts.itemCode);
  faults.push({ path: 'generateBarCode', drop: 'request', times: 1 });
  faults.push({ path: 'applyPosItem/audit', drop: 'request', times: 1 });
  // Without an answer it is unknown whether the code is used.
  faults.push({ path: 'checkItemCode', drop: 'request', times: 1 });
  await pressButton('审核通过');
  await answer(/网络/);
  const approveWithNewCodes = async () => {
    await pressButton('审核通过');
    await answer(/^商品条码.*已存在，是否按条码规则重新生成\?$/);
    await answer(/^商品代码.*已存在，是否按代码规则重新生成\?$/);
    await answer(/网络/);
  };
  // At first no new codes can be had, and then the approval doesn't arrive.
  await approveWithNewCodes();
  await approveWithNewCodes();
  await pressButton('审核通过');
  await answer('请确认是否审核通过?');
  await arriveAt('common/result');
  const saved = world.goods.at(-1)!;
  expect(saved.itemName).toBe('妮娜皇后葡萄');
  expect([saved.itemCode, saved.itemBarcode]).toEqual([expect.stringMatching(/./), expect.stringMatching(/./)]);
  expect([saved.itemCode, saved.itemBarcode]).not.toEqual([nuts.itemCode, nuts.itemBarcode]);
});

test('an application is locked while it is open, and only then', async () => {
  const { backOffice } = await renderApp(LIST);
  backOffice.faults.push({ path: 'systemImage/find', status: 500, times: 1 });
  await press('妮娜皇后葡萄');
  await pressButton('确定');
  await waitFor(() => expect(backOffice.world.locks.has(LOCK)).toBe(false));
  await press('妮娜皇后葡萄');
  await arriveAt('vio/apply-goods/edit');
  expect(backOffice.world.locks.has(LOCK)).toBe(true);
  await pressButton('返回');
  await arriveAt(LIST);
  await waitFor(() => expect(backOffice.world.locks.has(LOCK)).toBe(false));
});

test('an editor that would open too late gives its application back', async () => {
  const { backOffice, unmount } = await renderApp(LIST);
  let arrive = () => {};
  const until = new Promise<void>((resolve) => {
    arrive = resolve;
  });
  backOffice.faults.push({ path: 'systemImage/find', until, times: 1 });
  await press('妮娜皇后葡萄');
  await waitFor(() => expect(backOffice.world.locks.has(LOCK)).toBe(true));
  unmount();
  arrive();
  await waitFor(() => expect(backOffice.world.locks.has(LOCK)).toBe(false));
});

test('an application opens as a colleague has left it, and leaves the list once it was answered', async () => {
  const { backOffice } = await renderApp(LIST);
  await screen.findByText('妮娜皇后葡萄');
  const [application] = backOffice.world.kept.get('goods applications') as [NewGoodsApplication];
  application.posItemV2DTO = { ...application.posItemV2DTO, itemName: '妮娜皇后葡萄1kg' };
  await press('妮娜皇后葡萄');
  await arriveAt('vio/apply-goods/edit');
  expect((await field('商品名称')).value).toBe('妮娜皇后葡萄1kg');
  await pressButton('返回');
  await arriveAt(LIST);
  await screen.findByText('妮娜皇后葡萄1kg');
  application.state = { stateCode: GoodsApplicationState.Approved, stateName: '审核通过' };
  await press('妮娜皇后葡萄1kg');
  await answer('申请单已被审核或删除');
  await waitFor(() => expect(screen.queryByText('妮娜皇后葡萄1kg')).toBeNull());
});

test('who may not edit applications reads them', async () => {
  await renderApp(LIST, { user: { privileges: [] } });
  await press('妮娜皇后葡萄');
  await arriveAt('vio/goods-info/detail');
  expect(screen.queryByRole('button', { name: '功能' })).toBeNull();
  expect(screen.queryByRole('button', { name: '删除' })).toBeNull();
});

test('head office asks for its branches and itself, a shop for its own', () => {
  const branchs = [1, 2, 3].map((branchNum) => ({ branchNum })) as never[];
  expect(branchesAskedFor({ branchNum: 99, branchs })).toBe('1,2,3,99');
  expect(branchesAskedFor({ branchNum: 7, branchs })).toBe('7');
  expect(branchesAskedFor({ branchNum: 7, branchs }, 2)).toBe('2');
});
