import { difference, product, quotient, round, sum } from '#/services/numbers/round';
import { $t } from '#/services/text/intl';

/** A material with its units and their rates to the base unit. */
interface Material {
  item_name: string;
  item_code?: string;
  item_spec?: string;
  item_unit: string;
  item_inventory_unit?: string;
  item_inventory_rate?: number;
  item_purchase_unit?: string;
  item_purchase_rate?: number;
  item_transfer_unit?: string;
  item_transfer_rate?: number;
  item_wholesale_unit?: string;
  item_wholesale_rate?: number;
  item_assist_unit?: string;
  item_assist_rate?: number;
  /**
   * Whether the goods are counted in their inventory unit and others. Other goods are only counted in the assist unit.
   */
  item_fixed_is?: boolean;
  item_cost_mode?: string;
  inventory_qty?: number;
}

/** A raw material of the centre. */
export interface MaterialGoods extends Material {
  item_num?: number;
  item_cost_price?: number;
}

/** A material of processed goods. */
export interface BillMaterial extends Material {
  item_material_num: number;
  /** The quantity for one unit of the processed goods, in base units. */
  pos_item_material_amount?: number;
  /** The price of a base unit. */
  price?: number;
}

/** A lot in a storehouse. */
export interface MaterialLot {
  inventory_ln_detail_lot_number: string;
  inventory_ln_detail_use_rate?: number;
  inventory_ln_detail_producing_date?: string;
  inventory_ln_detail_num?: number;
}

/** The quantity taken of a material from one lot. */
export interface ProcessingMaterialLine extends BillMaterial {
  /** The key of the line, as a material may have lines for several lots. */
  _id: string;
  item_use_unit?: string;
  /** The number of base units in one use unit. */
  processing_order_detail_rate?: number;
  /** The quantity in the use unit. */
  processing_order_qty?: number;
  /** The exact quantity in base units, until another one is typed. */
  needed?: number;
  inventory_ln_detail_lot_number?: string;
  inventory_ln_detail_producing_date?: string;
  inventory_ln_detail_num?: number;
}

const UNITS = ['purchase', 'wholesale', 'transfer', 'inventory', 'assist'] as const;

/**
 * Returns the number of base units in the line's use unit. If several units have this name, the first one counts.
 * Without a rate it is 1.
 */
export function getUnitRate(line: ProcessingMaterialLine): number {
  const unit = UNITS.find((each) => !!line.item_use_unit && line[`item_${each}_unit`] === line.item_use_unit);
  return (unit && Number(line[`item_${unit}_rate`])) || 1;
}

/** Returns the units in which a material can be counted, without duplicates. */
export function selectUnitOptionsVio(line: ProcessingMaterialLine, more: (keyof Material)[] = []) {
  const keys: (keyof Material)[] = [
    'item_inventory_unit',
    'item_purchase_unit',
    'item_transfer_unit',
    'item_wholesale_unit',
    'item_assist_unit',
    ...more,
  ];
  const units = new Set(keys.map((key) => line[key] as string | undefined).filter((unit) => !!unit));
  return [...units].map((unit) => ({ label: unit!, value: unit! }));
}

/** Whether a lot is required: for some goods always, for others only at distribution centres. */
export const isLotItemVio = (
  { item_cost_mode }: Pick<MaterialGoods, 'item_cost_mode'>,
  { branchRdc }: { branchRdc?: unknown },
): boolean => item_cost_mode === '手工指定' || (item_cost_mode === '中心手工指定' && !!branchRdc);

/** Returns the unit of a new line. */
const usualUnit = (goods: MaterialGoods) =>
  goods.item_fixed_is
    ? { item_use_unit: goods.item_inventory_unit, processing_order_detail_rate: goods.item_inventory_rate }
    : { item_use_unit: goods.item_assist_unit, processing_order_detail_rate: goods.item_assist_rate };

const rateOf = ({ processing_order_detail_rate: rate }: ProcessingMaterialLine): number => rate || 1;
/** Returns the quantity of a line in base units. */
const taken = (line: ProcessingMaterialLine): number =>
  line.needed ?? product(line.processing_order_qty ?? 0, rateOf(line));
const takenBy = (lines: readonly ProcessingMaterialLine[]): number => sum(lines.map(taken));

/**
 * Returns the lines for a new quantity of processed goods. The needed quantity of a material is divided between its
 * lots as before; without earlier quantities the first line gets all of it. Materials outside the bill keep theirs.
 */
export function linesFor(lines: readonly ProcessingMaterialLine[], made: number): ProcessingMaterialLine[] {
  // The field may be empty for a moment while a new number is typed.
  if (!made) return [...lines];
  const inBill = lines.filter((line) => line.pos_item_material_amount);
  return lines.map((line) => {
    if (!line.pos_item_material_amount) return line;
    const lots = inBill.filter(({ item_material_num }) => item_material_num === line.item_material_num);
    const before = takenBy(lots);
    const share = before ? quotient(taken(line), before) : Number(line === lots[0]);
    const needed = product(product(made, line.pos_item_material_amount), share);
    return { ...line, needed, processing_order_qty: round(quotient(needed, rateOf(line)), 4) };
  });
}

export const billLine = (material: BillMaterial, _id: string): ProcessingMaterialLine => ({
  ...material,
  ...usualUnit(material),
  _id,
});

/** Returns a new line for a material, with the quantity that is still needed besides the other lines. */
export function addedLine(
  goods: MaterialGoods,
  _id: string,
  bill: readonly BillMaterial[],
  made: number,
  lines: readonly ProcessingMaterialLine[],
): ProcessingMaterialLine {
  const item_material_num = goods.item_num ?? 0;
  const inBill = bill.find((material) => material.item_material_num === item_material_num);
  const line: ProcessingMaterialLine = {
    ...goods,
    ...usualUnit(goods),
    _id,
    item_material_num,
    price: goods.item_cost_price,
    pos_item_material_amount: inBill?.pos_item_material_amount ?? 0,
  };
  const others = lines.filter((other) => other.item_material_num === item_material_num);
  // Beside other lots a rest of a division must not count as missing.
  const missing = round(difference(product(made, line.pos_item_material_amount ?? 0), takenBy(others)), 8);
  const needed = Math.max(0, missing);
  return { ...line, needed, processing_order_qty: quotient(needed, rateOf(line)) };
}

interface LotChoice {
  /** Whether the company keeps a rate for each lot. The rate of the base unit is always 1. */
  hasOwnRate?: boolean;
}

/** Whether the line is in the unit for which lots may have rates of their own. */
const isRatedByLot = (line: ProcessingMaterialLine): boolean =>
  line.item_use_unit === usualUnit(line).item_use_unit && line.item_use_unit !== line.item_unit;

/** Returns the needed quantity at another rate. A typed number stays and counts at the new rate. */
const converted = ({ needed }: ProcessingMaterialLine, rate?: number) =>
  needed === undefined ? {} : { processing_order_qty: round(quotient(needed, rate || 1), 4) };

/** Returns the line with another lot. */
export function materialFromLot(
  line: ProcessingMaterialLine,
  lot: MaterialLot,
  { hasOwnRate }: LotChoice,
): ProcessingMaterialLine {
  const before = line.processing_order_detail_rate;
  // A lot without a rate must not keep that of the former one.
  const ownRate = lot.inventory_ln_detail_use_rate || usualUnit(line).processing_order_detail_rate;
  const rate = hasOwnRate && isRatedByLot(line) ? ownRate : before;
  return {
    ...line,
    ...(rate !== before && converted(line, rate)),
    inventory_ln_detail_lot_number: lot.inventory_ln_detail_lot_number,
    inventory_ln_detail_producing_date: lot.inventory_ln_detail_producing_date,
    inventory_ln_detail_num: lot.inventory_ln_detail_num,
    processing_order_detail_rate: rate,
  };
}

/** Returns the line in another unit. */
export const materialInUnit = (
  line: ProcessingMaterialLine,
  item_use_unit: string,
  { hasOwnRate }: LotChoice,
  lot?: MaterialLot,
): ProcessingMaterialLine => {
  const changed = { ...line, item_use_unit };
  const ownRate = hasOwnRate && isRatedByLot(changed) && lot?.inventory_ln_detail_use_rate;
  const processing_order_detail_rate = ownRate || getUnitRate(changed);
  return {
    ...changed,
    processing_order_detail_rate,
    ...converted(line, processing_order_detail_rate),
  };
};

/** Returns what is missing in a line that is being edited. */
export function missingInLine(
  line: ProcessingMaterialLine,
  others: readonly ProcessingMaterialLine[],
  needsLot: boolean,
): string | undefined {
  if (!(Number(line.processing_order_qty) > 0)) return $t({ defaultMessage: '单位用量请填写正数！' });
  if (!needsLot) return undefined;
  const lot = line.inventory_ln_detail_lot_number;
  if (!lot) return $t({ defaultMessage: '[{name}]请录入批次' }, { name: line.item_name });
  const isTaken = others.some(
    (other) => other.item_material_num === line.item_material_num && other.inventory_ln_detail_lot_number === lot,
  );
  return isTaken ? $t({ defaultMessage: '商品同批次已存在，无法保存' }) : undefined;
}

interface MadeOf {
  item_name: string;
  processing_order_qty?: number;
  processing_order_details: readonly ProcessingMaterialLine[];
}

/** Returns what is missing in the materials of processed goods. */
export function missingInLines(goods: MadeOf, needsLot: (line: ProcessingMaterialLine) => boolean): string | undefined {
  for (const line of goods.processing_order_details) {
    const name = line.item_name;
    if (!(Number(line.processing_order_qty) > 0)) return $t({ defaultMessage: '[{name}]请录入单位用量' }, { name });
    if (needsLot(line) && !line.inventory_ln_detail_lot_number)
      return $t({ defaultMessage: '[{name}]请录入批次' }, { name });
  }
  if (!goods.processing_order_details.length) return $t({ defaultMessage: '请选择原料商品' });
  if (!(Number(goods.processing_order_qty) > 0))
    return $t({ defaultMessage: '[{name}]请录入加工量' }, { name: goods.item_name });
  return undefined;
}
