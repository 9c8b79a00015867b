import { once } from '#/documents/takeOnce';
import { backOffice } from '#/services/http/calls';
import type { Paging } from '#/services/http/paging';
import { START_PATIENCE } from '#/services/http/timeLimit';
import { reportRights } from '#/services/rights/may';
import type { Dashboard } from '#/services/session/basicData';

const center = backOffice('/vireon-center/v2/report', 'content');

export const EDIT_DASHBOARDS = reportRights(['仪表盘'], '编辑');

const findDashboards = center.getList<Dashboard, { appUserNum: string | number }>('/findDataBlockDashboards', {
  read: (dashboards: Dashboard[]) => dashboards.map((each) => ({ ...each, subscribe: true })),
  timeout: START_PATIENCE,
});
/** Returns the dashboards that the user has created or follows. */
export const getDashboards = (appUserNum: string | number) => findDashboards({ appUserNum });

/** A card of a dashboard, with its block and position. */
export interface DashboardDetail {
  /** The number of the card, row by row. No other card of the dashboard has it. */
  dashboardDetailNum: number;
  dashboardId: number;
  dataBlockKey: number;
  /** The position, counted from 0. */
  rowNum: number;
  columnNum: number;
  /** The product or category that the block is limited to, and its name. */
  itemNum?: number;
  categoryCode?: string;
  dashboardDetailName?: string;
}
type DashboardKey = { dashboardId: number };
const findDashboardDetails = center.getList<DashboardDetail, DashboardKey>('/findDataBlockDashboardDetails');
/** Returns the cards of a dashboard with their positions. */
export const getDashboardDetails = (dashboardId: number) => findDashboardDetails({ dashboardId });
interface DashboardQuery extends Partial<Paging> {
  appUserNum?: number;
  dashboardName?: string;
}
export const getHotDashboards = center.getList<Dashboard, DashboardQuery>('/findHotDataBlockDashboards');
export const searchDashboards = center.getList<Dashboard, DashboardQuery>('/findOtherDataBlockDashboards');

/** A new dashboard has the id 0, which isn't sent. */
export const saveDashboard = center.post<Dashboard, Dashboard & { details?: DashboardDetail[] }>(
  '/saveOrUpdateDashboard',
  {
    right: EDIT_DASHBOARDS,
    write: ({ dashboardId, ...dashboard }) => (dashboardId ? { dashboardId, ...dashboard } : dashboard),
  },
);
export const saveDashboardDetails = center.post<void, DashboardKey & { details: DashboardDetail[] }>(
  '/batchSaveDashboardDetails',
  { right: EDIT_DASHBOARDS },
);
export const removeDashboard = once(center.post<void, DashboardKey>('/deleteDashboard', { right: EDIT_DASHBOARDS }));
export const subscribeDashboard = once(center.post<void, DashboardKey>('/subscribeDashboard'));
export const unsubscribeDashboard = once(center.post<void, DashboardKey>('/cancelSubscribeDashboard'));
