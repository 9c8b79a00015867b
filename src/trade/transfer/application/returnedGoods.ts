import type { OrderLine } from '#/services/goods/records';
import {
  createApplicationLine,
  type InnerOrder,
  type InnerOrderLine,
} from '#/trade/transfer/application/internalApply';

/** A document whose goods are to go back to where they came from. */
export interface ReturnApplyParams
  extends Pick<InnerOrder, 'branchNum' | 'branchName' | 'outBranchNum' | 'outBranchName'>,
    Partial<Pick<InnerOrder, 'storehouseNum' | 'storehouseName'>> {
  orderSource?: string;
  /** Lines that came in have their date under the second name; several are joined by ",". */
  details: (OrderLine & { itemProductDate?: string; itemProducingDate?: string })[];
  /** The lines of a review keep the unit that they were counted in. */
  orderFrom?: 'branchReview';
}

/** Where goods of several days came in, nobody can tell which of them go back. */
const onlyDate = (dates?: string): string | undefined => (dates?.includes(',') ? undefined : dates);

/** A line that asks to send the goods back, in base units unless it keeps its own. */
function returnedLine(line: ReturnApplyParams['details'][number], keepsUnit: boolean): InnerOrderLine {
  const counted = keepsUnit
    ? {
        innerOrderDetailUseUnit: line.itemUseUnit,
        innerOrderDetailUseRate: line.itemUseRate,
        innerOrderDetailUseQty: line.itemUseQty,
        innerOrderDetailUsePrice: line.itemUsePrice,
        innerOrderDetailProducingDate: line.itemProductDate || onlyDate(line.itemProducingDate),
      }
    : {
        innerOrderDetailUseUnit: line.itemUnit,
        innerOrderDetailUseRate: 1,
        innerOrderDetailUseQty: line.itemQty,
        innerOrderDetailUsePrice: line.itemPrice,
      };
  return {
    ...createApplicationLine(line),
    itemBarcode: line.itemBarcode ?? line.itemBarcodes,
    ...counted,
    innerOrderDetailQty: line.itemQty,
    innerOrderDetailPrice: line.itemPrice,
    innerOrderDetailMoney: line.itemMoney,
    innerOrderDetailAssistRate: 0,
    innerOrderDetailAssistQty: line.itemAssistQty ?? 0,
    innerOrderDetailLotNumber: line.itemLotNumber ?? '',
  };
}

export const returnedLines = ({ details, orderFrom }: ReturnApplyParams): InnerOrderLine[] =>
  details.map((line) => returnedLine(line, orderFrom === 'branchReview'));
