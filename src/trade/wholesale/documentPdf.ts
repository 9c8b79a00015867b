import { getReportId } from '#/services/partners/partners';
import { shareWholesaleOutOrder, shareWholesaleReturnOrder } from '#/trade/wholesale/wholesaleService';

/** Returns a function for the address of a document as a PDF, in the form chosen by its branch. */
const pdfAs = (form: string, produce: typeof shareWholesaleOutOrder) => async (branchNum: number, number: string) =>
  produce({ orderFids: [number], reportId: await getReportId(branchNum, form), withPosImage: true });

export const salePdf = pdfAs('批发销售单报表', shareWholesaleOutOrder);
export const returnPdf = pdfAs('批发退货单报表', shareWholesaleReturnOrder);
