import type { ReactNode } from 'react';
import { BranchSalePrice } from '#/components/goods/BranchSalePrice';
import { Price } from '#/components/money/Price';
import { Text } from '#/components/text/Text';
import { gradeOfLine } from '#/services/goods/gradeOver';
import { round } from '#/services/numbers/round';
import { perUnit, unitPriceText } from '#/services/numbers/unitPriceText';
import { isSupermarket } from '#/services/session/productLine';
import { $t } from '#/services/text/intl';
import type { PurchaseGoods } from '#/trade/purchase/purchaseLines';
import type { ReturnOrderLine } from '#/trade/purchase/return/purchaseReturn';
import { PURCHASE_RETURN_PRICE } from '#/trade/purchase/return/returnDocument';

/** Returns the retail price of a grade. Searches may return a grade as a product of its own. */
function retailOfGrade(line: ReturnOrderLine, goods: PurchaseGoods): string | undefined {
  if (!isSupermarket() || !line.itemGradeNum) return undefined;
  const { itemGradeRegularPrice: price, itemGradeUnit } = gradeOfLine(line, goods) ?? goods;
  return price === undefined ? undefined : perUnit(unitPriceText(price), itemGradeUnit || line.itemUnit);
}

/** Shows the prices of returned goods. */
export function returnedGoodsFacts(line: ReturnOrderLine, goods: PurchaseGoods): ReactNode[] {
  const retail = retailOfGrade(line, goods);
  return [
    <Text key="retail" size="sm" color="grey">
      {$t({ defaultMessage: '门店零售价：¥' })}
      {retail ?? <BranchSalePrice onlyText itemNum={line.itemNum} itemUnit={line.itemUnit} />}
    </Text>,
    <Price
      key="price"
      price={String(round(line.itemUsePrice || 0, 4))}
      unit={line.itemUseUnit}
      authority={PURCHASE_RETURN_PRICE}
    />,
  ];
}
