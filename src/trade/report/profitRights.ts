import { APP_TYPE_REPORT } from '#/services/platform/appConstants';
import { may } from '#/services/rights/may';

/** Profits are known with what coupons have cost and without it. Each has a right of its own. */
export type CouponView = '含券' | '不含券';
const VIEWS: CouponView[] = ['含券', '不含券'];

const rightOf = (view: CouponView): string[] => [
  `Tamblo零售APP-BI报表-门店应收-查询（${view}）`,
  `Tamblo零售APP/BI报表/门店应收/查询（${view}）`,
];

/** Either of them opens the report. */
export const profitRights = VIEWS.flatMap(rightOf);

/** The views on coupons that the user may see. */
export const permittedViews = (): CouponView[] =>
  VIEWS.filter((view) => may({ module: APP_TYPE_REPORT, authorities: rightOf(view) }));
