import { lineMoney, lineUseMoney } from '#/services/documents/lineMoney';
import { moneyFollows } from '#/services/documents/lineRules';
import { difference, product, quotient, round, sum } from '#/services/numbers/round';
import type { AssembleSplitLine, AssembleSplitOrder } from '#/trade/production/assembly/assembleSplit';

export interface CostPrice {
  itemNum: number;
  /** For one base unit. */
  price?: number;
}

const detailsMoney = ({ details }: AssembleSplitOrder): number => sum(details.map(lineUseMoney));

/** The price of a kit that is put together: what its parts cost. */
export const computeMainPrice = (order: AssembleSplitOrder): AssembleSplitOrder =>
  order.assembleSplitAmount
    ? { ...order, assembleSplitPrice: quotient(detailsMoney(order), order.assembleSplitAmount) }
    : order;

/**
 * Shares the money of a kit that is taken apart out to its parts, by what they sell for. The last part that there is any
 * of takes what rounding has left over.
 */
export function computeItemPrice(order: AssembleSplitOrder): AssembleSplitOrder {
  const { details, assembleSplitAmount, assembleSplitPrice } = order;
  if (!assembleSplitAmount) return order;
  const saleValue = ({ itemSalePrice, itemQty }: AssembleSplitLine) => product(itemSalePrice || 0, itemQty);
  const total = sum(details.map(saleValue));
  const whole = product(assembleSplitAmount, assembleSplitPrice);
  const last = details.findLastIndex(({ itemQty }) => itemQty !== 0);
  let rest = whole;
  return {
    ...order,
    details: details.map((line, index) => {
      if (!line.itemQty) return line;
      const share = total > 0 ? product(whole, quotient(saleValue(line), total)) : 0;
      const money = index === last ? rest : share;
      const itemPrice = quotient(money, line.itemQty);
      rest = difference(rest, lineMoney({ itemPrice, itemQty: line.itemQty }));
      return moneyFollows({ ...line, itemPrice, itemUsePrice: product(itemPrice, line.itemUseRate) }, line);
    }),
  };
}

/** Makes the money of the kit and that of its parts the same. */
export const reckon = (order: AssembleSplitOrder): AssembleSplitOrder =>
  order.assembleSplitType === '组合' ? computeMainPrice(order) : computeItemPrice(order);

export const kitMoney = ({ assembleSplitAmount, assembleSplitPrice }: AssembleSplitOrder): number =>
  round(product(assembleSplitAmount, assembleSplitPrice), 2);

export const isBalanced = (order: AssembleSplitOrder): boolean => kitMoney(order) === detailsMoney(order);

/** Puts the costs of the stock into the order. Goods without one keep their price. */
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

/** What the kit's definition asks of a part, for the number of kits in the order; nothing where it doesn't name the part. */
function wantedQty({ posItemKits, assembleSplitAmount }: AssembleSplitOrder, line: AssembleSplitLine) {
  const member = posItemKits?.find(({ kitItemNum }) => kitItemNum === line.itemNum);
  return member && product(assembleSplitAmount, member.posItemKitAmount || 0);
}

function withQty(line: AssembleSplitLine, itemQty: number): AssembleSplitLine {
  const counted = { ...line, itemQty, itemUseQty: round(quotient(itemQty, line.itemUseRate), 4) };
  return moneyFollows(counted, line);
}

/** Each part in the quantity that the kit's definition asks for. */
export const computeQuantities = (order: AssembleSplitOrder): AssembleSplitOrder => ({
  ...order,
  details: order.details.map((line) => {
    const itemQty = wantedQty(order, line);
    return itemQty === undefined ? line : withQty(line, itemQty);
  }),
});

/** The parts of another number of kits. Those that somebody has corrected stay as they are. */
export const partsFollow = (order: AssembleSplitOrder, before: AssembleSplitOrder): AssembleSplitOrder => ({
  ...order,
  details: order.details.map((line) =>
    line.itemQty === wantedQty(before, line) ? withQty(line, wantedQty(order, line)!) : line,
  ),
});
