import type { DepartmentRecord } from '#/trade/goods/company/companyGoods';
import { PosItemStatus } from '#/trade/goods/companyApplication/application';
import { fromApplicationTemplate, renamedProduct } from '#/trade/goods/companyApplication/startApplication';

const departments = ['生鲜', '食品', '日化'].map(
  (item_department_name, i): DepartmentRecord => ({ id: i, item_department_code: String(i), item_department_name }),
);

test.each([
  // template, user's departments, department of the application
  ['食品', '', '食品'],
  ['食品', undefined, '食品'],
  ['食品', '生鲜,食品', '食品'],
  ['食品', '日化,生鲜', '日化'],
  [undefined, '日化,生鲜', '日化'],
  [undefined, '', undefined],
  ['已停用', '', undefined],
])('with the template of %s, a user of "%s" applies for %s', (wanted, own, expected) => {
  const item_department = wanted ? [{ id: 9, item_department_code: '9', item_department_name: wanted }] : [];
  const item = fromApplicationTemplate({ item_department }, departments, own);
  expect(item.item_department?.map(({ item_department_name }) => item_department_name)).toEqual(
    expected ? [expected] : [],
  );
});

test('a template gives neither its name nor its codes, and what is sold by weight is weighed', () => {
  const item = fromApplicationTemplate(
    {
      apply_id: 15,
      apply_positem_state_code: PosItemStatus.FAILED,
      memo: '已有同类商品',
      item_name: '苹果',
      item_code: '1001',
      bar_code: '690',
      unit_name: 'KG',
      made_in: '山东',
      item_cost_price: 0,
      item_spec_list: [
        { main_spec_flag: true, scene_list: ['OFFLINE', 'ONLINE'], item_grade_discounted: false, spec_code: '1001' },
        { spec_name: '箱' },
      ],
    },
    departments,
    '',
  );
  expect(item).toMatchObject({ item_name: '', item_code: '', bar_code: '', made_in: '山东', item_weight_flag: true });
  expect(item).not.toHaveProperty('apply_id');
  expect(item).not.toHaveProperty('memo');
  expect(renamedProduct(item, '红富士', 'hfs').item_spec_list).toEqual([
    expect.objectContaining({
      spec_name: '红富士',
      spec_pinyin: 'hfs',
      spec_code: '',
      spec_unit_name: 'KG',
      weight_flag: true,
      scene_list: ['OFFLINE', 'ONLINE'],
      item_grade_discounted: false,
    }),
  ]);
});
