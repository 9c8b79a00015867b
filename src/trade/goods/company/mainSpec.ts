import { pick } from '#/services/http/pick';
import type {
  GeneratedCodes,
  ItemSpec,
  ProductEditorValues,
  ProductSettingParams,
} from '#/trade/goods/company/companyGoods';
import { type GoodsLine, hasManyTillSpecs } from '#/trade/goods/company/productKinds';
import { disabledSpecRate, isSoldIn, specInUnit } from '#/trade/goods/company/specPrices';
import { isWeight } from '#/trade/goods/goodsUnits';
import { freeCode } from '#/trade/goods/record/gradeLines';

type Values = ProductEditorValues;

export const mainSpecOf = ({ item_spec_list }: Pick<Values, 'item_spec_list'>): ItemSpec | undefined =>
  item_spec_list.find(({ main_spec_flag }) => main_spec_flag);

/** Changes the main spec alone. Without one nothing changes. */
export function withMainSpec(values: Values, change: (spec: ItemSpec) => ItemSpec): Partial<Values> {
  const main = mainSpecOf(values);
  return main ? { item_spec_list: values.item_spec_list.map((spec) => (spec === main ? change(spec) : spec)) } : {};
}

const inBaseUnit = (spec: ItemSpec, values: Values): ItemSpec => ({
  ...specInUnit(spec, values, { name: values.unit_name, rate: 1 }),
  weight_flag: !!values.item_weight_flag,
});

const mirrored = (spec: ItemSpec, values: Values): ItemSpec => ({
  ...inBaseUnit(spec, values),
  spec_code: values.item_code,
  spec_name: values.item_name,
  spec_pinyin: values.pinyin,
  bar_code: values.bar_code,
  main_spec_flag: true,
});

/** Product lines whose tills sell specs of any rate. */
const FREE_RATES: GoodsLine[] = ['商超', '水果', '熟食', '零食'];

/** The specs after the goods have changed: the main one repeats them, and tills sell the others as far as they can. */
export function alignedSpecs(values: Values, line: GoodsLine): ItemSpec[] {
  const { item_spec_list: specs, item_type, unit_name } = values;
  if (!specs.length) return [{ ...mirrored({}, values), scene_list: ['OFFLINE'] }];

  const atTills = specs.filter((spec) => isSoldIn(spec, 'OFFLINE'));
  // The user has given the tills to another spec. `productChecks.ts` decides whether goods can be saved like that.
  const isElsewhere = atTills.length > 0 && atTills.every(({ main_spec_flag }) => !main_spec_flag);
  const named = specs.map((spec): ItemSpec => {
    const { online_spec_name: online } = spec;
    const isOnline = isSoldIn(spec, 'ONLINE');
    if (!spec.main_spec_flag) return { ...spec, online_spec_name: isOnline ? online : '' };
    // The mall calls it by its unit, unless it has got a name of its own there.
    const isNamed = online && online !== spec.spec_unit_name;
    return {
      ...mirrored(spec, values),
      scene_list: spec.scene_list?.length || isElsewhere ? spec.scene_list : ['OFFLINE'],
      online_spec_name: !isOnline ? '' : isNamed ? online : unit_name,
    };
  });
  if (!hasManyTillSpecs(item_type))
    return isElsewhere ? named : named.map((spec) => (spec.main_spec_flag ? spec : offTheTills(spec)));
  if (FREE_RATES.includes(line)) return named;
  return named.map((spec) => (isSoldIn(spec, 'OFFLINE') ? inBaseUnit(spec, values) : spec));
}

/** Only tills know the number of a label on a scale. */
export const offTheTills = (spec: ItemSpec): ItemSpec =>
  isSoldIn(spec, 'OFFLINE')
    ? {
        ...spec,
        scene_list: spec.scene_list!.filter((scene) => scene !== 'OFFLINE'),
        barcode_scale_label_num: undefined,
      }
    : spec;

/** What a till can only sell in the base unit is sold in it. */
export const withTillUnit = (spec: ItemSpec, values: Values, line: GoodsLine): ItemSpec =>
  disabledSpecRate(spec, values, line) ? inBaseUnit(spec, values) : spec;

/** The specs with one that was edited, or with a new one at the end. Some goods have one spec at the tills, the last. */
export function withSpec(specs: readonly ItemSpec[], edited: ItemSpec, index: number, values: Values, line: GoodsLine) {
  const isAtTills = isSoldIn(edited, 'OFFLINE');
  const isOnly = isAtTills && !hasManyTillSpecs(values.item_type);
  const others = isOnly ? specs.map(offTheTills) : specs;
  const spec = isAtTills ? withTillUnit(edited, values, line) : { ...edited, barcode_scale_label_num: undefined };
  return [...others.slice(0, index), spec, ...others.slice(index + 1)];
}

/**
 * New specs with the numbers that an earlier save has given them. The code alone doesn't tell them: one that was `opened` and
 * taken out leaves its code to the next, and a colleague's new spec gets the same.
 */
export function numberedSpecs(specs: readonly ItemSpec[], saved: readonly ItemSpec[], opened: readonly ItemSpec[]) {
  const known = new Set(opened.map(({ spec_num }) => spec_num));
  const made = saved.filter(({ spec_num }) => !known.has(spec_num));
  const isSame = (one: ItemSpec, other: ItemSpec) =>
    one.main_spec_flag || other.main_spec_flag
      ? one.main_spec_flag === other.main_spec_flag
      : !!one.spec_code && one.spec_code === other.spec_code && one.spec_name === other.spec_name;
  return specs.map(
    (spec): ItemSpec => ({ ...spec, spec_num: spec.spec_num ?? made.find((other) => isSame(spec, other))?.spec_num }),
  );
}

/** What the main spec repeats, and where it holds that. */
const REPEATED = ['item_code', 'item_name', 'unit_name', 'item_weight_flag', 'bar_code', 'pinyin'] as const;
const MIRRORED = ['spec_code', 'spec_name', 'spec_unit_name', 'weight_flag', 'bar_code', 'spec_pinyin'] as const;

/** A changed record with its specs in line. Changes of something else leave them as they are. */
export function aligned<Changed extends Values>(before: Values, after: Changed, line: GoodsLine): Changed {
  if (REPEATED.some((field) => before[field] !== after[field]))
    return { ...after, item_spec_list: alignedSpecs(after, line) };
  const main = before.item_spec_list !== after.item_spec_list && mainSpecOf(before);
  // A screen that edits specs has got them when it opened. The goods may have a new short code or new codes since.
  return main ? { ...after, ...withMainSpec(after, (spec) => ({ ...spec, ...pick(main, MIRRORED) })) } : after;
}

/** Changes the base unit, with which all units of fixed rate begin again. */
export const withProductBaseUnit = (unit_name: string): Partial<Values> => ({
  unit_name,
  item_weight_flag: isWeight(unit_name),
  item_purchase_unit: unit_name,
  item_purchase_rate: 1,
  item_transfer_unit: unit_name,
  item_transfer_rate: 1,
  item_wholesale_unit: unit_name,
  item_wholesale_rate: 1,
  item_inventory_unit: unit_name,
  item_inventory_rate: 1,
});

/** The wholesale spec that stood for the wholesale unit stands for another one. */
export function withWholesaleSpecIn(values: Values, unit: string, pinyin: string): ItemSpec[] {
  const { item_spec_list: specs, item_wholesale_unit } = values;
  const follower = specs.find(
    (spec) =>
      !spec.main_spec_flag &&
      isSoldIn(spec, 'WHOLESALE') &&
      (!spec.spec_unit_name || spec.spec_unit_name === item_wholesale_unit),
  );
  return specs.map((spec) =>
    spec === follower
      ? { ...specInUnit(spec, values, { name: unit, rate: 1 }), spec_name: unit, spec_pinyin: pinyin }
      : spec,
  );
}

/** A code or barcode for a new spec, which none of the others has. */
export const generateCodeOrBar = (
  used: readonly (string | undefined)[],
  own: string | undefined,
  generated: string | undefined,
): string => freeCode(generated || own || '', used);

/** What the codes of new specs are made of. Barcodes of applications are made when they are passed. */
export interface CodeSource {
  autoCode?: GeneratedCodes;
  itemApplication?: boolean;
}

/** Codes for a new spec beside these. */
export const newSpecCodes = (
  specs: readonly ItemSpec[],
  { item_code, bar_code }: Pick<Values, 'item_code' | 'bar_code'>,
  { autoCode = {}, itemApplication }: CodeSource,
): Required<Pick<ItemSpec, 'spec_code' | 'bar_code'>> => {
  const codes = specs.map((spec) => spec.spec_code);
  const bars = specs.map((spec) => spec.bar_code);
  return {
    spec_code: generateCodeOrBar(codes, item_code, autoCode.item_code),
    bar_code: itemApplication ? '' : generateCodeOrBar(bars, bar_code, autoCode.item_bar),
  };
};

/**
 * Codes for new goods whose category was chosen, and for all their specs. The main spec is named like the goods. A code
 * or barcode that `isTyped` stays.
 */
export function withGeneratedCodes(
  values: Values,
  { item_code, item_bar }: GeneratedCodes,
  settings: Pick<ProductSettingParams, 'item_code_generator_enable' | 'item_bar_generator_enable'>,
  isTyped: (code: string | undefined) => boolean = () => false,
): Partial<Values> {
  const code = settings.item_code_generator_enable && isTyped(values.item_code) ? values.item_code : item_code;
  const bar = settings.item_bar_generator_enable && isTyped(values.bar_code) ? values.bar_code : item_bar;
  const codes = [item_code, code];
  const bars = [item_bar, bar];
  const item_spec_list = values.item_spec_list.map((spec) => {
    const { main_spec_flag } = spec;
    const spec_code = main_spec_flag ? code : generateCodeOrBar(codes, values.item_code, item_code);
    const bar_code = main_spec_flag ? bar : generateCodeOrBar(bars, values.bar_code, item_bar);
    codes.push(spec_code);
    bars.push(bar_code);
    return { ...spec, spec_code, bar_code };
  });
  return {
    item_spec_list,
    ...(settings.item_code_generator_enable && { item_code: code }),
    ...(settings.item_bar_generator_enable && { bar_code: bar }),
  };
}
