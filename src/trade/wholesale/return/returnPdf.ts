import { getReportId } from '#/services/partners/partners';
import type { WholesaleReturnOrder } from '#/trade/wholesale/return/wholesaleReturn';
import { shareWholesaleReturnOrder } from '#/trade/wholesale/wholesaleService';

/** The address of a return as a PDF, in the form that its branch has chosen. */
export async function returnPdf({ branchNum, wholesaleReturnFid }: WholesaleReturnOrder): Promise<string | undefined> {
  const reportId = await getReportId(branchNum, '批发退货单报表');
  return shareWholesaleReturnOrder({ orderFids: [wholesaleReturnFid], reportId, withPosImage: true });
}
