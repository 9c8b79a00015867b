import { isMarket } from '#/services/session/productLine';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { amount, average, count } from '#/trade/report/measures';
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
    amount('totalMoney', $t({ defaultMessage: '销售额' }), { hasShare: true }),
    amount('onlineActualMoney', $t({ defaultMessage: '线上销售额' })),
    amount('offlineActualMoney', $t({ defaultMessage: '线下销售额' })),
    { key: isGraded ? 'totalAmount' : 'totalParentAmount', name: $t({ defaultMessage: '销售量' }), hasShare: true },
    amount('discountMoney', $t({ defaultMessage: '折扣额' }), { hasShare: true }),
    average(isMarket() ? 'avgParentSalePrice' : 'avgSalePrice', $t({ defaultMessage: '平均销售额' })),
    ...(sharesDiscounts ? [amount('shareDiscountMoney', $t({ defaultMessage: '分摊金额' }), { hasShare: true })] : []),
    count('totalCount', $t({ defaultMessage: '客单量' }), { hasShare: true }),
    ...(hasRelatRate ? [average(relatRate(), $t({ defaultMessage: '连带率' }), { compares: false })] : []),
  ];
}

/** Whether the ticked figures mean anything, for `mayShow`. 连带率 alone doesn't. */
export const mayShowMeasures = (ticked: readonly Pick<ReportColumn, 'key'>[]): boolean =>
  ticked.some(({ key }) => key !== relatRate());
