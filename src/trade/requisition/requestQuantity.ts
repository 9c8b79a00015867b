import { quantityBounds, quantityProblem } from '#/services/documents/quantityBounds';
import { rateOf } from '#/services/goods/units';
import { difference, product, quotient, type RoundMode, round, sum } from '#/services/numbers/round';
import type { Setting } from '#/services/session/setting';
import { $t } from '#/services/text/intl';
import { type RequestOrderLine, requestedQty, UNBOUNDED } from '#/trade/requisition/requestLine';

/** Orders that head office imposes. No limit holds for them. */
export const FORCED = 3;
/** Goods that the supplier sells directly. Nobody sees what they cost. */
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
  /** Lines of the same product, with which this one shares its limits. */
  others?: readonly Limited[];
  /** The stock of the centre is no limit. */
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
 * What the other lines of a product leave of a limit, in the unit of the line. A limit keeps its number when a line
 * changes its unit, so the largest one that a line names is that of the product.
 */
function leftOf(line: Limited, limitOf: (line: Limited) => number, others: readonly Limited[] = []): number {
  if (!others.length) return limitOf(line);
  const whole = Math.max(...[line, ...others].map((each) => product(limitOf(each), rateOf(each))));
  const left = quotient(difference(whole, baseQuantity(others)), rateOf(line));
  return Math.min(limitOf(line), Math.max(0, left));
}

const upperOf = ({ requestUpperLimit = UNBOUNDED }: Limited): number => requestUpperLimit;
const lowerOf = ({ requestLowerLimit = 0 }: Limited): number => requestLowerLimit;

/** Lines hold a multiple of it. 0 where any quantity can be ordered. */
const stepOf = (
  { dcmRequestMultiple }: Pick<Limited, 'dcmRequestMultiple'>,
  { setting, orderType }: QuantityRules,
): number => (orderType === FORCED ? 0 : dcmRequestMultiple || (setting.requestOrderIntegerOnly ? 1 : 0));

/** The nearest quantity that the order multiple of the goods allows. */
export function fitCount(
  line: Pick<Limited, 'dcmRequestMultiple'>,
  count: number,
  rules: QuantityRules,
  mode: RoundMode = 'halfUp',
): number {
  const step = stepOf(line, rules);
  return step ? product(round(quotient(count, step), 0, mode), step) : count;
}

/** The stock of the centre in the unit of the line. */
export const centreStock = ({ centerInventoryQty, itemUseRate }: Limited): number =>
  quotient(centerInventoryQty ?? UNBOUNDED, rateOf({ itemUseRate }));

/** What the other lines of the product leave of it. */
export const stockLeft = (line: Limited, { others = [] }: Pick<QuantityRules, 'others'>): number =>
  Math.max(0, difference(centreStock(line), quotient(baseQuantity(others), rateOf(line))));

/** Goods that must be ordered may only be left out where the centre has none, or where another line has them. */
export const mayLeaveOut = (line: Limited, { setting, orderType, others = [] }: QuantityRules): boolean =>
  !line.boundGood ||
  orderType === FORCED ||
  others.some(({ count }) => count > 0) ||
  ((setting.requestNotOverCenterStock || !!line.noStockNoRequest) && centreStock(line) <= 0);

const withUnit = (quantity: number, { itemUseUnit }: Limited): string =>
  `${round(quantity, 3, 'halfUp')}${itemUseUnit}`;

export interface AllowedCount {
  count: number;
  /** Says why it isn't the wanted one. */
  notice?: string;
}

/**
 * What becomes of a wanted quantity: it is rounded, capped at the stock of the centre and at the upper limit, or else
 * raised to the lower one. A text refuses the change.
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
  const nearest = (count: number, mode?: RoundMode) => fitCount(line, count, rules, mode);
  // A typed quantity that rounds to 0 becomes the smallest one that can be ordered.
  let count = nearest(wanted) || (kind === 'input' && wanted > 0 ? stepOf(line, rules) : 0);
  if (orderType === FORCED) return { count };

  const stock = stockLeft(line, rules);
  const upper = leftOf(line, upperOf, others);
  const lower = leftOf(line, lowerOf, others);
  const isAssembled = setting.requestNotOverCenterStock && setting.requestAssembleItem && line.itemType === 6;
  const isChecked = !setting.inItemNoCheckCenterInventory;
  const ignoresStock = rules.ignoresStock || line.requestOverCenterInventoryQty;
  let notice: string | undefined;
  if (isChecked && !line.boundGood && !ignoresStock && !isAssembled && count > stock) {
    notice = $t({ defaultMessage: '不可以超过中心库存{stock}' }, { stock: withUnit(centreStock(line), line) });
    count = nearest(stock, 'down');
  }
  if (isChecked && count > upper) {
    notice = $t({ defaultMessage: '不可以超过上限{limit}' }, { limit: withUnit(upperOf(line), line) });
    count = nearest(upper, 'down');
  } else if (count > 0 && count < lower) {
    count = kind === 'subtract' ? 0 : nearest(lower, 'up');
  }
  // Other lines have taken the whole allowed quantity, so this line stays as it is.
  if (notice && count <= 0 && others?.length) return notice;
  if (!notice && count <= 0 && !mayLeaveOut(line, rules)) return $t({ defaultMessage: '该商品为必选商品' });
  return { count, notice };
}

const decimalsOf = (value: number): number => String(value).split('.')[1]?.length ?? 0;

/** What a scan makes of a line: one multiple more. A typed quantity stands as it is, within the limits. */
export function scannedCount(line: Limited, rules: QuantityRules, typed?: number): AllowedCount {
  const { setting, orderType, others } = rules;
  const multiple = (orderType !== FORCED && line.dcmRequestMultiple) || 1;
  const steps = round(quotient(sum([line.count, multiple]), multiple), 0, 'halfUp');
  const count = typed ?? round(product(steps, multiple), decimalsOf(multiple), 'halfUp');
  const problem = quantityProblem(count, quantityBounds('request', setting));
  if (problem) return { count: line.count, notice: problem };
  if (orderType === FORCED) return { count };
  const upper = leftOf(line, upperOf, others);
  if (count > stockLeft(line, rules) && !line.requestOverCenterInventoryQty) {
    const stock = withUnit(centreStock(line), line);
    return { count: line.count, notice: $t({ defaultMessage: '不可以超过中心库存{stock}' }, { stock }) };
  }
  if (count > upper) {
    const limit = withUnit(upperOf(line), line);
    return { count: upper, notice: $t({ defaultMessage: '不可以超过{limit}' }, { limit }) };
  }
  return { count: Math.max(count, leftOf(line, lowerOf, others)) };
}
