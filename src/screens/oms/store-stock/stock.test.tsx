import { act, screen, waitFor, within } from '@testing-library/react';
import type { VirtualListProps } from '#/components/list/VirtualList';
import { platformGoods, platformStock } from '#backoffice/areas/outsideGoods';
import { type BackOffice, createBackOffice } from '#backoffice/backOffice';
import { answer, arriveAt, press, pressButton, shownRoute, user } from '#test/hands';
import { mallUser } from '#test/mallUser';
import { renderApp } from '#test/renderApp';

let reachEnd: () => void;
// Elements have no size in tests, so the list never reports its end by itself.
jest.mock('#/components/list/VirtualList', () => {
  const actual = jest.requireActual<typeof import('#/components/list/VirtualList')>('#/components/list/VirtualList');
  return {
    ...actual,
    VirtualList: (props: VirtualListProps<unknown>) => {
      reachEnd = props.onEndReached as () => void;
      return actual.VirtualList(props);
    },
  };
});

const STORE = { branchId: 911, branchName: '人民路店' };
const LIST = 'oms/store-stock/product-list';
const DETAIL = 'oms/store-stock/product-detail';
const GOODS = 'oms/oms-branch-product-v2/details';

const saved = ({ requests }: Pick<BackOffice, 'requests'>) =>
  requests.filter(({ method, path }) => method === 'PATCH' || (method === 'POST' && path.includes('stock_sync')));
const type = async (title: string, text: string) => {
  const field = await screen.findByRole('textbox', { name: title });
  await user.clear(field);
  if (text) await user.type(field, text);
};

test('ticked goods are sold out together; a press beside the box opens the goods', async () => {
  const backOffice = createBackOffice();
  const [first, second] = platformStock(backOffice.world) as [
    ReturnType<typeof platformStock>[0],
    ReturnType<typeof platformStock>[0],
  ];
  const app = await renderApp(LIST, { backOffice, params: STORE, state: mallUser() });
  await screen.findByText(first.title);
  const boxes = () => screen.getAllByRole('checkbox', { name: '选择' });
  await user.click(boxes()[0]!);
  // It stays ticked while further goods are looked for.
  await type('请输入商品名称查询', second.title);
  await waitFor(() => expect(screen.queryByText(first.title)).toBeNull());
  await user.click(boxes()[0]!);
  await type('请输入商品名称查询', '');
  await screen.findByText(first.title);
  backOffice.faults.push({ path: 'stock_sync', drop: 'request', times: 1 });
  await pressButton('沽清');
  await answer(/网络/);
  // The choice stays.
  await pressButton('沽清');
  await waitFor(() => expect(screen.getAllByText('库存：0')).toHaveLength(2));
  expect(saved(app).at(-1)?.body).toEqual({ shop_id: 911, vio_stock: 0, spec_ids: [first.spec_id, second.spec_id] });
  expect(boxes().filter((box) => box.getAttribute('aria-checked') === 'true')).toEqual([]);
  await press(first.title);
  await arriveAt(DETAIL);
});

test('without the right there is nothing to tick or to save', async () => {
  const backOffice = createBackOffice();
  const [productItem] = platformStock(backOffice.world);
  await renderApp(DETAIL, { backOffice, params: { ...STORE, productItem }, below: [], state: mallUser([]) });
  await screen.findByText('安全留存');
  expect(screen.queryByText('保存')).toBeNull();
  expect(screen.queryByRole('textbox', { name: '安全留存' })).toBeNull();
});

describe('what was sold since the goods were opened', () => {
  const open = async (route: string) => {
    const backOffice = createBackOffice();
    const stock = platformStock(backOffice.world)[5]!;
    const goods = platformGoods(backOffice.world)[5]!;
    const params =
      route === DETAIL ? { ...STORE, productItem: { ...stock } } : { good: { ...goods }, storeId: goods.store_id };
    const app = await renderApp(route, { backOffice, params, state: mallUser() });
    return { stock, goods, app };
  };

  test('stays sold when only something else is changed', async () => {
    const { stock } = await open(DETAIL);
    await type('安全留存', '4');
    stock.vio_stock = 7;
    await press('保存');
    await screen.findByText('操作成功');
    expect(stock).toMatchObject({ vio_stock: 7, safe_stock: 4 });
  });

  test('is asked about before a typed stock undoes it', async () => {
    const { stock } = await open(DETAIL);
    await type('库存数量', '60');
    const question = `商品库存已由${stock.vio_stock}变为7，是否仍改为60？`;
    stock.vio_stock = 7;
    await press('保存');
    await answer(question, '取消');
    expect(stock.vio_stock).toBe(7);
    await press('保存');
    await answer(question);
    await screen.findByText('操作成功');
    expect(stock.vio_stock).toBe(60);
  });

  test('stays sold when a platform gets another price, which is never 0', async () => {
    const { goods, app } = await open(GOODS);
    await type('商品售价', '');
    await press('保存');
    await answer('商品售价不能为0');
    expect(saved(app)).toEqual([]);
    await type('商品售价', '19.99');
    goods.quantity = 3;
    await press('保存');
    await answer('请确认是否保存商品');
    await screen.findByText('操作成功');
    expect(goods).toMatchObject({ price: 1999, quantity: 3 });
  });
});

test.each([
  [DETAIL, '安全留存', 'vio_stock', { shop_id: 911, safe_stock: 4, spec_ids: [911505] }],
  [GOODS, '商品售价', 'quantity', { price: 400 }],
  [GOODS, '商品库存', 'price', { stock: 4 }],
])('%s: a changed %s leaves out a %s that the goods came without', async (route, field, missing, sent) => {
  const backOffice = createBackOffice();
  const [productItem, good] = [platformStock(backOffice.world)[5]!, platformGoods(backOffice.world)[5]!];
  for (const goods of [productItem, good]) delete (goods as unknown as Record<string, unknown>)[missing];
  const params = { ...STORE, productItem: { ...productItem }, good: { ...good }, storeId: good.store_id };
  const app = await renderApp(route, { backOffice, params, state: mallUser() });
  await type(field, '4');
  await press('保存');
  if (route === GOODS) await answer('请确认是否保存商品');
  await screen.findByText('操作成功');
  expect(saved(app).at(-1)?.body).toEqual(sent);
});

test('a single store opens by itself, but not the last one of a long list', async () => {
  const backOffice = createBackOffice();
  const [, , shop] = backOffice.world.branches;
  const more = Array.from({ length: 19 }, (_, i) => ({
    ...shop!,
    branchUserCenterId: 3000 + i,
    branchName: `分店${i}`,
  }));
  backOffice.world.branches.splice(2, 3, ...more, { ...shop!, branchUserCenterId: 911 });
  const { requests } = await renderApp('oms/store-stock/store-list', { backOffice });
  await screen.findByText('分店1');
  await act(async () => reachEnd());
  const pages = () => requests.filter(({ path }) => path.endsWith('user_center_shop'));
  await waitFor(() => expect(pages().at(-1)?.query).toMatchObject({ page: '2' }));
  await screen.findByText('已显示全部');
  expect(shownRoute()).toBe('oms/store-stock/store-list');
  await user.type(screen.getByPlaceholderText('输入名称查询'), '人民路');
  await arriveAt(LIST);
});

test('the goods of a platform begin with the store that the user looked at last', async () => {
  const route = 'oms/oms-branch-product-v2/list';
  const app = await renderApp(route);
  await arriveAt('common/multi-select');
  await press('美味外送 - 人民路店');
  await press('确定');
  await screen.findAllByText(/^¥/);
  await press(/^下架/);
  await waitFor(() => expect(app.requests.at(-1)?.query).toMatchObject({ store_id: '9111', status: '20' }));
  const { platformStore } = app.store.getState();
  app.unmount();
  await renderApp(route, { state: { platformStore } });
  const row = (await screen.findByText('平台门店')).closest<HTMLElement>('[role=button]')!;
  expect(within(row).getByText('美味外送 - 人民路店')).toBeTruthy();
  await screen.findAllByText(/^¥/);
});
