import { screen, waitFor } from '@testing-library/react';
import { grossProfitColumns } from '#/screens/report/gross-profit-report/grossProfit';
import { findCategoriesAndSubcategories } from '#/services/goods/categoryTree';
import { arriveAt, press, pressButton, scanCode, user } from '#test/hands';
import { renderApp } from '#test/renderApp';
import { bindPlainSession } from '#test/wire';

const DETAIL = 'report/gross-profit-report/detail';
const DRILL = 'report/gross-profit-report/deep-detail';

type Sent = Record<string, unknown>;

async function open(params: Sent, analysisProfit: Sent = {}) {
  const state = { preferences: { filter: { analysisProfit } as never } };
  const { requests, backOffice } = await renderApp(DETAIL, { params, state });
  const asked = () => requests.filter(({ path }) => path.endsWith('profitReport2')).map(({ body }) => body as Sent);
  await waitFor(() => expect(asked()).toHaveLength(1));
  return { asked, backOffice };
}

test('a category of a level is opened with all below it, and one of the goods’ own alone', async () => {
  const { asked } = await open({ group: 'category' });
  await press('浆果');
  await press('确定');
  await arriveAt(DRILL);
  await waitFor(() => expect(asked().at(-1)).toMatchObject({ categoryCodes: '0104', branchNum: 'VISIBLE' }));

  await pressButton('返回');
  await arriveAt(DETAIL);
  await pressButton('筛选');
  await press('顶级类');
  await press('确定');
  await waitFor(() => expect(asked().at(-1)).toMatchObject({ deepIndex: '0' }));
  await press('水果');
  await press('确定');
  await arriveAt(DRILL);
  await waitFor(() => expect(asked().at(-1)).toMatchObject({ deepIndex: '-1', branchNum: 'VISIBLE' }));
  expect(asked().at(-1)!.categoryCodes).toEqual(['01', '0101', '010101', '010102', '0102', '0103', '0104']);
});

test('categories lie below each other once, and an unknown one stands for itself', () => {
  const category = (categoryCode: string, parentCategoryCode?: string) => ({
    categoryCode,
    categoryName: '',
    parentCategoryCode,
  });
  const categories = [category('A', 'A11'), category('A2', 'A'), category('A1', 'A'), category('A11', 'A1')];
  expect(findCategoriesAndSubcategories(categories, 'A')).toEqual(['A', 'A2', 'A1', 'A11']);
  expect(findCategoriesAndSubcategories(categories, 'B')).toEqual(['B']);
});

test('companies that count taxes see the profit with and without them', () => {
  const shown = (enableTax: boolean) => {
    bindPlainSession({ setting: { enableTax } });
    const keys = grossProfitColumns().map(({ key }) => key);
    return [keys.length, ...keys.filter((key) => /tax/i.test(key) || key === 'profitRate')];
  };
  expect(shown(false)).toEqual([9, 'profitRate']);
  expect(shown(true)).toEqual([12, 'noTaxProfitRate', 'totalNoTaxMoney', 'profitTax', 'profitTaxRate']);
});

test('words find categories and goods, and neither they nor a level go with a scanned product', async () => {
  const { asked, backOffice } = await open({ group: 'category' });
  await user.type(await screen.findByPlaceholderText('输入类别名称搜索'), '苹果');
  await waitFor(() => expect(asked().at(-1)).toMatchObject({ filterItemAndCategory: '苹果' }));
  await press('商品分组');
  await screen.findByPlaceholderText('输入商品名称搜索');
  expect(screen.getByDisplayValue('苹果')).toBeTruthy();
  await waitFor(() => expect(asked().at(-1)).toMatchObject({ filterItemAndCategory: '苹果', itemNum: 'VISIBLE' }));
  expect(screen.getByRole('button', { name: '扫码' })).toBeTruthy();

  const pear = backOffice.world.goods.find(({ itemName }) => itemName.includes('鸭梨'))!;
  await scanCode(pear.itemBarcode!);
  await arriveAt(DRILL);
  await screen.findByText('人民路店');
  expect(asked().at(-1)).toMatchObject({ itemNums: String(pear.itemNum), branchNum: 'VISIBLE' });
  expect(asked().at(-1)).not.toHaveProperty('filterItemAndCategory');

  await pressButton('返回');
  await arriveAt(DETAIL);
  await press('门店明细');
  await screen.findByText('毛利分析明细');
  await waitFor(() => expect(asked().at(-1)).not.toHaveProperty('filterItemAndCategory'));
});

test('a source of the preferences can be switched off, and one that was chosen goes with a pressed row', async () => {
  const { asked } = await open({}, { filterOffline: 'TRUE', isQueryCF: true });
  expect(asked()[0]).toMatchObject({ filterOffline: 'TRUE', isQueryCF: 'TRUE' });
  await pressButton('筛选');
  await press('全部');
  await press('组合商品按明细查询');
  await press('确定');
  await waitFor(() => expect(asked().at(-1)).not.toHaveProperty('filterOffline'));
  expect(asked().at(-1)).not.toHaveProperty('isQueryCF');

  await pressButton('筛选');
  await press('线上');
  await press('确定');
  await waitFor(() => expect(asked().at(-1)).toMatchObject({ filterOffline: 'FALSE' }));
  await press('人民路店');
  await press('确定');
  await arriveAt(DRILL);
  await waitFor(() => expect(asked().at(-1)).toMatchObject({ filterOffline: 'FALSE', itemCategoryCode: 'VISIBLE' }));
  expect(asked().at(-1)).toMatchObject({ branchNums: '11' });
});
