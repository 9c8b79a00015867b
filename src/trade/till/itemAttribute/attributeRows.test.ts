import { attributeRows, editableSettings } from '#/trade/till/itemAttribute/attributeRows';
import type { BranchItemAttribute } from '#/trade/till/itemAttribute/branchItemAttributeService';

const row = (fields: Partial<BranchItemAttribute>, item_type = 'STANDARD', item_grade_num?: number) => ({
  branch_num: 11,
  branch_name: '人民路店',
  pos_variant: { item_num: 1, item_name: '苹果', item_type, item_grade_num },
  ...fields,
});
const SETTINGS = ['manage', 'sale_flag', 'pos_change_price_flag', 'sale_no_store_item', 'price_adj', 'package_actived'];

test.each([
  ['STANDARD', undefined, 11, '111111'],
  ['STANDARD', undefined, 99, '011111'],
  ['ELEMENT', undefined, 11, '100001'],
  ['KIT', undefined, 11, '111011'],
  ['GRADE', undefined, 11, '100110'],
  ['ASSEMBLE_GRADE', 7, 11, '011001'],
])('%s (grade %s) at branch %i may set %s', (type, grade, branch_num, expected) => {
  const editable = editableSettings(row({ branch_num }, type, grade));
  expect(SETTINGS.map((name) => Number(editable[`store_matrix_${name}`])).join('')).toBe(expected);
});

const settingOf = (attribute: BranchItemAttribute, name: string) => {
  const found = attributeRows(attribute).find(({ title }) => title === name);
  if (found?.type !== 'options') return { shown: found && 'value' in found ? found.value : undefined };
  return { chosen: found.options.find(({ value }) => value === found.value)?.label, options: found.options.length };
};

test.each([
  ['false is a choice', row({ store_matrix_sale_flag: false }), '允许前台销售', { chosen: '否', options: 3 }],
  ['null takes the master record', row({ store_matrix_price_adj: null }), '允许调价', { chosen: '取档案', options: 4 }],
  ['head office has nothing to take', row({ branch_num: 99 }), '允许调价', { chosen: undefined, options: 3 }],
  ['head office carries all', row({ branch_num: 99, store_matrix_manage: false }), '允许经营', { shown: '是' }],
  ['nothing stays nothing', row({ branch_num: 99, store_matrix_manage: null }), '允许经营', { shown: '' }],
  [
    'a grade follows its product',
    row({ store_matrix_price_adj: 'CENTER' }, 'GRADE', 7),
    '允许调价',
    { shown: '仅总部可调' },
  ],
])('%s', (_, attribute, title, expected) => {
  expect(settingOf(attribute, title)).toEqual(expected);
});
