import { goodsToday } from '#/services/goods/goodsToday';
import { gradeOfLine } from '#/services/goods/gradeOver';
import type { GoodsGrade } from '#/services/goods/records';
import type { ReceiveOrder, ReceiveOrderLine } from '#/trade/purchase/receipt/receipt';
import type { ReceivedGoods } from '#/trade/purchase/receipt/receiptLines';
import { searchGoodsToReceive } from '#/trade/purchase/receipt/receiveService';

/** Goods of a receipt are found even if purchasing no longer offers them. */
const ANY_KIND = { filterType: undefined, orderType: undefined, filterItemTypeQuery: undefined };

/** Reads the current record of a line's goods, with the stock and the prices that a receipt is checked against. */
export const readReceivedGoods = (
  { branchNum, supplierNum, storehouseNum, supplierAgreementNo }: ReceiveOrder,
  line: Pick<ReceiveOrderLine, 'itemNum'>,
): Promise<ReceivedGoods> =>
  goodsToday((...lookup) => searchGoodsToReceive(...lookup, 'itemInventoryQty,itemProductingDate'), line, {
    ...ANY_KIND,
    queryLatestInPrice: true,
    lastPriceType: '收货单',
    taskType: '收货单',
    branchNum,
    supplierNum,
    storehouseNum,
    supplierAgreementNo,
    queryAll: true,
    queryInventory: true,
    queryCategoryParam: true,
    queryBranchSalePrice: true,
    findItemGrade: true,
  });

/** Returns the grade of a received line, or nothing for the first grade, which is the product itself. */
export function receivedGrade(
  line: Pick<ReceiveOrderLine, 'itemCode' | 'itemGradeNum'>,
  goods: ReceivedGoods,
): GoodsGrade | undefined {
  const grade = gradeOfLine(line, goods);
  return grade === goods.posItemGrades?.[0] ? undefined : grade;
}
