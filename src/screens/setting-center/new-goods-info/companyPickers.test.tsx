import { act, fireEvent, screen, waitFor } from '@testing-library/react';
import { withoutBelow, withUppers } from '#/trade/goods/company/categories';
import { componentProblem, costOf } from '#/trade/goods/company/combination';
import type { ProductCategory } from '#/trade/goods/company/companyGoods';
import {
  editCombination,
  editItemBars,
  pickBusinessScopes,
  pickCentreAgreement,
  pickCentreSupplier,
  pickProductBrand,
  pickProductCategory,
  pickProductDepartment,
  pickProductTags,
  pickProductUnit,
  pickRequestOrderTemplates,
  pickTaxCode,
  pickUnitGroup,
} from '#/trade/goods/company/companyPickers';
import { openedValues } from '#/trade/goods/company/editorValues';
import { productBarProblem } from '#/trade/goods/company/itemBars';
import { companyProduct, SCOPES, TAGS, TAX_CODES, TEMPLATES, UNIT_GROUPS } from '#backoffice/areas/companyGoods';
import { createBackOffice } from '#backoffice/backOffice';
import { answer, press, pressButton, user } from '#test/hands';
import { renderApp } from '#test/renderApp';

/** Opens the pickers above a page that loads nothing. */
const start = (backOffice = createBackOffice()) =>
  renderApp('setting-center/short-message-recharge/reject-result', { backOffice });

interface Case {
  name: string;
  pick: () => Promise<unknown>;
  /** The call that fills the list. */
  call: string;
  /** The typed text, the entry that it hides, and the pressed entry. */
  typed?: string;
  hides?: string;
  choice: string | RegExp;
  confirms?: boolean;
  gives: unknown;
}

const several = { value: [], editable: true };
const cases: Case[] = [
  {
    name: 'unit',
    pick: () => pickProductUnit({ immutableRate: true, unitGroupName: '系统默认组' }),
    call: 'unit.find',
    typed: '箱',
    hides: '| 袋',
    choice: /\| 箱$/,
    gives: { name: '箱', rate: 1 },
  },
  {
    name: 'unit group',
    pick: () => pickUnitGroup({}),
    call: 'unit.group.find',
    typed: '包',
    hides: '重量',
    choice: '包装',
    gives: UNIT_GROUPS[2],
  },
  {
    name: 'brand',
    pick: () => pickProductBrand({}),
    call: 'brand.find',
    typed: '福',
    hides: '晨光',
    choice: '2 | 福满',
    gives: expect.objectContaining({ brand_name: '福满' }),
  },
  {
    name: 'category',
    pick: () => pickProductCategory({}),
    call: 'category.find',
    choice: /\|/,
    gives: expect.objectContaining({ category_name: expect.any(String) }),
  },
  {
    name: 'department',
    pick: () => pickProductDepartment({}),
    call: 'department.find',
    choice: '生鲜部',
    gives: expect.objectContaining({ item_department_name: '生鲜部' }),
  },
  {
    name: 'tax code',
    pick: () => pickTaxCode({ clearable: true }),
    call: 'tax.code.page',
    typed: '蔬',
    hides: '水果',
    choice: '1010112 | 蔬菜',
    gives: TAX_CODES[1],
  },
  {
    name: 'supplier',
    pick: () => pickCentreSupplier({}),
    call: 'supplier.page',
    typed: '果',
    hides: '海丰水产',
    choice: '山东果品合作社',
    gives: expect.objectContaining({ supplier_num: expect.any(Number) }),
  },
  {
    name: 'agreement',
    pick: () => pickCentreAgreement({ supplier_num: 101 }),
    call: 'supplier.agreement.find',
    typed: '代销',
    hides: '购销合同',
    choice: '代销合同',
    confirms: true,
    gives: expect.objectContaining({ supplier_agreement_no: 'HT1012' }),
  },
  {
    name: 'scopes',
    pick: () => pickBusinessScopes({ ...several, center_branch_flag: true, branch_id: 1 }),
    call: 'business.scope.page',
    typed: '社区',
    hides: '校园店',
    choice: '社区店',
    confirms: true,
    gives: [SCOPES[1]],
  },
  {
    name: 'tags',
    pick: () => pickProductTags(several),
    call: 'item.tag.page',
    typed: '热',
    hides: '进口',
    choice: '热销',
    confirms: true,
    gives: [TAGS[1]],
  },
  {
    name: 'templates',
    pick: () => pickRequestOrderTemplates(several),
    call: 'request.template.find',
    typed: '节',
    hides: '日配商品',
    choice: '节日商品',
    confirms: true,
    gives: [TEMPLATES[2]],
  },
];

test.each(cases)('$name: found, chosen and returned', async ({ pick, typed, hides, choice, confirms, gives }) => {
  await start();
  const picked = pick();
  if (typed) {
    await screen.findAllByText(new RegExp(hides!.replace('|', '\\|')));
    await user.type(screen.getAllByRole('textbox').at(-1)!, typed);
    await waitFor(() => expect(screen.queryByText(new RegExp(hides!.replace('|', '\\|')))).toBeNull());
  }
  await press(choice);
  if (confirms) await pressButton('确定');
  expect(await picked).toEqual(gives);
});

test('null for an answer is an empty list', async () => {
  const { backOffice } = await start();
  for (const { pick, call } of cases) {
    backOffice.faults.push({ path: call, reply: { code: 0, result: null } });
    const picked = pick();
    await screen.findByText(/暂无数据|没有找到/);
    await pressButton('返回');
    expect(await picked).toBeUndefined();
  }
});

test('the present unit stays when it is pressed again', async () => {
  await start();
  const picked = pickProductUnit({ value: '箱', immutableRate: true });
  await press(/\| 箱$/);
  expect(await picked).toBeUndefined();
});

test('a cleared tax code is an empty one', async () => {
  await start();
  const picked = pickTaxCode({ value: { tax_code: '1010115' }, clearable: true });
  await screen.findByText('1010115 | 水果');
  await press('清除');
  expect(await picked).toEqual({ tax_code: '' });
});

test('what a search finds keeps its place in the tree, and no category comes below itself', () => {
  const all = [
    [1, null],
    [2, 1],
    [3, 2],
    [4, 1],
    // Each of these two names the other as its parent.
    [5, 6],
    [6, 5],
  ].map(([id, parent_id]) => ({ id, parent_id, category_code: '', category_name: '' }) as ProductCategory);
  const ids = (categories: ProductCategory[]) => categories.map(({ id }) => id);
  expect(ids(withUppers([all[2]!], all))).toEqual([1, 2, 3]);
  expect(ids(withUppers([all[4]!], all))).toEqual([5, 6]);
  expect(ids(withoutBelow(2, all))).toEqual([1, 2, 4, 5, 6]);
  expect(ids(withoutBelow(5, all))).toEqual([1, 2, 3, 4, 5]);
});

test('a brand that was missing is made, found and chosen', async () => {
  const { backOffice } = await start();
  const picked = pickProductBrand({});
  await press('新增');
  const name = await screen.findByRole('textbox', { name: '品牌名称' });
  const shortCode = screen.getByRole<HTMLInputElement>('textbox', { name: '品牌速记码' });
  await user.type(name, '云');
  await user.type(shortCode, 'OWN');
  // A typed code stays until the name changes again.
  const asked = () => backOffice.requests.some(({ path }) => path.endsWith('pinyin.read'));
  await waitFor(() => expect(asked()).toBe(true));
  await act(async () => {});
  expect(shortCode.value).toBe('OWN');
  await user.clear(name);
  await user.type(name, '云岭');
  await waitFor(() => expect(shortCode.value).toBe('YL'));
  await pressButton('确定');
  await press('5 | 云岭');
  expect(await picked).toMatchObject({ brand_name: '云岭' });
  expect(backOffice.requests.find(({ path }) => path.endsWith('brand.create'))?.body).toEqual({
    brand_code: '5',
    brand_name: '云岭',
    brand_pinyin: 'YL',
  });
});

test('codes begin with 1 where there is no record yet', async () => {
  const { backOffice } = await start();
  backOffice.faults.push({ path: 'brand.code.max', reply: { code: 0, result: null } });
  void pickProductBrand({});
  await press('新增');
  await user.type(await screen.findByRole('textbox', { name: '品牌名称' }), '云岭');
  await pressButton('确定');
  const sent = () => backOffice.requests.find(({ path }) => path.endsWith('brand.create'))?.body;
  await waitFor(() => expect(sent()).toMatchObject({ brand_code: '1' }));
});

test('a category that was missing is made, found and chosen', async () => {
  await start();
  const picked = pickProductCategory({});
  await press('新增');
  await user.type(await screen.findByRole('textbox', { name: '类别名称' }), '礼盒');
  await waitFor(() => expect(screen.getByRole<HTMLInputElement>('textbox', { name: '速记码' }).value).toBe('LH'));
  await pressButton('确定');
  await answer('是否确认保存修改？', '确认');
  await screen.findByRole('heading', { name: '商品类别' });
  await screen.findByText(/\|水果$/);
  fireEvent.change(screen.getByPlaceholderText(/速记码查询/), { target: { value: 'LH' } });
  // The list is drawn again for each search, and a press on the old one would be lost.
  await waitFor(() => expect(screen.queryByText(/\|水果$/)).toBeNull());
  await press(/\|礼盒$/);
  expect(await picked).toMatchObject({ category_name: '礼盒', level: 1 });
});

test('further barcodes are checked before they are returned', async () => {
  const { backOffice } = await start();
  const [apple, other] = backOffice.world.goods;
  const known = { item_bar_code: 'A-1', item_bar_unit: '篓', item_bar_rate: 4 };
  const item = { ...openedValues(companyProduct(backOffice.world, apple!.itemNum)), item_bars: [known] };
  const edited = editItemBars({ item, editable: true });
  // The product no longer has that unit.
  await screen.findByText('篓');
  await press('添加');
  await pressButton('确定');
  await answer('请输入条码');
  await user.type(screen.getAllByRole('textbox', { name: '条码' }).at(-1)!, other!.itemBarcode!);
  await pressButton('确定');
  await answer(`一品多码条码重复，重复条码：${other!.itemBarcode}；确定继续操作吗？`);
  const bar = { item_bar_code: other!.itemBarcode, item_bar_unit: item.unit_name, item_bar_rate: 1 };
  expect(await edited).toEqual({ ...item, item_bars: [known, bar] });
});

test('a kit is made of goods that cost something', async () => {
  const { backOffice } = await start();
  const milk = companyProduct(
    backOffice.world,
    backOffice.world.goods.find(({ itemName }) => /奶/.test(itemName))!.itemNum,
  );
  const item = { ...openedValues(milk), item_num: 99, item_type: 'COMBINE_ITEM' as const };
  const edited = editCombination({ item, value: [], editable: true });
  await press('添加商品');
  await press('商品名称');
  await screen.findByRole('heading', { name: '商品搜索' });
  await user.type(screen.getAllByPlaceholderText('搜索').at(-1)!, milk.item_name!);
  await press(milk.item_name!);
  await press('确定');
  await answer('请确认是否保存明细?');
  await screen.findByText(/规格名称：/);
  await press('确定');
  expect(await edited).toMatchObject({
    list: [{ combined_item_num: milk.item_num, quantity: 1, item_spec: [{ main_spec_flag: true }] }],
    cost: milk.item_cost_price,
  });
});

test.each([
  ['STANDARD', 'COMBINE_ITEM', 2, undefined],
  ['STANDARD', 'COMBINE_ITEM', 1, '商品已经添加，请勿重复添加'],
  ['COMPONENT', 'DOC_MAKE', 2, undefined],
  ['COMBINE_ITEM', 'DOC_MAKE', 2, '制单组合商品组合明细仅可以选择标准商品、成分商品、制单组合商品'],
  ['DOC_MAKE', 'DOC_MAKE', 9, '制单组合商品[A|茶]不能与当前商品互相组合'],
  ['DOC_MAKE', 'CUSTOM_COMBINE', 2, '自定义组合商品组合明细仅可以选择标准商品'],
] as const)('%s in %s', (item_type, combined, item_num, problem) => {
  const chosen = { item_type, item_num, item_code: 'A', item_name: '茶' };
  expect(componentProblem(chosen, { item_type: combined, item_num: 9 }, [1])).toBe(problem);
});

test('what the components cost is rounded once', () => {
  const list = [
    { combined_item_num: 1, item_cost_price: 2.5, quantity: 3 },
    { combined_item_num: 2, item_cost_price: 1.333, quantity: 1 },
  ];
  expect([costOf(list, 'COMBINE_ITEM'), costOf(list, 'DOC_MAKE')]).toEqual([8.83, undefined]);
});

test.each([
  [['a_1'], '条码只能输入数字、字母和-'],
  [['69', '69'], '输入条码与商品条码69重复'],
  [['A', 'A'], '输入条码重复'],
  [['A', 'a-1'], undefined],
])('barcodes %j', (codes, problem) => {
  const bars = codes.map((item_bar_code) => ({ item_bar_code, item_bar_rate: 1 }));
  expect(productBarProblem(bars, '69')).toBe(problem);
});
