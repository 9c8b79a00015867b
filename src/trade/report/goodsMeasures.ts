import { isMarket } from '#/services/session/productLine';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import type { ReportColumn } from '#/trade/report/report';

interface Options {
  /** Counts each grade of a product by itself. */
  isGraded?: boolean;
  /** Tells how many products are bought together. */
  hasRelatRate?: boolean;
}

export const relatRate = (): string => (isMarket() ? 'parentRelatRate' : 'relatRate');

/** How much was sold: of each grade by itself, or of all grades of a product. */
export const isQuantity = ({ key }: Pick<ReportColumn, 'key'>): boolean =>
  key === 'totalAmount' || key === 'totalParentAmount';

/** What was sold of goods, as all rankings of them show it. */
export function goodsMeasures({ isGraded, hasRelatRate }: Options = {}): ReportColumn[] {
  const { user, setting } = getSession();
  const sharesDiscounts = !user.enablePosOrderSummary && setting.enableDiscountShare;
  return [
    { key: 'totalMoney', name: $t({ defaultMessage: '销售额' }), precision: 2, hasShare: true },
    { key: 'onlineActualMoney', name: $t({ defaultMessage: '线上销售额' }), precision: 2 },
    { key: 'offlineActualMoney', name: $t({ defaultMessage: '线下销售额' }), precision: 2 },
    { key: isGraded ? 'totalAmount' : 'totalParentAmount', name: $t({ defaultMessage: '销售量' }), hasShare: true },
    { key: 'discountMoney', name: $t({ defaultMessage: '折扣额' }), precision: 2, hasShare: true },
    {
      key: isMarket() ? 'avgParentSalePrice' : 'avgSalePrice',
      name: $t({ defaultMessage: '平均销售额' }),
      precision: 2,
      unit: 'average',
    },
    ...(sharesDiscounts
      ? [{ key: 'shareDiscountMoney', name: $t({ defaultMessage: '分摊金额' }), precision: 2, hasShare: true }]
      : []),
    { key: 'totalCount', name: $t({ defaultMessage: '客单量' }), precision: 0, hasShare: true },
    ...(hasRelatRate
      ? [{ key: relatRate(), name: $t({ defaultMessage: '连带率' }), precision: 2, unit: 'average' as const }]
      : []),
  ];
}

/** For `mayShow`: 连带率 says nothing by itself. */
export const mayShowMeasures = (ticked: readonly Pick<ReportColumn, 'key'>[]): boolean =>
  ticked.some(({ key }) => key !== relatRate());
