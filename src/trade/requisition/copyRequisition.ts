import { inUnit } from '#/services/goods/units';
import { difference, round } from '#/services/numbers/round';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { type Cart, cartSlice, numbered } from '#/trade/requisition/cart';
import { batchDeliveryDay } from '#/trade/requisition/deliveryDay';
import { offeredGoods } from '#/trade/requisition/goodsQuery';
import { feesOf, mayForce } from '#/trade/requisition/newRequisition';
import { atRequestPolicyPrice } from '#/trade/requisition/policyPrices';
import { getTransferPolicy } from '#/trade/requisition/requestGoodsService';
import { orderedRequestLine, requestedQty } from '#/trade/requisition/requestLine';
import { findBatchOf } from '#/trade/requisition/requestOrderService';
import { FORCED } from '#/trade/requisition/requestQuantity';

interface CopiedRequisition {
  cart: Cart;
  /** Goods that the branch can no longer order. */
  outOfRange: string[];
}

/** Returns a new requisition with the same goods, or only with the quantities that weren't sent. */
export async function copyRequisition(source: Cart, onlyMissing: boolean): Promise<CopiedRequisition> {
  const missing = (line: Cart['details'][number]): number => {
    // 10 of 24 pieces were ordered as 0.417 of a box, and may have been sent as 0.41667.
    const left = difference(requestedQty(line), requestedQty({ ...line, count: line.itemOutUseQty ?? 0 }));
    return round(inUnit(round(left, 3), line.itemUseRate), 3);
  };
  const wanted = source.details
    .map((line) => ({ ...line, count: onlyMissing ? missing(line) : line.count }))
    .filter(({ count }) => count > 0);
  if (onlyMissing && !wanted.length) throw new Error($t({ defaultMessage: '无差异数量要货商品' }));
  const { branchNum, branchName, outBranchNum, requestBatchId, requestOrderType } = source;
  const { user, setting } = getSession();
  const batch = await findBatchOf(source);
  if (requestBatchId && !batch) throw new Error($t({ defaultMessage: '要货周期不存在或不在要货时间内不允许复制' }));
  const [policy, offered] = await Promise.all([
    getTransferPolicy(source),
    offeredGoods(wanted, { branchNum, centerBranchNum: outBranchNum }),
  ]);
  const cart: Cart = {
    ...cartSlice.initialState,
    orderCreator: user.userName,
    branchNum,
    branchName,
    outBranchNum,
    requestOrderTransferState: '待处理',
    requestBatchId,
    policy,
    ...(batch && { transferDay: batchDeliveryDay(batch) }),
    // An order for missing goods is a normal replenishment without fees, as these were paid with the first order.
    ...(!onlyMissing && {
      ...((requestOrderType !== FORCED || mayForce()) && { requestOrderType }),
      ...feesOf(branchNum),
    }),
  };
  const lines = wanted.flatMap((line) => {
    const item = offered.get(line.itemNum);
    if (!item) return [];
    const { parentItemNum } = line;
    return [{ ...atRequestPolicyPrice(orderedRequestLine(item, line), cart.policy, setting), parentItemNum }];
  });
  if (!lines.length) throw new Error($t({ defaultMessage: '商品均不在要货范围内，无法要货' }));
  return {
    cart: { ...cart, details: numbered(lines) },
    outOfRange: wanted.filter(({ itemNum }) => !offered.has(itemNum)).map(({ itemName }) => itemName),
  };
}
