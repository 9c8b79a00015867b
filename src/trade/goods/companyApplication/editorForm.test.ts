import type { ItemSpec } from '#/trade/goods/company/companyGoods';
import { companySpecialRule } from '#/trade/goods/company/companyLists';
import { newSpecCodes } from '#/trade/goods/company/mainSpec';
import { productProblem } from '#/trade/goods/company/productChecks';
import type { ProductContext } from '#/trade/goods/company/productContext';
import { PosItemStatus } from '#/trade/goods/companyApplication/application';
import {
  type ApplicationValues,
  applicationValues,
  checkPassResult,
  companyApplicationForm,
  stepQuestion,
  templateForm,
} from '#/trade/goods/companyApplication/editorForm';
import { speakChinese } from '#test/wire';

beforeAll(speakChinese);

const main: ItemSpec = { spec_name: '牛奶', main_spec_flag: true, convert_rate: 1, scene_list: ['OFFLINE'] };
const box: ItemSpec = { spec_name: '箱', convert_rate: 12, scene_list: ['OFFLINE'] };
const property_list = [
  { id: 21, sort_num: 1, extended_property_name: '产季', required_flag: true },
  { id: 22, sort_num: 2, extended_property_name: '等级', extended_property_type_enum: 'PARAM' as const },
];

test('faults are named one after the other, until the application may be sent', () => {
  for (const companies of Object.values(companySpecialRule)) companies.push(9);
  const context = {
    itemApplication: true,
    settings: { property_list },
    session: { user: { branchProduct: 'Tamblo商超管理系统(V2020)' }, unionUser: { company: { id: 9 } }, setting: {} },
  } as unknown as ProductContext;
  let values: ApplicationValues = {
    apply_id: 15,
    item_name: '<牛奶>',
    item_type: 'COMBINE_ITEM',
    item_method: '联营',
    item_cost_mode: '先进先出法',
    unit_name: '盒',
    item_purchase_unit: '箱',
    item_purchase_rate: 12,
    item_transfer_unit: '箱',
    item_transfer_rate: 10,
    item_bars: [{ item_bar_code: '1', item_bar_unit: '桶', item_bar_rate: 1 }],
    valid_period: 10_001,
    item_remind_period: -1,
    store_item_supplier_dto: { gross_rate: 3 },
    images: [],
    properties: { 1: '' },
    item_spec_list: [{ ...main, convert_rate: 0 }, box],
  };
  const steps: [problem: string, mended: Partial<ApplicationValues>][] = [
    ['商品名称包含非法字符', { item_name: '牛奶' }],
    ['请输入商品规格', { spec: '250ml' }],
    ['请选择税收编码', { tax_code: '1030206' }],
    ['请选择进项税率%', { item_in_tax: 0 }],
    ['请选择销项税率%', { item_out_tax: 13 }],
    ['一品多码单位必须是商品档案中单位的一种', { item_bars: [{ item_bar_code: '1', item_bar_rate: 1 }] }],
    ['有效天数在0-10000范围内', { valid_period: 10_000 }],
    ['过期催销天数在0-10000范围内', { item_remind_period: 0 }],
    ['组合商品对应成本核算方式必须为加权平均法或最后进价法', { item_type: 'DOC_MAKE' }],
    ['联营商品的商品类型只能选择非库存商品！', { item_type: 'NONE_INVENTORY' }],
    ['请选择供应商', { supplier: { supplier_num: 101 } }],
    ['请选择经营方式', { store_item_supplier_dto: { management_style_type: '购销' } }],
    ['请输入产季', { properties: {} }],
    ['【采购单位，配送单位】换算率不一致', { item_transfer_rate: 12 }],
    ['请输入规格【牛奶】换算率', { item_spec_list: [box, box] }],
    ['基础规格需要设置第一条为主规格', { item_spec_list: [{ ...main, scene_list: ['ONLINE'] }, box] }],
    ['主规格的应用范围必须包含线下', { item_spec_list: [main, box] }],
    [
      '非库存商品、成分商品、组合商品、制单组合商品、自定义组合商品，只能有一条规格可勾选线下应用范围',
      { item_spec_list: [{ ...main, item_grade_regular_price: 4, item_grade_min_price: 5 }] },
    ],
    [
      '规格【牛奶】的【标准售价】不能低于线下最低售价5',
      { item_spec_list: [{ ...main, item_grade_regular_price: 4, item_grade_max_price: 3 }] },
    ],
    ['规格【牛奶】的【标准售价】不能高于线下最高售价3', { item_spec_list: [] }],
  ];
  for (const [problem, mended] of steps) {
    expect(productProblem(values, context, true)).toBe(problem);
    values = { ...values, ...mended };
  }
  expect(productProblem(values, context, true)).toBeUndefined();
});

test('only saved applications are held to goods without stock when a partner sells them', () => {
  const context = {
    itemApplication: true,
    settings: {},
    session: { user: {}, unionUser: { company: {} }, setting: {} },
  } as unknown as ProductContext;
  const values = { item_name: '面包', item_method: '联营', images: [], properties: {}, item_spec_list: [] };
  expect(productProblem(values, context, true)).toBeUndefined();
  expect(productProblem({ ...values, apply_id: 15 }, context, true)).toMatch(/^联营/);
});

test('further specs of an application have codes, and no barcodes of somebody else', () => {
  const codes = { item_code: '0700', bar_code: '6901234567892' };
  const specs = [{ spec_code: '0700', bar_code: '6901234567892' }];
  expect(newSpecCodes(specs, codes, { itemApplication: true })).toEqual({ spec_code: '0701', bar_code: '' });
});

describe('what is sent', () => {
  const application = {
    apply_id: 15,
    apply_positem_state_code: PosItemStatus.AUDITING,
    apply_creator: '小林',
    item_name: ' 牛奶 ',
    item_in_tax: 0.13,
    item_transfer_gross: 0.25,
    item_assist_rate: 3,
    item_brand: [{ id: 4, brand_code: '4', brand_name: '晨光' }],
    item_tag_relations: [{ item_tag: { id: 2, tag_name: '热销' } }],
    pos_item_area_dto: { pos_item_area_length: 30 },
    // The record only holds the number of the supplier.
    store_item_supplier_dto: { supplier_num: 101, gross_rate: 0.075 },
    extended_property_relation_list: [{ id: 21, item_extended_property: { sort_num: 1 }, property_value: '春' }],
    material_library_relations: [{ id: 7, material_library: { id: 7, url: 'a.png' } }],
    item_spec_list: [{ ...main, spec_name: ' 牛奶 ' }],
  };

  const branch = { branch_num: 11, branch_id: 611, delivery_center: false, center_branch_flag: false };

  test('an application comes back as it was opened, with ids in the place of records', () => {
    const form = companyApplicationForm(applicationValues(application), {
      properties: property_list,
      userId: 8,
      branch,
    });
    expect(form).toMatchObject({
      apply_id: 15,
      item_name: '牛奶',
      item_in_tax: 0.13,
      item_transfer_gross: 0.25,
      brand_id: 4,
      tag_list: [2],
      material_list: [7],
      extended_property_list: [{ id: 21, value: '春' }],
      spec_list: [main],
      pos_item_area_dto: { pos_item_area_length: 30, pos_item_area_width: 0 },
      store_item_supplier_dto: { supplier_num: 101, gross_rate: 0.075 },
      company_user_id: '8',
      branch_num: 11,
      apply_branch_id: 611,
    });
    expect(form.item_out_tax).toBeUndefined();
    expect(form).not.toHaveProperty('item_assist_rate');
    expect(form).not.toHaveProperty('supplier');
    const bare = applicationValues({ store_item_supplier_dto: { store_item_supplier_default: false } });
    expect(bare.store_item_supplier_dto).toBeUndefined();
  });

  test('a template is about goods, not about the application that it was taken from', () => {
    const form = companyApplicationForm(applicationValues(application), { userId: 8, branch });
    const template = templateForm(form, 8);
    expect(template).toMatchObject({ brand_id: 4, company_user_id: 8 });
    expect(Object.keys(template).filter((name) => /^apply_(?!branch)/.test(name))).toEqual([]);
  });
});

const codes = { item_code: '0700', bar_code: '690' };
test.each([
  ['商品代码重复[0700]', true, '商品代码重复[0700]，是否按代码规则重新生成'],
  ['商品代码重复[0700]', false, '商品代码[0700]已存在，请修改后审核！'],
  ['商品条码重复', true, '商品条码重复，是否按条码规则重新生成'],
  ['商品条码重复', false, '商品条码[690]已存在，请修改后审核！'],
  ['商品条码重复，商品代码重复', false, '商品代码[0700]已存在，请修改后审核！'],
])('a pass refused with %s, codes made anew: %s', (message, renews, text) => {
  const settings = { item_code_generator_enable: renews, item_bar_generator_enable: renews };
  expect(checkPassResult(message, codes, settings)).toEqual({ text, renews });
});

test('other refusals are shown as they are; combined goods without components are pointed out', () => {
  expect(checkPassResult('新品申请已处理', codes, { item_code_generator_enable: true })).toEqual({
    text: '新品申请已处理',
    renews: false,
  });
  const values: ApplicationValues = { item_type: 'DOC_MAKE', images: [], properties: {}, item_spec_list: [] };
  expect(stepQuestion('reject', values)).toEqual({ title: '驳回商品', text: '组合明细商品为空，是否继续驳回?' });
  expect(stepQuestion('pass', { ...values, item_type: 'STANDARD' }).text).toBe('请确认是否审核商品?');
});
