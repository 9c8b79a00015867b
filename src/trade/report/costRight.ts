import { APP_TYPE_REPORT } from '#/services/platform/appConstants';
import { type AppRight, may } from '#/services/rights/may';

/** Returns the right to see a kind of cost or profit in reports, such as "营业成本". */
export const costRight = (kind: string): { authority: AppRight } => ({
  authority: { module: APP_TYPE_REPORT, authorities: [`数据字典-${kind}-查询`, `数据字典/${kind}/查询`] },
});

export const maySeeCost = (kind: string): boolean => may(costRight(kind).authority);
