import type { ItemSpec, ProductEditorValues, ProductRecord } from '#/trade/goods/company/companyGoods';
import { convertPosCommissionData, openedValues, savedForm } from '#/trade/goods/company/editorValues';
import { withBarRates } from '#/trade/goods/company/itemBars';
import {
  aligned,
  alignedSpecs,
  generateCodeOrBar,
  mainSpecOf,
  numberedSpecs,
  withGeneratedCodes,
  withProductBaseUnit,
  withSpec,
} from '#/trade/goods/company/mainSpec';
import { copyOfProduct, fromTemplate, plainProduct } from '#/trade/goods/company/openProduct';
import {
  assistSpecs,
  beginUnits,
  valuesIn,
  withoutAssistUnit,
  withProductAssistUnit,
  withWholesaleUnit,
} from '#/trade/goods/company/otherUnits';
import { productProblem } from '#/trade/goods/company/productChecks';
import type { ProductContext } from '#/trade/goods/company/productContext';
import {
  withCostPrice,
  withMarkup,
  withMarkupKind,
  withPricesOfBoth,
  withProductPrice,
} from '#/trade/goods/company/productPrices';
import { specProblem } from '#/trade/goods/company/specChecks';
import { validateSalePrice, withProfitRate, withRates, withRegularPrice } from '#/trade/goods/company/specPrices';
import { priceIn, registerData } from '#/trade/goods/company/useBarcodeLookup';
import { speakChinese } from '#test/wire';

beforeAll(speakChinese);

const main: ItemSpec = {
  spec_num: 1,
  spec_name: '牛奶',
  spec_code: 'A1',
  main_spec_flag: true,
  convert_rate: 1,
  scene_list: ['OFFLINE'],
};
const goods = (item: Partial<ProductEditorValues> = {}): ProductEditorValues => ({
  item_num: 7,
  item_type: 'STANDARD',
  unit_name: '盒',
  images: [],
  properties: {},
  item_spec_list: [main],
  ...item,
});

describe('a record and what an editor makes of it', () => {
  const record: ProductRecord = {
    item_num: 7,
    item_name: '牛奶',
    item_in_tax: 0.13,
    item_out_tax: 0,
    item_transfer_fix_type: 2,
    item_transfer_gross: 0.0125,
    item_wholesale_fix_type: 1,
    item_wholesale_gross: 0.2121,
    item_wholesale_gross2: 0.05,
    item_wholesale_gross3: 0,
    item_wholesale_gross4: 0.07,
    item_assist_unit: '斤',
    item_assist_rate: 0.5,
    item_brand: [{ id: 4, brand_code: '4', brand_name: '晨光' }],
    item_specs: [main],
    combine_item_list: [],
    no_stock_no_request: true,
    request_not_over_center_stock: true,
    pos_item_area_dto: { pos_item_area_length: 3, pos_item_area_size: 2 },
    sale_commission_dto: { commission_type: '按销售额百分比提成', commission_money: 0.05 },
    store_item_supplier_dto: {
      supplier_num: 101,
      supplier_agreement_no: 'HT1',
      management_style_type: '购销',
      gross_rate: 0.075,
      special_gross_rate: 0,
      store_item_supplier_default: true,
      supplier_read_dto: { supplier_num: 101, supplier_code: 'S1', supplier_name: '晨光乳业' },
    },
    material_library_relations: [{ id: 900, material_library: { id: 5, url: 'a.png' } }],
    extended_property_relation_list: [{ id: 31, item_extended_property: { sort_num: 2 }, property_value: 'A级' }],
  };
  const properties = [
    { id: 11, sort_num: 1, extended_property_name: '产季' },
    { id: 12, sort_num: 2, extended_property_name: '等级' },
  ];
  const save = (values: ProductEditorValues) => savedForm(values, { properties, userId: 8 });

  test('percentages are edited as such', () => {
    expect(openedValues(record, true)).toMatchObject({
      item_in_tax: 13,
      item_out_tax: 0,
      item_transfer_gross: 1.25,
      item_wholesale_gross: 21.21,
      item_wholesale_gross2: 5,
      sale_commission_dto: { commission_money: 5 },
      supplier: { supplier_name: '晨光乳业' },
      supplier_agreement: { supplier_agreement_no: 'HT1' },
      store_item_supplier_dto: { gross_rate: 7.5, special_gross_rate: 0 },
      properties: { 2: 'A级' },
      images: [{ id: 5, url: 'a.png' }],
    });
  });

  test('an untouched record is sent back as it came', () => {
    const { item_specs, store_item_supplier_dto: relation, item_brand, ...same } = record;
    const { material_library_relations, extended_property_relation_list, pos_item_area_dto, ...kept } = same;
    expect(save(openedValues(record, true))).toMatchObject({
      ...kept,
      item_spec_list: item_specs,
      brand_id: 4,
      material_list: [{ item_num: 7, material_id: 5 }],
      extended_property_relation_list: [{ id: 12, property_value: 'A级', extended_property_id: 12 }],
      store_item_supplier_dto: { supplier_num: 101, supplier_agreement_no: 'HT1', gross_rate: 0.075 },
      pos_item_area_dto: { pos_item_area_length: 3, pos_item_area_size: 2, pos_item_area_width: 0 },
    });
  });

  test('markups without a kind come back as they were, as rates', () => {
    const older = { item_num: 7, item_transfer_gross: 0.25, item_wholesale_gross: 0.3 };
    expect(save(openedValues(older))).toMatchObject({ ...older, item_transfer_fix_type: 1 });
  });

  test('what is not known stays unsaid', () => {
    const form = save(openedValues({ item_num: 7, item_in_tax: null as never, request_not_over_center_stock: true }));
    expect(form).toMatchObject({ item_in_tax: undefined, item_out_tax: undefined, no_stock_no_request: true });
    expect(form).not.toHaveProperty('store_item_supplier_dto');
    expect(form).not.toHaveProperty('item_assist_rate');
    // Saved goods keep their supplier if the form doesn't show it.
    expect(save(openedValues(record))).not.toHaveProperty('store_item_supplier_dto');
  });

  test('only goods of a combined type are sent with what they are made of', () => {
    const combine_item_list = [{ combined_item_num: 3 }] as ProductEditorValues['combine_item_list'];
    const sent = (item_type: ProductEditorValues['item_type']) =>
      save({ ...openedValues(record), item_type, combine_item_list }).combine_item_list;
    expect([sent('DOC_MAKE'), sent('STANDARD')]).toEqual([combine_item_list, []]);
  });

  test('new goods have no number, and texts lose their blanks', () => {
    const form = save({ ...openedValues({ ...record, item_num: 0 }), item_name: ' 牛奶 ' });
    expect(form).not.toHaveProperty('item_num');
    expect(form).toMatchObject({ item_name: '牛奶', material_list: [{ material_id: 5 }] });
  });

  test.each([
    ['固定提成金额', 5, 5],
    ['按销售利润百分比提成', 0.05, 5],
    ['按实际销售金额百分比提成', 0, 0],
  ] as const)('commission %s', (commission_type, commission_money, shown) => {
    const sent = { commission_type, commission_money };
    const edited = convertPosCommissionData(sent, false);
    expect(edited.commission_money).toBe(shown);
    expect(convertPosCommissionData(edited, true)).toEqual(sent);
  });
});

describe('prices of a spec', () => {
  const costs = { item_cost_price: 6, item_transfer_price: 2.5 };
  const spec = { convert_rate: 1, item_grade_regular_price: 10 };

  test('the standard price tells both rates, which are cut', () => {
    expect(withRegularPrice({ convert_rate: 4 }, costs, 12)).toMatchObject({
      item_grade_cost_price_profit_rate: -100,
      item_grade_transfer_price_profit_rate: 16.66,
    });
    expect(withRegularPrice(spec, costs, 0)).toMatchObject({ item_grade_cost_price_profit_rate: 0 });
    expect(withRates({ ...spec, convert_rate: 2 }, { item_cost_price: 4 })).toMatchObject({
      item_grade_regular_price: 10,
      item_grade_cost_price_profit_rate: 20,
    });
  });

  test.each([
    ['item_grade_cost_price_profit_rate', 40, 10],
    ['item_grade_cost_price_profit_rate', 100, 0],
    ['item_grade_transfer_price_profit_rate', 20, 3.13],
    // A profit rate can't exceed 100%.
    ['item_grade_cost_price_profit_rate', 120, 10],
  ] as const)('%s of %s makes the price %s', (rate, percent, price) => {
    expect(withProfitRate(spec, costs, rate, percent).item_grade_regular_price).toBe(price);
  });

  test('a rate without a cost price leaves the standard price', () => {
    expect(withProfitRate(spec, {}, 'item_grade_cost_price_profit_rate', 30)).toBe(spec);
  });

  test('a typed rate stays, and the other one follows', () => {
    expect(withProfitRate(spec, costs, 'item_grade_cost_price_profit_rate', 33.33)).toMatchObject({
      item_grade_regular_price: 9,
      item_grade_cost_price_profit_rate: 33.33,
      item_grade_transfer_price_profit_rate: 72.22,
    });
  });

  test('bounds name the prices beyond them; a price of 0 is not set', () => {
    const prices = {
      item_grade_regular_price: 4,
      item_grade_level2_price: 0,
      item_grade_level3_price: 3,
      item_grade_level4_price: 6,
    };
    expect(validateSalePrice(prices, 5, 0)).toEqual({
      invalidMinPriceNames: ['标准售价', '售价3'],
      invalidMaxPriceNames: [],
    });
    expect(validateSalePrice(prices, undefined, 5).invalidMaxPriceNames).toEqual(['售价4']);
    expect(validateSalePrice({ item_grade_regular_price: 100 }, 100, 100)).toEqual({
      invalidMinPriceNames: [],
      invalidMaxPriceNames: [],
    });
  });
});

describe('prices of the goods', () => {
  const priced = goods({
    item_cost_price: 8,
    item_transfer_price: 10,
    item_transfer_gross: 25,
    item_wholesale_price: 12,
    item_spec_list: [{ ...main, item_grade_regular_price: 20 }],
  });

  test('another cost price moves the price of a fixed markup, and else the markup', () => {
    const changed = withCostPrice({ ...priced, item_transfer_fixed_gross: true }, 10);
    expect(changed).toMatchObject({ item_transfer_price: 12.5, item_wholesale_gross: 20 });
    expect(changed).not.toHaveProperty('item_wholesale_price');
    // The specs are calculated with the new price.
    expect(mainSpecOf(changed as ProductEditorValues)).toMatchObject({
      item_grade_cost_price_profit_rate: 50,
      item_grade_transfer_price_profit_rate: 37.5,
    });
    expect(withCostPrice(priced, 10)).toMatchObject({ item_transfer_gross: 0 });
    expect(withCostPrice(priced, 0)).toMatchObject({ item_transfer_gross: 0, item_wholesale_gross: 0 });
    expect(withCostPrice({ ...priced, item_transfer_fixed_gross: true }, 3.33333333)).toMatchObject({
      item_transfer_price: 4.1667,
    });
  });

  test('a typed price has its markup, as a rate or as an amount', () => {
    expect(withProductPrice('transfer')(priced, 0)).toMatchObject({ item_transfer_gross: -100 });
    expect(withProductPrice('wholesale')({ ...priced, item_wholesale_fix_type: 2 }, 11)).toMatchObject({
      item_wholesale_gross: 3,
    });
    expect(withProductPrice('wholesale')(goods({ item_wholesale_fix_type: 2 }), 11)).toMatchObject({
      item_wholesale_gross: 11,
    });
    expect(withMarkup('transfer')(priced, 50)).toMatchObject({ item_transfer_price: 12 });
    expect(withMarkup('transfer')(goods({ item_transfer_price: 10 }), 50)).toEqual({ item_transfer_gross: 50 });
    expect(withMarkupKind('transfer')(priced, 2)).toMatchObject({ item_transfer_gross: 2 });
    expect(withMarkupKind('transfer')({ ...priced, item_transfer_fixed_gross: true }, 2)).toMatchObject({
      item_transfer_price: 33,
    });
  });
});

test('prices that two users have changed at once are measured against each other', () => {
  const spec = { ...main, item_grade_regular_price: 20 };
  const opened = goods({
    item_cost_price: 8,
    item_transfer_price: 10,
    item_transfer_gross: 25,
    item_spec_list: [spec],
  });
  const held = { ...opened, ...withCostPrice(opened, 5) };
  const now = { ...opened, ...withProductPrice('transfer')(opened, 15) };
  const merged = { ...now, item_cost_price: 5, item_transfer_gross: 100 };
  const both = withPricesOfBoth(merged, { opened, held, now });
  expect(both).toMatchObject({ item_cost_price: 5, item_transfer_price: 15, item_transfer_gross: 200 });
  expect(mainSpecOf(both)).toMatchObject({
    item_grade_cost_price_profit_rate: 75,
    item_grade_transfer_price_profit_rate: 25,
  });
  expect(withPricesOfBoth(merged, { opened, held: opened, now })).toBe(merged);
});

describe('specs follow their goods', () => {
  const box: ItemSpec = {
    spec_name: '箱装',
    spec_code: 'A2',
    spec_unit_name: '箱',
    convert_rate: 12,
    scene_list: ['OFFLINE', 'WHOLESALE'],
    barcode_scale_label_num: 5,
  };
  const named = goods({ item_name: '酸奶', item_code: 'B1', item_spec_list: [main, box] });

  test('the main one repeats them, the others only where tills want it', () => {
    expect(alignedSpecs(named, '商超')).toMatchObject([{ spec_name: '酸奶', spec_code: 'B1' }, { convert_rate: 12 }]);
    expect(alignedSpecs(named, '其它')).toMatchObject([{}, { spec_unit_name: '盒', convert_rate: 1 }]);
    expect(alignedSpecs({ ...named, item_type: 'COMBINE_ITEM' }, '商超')).toMatchObject([
      { scene_list: ['OFFLINE'] },
      { scene_list: ['WHOLESALE'] },
    ]);
    // If another spec is sold at the tills, the save refuses the goods instead of changing them silently.
    const moved = [{ ...main, scene_list: [] }, box];
    expect(alignedSpecs({ ...named, item_type: 'COMBINE_ITEM', item_spec_list: moved }, '商超')).toMatchObject([
      { scene_list: [] },
      { scene_list: box.scene_list },
    ]);
    expect(alignedSpecs(goods({ item_spec_list: [], item_name: '酸奶' }), '商超')).toMatchObject([
      { spec_name: '酸奶', main_spec_flag: true, scene_list: ['OFFLINE'] },
    ]);
  });

  test('a change of something else leaves them alone', () => {
    const untouched = { ...named, valid_period: 3 };
    expect(aligned(named, untouched, '其它')).toBe(untouched);
  });

  test('specs that come back from another screen keep what the goods have learnt meanwhile', () => {
    const held = goods({ pinyin: 'SN', item_spec_list: [{ ...main, spec_pinyin: 'SN' }] });
    const edited = { ...held, item_spec_list: [{ ...main, spec_pinyin: '', item_grade_level2_price: 9 }, box] };
    expect(aligned(held, edited, '商超').item_spec_list).toMatchObject([
      { spec_pinyin: 'SN', item_grade_level2_price: 9 },
      box,
    ]);
  });

  test('a spec in another unit keeps its price, and the mall its name; a box is left out when the goods are saved', () => {
    const priced = { item_grade_regular_price: 20, item_grade_package_actived: true };
    const online: ItemSpec = { ...main, ...priced, spec_unit_name: '盒', online_spec_name: '盒' };
    const specs = [
      { ...online, scene_list: ['OFFLINE' as const, 'ONLINE' as const] },
      { ...box, ...priced },
    ];
    const changed = { ...goods({ item_cost_price: 5, item_spec_list: specs }), unit_name: '袋' };
    const item_spec_list = alignedSpecs(changed, '其它');
    expect(item_spec_list).toMatchObject([
      { online_spec_name: '袋', item_grade_package_actived: true },
      { item_grade_regular_price: 20, item_grade_cost_price_profit_rate: 75 },
    ]);
    expect(savedForm({ ...changed, item_spec_list }, { userId: 8 }).item_spec_list).toMatchObject([
      { item_grade_package_actived: false },
      { item_grade_package_actived: false },
    ]);
  });

  test.each([
    ['KG', true],
    ['斤', true],
    ['盒', false],
  ])('the base unit %s', (unit, isWeighed) => {
    const box = { spec_unit_name: unit, convert_rate: 12 };
    const assist = { item_assist_unit: unit, item_assist_rate: 12 };
    const purchase = { unit_name: '个', item_purchase_unit: unit, item_purchase_rate: 12 };
    const item_bars = [{ item_bar_code: '69', item_bar_unit: unit, item_bar_rate: 12 }];
    const held = goods({ ...assist, ...purchase, item_bars, item_spec_list: [main, box] });
    const changed = withProductBaseUnit(held, unit);
    expect(changed).toMatchObject({
      item_weight_flag: isWeighed,
      item_wholesale_unit: unit,
      item_wholesale_rate: 1,
      // One box can't be twelve boxes.
      item_assist_rate: 1,
      item_bars: [{ item_bar_rate: 1 }],
      item_spec_list: [main, { convert_rate: 1 }],
    });
    expect(changed).not.toHaveProperty('item_assist_unit');
  });

  test('goods of one spec at the tills keep the last that was chosen', () => {
    const kit = goods({ item_type: 'DOC_MAKE' });
    expect(withSpec([main, box], { ...box, spec_name: '新' }, 2, kit, '商超')).toMatchObject([
      { scene_list: [] },
      { scene_list: ['WHOLESALE'], barcode_scale_label_num: undefined },
      { spec_name: '新', convert_rate: 1, spec_unit_name: '盒' },
    ]);
    expect(withSpec([main, box], { ...box, scene_list: ['ONLINE'] }, 1, goods(), '商超')).toMatchObject([
      { scene_list: ['OFFLINE'] },
      { scene_list: ['ONLINE'], barcode_scale_label_num: undefined, convert_rate: 12 },
    ]);
  });

  test('a new spec gets the number that a save without a reply has given it, and never that of another one', () => {
    const saved = { ...box, spec_num: 2 };
    const numberOf = (spec: ItemSpec, opened: ItemSpec[]) =>
      numberedSpecs([main, spec], [main, saved], [main, ...opened])[1]!.spec_num;
    expect(numberOf(box, [])).toBe(2);
    // A removed spec, and a spec of another user.
    expect(numberOf(box, [saved])).toBeUndefined();
    expect(numberOf({ ...box, spec_name: '袋装' }, [])).toBeUndefined();
    // Goods have one main spec, even if its name has changed.
    const renamed = { ...main, spec_num: undefined, spec_name: '酸奶', spec_code: 'B1' };
    expect(numberedSpecs([renamed], [saved, main], [])).toMatchObject([{ spec_num: 1 }]);
  });

  test('new goods and their specs are numbered apart', () => {
    const begun = goods({ item_num: 0, item_code: 'X', item_spec_list: [main, box, { ...box }] });
    const codes = { item_code: '0501', item_bar: '21' };
    const numbered = withGeneratedCodes(begun, codes, { item_code_generator_enable: true });
    expect(numbered.item_spec_list!.map(({ spec_code, bar_code }) => [spec_code, bar_code])).toEqual([
      ['0501', '21'],
      ['0502', '22'],
      ['0503', '23'],
    ]);
    expect(numbered).toMatchObject({ item_code: '0501' });
    expect(numbered).not.toHaveProperty('bar_code');
    expect(generateCodeOrBar(['A1', 'A1-2'], 'A1', undefined)).toBe('A1-3');
    expect(generateCodeOrBar(['', undefined], undefined, undefined)).toBe('');
    const typed = (code?: string) => code === '690';
    const all = { item_code_generator_enable: true, item_bar_generator_enable: true };
    expect(withGeneratedCodes({ ...begun, bar_code: '690' }, codes, all, typed)).toMatchObject({
      item_code: '0501',
      bar_code: '690',
      item_spec_list: [{ spec_code: '0501', bar_code: '690' }, { bar_code: '22' }, { bar_code: '23' }],
    });
    // Without generated barcodes the goods keep their own, too, and the till needs it in the main spec.
    const [, second] = withGeneratedCodes(begun, codes, all).item_spec_list!;
    const scanned = { ...begun, bar_code: '690', item_spec_list: [main, { ...box, bar_code: '691' }, second!] };
    const isTyped = (code?: string) => !!code && code !== 'X';
    expect(
      withGeneratedCodes(scanned, { item_code: '0601', item_bar: '31' }, {}, isTyped).item_spec_list,
    ).toMatchObject([
      { spec_code: '0601', bar_code: '690' },
      { spec_code: 'A2', bar_code: '691' },
      { spec_code: '0602', bar_code: '32' },
    ]);
    const long = '12345678901234567890';
    expect(generateCodeOrBar([long, '12345678901234567891'], long, undefined)).toBe('12345678901234567892');
  });
});

describe('other units', () => {
  const both = { enableAssistUnit: true, enableAssistQty: true };
  const wholesale: ItemSpec = { spec_name: '箱', spec_unit_name: '箱', convert_rate: 12, scene_list: ['WHOLESALE'] };
  const online: ItemSpec = {
    spec_name: '网',
    scene_list: ['ONLINE', 'WHOLESALE'],
    spec_unit_name: '盒',
    convert_rate: 1,
  };
  const opened = goods({
    item_purchase_unit: '箱',
    item_purchase_rate: 12,
    item_wholesale_unit: '箱',
    item_wholesale_rate: 12,
    item_spec_list: [{ ...main, spec_unit_name: '盒', scene_list: ['OFFLINE', 'WHOLESALE'] }, wholesale, online],
  });
  const unit = { name: '件', rate: 6, pinyin: 'j' };

  test('the wholesale spec goes with the wholesale unit, the main spec never', () => {
    const picked = withWholesaleUnit(beginUnits(opened), { unit, pinyin: 'j' });
    expect(picked.item_spec_list).toMatchObject([
      { spec_unit_name: '盒', convert_rate: 1 },
      { spec_name: '件', spec_unit_name: '件', convert_rate: 6 },
      { spec_unit_name: '盒' },
    ]);
    const named = { ...opened, item_spec_list: [{ ...wholesale, spec_name: '大箱' }] };
    expect(withWholesaleUnit(beginUnits(named), { unit, pinyin: 'dx' }).item_spec_list).toMatchObject([
      { spec_name: '大箱', spec_unit_name: '件', spec_pinyin: 'dx' },
    ]);
  });

  test('some companies get a spec for each wholesale unit, with codes of their own', () => {
    const bare = goods({ item_code: '7', item_spec_list: [{ ...main, spec_code: '7' }] });
    const adds = { base: { name: '盒', rate: 1, pinyin: 'h' }, autoCode: { item_code: '9', item_bar: '20' } };
    expect(withWholesaleUnit(beginUnits(bare), { unit, pinyin: 'j', adds }).item_spec_list).toMatchObject([
      { main_spec_flag: true },
      { spec_name: '盒', convert_rate: 1, spec_code: '9', bar_code: '20', scene_list: ['WHOLESALE'] },
      { spec_name: '件', convert_rate: 6, spec_code: '10', bar_code: '21' },
    ]);
  });

  test('taking back an assist unit brings back the units that it reset, and nothing else', () => {
    const begun = { ...beginUnits(opened), item_inventory_unit: '托', item_inventory_rate: 40 };
    const chosen = { ...begun, ...withProductAssistUnit(begun, { name: '斤', rate: 0.5 }, both) };
    expect(chosen).toMatchObject({ item_purchase_unit: '盒', item_purchase_rate: 1, item_inventory_unit: '盒' });
    const again = { ...chosen, ...withProductAssistUnit(chosen, { name: '两', rate: 0.05 }, both) };
    expect(valuesIn(withoutAssistUnit(again))).toEqual({
      ...opened,
      item_inventory_unit: '托',
      item_inventory_rate: 40,
    });
  });

  test('costs of the last delivery keep the units; so does a single setting', () => {
    const latest = beginUnits({ ...opened, item_cost_mode: '最后进价法' });
    expect(withProductAssistUnit(latest, unit, both)).not.toHaveProperty('item_purchase_unit');
    expect(withProductAssistUnit(beginUnits(opened), unit, { ...both, enableAssistQty: false })).not.toHaveProperty(
      'item_purchase_unit',
    );
  });

  test('a first assist unit leaves one wholesale spec; another one takes its place', () => {
    const first = { ...opened, item_assist_unit: '斤', item_assist_rate: 0.5 };
    expect(assistSpecs(opened, first, 'j')).toMatchObject([
      { main_spec_flag: true, scene_list: ['OFFLINE', 'WHOLESALE'] },
      { spec_name: '网', scene_list: ['ONLINE'] },
      { spec_name: '斤', spec_unit_name: '斤', convert_rate: 0.5, wholesale_enable: true },
    ]);
    const byWeight = { ...wholesale, spec_unit_name: '斤', item_grade_regular_price: 10 };
    const held = { ...first, item_cost_price: 6, item_spec_list: [main, byWeight, wholesale] };
    expect(assistSpecs(held, { ...held, item_assist_unit: '公斤', item_assist_rate: 1 }, '')).toMatchObject([
      main,
      { spec_unit_name: '公斤', convert_rate: 1, item_grade_cost_price_profit_rate: 40 },
      { spec_unit_name: '箱' },
    ]);
  });
});

describe('what keeps a record from being saved', () => {
  const context = {
    settings: {
      property_list: [
        { id: 1, sort_num: 1, extended_property_name: '产季', required_flag: true },
        {
          id: 2,
          sort_num: 2,
          extended_property_name: '等级',
          required_flag: true,
          extended_property_type_enum: 'PARAM',
          params: ['A级'],
        },
        // An attribute without options
        {
          id: 3,
          sort_num: 3,
          extended_property_name: '产区',
          required_flag: true,
          extended_property_type_enum: 'PARAM',
        },
        {
          id: 4,
          sort_num: 4,
          extended_property_name: '口味',
          required_flag: true,
          extended_property_type_enum: 'PARAM',
          params: [],
        },
      ],
    },
    session: {
      user: { branchProduct: 'Tamblo商超管理系统(V2020)' },
      unionUser: { company: { id: 1 } },
      setting: { enableAssistUnit: true, enableAssistQty: true },
    },
  } as unknown as ProductContext;
  const full = goods({ item_name: '牛奶', properties: { 1: '春', 2: 'A级' } });
  const offline: ItemSpec = { spec_name: '箱', convert_rate: 12, scene_list: ['OFFLINE'] };

  test.each<[Partial<ProductEditorValues>, string | undefined]>([
    [{}, undefined],
    [{ item_name: '<b>' }, '商品名称包含非法字符'],
    [{ properties: {} }, '请输入产季'],
    [{ properties: { 1: '春' } }, '请选择等级'],
    [
      { item_bars: [{ item_bar_code: '1', item_bar_unit: '桶', item_bar_rate: 1 }] },
      '一品多码单位必须是商品档案中单位的一种',
    ],
    [{ item_type: 'COMBINE_ITEM', item_cost_mode: '手工指定' }, '组合商品对应成本核算方式必须为加权平均法或最后进价法'],
    [
      { item_purchase_unit: '箱', item_purchase_rate: 12, item_wholesale_unit: '箱', item_wholesale_rate: 10 },
      '【采购单位，批发单位】换算率不一致',
    ],
    [{ item_spec_list: [main, { spec_name: '箱' }] }, '请输入规格【箱】换算率'],
    [{ item_spec_list: [offline] }, '基础规格需要设置第一条为主规格'],
    [{ item_spec_list: [{ ...main, scene_list: ['ONLINE'] }] }, '主规格的应用范围必须包含线下'],
    [{ item_spec_list: [main, offline] }, undefined],
    [
      { item_type: 'NONE_INVENTORY', item_spec_list: [main, offline] },
      '非库存商品、成分商品、组合商品、制单组合商品、自定义组合商品，只能有一条规格可勾选线下应用范围',
    ],
    [
      { item_spec_list: [{ ...main, item_grade_regular_price: 4, item_grade_min_price: 5 }] },
      '规格【牛奶】的【标准售价】不能低于线下最低售价5',
    ],
    [
      {
        item_assist_unit: '斤',
        item_spec_list: [main, { spec_name: '箱', spec_unit_name: '箱', convert_rate: 1, scene_list: ['WHOLESALE'] }],
      },
      '批发规格【箱】的单位必须是辅助单位或批发单位',
    ],
  ])('%j', (item, problem) => {
    expect(productProblem({ ...full, ...item }, context, false)).toBe(problem);
  });

  test('a supplier is asked for where its terms are begun, or where the company wants one', () => {
    const begun = { ...full, store_item_supplier_dto: { gross_rate: 3 } };
    expect(productProblem(full, context, true)).toBeUndefined();
    // The terms were switched on and off again.
    const said = { gross_rate: 0, store_item_supplier_default: false };
    expect(productProblem({ ...full, store_item_supplier_dto: said }, context, true)).toBeUndefined();
    expect(productProblem(begun, context, true)).toBe('请选择供应商');
    expect(productProblem({ ...begun, supplier: { supplier_num: 1 } }, context, true)).toBe('请选择经营方式');
    const settings = { ...context.settings, add_item_must_add_store_item_supplier: true };
    expect(productProblem(full, { ...context, settings }, true)).toBe('请选择供应商');
  });

  const spec: ItemSpec = {
    spec_code: '1',
    spec_name: '箱',
    spec_pinyin: 'x',
    spec_unit_name: '箱',
    convert_rate: 12,
    scene_list: ['OFFLINE'],
  };
  test.each<[Partial<ItemSpec>, string | undefined]>([
    [{}, undefined],
    [{ barcode_scale_label_num: 99 }, undefined],
    [{ barcode_scale_label_num: 2.5 }, '条码秤标签号输入范围是0~99整数'],
    [{ barcode_scale_label_num: -1 }, '条码秤标签号输入范围是0~99整数'],
    [{ spec_code: '' }, '请输入规格代码'],
    [{ scene_list: [] }, '请选择应用范围'],
    // A wrong price is reported before a missing unit.
    [
      { spec_unit_name: '', item_grade_regular_price: 4, item_grade_min_price: 5 },
      '规格的【标准售价】不能低于线下最低售价5',
    ],
    [{ spec_name: '牛奶', spec_code: 'A1' }, '名称牛奶已存在'],
    [{ spec_code: 'A1' }, '代码A1已存在'],
  ])('a spec with %j', (change, problem) => {
    expect(specProblem({ ...spec, ...change }, [main], {})).toBe(problem);
  });
  test('applications need no codes', () => {
    expect(specProblem({ ...spec, spec_code: '' }, [main], { itemApplication: true })).toBeUndefined();
  });
});

test('a price that the register knows is that of the main spec, with its profit rates', () => {
  const changed = { ...goods(), ...registerData.follow.price(goods({ item_cost_price: 7 }), 3.5) };
  expect(changed.item_spec_list).toMatchObject([
    { item_grade_regular_price: 3.5, item_grade_cost_price_profit_rate: -100 },
  ]);
  expect(registerData.read(changed)).toMatchObject({ price: 3.5 });
  expect(['3.5', '面议', undefined].map((price) => priceIn({ price }))).toEqual([3.5, 0, 0]);
});

test('new goods begin with the template, without its name, codes and further specs', () => {
  const template: ProductRecord = {
    ...plainProduct(),
    item_name: '旧',
    item_code: '1',
    unit_name: '公斤',
    item_weight_flag: true,
    made_in: '',
    valid_period: 5,
    item_bars: [{ item_bar_code: '1', item_bar_rate: 1 }],
    item_spec_list: undefined,
    item_specs: [
      { ...main, scene_list: ['OFFLINE', 'ONLINE'], item_grade_discounted: false, item_grade_regular_price: 9 },
      { spec_name: '箱' },
    ],
  };
  const begun = fromTemplate(template);
  expect(begun).toMatchObject({ item_name: '', item_code: '', item_bars: [], unit_name: '公斤', valid_period: 5 });
  expect(begun.item_spec_list).toMatchObject([
    {
      spec_unit_name: '公斤',
      weight_flag: true,
      scene_list: ['OFFLINE', 'ONLINE'],
      item_grade_discounted: false,
      item_grade_regular_price: 0,
    },
  ]);
  expect(begun.item_spec_list![0]).not.toHaveProperty('spec_num');
  expect(fromTemplate(null)).toEqual(plainProduct());
});

test('barcodes follow the rates of their units, unless another one was typed', () => {
  const bar = (item_bar_unit: string, item_bar_rate: number) => ({ item_bar_code: '69', item_bar_unit, item_bar_rate });
  const before = goods({ item_purchase_unit: '箱', item_purchase_rate: 12, item_bars: [bar('箱', 12), bar('箱', 10)] });
  expect(withBarRates(before, { ...before, item_purchase_rate: 24 })).toEqual({
    item_bars: [bar('箱', 24), bar('箱', 10)],
  });
});

test('a copy is new goods, which wholesale clients find', () => {
  const units = { item_assist_unit: '', item_wholesale_unit: '箱', item_wholesale_rate: 10 };
  const copy = copyOfProduct({ item_num: 7, ...units, item_specs: [main] });
  expect(copy).toMatchObject({
    item_num: 0,
    item_spec_list: [{ spec_code: 'A1' }, { spec_name: '箱', spec_unit_name: '箱', convert_rate: 10 }],
  });
  expect(copy.item_spec_list![0]).not.toHaveProperty('spec_num');
  expect(copyOfProduct({ item_specs: [{ ...main, scene_list: ['WHOLESALE'] }] }).item_spec_list).toHaveLength(1);
});

test('a copy shares only the main barcode, which its save or approval checks', () => {
  const box: ItemSpec = { spec_num: 2, spec_code: 'A2', bar_code: '692', scene_list: ['WHOLESALE'] };
  const item_bars = [{ item_bar_code: '693', item_bar_rate: 1 }];
  const item_specs = [{ ...main, bar_code: '691' }, box];
  expect(copyOfProduct({ item_num: 7, bar_code: '691', item_bars, item_specs })).toMatchObject({
    bar_code: '691',
    item_bars: [],
    item_spec_list: [{ bar_code: '691' }, { spec_code: 'A2', bar_code: '' }],
  });
});
