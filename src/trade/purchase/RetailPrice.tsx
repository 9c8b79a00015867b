import { BranchSalePrice } from '#/components/goods/BranchSalePrice';
import { Text } from '#/components/text/Text';
import { gradeOfLine } from '#/services/goods/gradeOver';
import type { OrderLine } from '#/services/goods/records';
import { perUnit, unitPriceText } from '#/services/numbers/unitPriceText';
import { isSupermarket } from '#/services/session/productLine';
import { $t } from '#/services/text/intl';
import type { PurchaseGoods } from '#/trade/purchase/purchaseLines';

type Line = Pick<OrderLine, 'itemNum' | 'itemCode' | 'itemGradeNum' | 'itemUnit'>;

/** Returns the retail price of a line's grade. Searches may return a grade as a product of its own. */
function retailOfGrade(line: Line, goods: PurchaseGoods): string | undefined {
  if (!isSupermarket() || !line.itemGradeNum) return undefined;
  const { itemGradeRegularPrice: price, itemGradeUnit } = gradeOfLine(line, goods) ?? goods;
  return price === undefined ? undefined : perUnit(unitPriceText(price), itemGradeUnit || line.itemUnit);
}

/** Shows the retail price of a line's grade, or of its goods at the user's branch. */
export const RetailPrice = ({ line, goods }: { line: Line; goods: PurchaseGoods }) => (
  <Text size="sm" color="grey">
    {$t({ defaultMessage: '门店零售价：¥' })}
    {retailOfGrade(line, goods) ?? <BranchSalePrice onlyText itemNum={line.itemNum} itemUnit={line.itemUnit} />}
  </Text>
);
