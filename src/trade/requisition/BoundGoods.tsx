import { useEffect } from 'react';
import { getSession } from '#/services/session/session';
import { cartSlice, isLine } from '#/trade/requisition/cart';
import { atRequestPolicyPrice } from '#/trade/requisition/policyPrices';
import { createRequestLine } from '#/trade/requisition/requestLine';
import { createParamsByOrder, searchRequestGoods } from '#/trade/requisition/requestOrderService';
import type { Requisition } from '#/trade/requisition/requisition';

/** Marks what must be ordered, and adds what is missing of it, to the cart as it is when the answer comes. */
async function addBoundGoods(requisition: Requisition, isGone: () => boolean): Promise<void> {
  const { requestBatchId, requestOrderType, branchNum } = requisition.get();
  if (!branchNum || (!requestBatchId && requestOrderType === 1)) return;
  const bound = await searchRequestGoods('', 1, 100_000, {
    ...createParamsByOrder(requisition.get()),
    ...(requestBatchId && { filterDepartmentRequesTime: undefined }),
    queryBoundGood: true,
  });
  if (isGone()) return;
  const cart = requisition.get();
  const numbers = new Set(bound.map(({ itemNum }) => itemNum));
  const { setting } = getSession();
  const details = [
    ...cart.details.map((line) => ({ ...line, boundGood: numbers.has(line.itemNum) })),
    ...bound
      .filter((goods) => !cart.details.some(isLine(goods)))
      .map((goods) =>
        atRequestPolicyPrice({ ...createRequestLine(goods, true), boundGood: true }, cart.policy, setting),
      ),
  ];
  requisition.dispatch(cartSlice.actions.setState({ ...cart, details }));
}

/** Draws nothing. A failure leaves the cart as it is. */
export function BoundGoods({ requisition }: { requisition: Requisition }) {
  useEffect(() => {
    let isGone = false;
    addBoundGoods(requisition, () => isGone).catch(console.warn);
    return () => {
      isGone = true;
    };
  }, [requisition]);
  return null;
}
