import { APP_TYPE_REPORT } from '#/services/platform/appConstants';
import { may } from '#/services/rights/may';

/** Profits with and without the cost of coupons. Each view has its own right. */
export type CouponView = '含券' | '不含券';
const VIEWS: CouponView[] = ['含券', '不含券'];

const rightOf = (view: CouponView): string[] => [
  `Tamblo零售APP-BI报表-门店应收-查询（${view}）`,
  `Tamblo零售APP/BI报表/门店应收/查询（${view}）`,
];

/** The rights to open the report. One of them is enough. */
export const profitRights = VIEWS.flatMap(rightOf);

/** Returns the views that the user may see. */
export const permittedViews = (): CouponView[] =>
  VIEWS.filter((view) => may({ module: APP_TYPE_REPORT, authorities: rightOf(view) }));
