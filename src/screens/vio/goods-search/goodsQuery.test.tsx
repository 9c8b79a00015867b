import { act, screen, waitFor } from '@testing-library/react';
import { isValidElement, type ReactNode } from 'react';
import { TREMBLE } from '#/devices/scanner/scanDesk';
import { promotionFacts } from '#/screens/vio/goods-search/promotionFacts';
import { stockFacts, storehouseText } from '#/screens/vio/goods-search/stockFacts';
import { deviceEvents } from '#/services/platform/deviceEvents';
import { createBackOffice } from '#backoffice/backOffice';
import { pricedAt } from '#backoffice/branchPrices';
import { arriveAt, press, pressButton, user } from '#test/hands';
import { renderApp } from '#test/renderApp';
import { bindPlainSession } from '#test/wire';

const scan = (code: string) => act(async () => deviceEvents.emit('onScanSuccess', code));

test('a scanned code shows what the product costs, how many are left and where', async () => {
  const { backOffice } = await renderApp('vio/goods-search/goods', {
    user: { branchNum: 11 },
    state: { preferences: { level3Price: false } },
  });
  await screen.findByText('红富士苹果70#');
  const { world } = backOffice;
  const milk = world.goods.find(({ itemName }) => itemName.startsWith('纯牛奶'))!;
  for (const { branchNum, storehouseNum } of world.storehouses)
    world.stock.set(`${storehouseNum}/${milk.itemNum}`, branchNum === 11 ? 12.5 : 0);
  const shops = world.storehouses.filter(({ branchNum }) => branchNum === 11).length;

  await scan(milk.itemBarcode!);
  await arriveAt('vio/goods-search/detail');
  await screen.findByText(`¥${milk.itemBranchSalePrice!.toFixed(2)}/${milk.itemUnit}`);
  await screen.findByText(`${12.5 * shops}${milk.itemUnit}`);
  expect(screen.getAllByText(milk.itemBarcode!)).toHaveLength(1);
  // The user has switched off one of the further prices.
  const shown = ['售价2', '售价3', '售价4'].filter((label) => screen.queryByText(new RegExp(`^${label}`)));
  expect(shown).toEqual(['售价2', '售价4']);

  // More has arrived since.
  const place = world.storehouses.find(({ branchNum }) => branchNum === 11)!;
  world.stock.set(`${place.storehouseNum}/${milk.itemNum}`, 72.5);
  await new Promise((resolve) => setTimeout(resolve, TREMBLE));
  await scan(milk.itemBarcode!);
  await screen.findByText(`${12.5 * shops + 60}${milk.itemUnit}`);
  await screen.findByText(`72.5${milk.itemUnit}`);
});

test('the price is not covered while the kits with the product are looked for', async () => {
  const backOffice = createBackOffice();
  backOffice.faults.push({ path: 'findKitParentItems', until: new Promise(() => {}) });
  const { itemNum } = backOffice.world.goods[0]!;
  await renderApp('vio/goods-search/detail', { backOffice, params: { itemNum } });
  await screen.findByText('零售价');
  await waitFor(() => expect(screen.queryByText('正在努力加载中...')).toBeNull());
});

test('graded goods are opened by their grade; a scanned grade needs no question', async () => {
  const { backOffice } = await renderApp('vio/goods-search/goods');
  const graded = backOffice.world.goods.find(({ itemType }) => itemType === 10)!;
  const grade = graded.posItemGrades!.at(-1)!;
  Object.assign(grade, { itemGradeUnit: '礼盒', itemGradeRate: 5, itemGradeRegularPrice: 66 });
  await press(graded.itemName);
  await screen.findByText('选择明细商品');
  await press(grade.itemGradeName);
  await arriveAt('vio/goods-search/detail');
  await screen.findByText(grade.itemGradeBarcode!);
  screen.getByText('¥66.00/礼盒');
  // The cost price is that of the goods.
  await screen.findByText(`¥${graded.itemCostPrice!.toFixed(2)}/${graded.itemUnit}`);

  await pressButton('返回');
  await arriveAt('vio/goods-search/goods');
  await scan(grade.itemGradeBarcode!);
  await arriveAt('vio/goods-search/detail');
  await screen.findByText(grade.itemGradeBarcode!);
});

test('goods that were approved without a unit show their prices and stock without one', async () => {
  const { backOffice } = await renderApp('vio/goods-search/goods');
  const goods = backOffice.world.goods.find(({ itemName }) => itemName === '嘎啦苹果70#')!;
  goods.itemUnit = '';
  await press(goods.itemName);
  await arriveAt('vio/goods-search/detail');
  await screen.findByText('供应商');
  expect(screen.getAllByText(`¥${goods.itemBranchSalePrice!.toFixed(2)}`)).not.toHaveLength(0);
  expect(screen.queryAllByText(/undefined|null|\/$/)).toEqual([]);
});

test('stock and costs stay hidden from those without the rights', async () => {
  const { requests } = await renderApp('vio/goods-search/goods', { user: { privileges: [] } });
  await press('嘎啦苹果70#');
  await arriveAt('vio/goods-search/detail');
  await screen.findByText('供应商');
  expect(screen.queryByText('各门店库存')).toBeNull();
  expect(screen.queryByText(/^库存：/)).toBeNull();
  expect(requests.filter(({ path }) => /getAvgInPrice|findItemInventory/.test(path))).toEqual([]);
});

test('a shop stops the sale of a product, which others go on selling', async () => {
  const { backOffice } = await renderApp('vio/goods-search/goods', { user: { branchNum: 11 } });
  await press('嘎啦苹果70#');
  await user.click(await screen.findByRole('switch', { name: '本店停售' }));
  await waitFor(() => expect(screen.getByRole<HTMLInputElement>('switch', { name: '本店停售' }).checked).toBe(true));
  const apples = backOffice.world.goods.find(({ itemName }) => itemName === '嘎啦苹果70#')!;
  const isHaltedAt = (branchNum: number) => pricedAt(backOffice.world, branchNum, apples).itemSaleCeaseFlag;
  expect([11, 12].map(isHaltedAt)).toEqual([true, false]);
});

test('the stock of a branch is the sum of its storehouses, also beyond the first thousand rows', async () => {
  const branches = [
    { branchNum: 12, branchName: '东街店' },
    { branchNum: 11, branchName: '西街店' },
  ];
  const { backOffice, requests } = await renderApp('vio/goods-search/goods');
  const { world } = backOffice;
  const [place] = world.storehouses.filter(({ branchNum }) => branchNum === 11);
  world.storehouses = [
    ...Array.from({ length: 1000 }, (_, i) => ({ ...place!, storehouseNum: 5000 + i })),
    { ...place!, branchNum: 12, storehouseNum: 9001 },
    { ...place!, storehouseNum: 9002 },
  ];
  for (const { storehouseNum } of world.storehouses) world.stock.set(`${storehouseNum}/1004`, 0.1);
  const { navigate } = await import('#/services/navigation/rootNavigation');
  act(() => navigate('vio/goods-search/branch-inventory', { branches, item: { itemNum: 1004, itemUnit: '公斤' } }));
  await screen.findByText('100.1公斤');
  expect(screen.getAllByText(/街店$/).map(({ textContent }) => textContent)).toEqual(['西街店', '东街店']);
  const asked = requests.filter(({ path }) => path.endsWith('findInventory')).map(({ body }) => body);
  expect(asked).toMatchObject([0, 1000].map((offset) => ({ branchNums: [12, 11], itemNums: [1004], offset })));
});

const promotion = { policyFid: 'PP1', policyType: '促销特价', dateFrom: '2026-01-01 00:00:00', dateTo: '2026-01-31' };

test.each([
  [{ policyType: '赠品促销', billLimmit: 0 }, false, 1, { 购买数量: '不限量', 应用门店: '所有门店' }],
  [{ exceptBranch: true, branchs: [{ branchName: '甲' }, { branchName: '乙' }] }, false, 1, { 例外门店: '甲,乙' }],
  [{ itemPolicyCost: 0.7 }, true, 3, { 促销进价: 2.1 }],
  [{ itemPolicyCost: 0.7 }, true, 0, { 促销进价: 0.7 }],
  [{ itemPolicyCost: 0.7 }, false, 1, { 促销进价: undefined }],
  [{ policyType: '超额奖励', itemPolicyCost: 1, billMoney: 9 }, true, 1, { 促销进价: undefined, 消费金额: undefined }],
  [{ policyType: '超额折扣', billMoney: 9, billLimmit: 3 }, true, 1, { 消费金额: 9, 每单限量: 3 }],
])('promotion %j reads well', (fields, showsCost, rate, expected) => {
  const facts = Object.fromEntries(promotionFacts({ ...promotion, ...fields }, showsCost, rate));
  const textOf = (value: ReactNode) => (isValidElement<{ children: string }>(value) ? value.props.children : value);
  for (const [label, value] of Object.entries(expected)) expect([label, textOf(facts[label])]).toEqual([label, value]);
});

const goods = {
  itemNum: 1,
  itemCode: '1',
  itemName: '米',
  itemUnit: '袋',
  itemInventoryUnit: '箱',
  itemAssistUnit: '托',
};
const atShop = { itemNum: 1, branchNum: 11, branchName: '甲店', storehouseNum: 1, storehouseName: '主仓' };
const ALL = ['库存单价查看', '配送价查看'];

test.each([
  [{ inventoryUseAmount: 4 }, { itemInventoryQty: 40, itemInventoryMoney: 100 }, ALL, '4.000箱', '25.00/箱', '2.50/袋'],
  [{ inventoryUseAmount: 4, branchNum: 99 }, {}, ALL, '4.000托', '--', '0.00/袋'],
  [{}, {}, ALL, '--', '0.00/箱', '0.00/袋'],
  [{ inventoryUseAmount: 4 }, { itemInventoryQty: 40, itemInventoryMoney: 100 }, [], '4.000箱', '***', '***'],
])('stock %j worth %j', (stock, worth, rights, amount, cost, basic) => {
  bindPlainSession({ user: { privileges: rights } });
  const outAmount = { aveOutQty: 1.5 };
  const res = { inventoryItem: { ...atShop, ...stock }, outAmount, inventory: { ...goods, ...worth } };
  const facts = Object.fromEntries(stockFacts(res, true).flat());
  expect([facts.库存数量, facts.库存成本, facts.基本单价]).toEqual([amount, cost, basic]);
  expect(facts.可用天数).toBe('inventoryUseAmount' in stock ? '2' : '');
});

test.each([
  [{ itemInventoryQty: 40, inventoryUseAmount: 4 }, '40袋'],
  [{ inventoryUseAmount: 4 }, '4箱'],
  [{ inventoryUseAmount: 4, branchNum: 99 }, '4托'],
  [{}, '--'],
])('a storehouse with %j holds %s', (stock, text) => {
  expect(storehouseText({ ...atShop, ...stock }, goods, true)).toBe(text);
});
