import { isWeight } from '#/services/goods/units';
import { pick } from '#/services/http/pick';
import type {
  GeneratedCodes,
  ItemSpec,
  ProductEditorValues,
  ProductSettingParams,
} from '#/trade/goods/company/companyGoods';
import { withBarRates } from '#/trade/goods/company/itemBars';
import { type GoodsLine, hasManyTillSpecs } from '#/trade/goods/company/productKinds';
import { disabledSpecRate, isSoldIn, specInUnit } from '#/trade/goods/company/specPrices';
import { freeCode } from '#/trade/goods/record/gradeLines';

type Values = ProductEditorValues;

export const mainSpecOf = ({ item_spec_list }: Pick<Values, 'item_spec_list'>): ItemSpec | undefined =>
  item_spec_list.find(({ main_spec_flag }) => main_spec_flag);

/** Changes the main spec. Without one nothing changes. */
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

/** Product lines whose tills sell specs with any rate. */
const FREE_RATES: GoodsLine[] = ['商超', '水果', '熟食', '零食'];

/**
 * Returns the specs after a change of the goods. The main spec repeats their data, and the others follow the limits of
 * the tills.
 */
export function alignedSpecs(values: Values, line: GoodsLine): ItemSpec[] {
  const { item_spec_list: specs, item_type, unit_name } = values;
  if (!specs.length) return [{ ...mirrored({}, values), scene_list: ['OFFLINE'] }];

  const atTills = specs.filter((spec) => isSoldIn(spec, 'OFFLINE'));
  // The user has assigned the tills to another spec. `productChecks.ts` checks whether the goods can be saved.
  const isElsewhere = atTills.length > 0 && atTills.every(({ main_spec_flag }) => !main_spec_flag);
  const named = specs.map((spec): ItemSpec => {
    const { online_spec_name: online } = spec;
    const isOnline = isSoldIn(spec, 'ONLINE');
    if (!spec.main_spec_flag) return { ...spec, online_spec_name: isOnline ? online : '' };
    // The name in the mall is that of the unit, unless the user has typed another one.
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

/** Removes the spec from the tills, together with its scale label number, which only tills use. */
export const offTheTills = (spec: ItemSpec): ItemSpec =>
  isSoldIn(spec, 'OFFLINE')
    ? {
        ...spec,
        scene_list: spec.scene_list!.filter((scene) => scene !== 'OFFLINE'),
        barcode_scale_label_num: undefined,
      }
    : spec;

/** Returns the spec in the base unit if tills can't sell it in another one. */
export const withTillUnit = (spec: ItemSpec, values: Values, line: GoodsLine): ItemSpec =>
  disabledSpecRate(spec, values, line) ? inBaseUnit(spec, values) : spec;

/**
 * Returns the specs with the edited or added one. Some types of goods have one spec at the tills, which is then the
 * edited one.
 */
export function withSpec(specs: readonly ItemSpec[], edited: ItemSpec, index: number, values: Values, line: GoodsLine) {
  const isAtTills = isSoldIn(edited, 'OFFLINE');
  const isOnly = isAtTills && !hasManyTillSpecs(values.item_type);
  const others = isOnly ? specs.map(offTheTills) : specs;
  const spec = isAtTills ? withTillUnit(edited, values, line) : { ...edited, barcode_scale_label_num: undefined };
  return [...others.slice(0, index), spec, ...others.slice(index + 1)];
}

/**
 * Adds the numbers of an earlier save to new specs. The code isn't enough to identify them: it may come from a removed
 * spec in `opened`, or another user's new spec may have the same one.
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

/** Fields that the main spec repeats, in the goods and in the spec. */
const REPEATED = ['item_code', 'item_name', 'unit_name', 'item_weight_flag', 'bar_code', 'pinyin'] as const;
const MIRRORED = ['spec_code', 'spec_name', 'spec_unit_name', 'weight_flag', 'bar_code', 'spec_pinyin'] as const;

/** Returns the changed record with updated specs. Other changes leave the specs as they are. */
export function aligned<Changed extends Values>(before: Values, after: Changed, line: GoodsLine): Changed {
  if (REPEATED.some((field) => before[field] !== after[field]))
    return { ...after, item_spec_list: alignedSpecs(after, line) };
  const main = before.item_spec_list !== after.item_spec_list && mainSpecOf(before);
  // A screen for specs works on the data from its opening. The short code or the codes of the goods may have changed
  // since.
  return main ? { ...after, ...withMainSpec(after, (spec) => ({ ...spec, ...pick(main, MIRRORED) })) } : after;
}

/**
 * Changes the base unit and resets all units with a fixed rate. An assist unit, a spec or a barcode whose unit has the
 * same name holds one of it.
 */
export function withProductBaseUnit(values: Values, unit_name: string): Partial<Values> {
  const changes = {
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
    ...(values.item_assist_unit === unit_name && { item_assist_rate: 1 }),
    item_spec_list: values.item_spec_list.map((spec) =>
      spec.spec_unit_name === unit_name ? specInUnit(spec, values, { name: unit_name, rate: 1 }) : spec,
    ),
  };
  return { ...changes, ...withBarRates(values, { ...values, ...changes }) };
}

/** Returns the specs after a change of the wholesale unit. The spec for the old unit is changed to the new one. */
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

/** All codes and barcodes that were proposed for specs, to tell them from typed ones. */
const proposed = new Set<string | undefined>();

/** Returns a code or barcode for a new spec that no other spec has. */
export function generateCodeOrBar(
  used: readonly (string | undefined)[],
  own: string | undefined,
  generated: string | undefined,
): string {
  const code = freeCode(generated || own || '', used);
  proposed.add(code);
  return code;
}

/** The source of codes for new specs. Applications get their barcodes when they are accepted. */
export interface CodeSource {
  autoCode?: GeneratedCodes;
  itemApplication?: boolean;
}

/** Returns codes for a new spec in addition to the given specs. */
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
 * Adds codes to new goods and all their specs after the choice of a category. The main spec gets those of the goods.
 * Codes for which `isTyped` returns true stay.
 */
export function withGeneratedCodes(
  values: Values,
  { item_code, item_bar }: GeneratedCodes,
  settings: Pick<ProductSettingParams, 'item_code_generator_enable' | 'item_bar_generator_enable'>,
  isTyped: (code: string | undefined) => boolean = () => false,
): Partial<Values> {
  const { item_spec_list: specs } = values;
  const code = isTyped(values.item_code) ? values.item_code : item_code;
  const bar = isTyped(values.bar_code) ? values.bar_code : item_bar;
  const stays = (ofSpec: string | undefined) => isTyped(ofSpec) && !proposed.has(ofSpec);
  const codes = [item_code, code, ...specs.map((spec) => spec.spec_code).filter(stays)];
  const bars = [item_bar, bar, ...specs.map((spec) => spec.bar_code).filter(stays)];
  const numbered = (spec: ItemSpec): ItemSpec => {
    if (spec.main_spec_flag) return { ...spec, spec_code: code, bar_code: bar };
    const spec_code = stays(spec.spec_code) ? spec.spec_code : generateCodeOrBar(codes, values.item_code, item_code);
    const bar_code = stays(spec.bar_code) ? spec.bar_code : generateCodeOrBar(bars, values.bar_code, item_bar);
    codes.push(spec_code);
    bars.push(bar_code);
    return { ...spec, spec_code, bar_code };
  };
  return {
    item_spec_list: specs.map(numbered),
    ...(settings.item_code_generator_enable && { item_code: code }),
    ...(settings.item_bar_generator_enable && { bar_code: bar }),
  };
}
