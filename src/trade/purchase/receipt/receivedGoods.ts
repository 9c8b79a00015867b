import { GRADED } from '#/services/goods/gradeOver';
import type { GoodsGrade } from '#/services/goods/records';
import { isSupermarket } from '#/services/session/productLine';
import { $t } from '#/services/text/intl';
import type { ReceiveOrder, ReceiveOrderLine } from '#/trade/purchase/receipt/receipt';
import type { ReceivedGoods } from '#/trade/purchase/receipt/receiptLines';
import { searchGoodsToReceive } from '#/trade/purchase/receipt/receiveService';

/** Goods that are on a receipt are found whatever they may be bought for today. */
const ANY_KIND = { filterType: undefined, orderType: undefined, filterItemTypeQuery: undefined };

/** The goods of a line as they are today, with their stock and the prices that a receipt is judged by. */
export async function readReceivedGoods(
  { branchNum, supplierNum, storehouseNum, supplierAgreementNo }: ReceiveOrder,
  { itemNum }: Pick<ReceiveOrderLine, 'itemNum'>,
): Promise<ReceivedGoods> {
  const query = {
    ...ANY_KIND,
    queryLatestInPrice: true,
    lastPriceType: '收货单',
    taskType: '收货单',
    branchNum,
    supplierNum,
    storehouseNum,
    supplierAgreementNo,
    itemNumString: String(itemNum),
    queryAll: true,
    queryInventory: true,
    queryCategoryParam: true,
    queryBranchSalePrice: true,
    findItemGrade: true,
  };
  const [goods] = await searchGoodsToReceive(' ', 1, 1, query, 'itemInventoryQty,itemProductingDate');
  if (!goods) throw new Error($t({ defaultMessage: '未查询到相关商品' }));
  return goods;
}

/** The grade that a line is about. The first grade is the goods themselves. */
export const gradeOfLine = (
  { itemCode }: Pick<ReceiveOrderLine, 'itemCode'>,
  { itemType, posItemGrades = [] }: ReceivedGoods,
): GoodsGrade | undefined =>
  isSupermarket() && itemType === GRADED
    ? posItemGrades.slice(1).find(({ itemGradeCode }) => itemGradeCode === itemCode)
    : undefined;
