import { screen, waitFor } from '@testing-library/react';
import { withoutBelow, withUppers } from '#/trade/companyGoods/categories';
import type { ProductCategory } from '#/trade/companyGoods/companyGoods';
import {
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
} from '#/trade/companyGoods/companyPickers';
import { SCOPES, TAGS, TAX_CODES, TEMPLATES, UNIT_GROUPS } from '#backoffice/areas/companyGoods';
import { createBackOffice } from '#backoffice/backOffice';
import { press, pressButton, user } from '#test/hands';
import { renderApp } from '#test/renderApp';

const start = (backOffice = createBackOffice()) => renderApp('vio/goods-info/search', { backOffice });

interface Case {
  name: string;
  pick: () => Promise<unknown>;
  /** The call that fills the list. */
  call: string;
  /** What is typed, what then is gone, and what is pressed. */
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

test.each(cases)('$name: null for an answer is an empty list', async ({ pick, call }) => {
  const backOffice = createBackOffice();
  backOffice.faults.push({ path: call, reply: { code: 0, result: null } });
  await start(backOffice);
  void pick();
  expect(await screen.findByText(/暂无数据|没有找到/)).toBeTruthy();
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
    // These two name each other.
    [5, 6],
    [6, 5],
  ].map(([id, parent_id]) => ({ id, parent_id, category_code: '', category_name: '' }) as ProductCategory);
  const ids = (categories: ProductCategory[]) => categories.map(({ id }) => id);
  expect(ids(withUppers([all[2]!], all))).toEqual([1, 2, 3]);
  expect(ids(withUppers([all[4]!], all))).toEqual([5, 6]);
  expect(ids(withoutBelow(2, all))).toEqual([1, 2, 4, 5, 6]);
  expect(ids(withoutBelow(5, all))).toEqual([1, 2, 3, 4, 5]);
});
