import { Scanner } from '#/devices/scanner/Scanner';
import type { Step } from '#/documents/steps';
import { navigate } from '#/services/navigation/rootNavigation';
import { $t } from '#/services/text/intl';
import { isToBeFetched, type OrderAtHand } from '#/trade/mall/saleOrder/saleOrder';
import { bringsHere, isDueToday, whyElsewhere } from '#/trade/mall/saleOrder/saleOrderChecks';
import { readSaleOrderDetail } from '#/trade/mall/saleOrder/zorvaneOrderService';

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
    whyElsewhere,
    isDueToday,
    () => void Scanner.success(),
    // One that is on its way or over is only looked at.
    (now) => !isToBeFetched(now.order) || bringsHere(now),
  ],
  act: ({ order: { id }, own }) =>
    navigate('zorvane/zorvane-mall-order/sale-order-detail', { id, branch_id: own.all_branch ? undefined : own.id }),
  after() {},
});
