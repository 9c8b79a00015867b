import { isMarket } from '#/services/session/productLine';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { amount, average, count } from '#/trade/report/measures';
import type { ReportColumn } from '#/trade/report/report';

interface Options {
  /** Whether each grade of a product is counted separately. */
  isGraded?: boolean;
  /** Adds the number of products that are bought together. */
  hasRelatRate?: boolean;
}

export const relatRate = (): string => (isMarket() ? 'parentRelatRate' : 'relatRate');

/** Whether a column is the sold quantity, either of each grade or of all grades of a product. */
export const isQuantity = ({ key }: Pick<ReportColumn, 'key'>): boolean =>
  key === 'totalAmount' || key === 'totalParentAmount';

/** Returns the sales figures of goods, as all their rankings show them. */
export function goodsMeasures({ isGraded, hasRelatRate }: Options = {}): ReportColumn[] {
  const { user, setting } = getSession();
  const [quantity, otherKey] = isGraded ? ['totalAmount', 'totalParentAmount'] : ['totalParentAmount', 'totalAmount'];
  const sharesDiscounts = !user.enablePosOrderSummary && setting.enableDiscountShare;
  return [
    amount('totalMoney', $t({ defaultMessage: '销售额' }), { hasShare: true }),
    amount('onlineActualMoney', $t({ defaultMessage: '线上销售额' })),
    amount('offlineActualMoney', $t({ defaultMessage: '线下销售额' })),
    { key: quantity, otherKey, name: $t({ defaultMessage: '销售量' }), hasShare: true },
    amount('discountMoney', $t({ defaultMessage: '折扣额' }), { hasShare: true }),
    average(isMarket() ? 'avgParentSalePrice' : 'avgSalePrice', $t({ defaultMessage: '平均销售额' })),
    ...(sharesDiscounts ? [amount('shareDiscountMoney', $t({ defaultMessage: '分摊金额' }), { hasShare: true })] : []),
    count('totalCount', $t({ defaultMessage: '客单量' }), { hasShare: true }),
    ...(hasRelatRate ? [average(relatRate(), $t({ defaultMessage: '连带率' }), { compares: false })] : []),
  ];
}

/** Whether the ticked figures can be shown, for `mayShow`. 连带率 needs another one beside it. */
export const mayShowMeasures = (ticked: readonly Pick<ReportColumn, 'key'>[]): boolean =>
  ticked.some(({ key }) => key !== relatRate());
