import { unitPriceText } from '#/services/numbers/unitPriceText';
import { may } from '#/services/rights/may';
import { $t } from '#/services/text/intl';
import type { ReceiveOrderLine } from '#/trade/purchase/receipt/receipt';
import { RECEIVE_PRICE } from '#/trade/purchase/receipt/receiptDocument';
import type { ReceivedGoods } from '#/trade/purchase/receipt/receiptLines';
import { receivedGrade } from '#/trade/purchase/receipt/receivedGoods';

const known = (price: number | undefined, right: string): string =>
  unitPriceText(may(right) && price ? price : undefined);

/** Returns the last purchase price as a text, hidden without the right to see it. */
export const lastReceivedAt = ({ itemLatestInPrice }: Pick<ReceivedGoods, 'itemLatestInPrice'>, unit: string): string =>
  $t({ defaultMessage: '最近收货价：¥{price}/{unit}' }, { price: known(itemLatestInPrice, RECEIVE_PRICE), unit });

/** Returns prices to compare with that of the line. Each has its own right. */
export function receiptPriceFacts(line: ReceiveOrderLine, goods: ReceivedGoods): string[] {
  const grade = receivedGrade(line, goods);
  const retail = grade
    ? { price: grade.itemGradeRegularPrice, unit: grade.itemGradeUnit || line.itemUnit }
    : { price: goods.itemBranchSalePrice, unit: line.itemUnit };
  const unit = line.itemUnit;
  const facts = [
    lastReceivedAt(goods, unit),
    $t(
      { defaultMessage: '门店零售价：¥{price}/{unit}' },
      { price: known(retail.price, '商品档案零售价查询'), unit: retail.unit },
    ),
    !!goods.itemCostPrice &&
      may('商品档案进货价格查看') &&
      $t({ defaultMessage: '进货价：¥{price}/{unit}' }, { price: unitPriceText(goods.itemCostPrice), unit }),
    !!goods.storeItemSupplierCost &&
      may(RECEIVE_PRICE) &&
      $t({ defaultMessage: '约定价格：¥{price}/{unit}' }, { price: unitPriceText(goods.storeItemSupplierCost), unit }),
  ];
  return facts.filter((fact) => fact !== false);
}
