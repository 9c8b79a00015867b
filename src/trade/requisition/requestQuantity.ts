import { quantityBounds, quantityProblem } from '#/services/documents/quantityBounds';
import { quantityIn } from '#/services/documents/quantityText';
import { inUnit, rateOf } from '#/services/goods/units';
import { difference, product, quotient, round, sum, toMultiple } from '#/services/numbers/round';
import type { Setting } from '#/services/session/setting';
import { $t } from '#/services/text/intl';
import { type RequestOrderLine, requestedQty, UNBOUNDED } from '#/trade/requisition/requestLine';

/** Forced allocations by head office or a centre. They have no limits. */
export const FORCED = 3;
/** Orders for goods of direct sale. Their prices are hidden from all users. */
export const DIRECT_SALE = 5;

export interface QuantityRules {
  setting: Pick<
    Setting,
    | 'requestOrderIntegerOnly'
    | 'inItemNoCheckCenterInventory'
    | 'requestNotOverCenterStock'
    | 'requestAssembleItem'
    | 'orderForbidNegative'
  >;
  orderType?: number;
  /** Other lines of the product, which share its limits. */
  others?: readonly Limited[];
  /** True when the stock of the centre doesn't limit the quantity. */
  ignoresStock?: boolean;
}

type Limited = Pick<
  RequestOrderLine,
  | 'count'
  | 'itemUseRate'
  | 'itemUseUnit'
  | 'itemType'
  | 'boundGood'
  | 'noStockNoRequest'
  | 'requestOverCenterInventoryQty'
  | 'dcmRequestMultiple'
  | 'requestLowerLimit'
  | 'requestUpperLimit'
  | 'centerInventoryQty'
>;

const baseQuantity = (lines: readonly Limited[]): number => sum(lines.map(requestedQty));

/**
 * Returns the part of a limit that other lines of the product leave, in the unit of the line. A limit keeps its number
 * when the unit of a line changes, so the largest one in base units is that of the product.
 */
function leftOf(line: Limited, limitOf: (line: Limited) => number, others: readonly Limited[] = []): number {
  if (!others.length) return limitOf(line);
  const whole = Math.max(...[line, ...others].map((each) => product(limitOf(each), rateOf(each))));
  const left = inUnit(difference(whole, baseQuantity(others)), line.itemUseRate);
  return Math.min(limitOf(line), Math.max(0, left));
}

const upperOf = ({ requestUpperLimit = UNBOUNDED }: Limited): number => requestUpperLimit;
const lowerOf = ({ requestLowerLimit = 0 }: Limited): number => requestLowerLimit;

/** Returns the multiple for quantities, or 0 where any quantity can be ordered. */
const stepOf = (
  { dcmRequestMultiple }: Pick<Limited, 'dcmRequestMultiple'>,
  { setting, orderType }: QuantityRules,
): number => (orderType === FORCED ? 0 : dcmRequestMultiple || (setting.requestOrderIntegerOnly ? 1 : 0));

/** Returns whether one quantity of the line is more than another. 0.417 of a box of 24 is no more than 10 pieces. */
export const isMore = ({ itemUseRate }: Pick<Limited, 'itemUseRate'>, count: number, other: number): boolean =>
  requestedQty({ itemUseRate, count }) > requestedQty({ itemUseRate, count: other });

/**
 * Returns the quantity nearest to a limit that is shown in full, as what is shown is ordered: 10 pieces of a box of 24
 * are 0.417.
 */
function atLimit(line: Pick<Limited, 'itemUseRate'>, limit: number, mode: 'up' | 'down'): number {
  const near = round(limit, 3);
  const isPast = mode === 'up' ? isMore(line, limit, near) : isMore(line, near, limit);
  return isPast ? round(limit, 3, mode) : near;
}

/** Returns the typed quantity, or one at a limit, as a multiple. */
export function fitCount(line: Limited, count: number, rules: QuantityRules, limit?: 'up' | 'down'): number {
  const step = stepOf(line, rules);
  if (step) return toMultiple(count, step, limit ?? 'half');
  return limit ? atLimit(line, count, limit) : count;
}

/** Returns the stock of the centre in the unit of the line. */
export const centreStock = ({ centerInventoryQty, itemUseRate }: Limited): number =>
  inUnit(centerInventoryQty ?? UNBOUNDED, itemUseRate);

/** Returns the stock of the centre that other lines of the product leave. */
export const stockLeft = (line: Limited, { others = [] }: Pick<QuantityRules, 'others'>): number =>
  Math.max(0, difference(centreStock(line), inUnit(baseQuantity(others), line.itemUseRate)));

/**
 * Returns whether the line may be removed. Required goods may only be left out when the centre has no stock or another
 * line orders them.
 */
export const mayLeaveOut = (line: Limited, { setting, orderType, others = [] }: QuantityRules): boolean =>
  !line.boundGood ||
  orderType === FORCED ||
  others.some(({ count }) => count > 0) ||
  ((setting.requestNotOverCenterStock || !!line.noStockNoRequest) && centreStock(line) <= 0);

const withUnit = (quantity: number, { itemUseUnit }: Limited): string => quantityIn(quantity, itemUseUnit);

export interface AllowedCount {
  count: number;
  /** Explains why the count differs from the wanted one. */
  notice?: string;
}

/**
 * Returns the allowed quantity for a wanted one: rounded, raised to the lower limit, then limited by the stock of the
 * centre and the upper limit. Returns a text when the change is refused.
 */
export function allowedCount(
  line: Limited,
  wanted: number,
  kind: 'add' | 'subtract' | 'input',
  rules: QuantityRules,
): AllowedCount | string {
  const { setting, orderType, others } = rules;
  const problem = quantityProblem(wanted, quantityBounds('request', setting));
  if (problem) return problem;
  const nearest = (count: number, mode?: 'up' | 'down') => fitCount(line, count, rules, mode);
  // A typed quantity that rounds to 0 becomes the smallest possible one.
  let count = nearest(wanted) || (kind === 'input' && wanted > 0 ? stepOf(line, rules) : 0);
  if (orderType === FORCED) return { count };

  const isAssembled = setting.requestNotOverCenterStock && setting.requestAssembleItem && line.itemType === 6;
  const isChecked = !setting.inItemNoCheckCenterInventory;
  const ignoresStock = line.boundGood || rules.ignoresStock || line.requestOverCenterInventoryQty || isAssembled;
  const upper = isChecked ? leftOf(line, upperOf, others) : UNBOUNDED;
  const lower = Math.min(upper, leftOf(line, lowerOf, others));
  const isTooLittle = () => count > 0 && isMore(line, lower, count);
  if (isTooLittle()) count = kind === 'subtract' ? 0 : nearest(lower, 'up');
  let notice: string | undefined;
  const stock = stockLeft(line, rules);
  if (isChecked && !ignoresStock && isMore(line, count, stock)) {
    notice = $t({ defaultMessage: '不可以超过中心库存{stock}' }, { stock: withUnit(centreStock(line), line) });
    count = nearest(stock, 'down');
    // The centre has less than the least quantity.
    if (isTooLittle()) {
      if (kind !== 'subtract') return notice;
      count = 0;
    }
  }
  if (isMore(line, count, upper)) {
    notice = $t({ defaultMessage: '不可以超过上限{limit}' }, { limit: withUnit(upperOf(line), line) });
    count = nearest(upper, 'down');
  }
  // Other lines have taken the whole allowed quantity, so this line stays as it is.
  if (notice && count <= 0 && others?.length) return notice;
  if (!notice && count <= 0 && !mayLeaveOut(line, rules)) return $t({ defaultMessage: '该商品为必选商品' });
  return { count, notice };
}

const decimalsOf = (value: number): number => String(value).split('.')[1]?.length ?? 0;

/**
 * Returns the count after a scan, which adds one multiple. A typed quantity is used as it is. Both are limited, but a
 * typed 0 removes the goods, whatever their least quantity is.
 */
export function scannedCount(line: Limited, rules: QuantityRules, typed?: number): AllowedCount {
  const { setting, orderType, others } = rules;
  const multiple = (orderType !== FORCED && line.dcmRequestMultiple) || 1;
  const steps = round(quotient(sum([line.count, multiple]), multiple), 0, 'halfUp');
  const wanted = typed ?? round(product(steps, multiple), decimalsOf(multiple), 'halfUp');
  const problem = quantityProblem(wanted, quantityBounds('request', setting));
  if (problem) return { count: line.count, notice: problem };
  if (orderType === FORCED || !wanted) return { count: wanted };
  const count = Math.max(wanted, atLimit(line, leftOf(line, lowerOf, others), 'up'));
  const upper = leftOf(line, upperOf, others);
  if (isMore(line, count, stockLeft(line, rules)) && !line.requestOverCenterInventoryQty) {
    const stock = withUnit(centreStock(line), line);
    return { count: line.count, notice: $t({ defaultMessage: '不可以超过中心库存{stock}' }, { stock }) };
  }
  if (isMore(line, count, upper)) {
    const limit = withUnit(upperOf(line), line);
    return { count: atLimit(line, upper, 'down'), notice: $t({ defaultMessage: '不可以超过{limit}' }, { limit }) };
  }
  return { count };
}
