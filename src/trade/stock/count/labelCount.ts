import { getItemsByField } from '#/services/goods/goodsService';
import { rateOf } from '#/services/goods/units';
import { quotient, round } from '#/services/numbers/round';
import { getSession } from '#/services/session/session';
import { findGrade } from '#/trade/stock/count/catalogueQueries';
import { counting } from '#/trade/stock/count/countDocument';
import { type Counted, readLabel } from '#/trade/stock/count/countedQuantity';
import type { StockTakingLine } from '#/trade/stock/count/stockTaking';

/** Returns the price of a base unit. A grade has a price of its own, for its own unit, which the count may not use. */
async function salePrice({ itemNum, itemCode, itemGradeNum }: StockTakingLine): Promise<number> {
  const grade = itemGradeNum ? await findGrade(itemCode) : undefined;
  if (grade?.itemGradeRegularPrice) return quotient(grade.itemGradeRegularPrice, grade.itemGradeRate || 1);
  const { branchNum } = counting.get().order;
  const asked = { itemNumString: String(itemNum), branchNum, queryBranchSalePrice: true, offset: 0, limit: 1 };
  const [goods] = await getItemsByField(' ', asked, 'itemBranchSalePrice');
  return goods?.itemBranchSalePrice ?? 0;
}

/** Returns the quantity on a scale label, or undefined if the label holds none. */
export async function labelCount(label: string, line: StockTakingLine): Promise<Counted | undefined> {
  const read = readLabel(label, getSession().setting.barcodeParams);
  if (!read) return undefined;
  const price = 'money' in read ? await salePrice(line) : 0;
  const itemQty = 'weight' in read ? read.weight : price && round(quotient(read.money, price), 3);
  return itemQty ? { itemQty, itemUseQty: quotient(itemQty, rateOf(line)) } : undefined;
}
