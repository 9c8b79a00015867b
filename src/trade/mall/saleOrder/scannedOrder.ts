import { Scanner } from '#/devices/scanner/Scanner';
import type { Step } from '#/documents/steps';
import { navigate } from '#/services/navigation/rootNavigation';
import { $t } from '#/services/text/intl';
import { deliveriesToday, isCycle } from '#/trade/mall/saleOrder/cycle';
import { isFetched, isYetToFetch, linesOf, type OrderAtHand } from '#/trade/mall/saleOrder/saleOrder';
import { bringsHere, whyElsewhere } from '#/trade/mall/saleOrder/saleOrderChecks';
import { readSaleOrderDetail, type ZorvaneSaleOrder } from '#/trade/mall/saleOrder/zorvaneOrderService';

/** What has been begun at a store ends there. */
function reasonToStay(order: ZorvaneSaleOrder): string | undefined {
  if (isCycle(order)) return $t({ defaultMessage: '周期购订单' });
  const lines = linesOf(order);
  const isBegun = order.sale_order_state_desc === '待核销' && lines.some(isYetToFetch) && lines.some(isFetched);
  return isBegun ? $t({ defaultMessage: '订单已部分提货,' }) : undefined;
}

async function readScanned(now: OrderAtHand) {
  try {
    return { doc: { ...now, order: await readSaleOrderDetail(now.order.id) }, next: 'goOn' as const };
  } catch (error) {
    void Scanner.error();
    throw error;
  }
}

/** Opens the order whose number was scanned: `now` knows no more of it. One of another store is moved here first. */
export const openScanned = (): Step<OrderAtHand> => ({
  text: $t({ defaultMessage: '扫一扫' }),
  isOffered: () => true,
  checks: [
    readScanned,
    (now) => whyElsewhere(now, reasonToStay(now.order)),
    ({ order }) => !isCycle(order) || deliveriesToday(order) > 0 || $t({ defaultMessage: '订单无可核销的商品' }),
    () => void Scanner.success(),
    bringsHere,
  ],
  act: ({ order: { id }, own }) =>
    navigate('zorvane/zorvane-mall-order/sale-order-detail', { id, branch_id: own.all_branch ? undefined : own.id }),
  after() {},
});
