import AsyncStorage from '@react-native-async-storage/async-storage';
import { screen, waitFor, within } from '@testing-library/react';
import dayjs from 'dayjs';
import { categoriesAbove } from '#/services/goods/categoryTree';
import { createBackOffice } from '#backoffice/backOffice';
import { billsOn } from '#backoffice/seed/bills';
import { answer, arriveAt, press, pressButton, scanCode, shownRoute, user } from '#test/hands';
import { renderApp } from '#test/renderApp';

const FOLDER = 'report/goods-report';
type Sent = Record<string, unknown>;

async function open(list: string, options: Parameters<typeof renderApp>[1] = {}) {
  const app = await renderApp(`${FOLDER}/${list}`, options);
  const asked = () => app.requests.filter(({ path }) => /itemReport/.test(path)).map(({ body }) => body as Sent);
  // Waits for the first row, whatever the group is.
  await screen.findAllByRole('checkbox', { name: '环比' });
  return { ...app, asked };
}
const preferring = (analysisGoods: Sent) => ({ state: { preferences: { filter: { analysisGoods } as never } } });
const rowOf = (name: string) => screen.findAllByText(name).then((found) => found.at(-1)!.closest('li')!);

test('a user may go down the tree of categories and up again, and opens goods that lie above a level', async () => {
  const { asked } = await open('categories', preferring({ type: 'category' }));
  expect((await rowOf('水果')).textContent).toMatch(/销售量[\d,]+\.\d\d折扣额/);
  await press('水果');
  await waitFor(() => expect(asked().at(-1)).toMatchObject({ categoryLevel: '1' }));
  const fruits = ['01', '0101', '010101', '010102', '0102', '0103', '0104'];
  expect(asked().at(-1)!.filterItemCategoryCodes).toEqual(fruits);

  // The gift box belongs to the category of fruits itself.
  await press('未分类');
  await arriveAt(`${FOLDER}/branches`);
  await waitFor(() => expect(asked().at(-1)).toMatchObject({ filterItemCategoryCodes: '01', branchNum: 'VISIBLE' }));
  await pressButton('返回');
  await arriveAt(`${FOLDER}/categories`);

  await pressButton('返回上级类别');
  await waitFor(() => expect(asked().at(-1)).toMatchObject({ categoryLevel: '0' }));
  expect(asked().at(-1)).not.toHaveProperty('filterItemCategoryCodes');
  expect(screen.queryByRole('button', { name: '返回上级类别' })).toBeNull();

  await pressButton('筛选');
  await press('二级类');
  await press('确定');
  await waitFor(() => expect(asked().at(-1)).toMatchObject({ categoryLevel: '1' }));
  await press('未分类');
  await arriveAt(`${FOLDER}/branches`);
  await waitFor(() => expect(asked().at(-1)).toMatchObject({ isTopLevel: 'TRUE', categoryLevel: '1' }));
});

test('categories are numbered in the chosen order, and keep their numbers when words hide others', async () => {
  await open('categories');
  const numberOfDairy = async () => (await rowOf('乳品')).textContent!.split('乳品')[0];
  const placeOfDairy = async () => String(screen.getAllByRole('listitem').indexOf(await rowOf('乳品')) + 1);
  expect(await numberOfDairy()).toBe(await placeOfDairy());
  await pressButton('销售额 ↓');
  await screen.findByText('服务与原料');
  const place = await placeOfDairy();
  expect(await numberOfDairy()).toBe(place);
  await user.type(screen.getByPlaceholderText('输入类别名称搜索'), '乳');
  await waitFor(() => expect(screen.getAllByRole('listitem')).toHaveLength(1));
  expect(await numberOfDairy()).toBe(place);
});

test('the categories above a level are those that it doesn’t reach', () => {
  const category = (categoryCode: string, parentCategoryCode?: string) => ({
    categoryCode,
    categoryName: '',
    parentCategoryCode,
  });
  const categories = [category('A'), category('A1', 'A'), category('A11', 'A1'), category('X', 'X')];
  const codes = categories.map(({ categoryCode }) => categoryCode);
  expect([0, 1, 2].map((level) => categoriesAbove(categories, level, codes))).toEqual([[], ['A'], ['A', 'A1']]);
});

test('grades are ranked and opened by themselves', async () => {
  const { asked } = await open('data', { user: { appUserDepartment: '生鲜部' } });
  await pressButton(/^销售量/);
  await screen.findByText('销售量商品排行(TOP10)');
  await pressButton('筛选');
  await press('按等级汇总');
  await press('确定');
  const byGrade = { summarizedByGrade: 'TRUE', totalAmount: 'DESC', itemGradeNum: 'VISIBLE' };
  await waitFor(() => expect(asked()).toContainEqual(expect.objectContaining(byGrade)));
  await screen.findByText('销售量商品排行(TOP10)');
  await press('查看明细');
  await arriveAt(`${FOLDER}/goods`);
  await user.type(await screen.findByPlaceholderText('请输入商品名称/代码/条码搜索'), '红富士苹果70');
  await waitFor(() => expect(asked().at(-1)).toMatchObject({ filterItemName: '红富士苹果70' }));
  await press(/红富士苹果70.*一级/);
  await arriveAt(`${FOLDER}/branches`);
  await waitFor(() => expect(asked().at(-1)).toMatchObject({ itemGradeNums: '11', filterItemNum: '1001' }));
  expect(asked().at(-1)).not.toHaveProperty('filterItemName');
});

test('a scanned product is opened whatever the list is about, and one that nobody knows is not', async () => {
  const { asked, backOffice } = await open('goods', { params: { focusTemplate: { label: '畅销水果', value: 1 } } });
  expect(asked().at(-1)).toMatchObject({ appFlagNums: '1' });
  await scanCode('000');
  await answer('无匹配商品');
  expect(shownRoute()).toBe(`${FOLDER}/goods`);
  const { itemBarcode, itemNum, itemName } = backOffice.world.goods[30]!;
  await scanCode(itemBarcode!);
  await arriveAt(`${FOLDER}/branches`);
  await screen.findByRole('heading', { name: itemName });
  await waitFor(() => expect(asked().at(-1)).toMatchObject({ filterItemNum: String(itemNum), branchNum: 'VISIBLE' }));
  expect(asked().at(-1)).not.toHaveProperty('appFlagNums');
  // Its branches can't be grouped by goods.
  expect(screen.queryByRole('button', { name: '筛选' })).toBeNull();
});

test('a scanned product is called as the user wants to read it', async () => {
  const backOffice = createBackOffice();
  const goods = backOffice.world.goods[30]!;
  Object.assign(goods, { itemEnName: 'Green plum' });
  await open('goods', {
    backOffice,
    state: { preferences: { filter: { allAnalysis: { showItemName: 'itemEnName' } } as never } },
  });
  await scanCode(goods.itemBarcode!);
  await arriveAt(`${FOLDER}/branches`);
  expect(await screen.findByRole('heading', { name: 'Green plum' })).toBeTruthy();
});

test('followed goods have a full heart, and the chosen template goes to the whole list', async () => {
  const { asked } = await open('data');
  await pressButton('筛选');
  const field = (await screen.findByText('我的关注')).parentElement!;
  await user.click(within(field).getByRole('button', { name: '选择' }));
  await press('畅销水果');
  await press('确定');
  await arriveAt(`${FOLDER}/data`);
  await press('确定');
  await waitFor(() => expect(asked().at(-1)).toMatchObject({ appFlagNums: '1' }));
  await press('查看明细');
  await arriveAt(`${FOLDER}/goods`);
  const heart = async () => within(await rowOf('红富士苹果70#')).getByRole('checkbox', { name: '我的关注' });
  await waitFor(() => expect(asked().at(-1)).toMatchObject({ appFlagNums: '1', LIMIT: '200' }));
  await waitFor(async () => expect((await heart()).getAttribute('aria-checked')).toBe('true'));

  await user.click(await heart());
  await arriveAt('vio/my-favorite/orders-select');
  await press('畅销水果');
  await press('确定');
  await arriveAt(`${FOLDER}/goods`);
  // The product was removed from the template of the list.
  const isListed = () => screen.getAllByRole('listitem').some(({ textContent }) => textContent?.includes('苹果70#'));
  await waitFor(() => expect(isListed()).toBe(false));
});

test('sales are listed under their totals, the latest first, and ordered by a press on a head', async () => {
  const params = { branches: [{ branchNum: 11, branchName: '人民路店' }], isOneBranch: true, title: '人民路店' };
  const sold = billsOn(11, dayjs().subtract(1, 'day')).flatMap(({ lines }) => lines.map(({ item }) => item.itemNum));
  const soldThrice = sold.find((itemNum) => sold.filter((each) => each === itemNum).length === 3);
  const { requests } = await renderApp(`${FOLDER}/goods-deep`, {
    params: { ...params, otherParams: { filterItemNum: String(soldThrice) } },
  });
  const asked = () => requests.filter(({ path }) => path.endsWith('itemReportInfo')).map(({ body }) => body as Sent);
  // Yesterday has all its sales, whatever the hour.
  await pressButton('上一期');
  await waitFor(() => expect(screen.getAllByRole('listitem').length).toBeGreaterThan(1));
  const times = () => screen.getAllByRole('listitem').map(({ textContent }) => textContent!.slice(0, 19));
  const earliestFirst = times().sort();
  expect(times()).toEqual([...earliestFirst].reverse());
  expect(asked().at(-1)).toMatchObject({ orderTime: ['DESC', 'VISIBLE'] });
  await press('销售时间');
  await waitFor(() => expect(times()).toEqual(earliestFirst));
  await press('销售额(元)');
  await waitFor(() => expect(asked().at(-1)).toMatchObject({ totalMoney: ['DESC', 'VISIBLE'] }));
  expect(screen.getByRole('button', { name: /^销售额.*环比额/ })).toBeTruthy();
});

test('the sales behind a figure are summed up in the columns of its list, not in those of the first screen', async () => {
  const { asked } = await open('goods', { params: { fields: { discountMoney: false } } });
  await AsyncStorage.setItem('newApi/itemReport', JSON.stringify({ fields: { discountMoney: true } }));
  await user.click(within(screen.getAllByRole('listitem')[0]!).getByText('销售额'));
  await arriveAt(`${FOLDER}/branches`);
  await press('人民路店');
  await arriveAt(`${FOLDER}/goods-deep`);
  expect(await screen.findByRole('button', { name: /^销售额.*环比额/ })).toBeTruthy();
  expect(screen.queryByRole('button', { name: /^折扣额/ })).toBeNull();
  expect(asked().at(-1)).toMatchObject({ sourceRoute: 'APP商品分析-商品-门店' });
});

test('the rate at which goods are bought together can’t be the only column, and a hidden one orders nothing', async () => {
  const { asked } = await open('goods');
  await pressButton('销售额 ↓');
  await waitFor(() => expect(asked().at(-1)).toMatchObject({ totalMoney: 'ASC' }));
  await pressButton('筛选');
  const columns = (await screen.findByText('显示字段')).parentElement!;
  const ticks = within(columns).getAllByRole('checkbox');
  for (const tick of ticks) await user.click(tick);
  const ticked = ticks.filter((tick) => tick.getAttribute('aria-checked') === 'true');
  expect(ticked.map(({ textContent }) => textContent?.slice(0, 3))).toEqual(['客单量']);
  await press('确定');
  await waitFor(() => expect(asked().at(-1)).toMatchObject({ totalMoney: 'VISIBLE', totalCount: 'DESC' }));
});

test('the ranking of brands shows all its columns, as it has no panel to bring hidden ones back', async () => {
  await renderApp(`${FOLDER}/brands`, { params: { fields: { discountMoney: false } } });
  expect(await screen.findByRole('button', { name: /^折扣额/ })).toBeTruthy();
});

test.each(['departments', 'categories', 'goods'])('quantities by grade stay so in the list of %s', async (list) => {
  const { asked } = await open(list, { params: { otherParams: { summarizedByGrade: 'TRUE' } } });
  expect(asked().at(-1)).toMatchObject({ summarizedByGrade: 'TRUE', totalAmount: 'VISIBLE' });
  expect(asked().at(-1)).not.toHaveProperty('totalParentAmount');
});
