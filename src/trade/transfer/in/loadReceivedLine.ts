import { getFullItemDetail } from '#/services/goods/goodsInfoService';
import { gradeOfLine } from '#/services/goods/gradeOver';
import type { GoodsRecord } from '#/services/goods/records';
import { $t } from '#/services/text/intl';
import type { TransferInOrder } from '#/trade/transfer/in/chainTransferService';
import { packPriceOf, type ReceivedLine } from '#/trade/transfer/in/receivedLine';

/** The line of a supermarket may be for one grade of the goods, found by the code of the line. */
function withGrade(line: ReceivedLine, goods: GoodsRecord): ReceivedLine {
  const grade = goods.itemCode === line.itemCode ? undefined : gradeOfLine(line, goods);
  if (!grade) return line;
  return { ...line, itemRegularPrice: grade.itemGradeRegularPrice, itemGradeNum: grade.itemGradeNum };
}

/** Returns the received line and the current record of its goods for the editor. */
export async function loadReceivedLine(
  line: ReceivedLine,
  { branchNum, outBranchNum }: Pick<TransferInOrder, 'branchNum' | 'outBranchNum'>,
  queryAll?: boolean,
): Promise<{ line: ReceivedLine; goods: GoodsRecord }> {
  const wanted = { itemNumString: String(line.itemNum), branchNum, centerBranchNum: outBranchNum, findItemGrade: true };
  const goods = await getFullItemDetail({ ...wanted, queryAll }, ['posItemGrades']);
  if (!goods) throw new Error($t({ defaultMessage: '未查询到相关商品, 请稍后再试' }));
  return { line: withGrade({ ...line, packPrice: line.packPrice ?? packPriceOf(line) }, goods), goods };
}
