import { nextDetailNum } from '#/services/documents/lineNumber';
import type { OrderLine } from '#/services/goods/records';
import type { InnerOrder, InnerOrderLine } from '#/trade/transfer/application/internalApply';

/** A document whose goods are to go back to where they came from. */
export interface ReturnApplyParams
  extends Pick<InnerOrder, 'branchNum' | 'branchName' | 'outBranchNum' | 'outBranchName'>,
    Partial<Pick<InnerOrder, 'storehouseNum' | 'storehouseName'>> {
  orderSource?: string;
  details: (OrderLine & { itemProductDate?: string })[];
  /** The lines of a review keep the unit that they were counted in. */
  orderFrom?: 'branchReview';
}

/** A line that asks to send the goods back, in base units unless it keeps its own. */
function returnedLine(line: ReturnApplyParams['details'][number], keepsUnit: boolean): InnerOrderLine {
  const counted = keepsUnit
    ? {
        innerOrderDetailUseUnit: line.itemUseUnit,
        innerOrderDetailUseRate: line.itemUseRate,
        innerOrderDetailUseQty: line.itemUseQty,
        innerOrderDetailUsePrice: line.itemUsePrice,
        innerOrderDetailProducingDate: line.itemProductDate,
      }
    : {
        innerOrderDetailUseUnit: line.itemUnit,
        innerOrderDetailUseRate: 1,
        innerOrderDetailUseQty: line.itemQty,
        innerOrderDetailUsePrice: line.itemPrice,
      };
  return {
    innerOrderDetailNum: nextDetailNum(),
    innerOrderFid: '',
    itemNum: line.itemNum,
    itemCostMode: line.itemCostMode,
    itemBarcode: line.itemBarcode ?? line.itemBarcodes,
    innerOrderDetailName: line.itemName,
    innerOrderDetailCode: line.itemCode,
    innerOrderDetailSpec: line.itemSpec,
    innerOrderDetailUnit: line.itemUnit,
    ...counted,
    innerOrderDetailQty: line.itemQty,
    innerOrderDetailPrice: line.itemPrice,
    innerOrderDetailMoney: line.itemMoney ?? 0,
    innerOrderDetailAssistUnit: line.itemAssistUnit ?? '',
    innerOrderDetailAssistRate: 0,
    innerOrderDetailAssistQty: line.itemAssistQty ?? 0,
    innerOrderDetailMemo: '',
    innerOrderDetailApproveMemo: '',
    innerOrderDetailLotNumber: line.itemLotNumber ?? '',
    innerOrderDetailStockNum: 0,
    innerOrderDetailStockName: '',
    innerOrderDetailMatrixNum: 0,
  };
}

export const returnedLines = ({ details, orderFrom }: ReturnApplyParams): InnerOrderLine[] =>
  details.map((line) => returnedLine(line, orderFrom === 'branchReview'));
