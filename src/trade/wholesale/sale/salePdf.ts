import { getReportId } from '#/services/partners/partners';
import type { WholesaleSaleOrder } from '#/trade/wholesale/wholesaleOrders';
import { shareWholesaleOutOrder } from '#/trade/wholesale/wholesaleService';

/** The address of a sale as a PDF, in the form that its branch has chosen. */
export async function salePdf({ branchNum, orderFid }: WholesaleSaleOrder): Promise<string | undefined> {
  const reportId = await getReportId(branchNum, '批发销售单报表');
  return shareWholesaleOutOrder({ orderFids: [orderFid], reportId, withPosImage: true });
}
