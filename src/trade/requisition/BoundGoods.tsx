import { useEffect } from 'react';
import { useRequest } from '#/components/hooks/useRequest';
import { tellFailure } from '#/components/overlay/tellFailure';
import { getSession } from '#/services/session/session';
import { cartSlice, isLine } from '#/trade/requisition/cart';
import { atRequestPolicyPrice } from '#/trade/requisition/policyPrices';
import { createParamsByOrder, searchRequestGoods } from '#/trade/requisition/requestGoodsService';
import { createRequestLine } from '#/trade/requisition/requestLine';
import type { Requisition } from '#/trade/requisition/requisition';

/**
 * Reads the required goods of the requisition. Returns nothing before a branch is chosen, or for an add-on without a
 * batch.
 */
async function findBoundGoods(requisition: Requisition) {
  const { requestBatchId, requestOrderType, branchNum } = requisition.get();
  if (!branchNum || (!requestBatchId && requestOrderType === 1)) return undefined;
  const bound = await searchRequestGoods('', 1, 100_000, {
    ...createParamsByOrder(requisition.get()),
    ...(requestBatchId && { filterDepartmentRequesTime: undefined }),
    queryBoundGood: true,
  });
  return { requisition, bound };
}

/** Marks the required goods in the cart and adds missing ones. The cart may have changed during the request. */
function addBoundGoods({ requisition, bound }: NonNullable<Awaited<ReturnType<typeof findBoundGoods>>>): void {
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

/** Adds the required goods to the cart, and renders nothing. */
export function BoundGoods({ requisition }: { requisition: Requisition }) {
  const { run: find } = useRequest(findBoundGoods, {
    toast: false,
    throttleInterval: 0,
    onError: (error) => tellFailure(error, (): void => void find(requisition)),
    onSuccess: (found) => found && addBoundGoods(found),
  });
  useEffect(() => void find(requisition), [find, requisition]);
  return null;
}
