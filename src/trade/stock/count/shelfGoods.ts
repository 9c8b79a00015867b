import { GRADED, gradeOver, scannedByGrade } from '#/services/goods/gradeOver';
import type { GoodsRecord } from '#/services/goods/records';
import { isSupermarket } from '#/services/session/productLine';
import { $t } from '#/services/text/intl';
import type { CheckOrder } from '#/trade/stock/count/checkOrder';
import { getShelfGoods } from '#/trade/stock/count/countingTaskService';
import type { CountedGoods } from '#/trade/stock/count/stockTakingLines';

type Asked = Omit<Parameters<typeof getShelfGoods>[1], 'checkOrderMissionFid' | 'branchNum'>;

/** Returns goods of the shelf's counting task. */
export const findShelfGoods = (order: CheckOrder, asked: Asked): Promise<GoodsRecord[]> => {
  const { checkOrderMissionFid, branchNum } = order;
  return getShelfGoods(order, { checkOrderMissionFid, branchNum, ...asked });
};

const noMatch = () => new Error($t({ defaultMessage: '条码无匹配商品' }));

/** Returns the goods of a scanned code. Kits are replaced by their members, graded goods by the grade. */
export async function findScannedShelfGoods(order: CheckOrder, barcode: string): Promise<GoodsRecord[]> {
  const queryFindItemGrade = isSupermarket() || undefined;
  const { branchNum } = order;
  const one = { barcode, offset: 0, limit: 1, branchNum, queryKit: true, queryFindItemGrade };
  const [first] = await getShelfGoods(order, one);
  if (!first) throw noMatch();
  const members = first.posItemKits?.map(({ kitItemNum }) => kitItemNum).join(',');
  const found = members
    ? await findShelfGoods(order, { itemNumString: members })
    : await findShelfGoods(order, { barcode, offset: 0, limit: 100, queryFindItemGrade });
  if (!found.length) throw noMatch();
  return scannedByGrade(found, barcode);
}

/** Reads the product of a line, or its grade. */
export async function readShelfGoods(order: CheckOrder, itemNum: number, gradeNum?: number): Promise<CountedGoods> {
  const isGraded = isSupermarket() && !!gradeNum;
  const [goods] = await findShelfGoods(order, {
    itemNumString: String(itemNum),
    offset: 0,
    limit: 1,
    queryFindItemGrade: isGraded || undefined,
  });
  if (!goods) throw new Error($t({ defaultMessage: '未查询到相关商品' }));
  const grade =
    isGraded && goods.itemType === GRADED
      ? goods.posItemGrades?.find(({ itemGradeNum }) => itemGradeNum === gradeNum)
      : undefined;
  return grade ? gradeOver(goods, grade) : goods;
}
