import Big from 'big.js';
import type { AmountChange } from '#/components/input/usePendingAmount';
import type { LineChange } from '#/services/documents/lineRules';
import type { OrderLine } from '#/services/goods/records';
import { exactUseQty, inUnit, rateOf } from '#/services/goods/units';
import { difference, product, quotient, round, sum, toMultiple } from '#/services/numbers/round';
import { WHOLESALE_USER } from '#/services/platform/appConstants';
import type { Setting } from '#/services/session/setting';
import type { User } from '#/services/session/user';
import { $t } from '#/services/text/intl';
import type { WholesaleGoods, WholesaleLine } from '#/trade/wholesale/wholesaleLines';

/** The value that means "no upper limit". */
export const NO_WHOLESALE_LIMIT = 1_000_000_000;

/** The limits of a line's quantity. All of them are in the line's use unit, and 0 means no limit. */
interface WholesaleBounds {
  unit: string;
  lower: number;
  upper: number;
  multiple: number;
  /** The quantity of the line that a promotion covers. */
  quota: number;
  /** The quantity that the client may order per day, and the quantity ordered today in other orders. */
  daily: number;
  ordered: number;
  /** The quantity in the saved order. The line may always have as much again. */
  saved: number;
  stock: number;
  /** Whether the quantity can't exceed the stock. */
  isCapped: boolean;
  integerOnly: boolean;
}

type Reader = Pick<User, 'branchNum' | 'userType'>;

/** Whether the branch sells goods without regard to its stock. */
export const branchIgnoresStock = (setting: Setting, { branchNum }: Pick<User, 'branchNum'>): boolean =>
  setting.bookIgnoreInventory && setting.bookIgnoreInventoryBranchNums.includes(branchNum);

/** Whether the quantity isn't limited by the stock. The setting of a branch only applies to its clients. */
export const ignoresStock = (setting: Setting, user: Reader): boolean =>
  setting.centerInvenoryIgnore || (user.userType === WHOLESALE_USER && branchIgnoresStock(setting, user));

/**
 * Returns the rule for lines that hold `all` at most. 149.5 kilos in boxes of 15 are shown as 9.967 boxes: who types
 * that means all of them, and not 149.505.
 */
export const upTo =
  (all: number | undefined) =>
  <Line extends OrderLine>(line: Line, { useQty }: LineChange): Line =>
    all && useQty === round(quotient(all, rateOf(line)), 3) ? { ...line, itemQty: all } : line;

/**
 * Returns the multiple in which a line can be ordered, or 0. The line holds it with 8 decimals, which are too few for
 * 1200 times a twelfth of a box.
 */
export const multipleOf = ({ itemWholesaleMultiple, ...line }: WholesaleLine): number =>
  quotient(round(product(itemWholesaleMultiple || 0, rateOf(line)), 4), rateOf(line));

const shown = (quantity: number): number => round(quantity, 3, 'halfUp');
/** Compares quantities as they are shown and typed: 0.667 of a box of 12 is no more than 8 pieces. */
export const exceeds = (quantity: number, limit: number): boolean => shown(quantity) > shown(limit);

/** Returns the quantity ordered today, without that of the saved order itself. */
const orderedToday = (ordered: number, saved: number) => ({
  ordered: Math.max(difference(ordered, saved), 0),
  saved,
});

/**
 * Returns the limits of a stepper: those of the line, or else those of the account set. The lower one is the least
 * quantity that can be ordered, as a whole multiple. `savedQty` is in base units.
 */
export function entryBounds(line: WholesaleLine, setting: Setting, user: Reader, savedQty = 0): WholesaleBounds {
  const { itemUseRate: rate, clientOverCenterInventoryQty: isFree } = line;
  const isIgnored = ignoresStock(setting, user);
  const bookUpper = isIgnored || isFree ? NO_WHOLESALE_LIMIT : setting.wholesaleOrderAmountUpper || NO_WHOLESALE_LIMIT;
  const { wholesaleBookIntegerOnly: integerOnly } = setting;
  const multiple = multipleOf(line);
  const lower = line.itemWholesaleLowerLimit || setting.wholesaleOrderAmountLower;
  return {
    unit: line.itemUseUnit,
    lower: toMultiple(lower, multiple || Number(integerOnly), 'up'),
    upper: line.itemWholesaleUpperLimit || bookUpper,
    multiple,
    quota: inUnit(line.itemWholesalePolicyLimit, rate),
    daily: inUnit(line.posItemUpperLimit, rate),
    ...orderedToday(line.hasRequestUseQty || 0, inUnit(savedQty, rate)),
    stock: Math.max(inUnit(line.itemInventoryQty, rate), 0),
    isCapped: !isIgnored && !isFree && !setting.wholesaleStockoutOrder,
    integerOnly,
  };
}

/** Returns the largest quantity that can be ordered, as a whole multiple. */
const mostOf = ({ upper, multiple, integerOnly }: WholesaleBounds): number =>
  toMultiple(upper, multiple || Number(integerOnly), 'down');

/**
 * Returns the quantity of an earlier order for the new `line`, within the limits of the account set. It stays where a
 * stepper wouldn't apply these: for goods with limits of their own, and beyond a promotion. Lines with only gifts keep 0.
 */
export function quantityAgain(quantity: number, line: WholesaleLine, setting: Setting, user: Reader): number {
  const bounds = entryBounds(line, setting, user);
  if (!quantity || (bounds.quota && exceeds(quantity, bounds.quota))) return quantity;
  const most = line.itemWholesaleUpperLimit ? NO_WHOLESALE_LIMIT : mostOf(bounds);
  return Math.max(Math.min(quantity, most), line.itemWholesaleLowerLimit ? 0 : bounds.lower);
}

/** Returns the limits of an edited line from its goods, in the line's current unit. */
function confirmBounds(
  line: WholesaleLine,
  goods: WholesaleGoods,
  setting: Setting,
  user: Reader,
  savedQty?: number,
): WholesaleBounds {
  const { itemUseRate: rate } = line;
  const isIgnored = setting.centerInvenoryIgnore || branchIgnoresStock(setting, user);
  const limit = (quantity?: number | null) => inUnit(quantity, rate);
  return {
    unit: line.itemUseUnit,
    lower: limit(goods.itemWholesaleLowerLimit) || setting.wholesaleOrderAmountLower,
    upper:
      limit(goods.itemWholesaleUpperLimit) || (isIgnored ? 0 : setting.wholesaleOrderAmountUpper) || NO_WHOLESALE_LIMIT,
    multiple: limit(goods.itemWholesaleMultiple),
    quota: limit(goods.itemWholesalePolicyLimit),
    daily: limit(goods.posItemUpperLimit),
    ...orderedToday(limit(line.hasRequestUseQty), limit(savedQty)),
    stock: limit(line.itemInventoryQty),
    isCapped: !isIgnored && !setting.wholesaleStockoutOrder && !goods.clientOverCenterInventoryQty,
    integerOnly: setting.wholesaleBookIntegerOnly,
  };
}

export const overStock = ({ stock, unit }: Pick<WholesaleBounds, 'stock' | 'unit'>): string =>
  $t({ defaultMessage: '不可以超过库存{stock}{unit}' }, { stock: shown(Math.max(stock, 0)), unit });
export const overUpper = (upper: number, unit: string): string =>
  $t({ defaultMessage: '不可以超过{upper}{unit}' }, { upper: shown(upper), unit });
/** The message that another quantity was stored than the typed one. */
export const adjustedTo = (quantity: number, unit: string): string =>
  $t({ defaultMessage: '数量已调整为{quantity}{unit}' }, { quantity: shown(quantity), unit });

export const underLower = (lower: number, unit: string): string =>
  $t({ defaultMessage: '不可以少于{lower}{unit}' }, { lower: shown(lower), unit });
export const noMultiple = (multiple: number): string =>
  $t({ defaultMessage: '订货数量需要为{multiple}的倍数' }, { multiple: shown(multiple) });

/** Returns why goods with a fractional multiple can't be ordered where only whole numbers are allowed. */
const brokenMultiple = ({ integerOnly, multiple }: WholesaleBounds): string | undefined =>
  integerOnly && !Number.isInteger(multiple)
    ? $t({ defaultMessage: '基数为{multiple}，已开启仅整数有效，无法订此商品' }, { multiple: shown(multiple) })
    : undefined;

/**
 * Returns the message for a quantity over the daily limit. Reducing a line is always allowed, and so is the saved
 * quantity.
 */
const overDaily = (
  quantity: number,
  current: number,
  { daily, ordered, saved }: WholesaleBounds,
): string | undefined =>
  daily && exceeds(quantity, Math.max(current, saved)) && exceeds(sum([quantity, ordered]), daily)
    ? $t(
        { defaultMessage: '每日订购上限{daily}，已订购{ordered}，还可订购{left}' },
        { daily: shown(daily), ordered: shown(ordered), left: Math.max(shown(difference(daily, ordered)), 0) },
      )
    : undefined;

/** Returns the quantity that a press or a typed number asks for, before the limits are applied. */
export function wantedQuantity(kind: AmountChange, typed: number, current: number, bounds: WholesaleBounds): number {
  const { lower, multiple } = bounds;
  const step = multiple || 1;
  // A quantity that is no multiple, as it was ordered under other limits, steps to the next one.
  if (kind === 'subtract') return Math.max(toMultiple(difference(current, step), multiple, 'up'), 0);
  if (kind === 'input') {
    // A typed 0 removes the goods, whatever their least quantity is.
    if (!typed) return 0;
    const asked = Math.max(typed, lower);
    // Two thirds of a box are shown, and typed, as 0.667.
    const nearest = toMultiple(asked, multiple, 'half');
    return shown(nearest) === asked ? nearest : toMultiple(asked, multiple, 'up');
  }
  return current > 0 || !lower ? toMultiple(sum([current, step]), multiple, 'down') : lower;
}

/** The result of a wanted quantity. Without `quantity` the line doesn't change. */
export interface Entered {
  quantity?: number;
  message?: string;
  /** Whether to ask the user first, as the part beyond the promotion costs the standard price. */
  asksQuota?: boolean;
}

/**
 * Returns a wanted quantity within the limits of its line. A quantity beyond the promotion skips the upper and the
 * lower limit, so the order of the checks matters.
 */
export function heldToBounds(wanted: number, current: number, bounds: WholesaleBounds, hasTips = false): Entered {
  const { unit, lower, upper, multiple, quota, stock, isCapped, integerOnly } = bounds;
  let quantity = integerOnly ? round(wanted, 0, 'halfUp') : wanted;
  const refusal = brokenMultiple(bounds) ?? overDaily(quantity, current, bounds);
  if (refusal) return { message: refusal };

  let message: string | undefined;
  if (isCapped && exceeds(quantity, stock)) {
    quantity = toMultiple(stock, multiple || 1, 'down');
    message = overStock(bounds);
  }
  // The user's agreement ends once the line no longer exceeds the promotion, for example after a change of units.
  if (quota && exceeds(quantity, quota))
    return hasTips && exceeds(current, quota) ? { quantity } : { quantity, asksQuota: true };
  if (upper && exceeds(quantity, upper)) {
    quantity = mostOf(bounds);
    message =
      multiple && quantity !== upper
        ? $t(
            { defaultMessage: '最大订购数量为{upper},不可超过起订基数({multiple})的倍数' },
            { upper: shown(upper), multiple: shown(multiple) },
          )
        : overUpper(upper, unit);
  } else if (wanted && lower && exceeds(lower, quantity)) {
    // Reducing a line below the least quantity removes the goods.
    if (wanted < current) quantity = 0;
    else if (isCapped && exceeds(lower, stock)) {
      quantity = 0;
      message = `${message ?? ''}${$t({ defaultMessage: '(起订数量{lower})' }, { lower: shown(lower) })}`;
    } else quantity = lower;
  }
  return { quantity, message };
}

/** Whether the quantity is a multiple. Compares base units, as quantities in use units may not be exact. */
export const isMultipleOf = (
  { itemUseQty, itemUseRate }: Pick<WholesaleLine, 'itemUseQty' | 'itemUseRate'>,
  multiple?: number | null,
): boolean => !multiple || new Big(round(product(itemUseQty, itemUseRate), 4)).mod(multiple).eq(0);

/** The result of confirming an edited line. */
type Confirmed = { refusal: string } | 'remove' | 'askQuota' | 'save';

/** The quantity of a line before it was edited, and in the saved order. */
export interface HeldBefore extends Pick<WholesaleLine, 'itemQty' | 'hasTips'> {
  savedQty?: number;
}

/** Checks an edited line before it replaces the line `before` in a client's cart. */
export function confirmCheck(
  line: WholesaleLine,
  goods: WholesaleGoods,
  setting: Setting,
  user: Reader,
  before: HeldBefore,
): Confirmed {
  const bounds = confirmBounds(line, goods, setting, user, before.savedQty);
  const { unit, lower, upper, quota, stock, isCapped, integerOnly } = bounds;
  if (setting.unableOrderZeroPriceItem && !line.itemUsePrice) {
    return { refusal: $t({ defaultMessage: '商品单价异常，请联系商家' }) };
  }
  if (line.itemUseQty < 0) return { refusal: underLower(lower, unit) };
  if (!line.itemUseQty) return 'remove';
  const quantity = integerOnly ? round(line.itemUseQty, 0, 'halfUp') : exactUseQty(line);
  const isPromoted = !quota || !exceeds(quantity, quota);
  const refusal =
    brokenMultiple(bounds) ??
    overDaily(quantity, inUnit(before.itemQty, line.itemUseRate), bounds) ??
    (isCapped && exceeds(quantity, stock) ? overStock(bounds) : undefined) ??
    (exceeds(quantity, upper) ? overUpper(upper, unit) : undefined) ??
    (exceeds(lower, quantity) ? underLower(lower, unit) : undefined) ??
    (isPromoted && !isMultipleOf({ ...line, itemUseQty: quantity }, goods.itemWholesaleMultiple)
      ? noMultiple(bounds.multiple)
      : undefined);
  if (refusal) return { refusal };
  return isPromoted || before.hasTips ? 'save' : 'askQuota';
}
