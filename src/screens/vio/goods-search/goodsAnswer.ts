import { perUnit, unitPriceText } from '#/services/numbers/unitPriceText';
import { may } from '#/services/rights/may';
import { $t } from '#/services/text/intl';
import { factSheet, priceFacts, unitFact } from '#/trade/goods/factSheet';
import type { QueriedGoods } from '#/trade/goods/search/goodsQueryService';
import { searchedStockText } from '#/trade/goods/search/stockText';

const HIDDEN = '***';

/** Returns the main figures of a product, or of a chosen grade, and its other facts in groups. */
export function goodsAnswer(goods: QueriedGoods, averagePrice?: number) {
  const [grade] = goods.posItemGrades?.length === 1 ? goods.posItemGrades : [];
  const price = (value: number | undefined, unit = goods.itemUnit) =>
    value === undefined ? undefined : perUnit(`¥${unitPriceText(value)}`, unit);
  const hidden = (value: number | undefined, right: string) =>
    may(right) ? price(value) : perUnit(HIDDEN, goods.itemUnit);
  // A grade has sale prices of its own, per unit of the grade. Other prices are those of the goods.
  const salePrice = (ofGrade: number | undefined, ofGoods: number | undefined) =>
    grade ? price(ofGrade, grade.itemGradeUnit || undefined) : price(ofGoods);

  const main: [string, string][] = [
    [$t({ defaultMessage: '零售价' }), salePrice(grade?.itemGradeRegularPrice, goods.itemBranchSalePrice) ?? '--'],
    [$t({ defaultMessage: '库存' }), may('库存查询') ? searchedStockText(goods) : HIDDEN],
    [$t({ defaultMessage: '条码' }), grade?.itemGradeBarcode || goods.itemBarcode || '--'],
  ];
  const prices = priceFacts({
    level2: salePrice(grade?.itemGradeLevel2Price, goods.itemBranchSalePrice2),
    level3: salePrice(grade?.itemGradeLevel3Price, goods.itemBranchSalePrice3),
    level4: salePrice(grade?.itemGradeLevel4Price, goods.itemBranchSalePrice4),
    lowest: price(goods.itemMinPrice || undefined),
    highest: price(goods.itemMaxPrice || undefined),
    transfer: hidden(goods.itemBranchTransferPrice ?? goods.itemTransferPrice, '配送价查看'),
  });
  const groups = factSheet([
    [
      $t({ defaultMessage: '价格' }),
      [...prices, [$t({ defaultMessage: '平均进价' }), hidden(averagePrice, '商品档案进货价格查看')]],
    ],
    [
      $t({ defaultMessage: '基本信息' }),
      [
        [$t({ defaultMessage: '分级' }), grade?.itemGradeName],
        [$t({ defaultMessage: '商品代码' }), grade?.itemGradeCode ?? goods.itemCode],
        [$t({ defaultMessage: '类别' }), goods.itemCategory],
        [$t({ defaultMessage: '部门' }), goods.itemDepartment],
        [$t({ defaultMessage: '产地' }), goods.itemPlace],
        [$t({ defaultMessage: '仓储位置' }), goods.itemStorePlace],
        [$t({ defaultMessage: '采购单位' }), unitFact(goods.itemPurchaseUnit, goods.itemPurchaseRate, goods.itemUnit)],
      ],
    ],
  ]);
  return { main, groups };
}
