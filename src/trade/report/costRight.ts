import { APP_TYPE_REPORT } from '#/services/platform/appConstants';
import { may } from '#/services/rights/may';

/** The right to see a kind of cost or profit in reports, such as "营业成本". */
export const costRight = (kind: string) => ({
  authority: [`数据字典-${kind}-查询`, `数据字典/${kind}/查询`],
  appType: APP_TYPE_REPORT,
});

export const maySeeCost = (kind: string): boolean =>
  may({ module: APP_TYPE_REPORT, authorities: costRight(kind).authority });
