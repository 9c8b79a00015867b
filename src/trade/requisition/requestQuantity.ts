import { rateOf } from '#/services/goods/units';
import { product, quotient, type RoundMode, round, sum } from '#/services/numbers/round';
import type { Setting } from '#/services/session/setting';
import { $t } from '#/services/text/intl';
import { type RequestOrderLine, UNBOUNDED } from '#/trade/requisition/requestLine';

/** Orders that head office imposes. No limit holds for them. */
export const FORCED = 3;
/** Goods that the supplier sells directly. Nobody sees what they cost. */
export const DIRECT_SALE = 5;

export const LARGEST_COUNT = 9_999_999;

export interface QuantityRules {
  setting: Pick<
    Setting,
    'requestOrderIntegerOnly' | 'inItemNoCheckCenterInventory' | 'requestNotOverCenterStock' | 'requestAssembleItem'
  >;
  orderType?: number;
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

/** The nearest quantity that the order multiple of the goods allows. */
export function fitCount(
  { dcmRequestMultiple }: Pick<Limited, 'dcmRequestMultiple'>,
  count: number,
  { setting, orderType }: QuantityRules,
  mode: RoundMode = 'halfUp',
): number {
  const step = orderType === FORCED ? 0 : dcmRequestMultiple || (setting.requestOrderIntegerOnly ? 1 : 0);
  return step ? product(round(quotient(count, step), 0, mode), step) : count;
}

/** The stock of the centre in the unit of the line. */
export const centreStock = ({ centerInventoryQty, itemUseRate }: Limited): number =>
  quotient(centerInventoryQty ?? UNBOUNDED, rateOf({ itemUseRate }));

/** Goods that must be ordered may only be left out where the centre has none. */
export const mayLeaveOut = (line: Limited, { setting, orderType }: QuantityRules): boolean =>
  !line.boundGood ||
  orderType === FORCED ||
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
  const { setting, orderType } = rules;
  const { requestUpperLimit: upper = UNBOUNDED, requestLowerLimit: lower = 0 } = line;
  const nearest = (count: number, mode?: RoundMode) => fitCount(line, count, rules, mode);
  let count = nearest(wanted);
  if (orderType === FORCED) return { count };

  const stock = centreStock(line);
  const isAssembled = setting.requestNotOverCenterStock && setting.requestAssembleItem && line.itemType === 6;
  const isChecked = !setting.inItemNoCheckCenterInventory;
  const ignoresStock = rules.ignoresStock || line.requestOverCenterInventoryQty;
  let notice: string | undefined;
  if (isChecked && !line.boundGood && !ignoresStock && !isAssembled && count > stock) {
    notice = $t({ defaultMessage: '不可以超过中心库存{stock}' }, { stock: withUnit(stock, line) });
    count = nearest(stock, 'down');
  }
  if (isChecked && count > upper) {
    notice = $t({ defaultMessage: '不可以超过上限{limit}' }, { limit: withUnit(upper, line) });
    count = nearest(upper, 'down');
  } else if (count > 0 && count < lower) {
    count = kind === 'subtract' ? 0 : nearest(lower, 'up');
  }
  if (!notice && count <= 0 && !mayLeaveOut(line, rules)) return $t({ defaultMessage: '该商品为必选商品' });
  return { count, notice };
}

const decimalsOf = (value: number): number => String(value).split('.')[1]?.length ?? 0;

/** What a scan makes of a line: one multiple more. A typed quantity stands as it is, within the limits. */
export function scannedCount(line: Limited, orderType?: number, typed?: number): AllowedCount {
  const multiple = (orderType !== FORCED && line.dcmRequestMultiple) || 1;
  const steps = round(quotient(sum([line.count, multiple]), multiple), 0, 'halfUp');
  const count = typed ?? round(product(steps, multiple), decimalsOf(multiple), 'halfUp');
  if (orderType === FORCED) return { count };
  const { requestUpperLimit: upper = UNBOUNDED, requestLowerLimit: lower = 0 } = line;
  const stock = centreStock(line);
  if (count > stock && !line.requestOverCenterInventoryQty)
    return {
      count: line.count,
      notice: $t({ defaultMessage: '不可以超过中心库存{stock}' }, { stock: withUnit(stock, line) }),
    };
  if (count > upper)
    return { count: upper, notice: $t({ defaultMessage: '不可以超过{limit}' }, { limit: withUnit(upper, line) }) };
  return { count: Math.max(count, lower) };
}
