import type { Setting } from '#/services/session/setting';
import type { ItemSpec, ProductEditorValues } from '#/trade/goods/company/companyGoods';
import { type CodeSource, newSpecCodes } from '#/trade/goods/company/mainSpec';
import { UNITS } from '#/trade/goods/company/productChecks';
import { getWHSSpecDefaultValue, isSoldIn, plainSpec, specInUnit, withRates } from '#/trade/goods/company/specPrices';

type Values = ProductEditorValues;
type FixedUnits = Pick<
  Values,
  `item_${(typeof UNITS)[number]}_${'unit' | 'rate'}` | 'item_assist_unit' | 'item_assist_rate'
>;

/** The values while the user edits units. Specs for wholesale clients follow the wholesale unit. */
export interface UnitDraft extends Values {
  /** The wholesale unit of the spec that follows it. */
  followedUnit: string;
  /** The units before the choice of an assist unit. */
  unitsBefore?: FixedUnits;
}

/** A chosen unit with its short code. */
interface ChosenUnit {
  name: string;
  rate: number;
  pinyin: string;
}

export const beginUnits = (values: Values): UnitDraft => ({
  ...values,
  followedUnit: values.item_wholesale_unit ?? '',
});
export const valuesIn = ({ followedUnit: _, unitsBefore: __, ...values }: UnitDraft): Values => values;

type AssistSetting = Pick<Setting, 'enableAssistUnit' | 'enableAssistQty'>;
/** Returns whether wholesale clients order by the assist unit, which needs both settings. */
export const ordersByAssist = ({ enableAssistUnit, enableAssistQty }: AssistSetting): boolean =>
  enableAssistUnit && enableAssistQty;

/** Returns the spec that follows the wholesale unit. The main spec always uses the base unit. */
const followerIn = ({ item_spec_list, followedUnit }: UnitDraft): ItemSpec | undefined =>
  item_spec_list.find(
    (spec) =>
      !spec.main_spec_flag && isSoldIn(spec, 'WHOLESALE') && (!followedUnit || spec.spec_unit_name === followedUnit),
  );

const replaced = (held: UnitDraft, change: (spec: ItemSpec) => ItemSpec): ItemSpec[] => {
  const follower = followerIn(held);
  return held.item_spec_list.map((spec) => (spec === follower ? withRates(change(spec), held) : spec));
};

/** Returns the name for the spec after a change of the unit. A name that the user has typed stays. */
export const followerName = (held: UnitDraft, unit: string): string => {
  const name = followerIn(held)?.spec_name;
  return name && held.followedUnit && name !== held.followedUnit ? name : unit;
};

interface WholesalePick {
  unit: ChosenUnit;
  /** The short code of the spec's name. */
  pinyin: string;
  /** Only for companies that need a spec for each wholesale unit: the base unit, and the source of new codes. */
  adds?: CodeSource & { base: ChosenUnit };
}

export function withWholesaleUnit(held: UnitDraft, { unit, pinyin, adds }: WholesalePick): Partial<UnitDraft> {
  const spec_name = followerName(held, unit.name);
  const specs = replaced(held, (spec) => ({
    ...spec,
    spec_unit_name: unit.name,
    convert_rate: unit.rate,
    spec_name,
    spec_pinyin: pinyin,
  }));
  const wanted = adds ? [adds.base, unit] : [];
  for (const each of wanted) {
    if (!each.name || specs.some((spec) => isSoldIn(spec, 'WHOLESALE') && spec.spec_unit_name === each.name)) continue;
    specs.push({
      ...plainSpec(),
      scene_list: ['WHOLESALE'],
      ...inUnit(each),
      ...newSpecCodes(specs, held, adds ?? {}),
    });
  }
  return {
    item_wholesale_unit: unit.name,
    item_wholesale_rate: unit.rate,
    followedUnit: unit.name,
    item_spec_list: specs,
  };
}

const inUnit = ({ name, rate, pinyin }: ChosenUnit): ItemSpec => ({
  spec_name: name,
  spec_unit_name: name,
  spec_pinyin: pinyin,
  convert_rate: rate,
});

export const withWholesaleRate = (held: UnitDraft, item_wholesale_rate: number): Partial<UnitDraft> => ({
  item_wholesale_rate,
  item_spec_list: replaced(held, (spec) => ({ ...spec, convert_rate: item_wholesale_rate })),
});

/** Goods with these cost modes keep their other units when an assist unit is set. */
const KEEP_UNITS = ['手工指定', '中心手工指定', '最后进价法'];

/** Sets the assist unit. If clients order by it, all other units are reset to the base unit. */
export function withProductAssistUnit(
  held: UnitDraft,
  { name, rate }: Pick<ChosenUnit, 'name' | 'rate'>,
  setting: AssistSetting,
): Partial<UnitDraft> {
  const { unit_name = '', item_cost_mode = '' } = held;
  const reset = ordersByAssist(setting) && !KEEP_UNITS.includes(item_cost_mode);
  return {
    ...(reset &&
      Object.assign({}, ...UNITS.map((unit) => ({ [`item_${unit}_unit`]: unit_name, [`item_${unit}_rate`]: 1 })))),
    item_assist_unit: name,
    item_assist_rate: rate,
    unitsBefore: held.unitsBefore ?? unitsOf(held),
  };
}

const unitsOf = (held: Values): FixedUnits =>
  Object.assign(
    {},
    ...([...UNITS, 'assist'] as const).map((unit) => ({
      [`item_${unit}_unit`]: held[`item_${unit}_unit`],
      [`item_${unit}_rate`]: held[`item_${unit}_rate`],
    })),
  );

/** Removes the assist unit and restores the units that it has reset. */
export const withoutAssistUnit = (held: UnitDraft): UnitDraft => ({ ...held, ...held.unitsBefore });

/**
 * Returns whether one new wholesale spec replaces all others. That is the case unless one assist unit was changed to
 * another.
 */
export const clearsWholesale = (opened: Values, held: Values): boolean =>
  !(opened.item_assist_unit && held.item_assist_unit);

/** Returns the opened specs, adjusted to another assist unit. */
export function assistSpecs(opened: Values, held: Values, pinyin: string, source: CodeSource = {}): ItemSpec[] {
  const specs = opened.item_spec_list;
  const { item_assist_unit, item_assist_rate, item_wholesale_unit = '', item_wholesale_rate } = held;
  if (!clearsWholesale(opened, held))
    return specs.map((spec) =>
      isSoldIn(spec, 'WHOLESALE') && spec.spec_unit_name === opened.item_assist_unit
        ? specInUnit(spec, held, { name: item_assist_unit, rate: item_assist_rate || 1 })
        : spec,
    );

  const kept = specs.flatMap((spec): ItemSpec[] => {
    if (spec.main_spec_flag || !isSoldIn(spec, 'WHOLESALE')) return [spec];
    const scene_list = spec.scene_list!.filter((scene) => scene !== 'WHOLESALE');
    return scene_list.length ? [{ ...spec, scene_list }] : [];
  });
  const unit = item_assist_unit
    ? { name: item_assist_unit, rate: item_assist_rate || 1, pinyin }
    : { name: item_wholesale_unit, rate: item_wholesale_rate || 1, pinyin };
  return [...kept, { ...getWHSSpecDefaultValue(), ...inUnit(unit), ...newSpecCodes(specs, opened, source) }];
}
