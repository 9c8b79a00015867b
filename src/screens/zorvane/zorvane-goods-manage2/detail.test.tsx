import { fireEvent, screen, waitFor, within } from '@testing-library/react';
import { chooseFromAlbum } from '#/devices/pictures/takeFiles';
import type { ZorvaneProduct } from '#/trade/mall/goods/zorvaneProduct';
import { type PosterBlock, posterHtml } from '#/trade/mall/poster/poster';
import { library, type StoredProduct } from '#backoffice/areas/mallRecords';
import { type BackOffice, createBackOffice } from '#backoffice/backOffice';
import { answer, arriveAt, press, pressButton, user } from '#test/hands';
import { mallUser } from '#test/mallUser';
import { renderApp } from '#test/renderApp';

jest.mock('#/devices/pictures/takeFiles', () => ({ chooseFromAlbum: jest.fn() }));
// jsdom can't read files of the device.
jest.mock('#/services/http/filePart', () => ({
  filePart: async ({ uri, name, type }: { uri: string; name: string; type: string }) => new File([uri], name, { type }),
}));

const ID = 1003;
const openAs = (rights: string[], backOffice = createBackOffice()) =>
  renderApp('zorvane/zorvane-goods-manage2/detail', {
    backOffice,
    params: { item: { id: ID } },
    state: mallUser(rights),
  });
const open = async () => {
  const { backOffice } = await openAs(['Tamblo零售APP-商城商品库-编辑']);
  await screen.findByLabelText('商品名称');
  return backOffice;
};
const product = ({ world }: BackOffice): StoredProduct => library(world).find(({ id }) => id === ID)!;
const saves = ({ requests }: BackOffice) => requests.filter(({ path }) => path.endsWith('productnew.save'));
const type = async (label: string, text: string) => {
  const field = (await screen.findAllByLabelText(label)).at(-1)!;
  await user.clear(field);
  await user.type(field, text);
};
const tab = async (name: string) => user.click(screen.getByRole('tab', { name }));

test('a new price leaves what others have changed meanwhile, and a page that was made on the web', async () => {
  const backOffice = await open();
  Object.assign(product(backOffice), { name: '红富士', detail: '<h1>新鲜</h1>' });
  await tab('规格');
  await type('标准售价', '12.5');
  await press('保存');
  await arriveAt('common/result');
  expect(product(backOffice)).toMatchObject({ name: '红富士', detail: '<h1>新鲜</h1>' });
  expect(product(backOffice).variants.at(-1)).toMatchObject({ std_price: 12.5, level2_price: expect.any(Number) });
});

test('a price that a colleague has changed since is replaced only after a question, which names it', async () => {
  const backOffice = await open();
  const variant = () => product(backOffice).variants.at(-1)!;
  variant().std_price = 11;
  await tab('规格');
  await type('标准售价', '12.5');
  await press('保存');
  await screen.findByText(`${variant().name} 标准售价：现为11，保留您的修改则为12.5`);
  await answer(/^您打开后，以下内容已在别处修改/);
  await arriveAt('common/result');
  expect(variant().std_price).toBe(12.5);
});

test('what was stored out of its bounds stays so while something else is changed', async () => {
  const backOffice = createBackOffice();
  const [stored] = product(backOffice).variants;
  stored!.multiplier = 60;
  await openAs(['Tamblo零售APP-商城商品库-编辑'], backOffice);
  await screen.findByLabelText('商品名称');
  await type('商品名称', '红富士');
  await press('保存');
  await arriveAt('common/result');
  expect(product(backOffice)).toMatchObject({ name: '红富士', variants: [{ multiplier: 60 }, {}] });
});

test('goods that are not sold in advance can be once they are sold out', async () => {
  const backOffice = await open();
  await tab('设置');
  expect(screen.queryByText('预售类型')).toBeNull();
  await user.click(screen.getByRole('switch', { name: '商品售罄后预售' }));
  await press('保存');
  await arriveAt('common/result');
  expect(product(backOffice).param).toMatchObject({ enable_sellout_self_pick: true });
});

test('what is missing is shown in its part, and a variant whose save had no reply exists once', async () => {
  const backOffice = await open();
  await tab('规格');
  await press('添加规格');
  await type('规格名', ' ');
  await tab('基本信息');
  await press('保存');
  await answer('规格名称不能为空');
  await type('规格名', '礼盒');
  await user.clear(screen.getAllByLabelText('规格换算率').at(-1)!);

  backOffice.faults.push({ path: 'productnew.save', drop: 'reply', times: 1 });
  await press('保存');
  await answer(/网络/);
  await type('规格名', '年货礼盒');
  await press('保存');
  await answer(/^上次操作未收到回复/);
  await arriveAt('common/result');
  expect(saves(backOffice)).toHaveLength(2);
  expect(product(backOffice).variants.map(({ name, ratio }) => [name, ratio])).toEqual([
    ['90#', 1],
    ['半箱', 5],
    ['年货礼盒', 1],
  ]);
});

test('pictures are shown at once, the one that failed is sent again alone, and the save waits for it', async () => {
  jest
    .mocked(chooseFromAlbum)
    .mockResolvedValue(['a', 'b'].map((path) => ({ path, size: 9, width: 4, height: 3, mime: 'image/jpeg' })));
  const backOffice = await open();
  const [fallen] = [{ path: 'batchsimpleupload', drop: 'request' as const, times: 1 }];
  backOffice.faults.push(fallen);
  await pressButton('添加图片');
  await press('从相册中选择');
  const uploads = () => backOffice.requests.filter(({ path }) => path.endsWith('batchsimpleupload'));
  await user.click(await screen.findByText('上传失败，点击重试'));
  await waitFor(() => expect(screen.queryByText('上传失败，点击重试')).toBeNull());
  expect(screen.getAllByRole('button', { name: /^查看第/ })).toHaveLength(3);

  await pressButton('移除第1张');
  await answer('确认移除图片?');
  await press('保存');
  await arriveAt('common/result');
  expect(uploads()).toHaveLength(2);
  expect(product(backOffice).images).toEqual([1, 2].map(() => ({ url: expect.stringMatching(/^data:image/) })));
});

test('a page of blocks becomes one for buyers, and one of the web is only replaced after a question', async () => {
  const backOffice = await open();
  await tab('商品详情');
  await press('+文字');
  fireEvent.change(await screen.findByLabelText('文字'), { target: { value: '1 < 2' } });
  product(backOffice).detail = '<h1>新鲜</h1>';
  await press('保存');
  await answer(/^商品详情在其他地方编辑过/, '取消');
  expect(product(backOffice).detail).toBe('<h1>新鲜</h1>');
  await press('保存');
  await answer(/^商品详情在其他地方编辑过/);
  await arriveAt('common/result');
  expect(product(backOffice).detail).toContain('<p>1 &lt; 2</p>');
  expect(JSON.parse((product(backOffice) as ZorvaneProduct).app_detail!)).toEqual({
    poster: [{ type: 'text', content: '1 < 2' }],
  });
});

test('after a save without a reply nobody is asked about the own page, and a price can be changed back beside a new variant', async () => {
  const backOffice = await open();
  const [first] = product(backOffice).variants;
  const priceOfFirst = async (price: number | string) =>
    fireEvent.change((await screen.findAllByLabelText('标准售价'))[0]!, { target: { value: String(price) } });
  const { std_price } = first!;
  await tab('商品详情');
  await press('+文字');
  fireEvent.change(await screen.findByLabelText('文字'), { target: { value: '脆甜' } });
  await tab('规格');
  await press('添加规格');
  await type('规格名', '礼盒');
  await type('标准售价', '88');
  await priceOfFirst(12.5);
  backOffice.faults.push({ path: 'productnew.save', drop: 'reply', times: 1 });
  await press('保存');
  await answer(/网络/);
  await priceOfFirst(std_price!);
  await press('保存');
  await answer(/^上次操作未收到回复/);
  await arriveAt('common/result');
  expect(product(backOffice).variants.map((each) => each.std_price)).toEqual([std_price, expect.any(Number), 88]);
});

test('a page that a colleague has written since is replaced only after a question, which names it', async () => {
  const backOffice = await open();
  await tab('商品详情');
  await press('+文字');
  fireEvent.change(await screen.findByLabelText('文字'), { target: { value: '脆甜' } });
  const poster: PosterBlock[] = [{ type: 'text', content: '多汁' }];
  Object.assign(product(backOffice), { detail: posterHtml(poster), app_detail: JSON.stringify({ poster }) });
  await press('保存');
  await screen.findByText('商品详情：现为多汁，保留您的修改则为脆甜');
  await answer(/^您打开后，以下内容已在别处修改/);
  await arriveAt('common/result');
  expect(product(backOffice).detail).toContain('脆甜');
});

test('one group of a family is chosen', async () => {
  const backOffice = await open();
  await press('苹果');
  await press(/\|梨$/);
  await press(/\|蔬菜$/);
  await press('确定');
  await screen.findByText('梨,蔬菜');
  await press('保存');
  await arriveAt('common/result');
  expect(product(backOffice).groups.map(({ name }) => name)).toEqual(['梨', '蔬菜']);
  expect(within(screen.getAllByRole('button', { name: '继续操作' })[0]!).getByText('继续操作')).toBeTruthy();
});

test('who may not edit reads a page of the web, and goods without lists', async () => {
  const office = createBackOffice();
  const { id, name } = product(office);
  const reply = { code: 0, result: { id, name, images: null, groups: null, variants: null, detail: '<h1>新鲜</h1>' } };
  office.faults.push({ path: 'productnew.read', reply, times: 1 });
  await openAs([], office);
  await screen.findByText(name);
  for (const title of ['规格', '设置', '商品详情']) await tab(title);
  await screen.findByText(/^如需更多样式/);
  for (const button of ['保存', '添加图片', '+文字']) expect(screen.queryByRole('button', { name: button })).toBeNull();
});

test('goods that are gone are not shown as empty ones', async () => {
  const office = createBackOffice();
  office.faults.push({ path: 'productnew.read', reply: { code: 0, result: null }, times: 1 });
  await openAs(['Tamblo零售APP-商城商品库-编辑'], office);
  await press('重试');
  await screen.findByLabelText('商品名称');
});
