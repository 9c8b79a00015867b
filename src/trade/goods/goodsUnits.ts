import type { GoodsBar, GoodsInfoItem } from '#/services/goods/goodsInfo';
import { isWeight } from '#/services/goods/units';
import { isSupermarket } from '#/services/session/productLine';
import type { Setting } from '#/services/session/setting';
import type { User } from '#/services/session/user';
import { $t } from '#/services/text/intl';
import { type GoodsDraft, isNew } from '#/trade/goods/record/goodsDraft';

/** Units with a fixed rate in addition to the base unit, in the order of display and comparison. */
export const PACKS = ['Purchase', 'Transfer', 'Wholesale', 'Inventory'] as const;
type Pack = (typeof PACKS)[number];

export const packLabels = (): Record<Pack, string> => ({
  Purchase: $t({ defaultMessage: '采购单位' }),
  Transfer: $t({ defaultMessage: '配送单位' }),
  Wholesale: $t({ defaultMessage: '批发单位' }),
  Inventory: $t({ defaultMessage: '库存单位' }),
});

type Units = Pick<GoodsInfoItem, `item${Pack}${'Unit' | 'Rate'}` | 'itemUnit'>;

const packsIn = (itemUnit: string, packs: readonly Pack[] = PACKS): Partial<Units> =>
  Object.assign({}, ...packs.map((pack) => ({ [`item${pack}Unit`]: itemUnit, [`item${pack}Rate`]: 1 })));

/** Adds what follows from another base unit: an assist unit of its name holds one of it, and barcodes count anew. */
const inBaseUnit = (draft: GoodsDraft, changes: Partial<GoodsDraft>): Partial<GoodsDraft> => ({
  ...changes,
  ...(draft.itemAssistUnit === changes.itemUnit && { itemAssistRate: 1 }),
  itemBars: barsInUnits({ ...draft, ...changes }),
});

/**
 * Changes the base unit. Units that were equal to the old base unit change with it, and a unit that has the same name
 * as the new one is equal to it.
 */
export function withGoodsBaseUnit(draft: GoodsDraft, itemUnit: string): Partial<GoodsDraft> {
  const followers = PACKS.filter((pack) => {
    const unit = draft[`item${pack}Unit`];
    return draft[`item${pack}Rate`] === 1 || unit === itemUnit || (!isNew(draft) && !unit);
  });
  return inBaseUnit(draft, { itemUnit, itemWeightFlag: isWeight(itemUnit), ...packsIn(itemUnit, followers) });
}

/** Changes the base unit of an application's goods and resets all other units to it. */
export const withOnlyUnit = (draft: GoodsDraft, itemUnit: string): Partial<GoodsDraft> =>
  inBaseUnit(draft, { itemUnit, ...packsIn(itemUnit), ...(itemUnit === '公斤' && { itemWeightFlag: true }) });

/** Sets the assist unit and resets all other units to the base unit, as the assist unit has its own rate. */
export const withGoodsAssistUnit = ({ itemUnit }: Pick<GoodsDraft, 'itemUnit'>, itemAssistUnit: string) => ({
  itemAssistUnit,
  ...packsIn(itemUnit),
});

/** Returns whether goods can have an assist unit. That excludes goods whose lots have separate rates. */
export function hasAssistUnit(
  { itemCostMode = '' }: Pick<GoodsDraft, 'itemCostMode'>,
  user: Pick<User, 'branchProduct'>,
  { enableAssistUnit, enableAssistQty }: Pick<Setting, 'enableAssistUnit' | 'enableAssistQty'>,
): boolean {
  const byLots = ['中心手工指定', '手工指定', ...(isSupermarket(user) ? [] : ['先进先出法'])];
  return (enableAssistUnit || enableAssistQty) && !byLots.includes(itemCostMode);
}

interface LabelledUnit {
  label: string;
  unit?: string;
  rate?: number;
}

/** Returns the first two units with the same name and different rates, the later one first. */
export function conflictingUnits(
  units: readonly LabelledUnit[],
): [later: LabelledUnit, earlier: LabelledUnit] | undefined {
  for (const [i, earlier] of units.entries()) {
    const later = units.slice(i + 1).find(({ unit, rate }) => unit === earlier.unit && rate !== earlier.rate);
    if (later) return [later, earlier];
  }
  return undefined;
}

/**
 * Returns the units for additional barcodes, without repeated names. A unit without a rate can't be used for counting.
 */
export function goodsBarUnits(item: Units): { unit: string; rate?: number }[] {
  const offered = new Map([[item.itemUnit, 1 as number | undefined]]);
  for (const pack of ['Purchase', 'Inventory', 'Transfer', 'Wholesale'] as const) {
    const unit = item[`item${pack}Unit`];
    if (unit && !offered.has(unit)) offered.set(unit, item[`item${pack}Rate`]);
  }
  return [...offered].flatMap(([unit, rate]) => (unit ? { unit, rate } : []));
}

/**
 * Returns the additional barcodes after a change of the units. If barcodes have units, a box that holds more by now also
 * counts as more when it is scanned.
 */
export function barsInUnits(
  item: Units & Pick<GoodsInfoItem, 'itemBars' | 'itemEnableBarRate'>,
): GoodsBar[] | undefined {
  if (!item.itemEnableBarRate) return item.itemBars;
  const rates = new Map(goodsBarUnits(item).map(({ unit, rate }) => [unit, rate]));
  return item.itemBars?.map((bar) => ({ ...bar, itemBarRate: rates.get(bar.itemBarUnit ?? '') ?? bar.itemBarRate }));
}

/** Returns a message about units with the same name and different rates. */
export function packProblem(unit: string | undefined, packs: readonly LabelledUnit[]): string | undefined {
  const conflict = conflictingUnits([{ label: $t({ defaultMessage: '基本单位' }), unit, rate: 1 }, ...packs]);
  if (!conflict) return undefined;
  const [{ label: later }, { label: earlier }] = conflict;
  return $t({ defaultMessage: '{later}和{earlier}换算率不一致' }, { later, earlier });
}

/** Returns the problem of a record's units. */
export function unitProblem(item: Units): string | undefined {
  const labels = packLabels();
  return packProblem(
    item.itemUnit,
    PACKS.map((pack) => ({ label: labels[pack], unit: item[`item${pack}Unit`], rate: item[`item${pack}Rate`] })),
  );
}
