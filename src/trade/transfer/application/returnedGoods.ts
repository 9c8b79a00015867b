import type { OrderLine } from '#/services/goods/records';
import {
  createApplicationLine,
  type InnerOrder,
  type InnerOrderLine,
} from '#/trade/transfer/application/internalApply';

interface ReturnedLine
  extends Omit<OrderLine, 'itemPrice' | 'itemUsePrice'>,
    Partial<Pick<OrderLine, 'itemPrice' | 'itemUsePrice'>> {
  itemProductDate?: string;
  /** The date of received lines. Several dates are joined by ",". */
  itemProducingDate?: string;
}

/** The document whose goods are returned to the sender. */
export interface ReturnApplyParams
  extends Pick<InnerOrder, 'branchNum' | 'branchName' | 'outBranchNum' | 'outBranchName'>,
    Partial<Pick<InnerOrder, 'storehouseNum' | 'storehouseName'>> {
  orderSource?: string;
  details: ReturnedLine[];
  /** Lines of a review keep the unit of the count. */
  orderFrom?: 'branchReview';
}

/** Returns nothing for several dates, as the returned goods may be of any of them. */
const onlyDate = (dates?: string): string | undefined => (dates?.includes(',') ? undefined : dates);

/** Returns a line of the return application, in base units unless `keepsUnit` is set. */
function returnedLine(line: ReturnedLine, keepsUnit: boolean): InnerOrderLine {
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
