import type { Fact } from '#/documents/DocumentRow';
import { round } from '#/services/numbers/round';
import { may } from '#/services/rights/may';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import type { QueriedGoods } from '#/trade/goods/search/goodsQueryService';
import { searchedStockText } from '#/trade/goods/search/stockText';

const HIDDEN = '***';

const known = (facts: readonly (readonly [string, string | number | undefined])[]): Fact[] =>
  facts.filter(([, value]) => value !== undefined && value !== '');

/** Returns the facts of a product, or of a chosen grade. The main figures come first. */
export function goodsAnswer(goods: QueriedGoods, averagePrice?: number) {
  const [grade] = goods.posItemGrades?.length === 1 ? goods.posItemGrades : [];
  const price = (value: number | undefined, unit = goods.itemUnit) =>
    typeof value === 'number' ? `¥${round(value, 2, 'halfUp').toFixed(2)}/${unit}` : undefined;
  const hidden = (value: number | undefined, right: string) =>
    may(right) ? price(value) : `${HIDDEN}/${goods.itemUnit}`;
  // A grade has sale prices of its own, per unit of the grade. Other prices are those of the goods.
  const salePrice = (ofGrade: number | undefined, ofGoods: number | undefined) =>
    grade ? price(ofGrade, grade.itemGradeUnit || undefined) : price(ofGoods);

  const main: [string, string][] = [
    [$t({ defaultMessage: '零售价' }), salePrice(grade?.itemGradeRegularPrice, goods.itemBranchSalePrice) ?? '--'],
    [$t({ defaultMessage: '库存' }), may('库存查询') ? searchedStockText(goods) : HIDDEN],
    [$t({ defaultMessage: '条码' }), grade?.itemGradeBarcode || goods.itemBarcode || '--'],
  ];
  const { level2Price, level3Price, level4Price } = getSession().preferences;
  const prices = known([
    [
      $t({ defaultMessage: '售价2' }),
      level2Price ? salePrice(grade?.itemGradeLevel2Price, goods.itemBranchSalePrice2) : undefined,
    ],
    [
      $t({ defaultMessage: '售价3' }),
      level3Price ? salePrice(grade?.itemGradeLevel3Price, goods.itemBranchSalePrice3) : undefined,
    ],
    [
      $t({ defaultMessage: '售价4' }),
      level4Price ? salePrice(grade?.itemGradeLevel4Price, goods.itemBranchSalePrice4) : undefined,
    ],
    [$t({ defaultMessage: '最低售价' }), price(goods.itemMinPrice || undefined)],
    [$t({ defaultMessage: '最高售价' }), price(goods.itemMaxPrice || undefined)],
    [$t({ defaultMessage: '配送价' }), hidden(goods.itemBranchTransferPrice ?? goods.itemTransferPrice, '配送价查看')],
    [$t({ defaultMessage: '平均进价' }), hidden(averagePrice, '商品档案进货价格查看')],
  ]);
  const facts = known([
    [$t({ defaultMessage: '分级' }), grade?.itemGradeName],
    [$t({ defaultMessage: '商品代码' }), grade?.itemGradeCode ?? goods.itemCode],
    [$t({ defaultMessage: '类别' }), goods.itemCategory],
    [$t({ defaultMessage: '部门' }), goods.itemDepartment],
    [$t({ defaultMessage: '产地' }), goods.itemPlace],
    [$t({ defaultMessage: '仓储位置' }), goods.itemStorePlace],
    [
      $t({ defaultMessage: '采购单位' }),
      goods.itemPurchaseUnit && `${goods.itemPurchaseUnit} = ${goods.itemPurchaseRate ?? 1}${goods.itemUnit}`,
    ],
  ]);
  return { main, prices, facts };
}
