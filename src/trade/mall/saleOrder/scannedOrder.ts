import { Scanner } from '#/devices/scanner/Scanner';
import type { Step } from '#/documents/steps';
import { navigate } from '#/services/navigation/rootNavigation';
import { $t } from '#/services/text/intl';
import { isCycle } from '#/trade/mall/saleOrder/cycle';
import { isFetched, isToBeFetched, isYetToFetch, linesOf, type OrderAtHand } from '#/trade/mall/saleOrder/saleOrder';
import { bringsHere, isDueToday, whyElsewhere } from '#/trade/mall/saleOrder/saleOrderChecks';
import { readSaleOrder, type ZorvaneSaleOrder } from '#/trade/mall/saleOrder/zorvaneOrderService';

async function readScanned(now: OrderAtHand) {
  try {
    return { doc: { ...now, order: await readSaleOrder(now.order.id) }, next: 'goOn' as const };
  } catch (error) {
    void Scanner.error();
    throw error;
  }
}

/** A scan doesn't move an order that its store has begun to hand over. */
function reasonToStay(order: ZorvaneSaleOrder): string | undefined {
  if (isCycle(order)) return $t({ defaultMessage: '周期购订单' });
  const lines = linesOf(order);
  const isBegun = order.sale_order_state_desc === '待核销' && lines.some(isYetToFetch) && lines.some(isFetched);
  return isBegun ? $t({ defaultMessage: '订单已部分提货,' }) : undefined;
}

/** Opens the order whose number was scanned. An order of another store is moved here first. */
export const openScanned = (): Step<OrderAtHand> => ({
  text: $t({ defaultMessage: '扫一扫' }),
  isOffered: () => true,
  checks: [
    readScanned,
    (now) => whyElsewhere(now, reasonToStay(now.order)),
    isDueToday,
    () => void Scanner.success(),
    // Orders that are on their way or completed are only shown.
    (now) => !isToBeFetched(now.order) || bringsHere(now),
  ],
  act: ({ order: { id }, own }) =>
    navigate('zorvane/zorvane-mall-order/sale-order-detail', { id, branch_id: own.all_branch ? undefined : own.id }),
  after() {},
});
