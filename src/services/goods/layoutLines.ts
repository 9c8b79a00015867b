import { quantityIn } from '#/services/documents/quantityText';
import { type GoodsField, GoodsFieldsConfig, type GoodsListKey, goodsFields } from '#/services/goods/goodsFields';
import { readLayout } from '#/services/goods/goodsLayouts';
import type { GoodsRecord } from '#/services/goods/records';
import { lineUnit, packUnit } from '#/services/goods/units';
import { getWholeSaleUseUnit } from '#/services/goods/wholesale';
import { quotient } from '#/services/numbers/round';
import { perUnit, unitPriceText } from '#/services/numbers/unitPriceText';
import { may } from '#/services/rights/may';
import type { FieldLayout } from '#/services/session/preferences';
import type { Setting } from '#/services/session/setting';
import type { User } from '#/services/session/user';
import { $t } from '#/services/text/intl';
import { itemTypes } from '#/services/text/sharedEnums';

/** A grey line under a product name. A warning has a label and no value. */
export interface FieldLine {
  field: GoodsField;
  label: string;
  value?: string;
  error?: boolean;
}

/** Goods as lists receive them, with the requested figures. */
export type ListedGoods = GoodsRecord & Partial<Record<GoodsField, unknown>>;

interface Reader {
  user: Pick<User, 'branchRdc' | 'branchNum'>;
  setting: Setting;
}

interface LineContext extends Reader {
  list: GoodsListKey;
  goods: ListedGoods;
  /** The stock in the unit that the line is counted in. */
  inventoryText?: string;
  hideTransferPrice?: boolean;
}

const HIDDEN = '***';
const NONE = '--';

const isMissing = (value: unknown): boolean => value === undefined || value === null || value === '';
const shown = (value: unknown, suffix = ''): string => (isMissing(value) ? NONE : `${value}${suffix}`);

/** Returns a price per base unit, for users who may see it. */
const priceFor =
  (privilege: string) =>
  ({ goods }: LineContext, field: GoodsField): string => {
    if (!may(privilege)) return HIDDEN;
    return isMissing(goods[field]) ? NONE : perUnit(`${goods[field]}`, goods.itemUnit);
  };

/** Returns a quantity of base units in the unit of requisitions. */
function inRequestUnit({ goods, setting }: LineContext, quantity: unknown): string {
  const { itemUseUnit, itemUseRate } = lineUnit(goods, 'Transfer', setting);
  return quantityIn(quotient((quantity as number) || 0, itemUseRate), itemUseUnit);
}

const onTheWay = ({ goods }: LineContext, field: GoodsField): string => {
  const quantity = goods[field];
  if (isMissing(quantity)) return NONE;
  const { itemUseUnit, itemUseRate } = packUnit(goods, goods.itemCostMode === '加权平均法' ? 'Transfer' : undefined);
  return quantityIn(quotient(quantity as number, itemUseRate), itemUseUnit);
};

type Rule = (context: LineContext, field: GoodsField) => string | Pick<FieldLine, 'value' | 'error'>;

/** The fields whose value is converted for display. */
const RULES: Partial<Record<GoodsField, Rule>> = {
  itemProductingDate: ({ goods, list, setting }) =>
    list === 'replenishment' && !setting.requestShowProductingDate ? HIDDEN : shown(goods.itemProductingDate),
  itemCostPrice: priceFor('商品档案进货价格查看'),
  itemRegularPrice: priceFor('商品档案零售价查询'),
  itemLevel2Price: priceFor('商品档案零售价查询'),
  itemTransferPrice: priceFor('商品档案配送价查询'),
  itemWholesalePrice: priceFor('商品档案批发价查询'),
  itemType: ({ goods }) => shown(itemTypes()[goods.itemType as number]),
  itemCenterInventoryQty(context) {
    const { goods, list, setting } = context;
    const quantity = goods.itemCenterInventoryQty;
    if (list !== 'replenishment') return shown(quantity, goods.itemUnit);
    if (setting.requestCenterInvenoryIgnore) return NONE;
    if (!setting.showCenterInventoryName) return inRequestUnit(context, quantity);
    return (quantity ?? 0) > 0
      ? $t({ defaultMessage: '有货' })
      : { value: $t({ defaultMessage: '无货' }), error: true };
  },
  itemOnLoadQty: (context) =>
    context.list === 'replenishment'
      ? inRequestUnit(context, context.goods.itemOnLoadQty)
      : shown(context.goods.itemOnLoadQty, context.goods.itemUnit),
  itemInventoryQty({ goods, inventoryText }) {
    if (!may('库存查询')) return HIDDEN;
    if (isMissing(goods.itemInventoryQty)) return NONE;
    const inBaseUnit = quantityIn(goods.itemInventoryQty, goods.itemUnit);
    return inventoryText ? `${inventoryText}(${inBaseUnit})` : inBaseUnit;
  },
  itemBranchTransferPrice({ goods, hideTransferPrice }) {
    if (hideTransferPrice || !may('配送价查看')) return HIDDEN;
    const price = goods.itemBranchTransferPrice;
    return isMissing(price) ? NONE : perUnit(`¥${unitPriceText(price as number)}`, goods.itemUnit);
  },
  afloatQty: onTheWay,
  itemRequestOnlineQty: onTheWay,
  itemRequestDayQty: ({ goods }) => shown(goods.itemRequestDayQty, goods.itemTransferUnit),
};

/** Returns the label of a field. Figures over days or up to an hour begin with that span. */
function labelOf(list: GoodsListKey, field: GoodsField, span: number | null): string {
  const { inputs, qtyInputs, timeInputs } = GoodsFieldsConfig[list];
  const label = goodsFields()[field];
  if ([inputs, qtyInputs].some((group) => group?.includes(field)))
    return $t({ defaultMessage: '{span}天内{label}' }, { span: span ?? '', label });
  return timeInputs?.includes(field) ? $t({ defaultMessage: '{span}点前{label}' }, { span: span ?? '', label }) : label;
}

const EXTENSION = /^itemExtend([1-6])Name$/;

/** Returns the line of an extension under the name that the goods give it, if the account set uses it. */
function extensionLine({ goods, setting }: LineContext, field: GoodsField): FieldLine | undefined {
  const number = EXTENSION.exec(field)![1] as '1';
  const matrix = goods.posItemMatrix;
  if (!setting[field as 'itemExtend1Name'] || !matrix) return undefined;
  return { field, label: matrix[`itemExtendName${number}`] ?? '', value: shown(matrix[`itemExtend${number}`]) };
}

function lineOf(
  context: LineContext,
  rules: Partial<Record<GoodsField, Rule>>,
  field: GoodsField,
  span: number | null,
): FieldLine | undefined {
  const { goods, list } = context;
  if (EXTENSION.test(field)) return extensionLine(context, field);
  if (field === 'cannotReturn')
    return goods.cannotReturn === true ? { field, label: goodsFields().cannotReturn, error: true } : undefined;
  const value = rules[field]?.(context, field) ?? shown(goods[field]);
  return { field, label: labelOf(list, field, span), ...(typeof value === 'string' ? { value } : value) };
}

/** Returns the lines under one product in a list, in the user's layout. */
export function layoutLines(context: LineContext, layout?: FieldLayout, rules = RULES): FieldLine[] {
  const known = goodsFields();
  return [...readLayout(layout)].flatMap(([field, span]) =>
    Object.hasOwn(known, field) ? (lineOf(context, rules, field, span) ?? []) : [],
  );
}

const stockIsHidden = ({ setting, user }: LineContext): boolean =>
  setting.centerInvenoryIgnore ||
  (setting.bookIgnoreInventory && setting.bookIgnoreInventoryBranchNums.includes(user.branchNum)) ||
  !may('库存查询');

/** The rules for wholesale clients, who have other units and rights. */
export const WHOLESALE_RULES: Partial<Record<GoodsField, Rule>> = {
  itemInventoryQty(context) {
    const { goods, setting, user } = context;
    if (stockIsHidden(context)) return HIDDEN;
    const { itemUseRate, itemUseUnit } = getWholeSaleUseUnit(goods, setting, user);
    return quantityIn(quotient(goods.itemInventoryQty || 0, itemUseRate), itemUseUnit);
  },
  itemWholesalePrice: ({ goods }) => {
    const price = isMissing(goods.itemWholesalePrice) ? NONE : unitPriceText(goods.itemWholesalePrice as number);
    return perUnit(`¥${may('订货价查询') ? price : HIDDEN}`, goods.itemUnit);
  },
  posItemRegularPrice: ({ goods }) =>
    perUnit(`¥${unitPriceText((goods.posItemRegularPrice || goods.itemRegularPrice) as number)}`, goods.itemUnit),
};
