import { bookedMoney, lineMoney } from '#/services/documents/lineMoney';
import { moneyFollows } from '#/services/documents/lineRules';
import { difference, product, quotient, round, sum } from '#/services/numbers/round';
import type { AssembleSplitLine, AssembleSplitOrder } from '#/trade/production/assembly/assembleSplit';

export interface CostPrice {
  itemNum: number;
  /** The price of one base unit. */
  price?: number;
}

const detailsMoney = ({ details }: AssembleSplitOrder): number => sum(details.map(bookedMoney));

/** Returns the order with the price of an assembled kit, which is the cost of its parts. */
export const computeMainPrice = (order: AssembleSplitOrder): AssembleSplitOrder =>
  order.assembleSplitAmount
    ? { ...order, assembleSplitPrice: quotient(detailsMoney(order), order.assembleSplitAmount) }
    : order;

/**
 * Divides the money of a split kit between its parts by their sales value. The last part with a quantity gets the
 * difference from rounding.
 */
export function computeItemPrice(order: AssembleSplitOrder): AssembleSplitOrder {
  const { details, assembleSplitAmount, assembleSplitPrice = 0 } = order;
  if (!assembleSplitAmount) return order;
  const saleValue = ({ itemSalePrice, itemQty }: AssembleSplitLine) => product(itemSalePrice || 0, itemQty);
  const total = sum(details.map(saleValue));
  const whole = product(assembleSplitAmount, assembleSplitPrice);
  const last = details.findLastIndex(({ itemQty }) => itemQty !== 0);
  // Without half a cent, which the price of the last part could miss.
  let rest = kitMoney(order);
  return {
    ...order,
    details: details.map((line, index) => {
      if (!line.itemQty) return line;
      const share = total > 0 ? product(whole, quotient(saleValue(line), total)) : 0;
      // Rounded shares may add up to a cent more than there is, and the last part would cost less than nothing.
      const money = index === last || Math.abs(share) > Math.abs(rest) ? rest : share;
      const itemPrice = quotient(money, line.itemQty);
      rest = difference(rest, lineMoney({ itemPrice, itemQty: line.itemQty }));
      return moneyFollows({ ...line, itemPrice, itemUsePrice: product(itemPrice, line.itemUseRate) }, line);
    }),
  };
}

/** Returns the order with equal money for the kit and its parts. */
export const reckon = (order: AssembleSplitOrder): AssembleSplitOrder =>
  order.assembleSplitType === '组合' ? computeMainPrice(order) : computeItemPrice(order);

export const kitMoney = ({ assembleSplitAmount, assembleSplitPrice = 0 }: AssembleSplitOrder): number =>
  round(product(assembleSplitAmount, assembleSplitPrice), 2);

export const isBalanced = (order: AssembleSplitOrder): boolean => kitMoney(order) === detailsMoney(order);

/** Returns the order with the costs of the stock. Goods that `costs` doesn't contain keep their price. */
export function computeItemCostPrice(order: AssembleSplitOrder, costs: readonly CostPrice[]): AssembleSplitOrder {
  const costOf = (itemNum: number): number | undefined => {
    const found = costs.find((cost) => cost.itemNum === itemNum);
    return found && (found.price ?? 0);
  };
  return {
    ...order,
    assembleSplitPrice: costOf(order.itemNum) ?? order.assembleSplitPrice,
    details: order.details.map((line) => {
      const itemPrice = costOf(line.itemNum);
      return itemPrice === undefined
        ? line
        : moneyFollows({ ...line, itemPrice, itemUsePrice: product(itemPrice, line.itemUseRate) }, line);
    }),
  };
}

/**
 * Returns the quantity of a part for the number of kits, or undefined if the kit's definition doesn't have the part.
 */
function wantedQty({ posItemKits, assembleSplitAmount }: AssembleSplitOrder, line: AssembleSplitLine) {
  const member = posItemKits?.find(({ kitItemNum }) => kitItemNum === line.itemNum);
  return member && product(assembleSplitAmount, member.posItemKitAmount || 0);
}

function withQty(line: AssembleSplitLine, itemQty: number): AssembleSplitLine {
  const counted = { ...line, itemQty, itemUseQty: round(quotient(itemQty, line.itemUseRate), 4) };
  return moneyFollows(counted, line);
}

/** Returns the order with the quantities from the kit's definition. */
export const computeQuantities = (order: AssembleSplitOrder): AssembleSplitOrder => ({
  ...order,
  details: order.details.map((line) => {
    const itemQty = wantedQty(order, line);
    return itemQty === undefined ? line : withQty(line, itemQty);
  }),
});

/** Whether the quantity of a part is that of the kit's definition, and wasn't changed by the user. */
export const isAsDefined = (order: AssembleSplitOrder, line: AssembleSplitLine): boolean =>
  line.itemQty === wantedQty(order, line);

/** Returns the order with parts for a new number of kits. Quantities changed by the user are kept. */
export const partsFollow = (order: AssembleSplitOrder, before: AssembleSplitOrder): AssembleSplitOrder => ({
  ...order,
  details: order.details.map((line) => (isAsDefined(before, line) ? withQty(line, wantedQty(order, line)!) : line)),
});
