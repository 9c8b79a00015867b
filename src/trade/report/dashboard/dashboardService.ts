import { once } from '#/documents/takeOnce';
import { backOffice } from '#/services/http/calls';
import type { Paging } from '#/services/http/paging';
import { reportRights } from '#/services/rights/may';
import type { Dashboard } from '#/services/session/basicData';

const center = backOffice('/vireon-center/v2/report', 'content');

export const EDIT_DASHBOARDS = reportRights(['仪表盘'], '编辑');

const findDashboards = center.getList<Dashboard, { appUserNum: string | number }>('/findDataBlockDashboards', {
  read: (dashboards: Dashboard[]) => dashboards.map((each) => ({ ...each, subscribe: true })),
});
/** The dashboards that the user has made or follows. */
export const getDashboards = (appUserNum: string | number) => findDashboards({ appUserNum });

/** A card of a dashboard: the block that it shows, and its place. */
export interface DashboardDetail {
  /** Counts the cards from 1, row by row. */
  dashboardDetailNum: number;
  dashboardId: number;
  dataBlockKey: number;
  /** Both counted from 0. */
  rowNum: number;
  columnNum: number;
  /** For blocks that are narrowed to one product or one category, which has this name. */
  itemNum?: number;
  categoryCode?: string;
  dashboardDetailName?: string;
}
type DashboardKey = { dashboardId: number };
const findDashboardDetails = center.getList<DashboardDetail, DashboardKey>('/findDataBlockDashboardDetails');
/** The cards of a dashboard, each with its place. */
export const getDashboardDetails = (dashboardId: number) => findDashboardDetails({ dashboardId });
interface DashboardQuery extends Partial<Paging> {
  appUserNum?: number;
  dashboardName?: string;
}
export const getHotDashboards = center.getList<Dashboard, DashboardQuery>('/findHotDataBlockDashboards');
export const searchDashboards = center.getList<Dashboard, DashboardQuery>('/findOtherDataBlockDashboards');

/** 0 stands for a new dashboard, which has no number yet. */
export const saveDashboard = center.post<Dashboard, Dashboard>('/saveOrUpdateDashboard', {
  right: EDIT_DASHBOARDS,
  write: ({ dashboardId, ...dashboard }) => (dashboardId ? { dashboardId, ...dashboard } : dashboard),
});
export const saveDashboardDetails = center.post<void, DashboardKey & { details: DashboardDetail[] }>(
  '/batchSaveDashboardDetails',
  { right: EDIT_DASHBOARDS },
);
export const removeDashboard = once(center.post<void, DashboardKey>('/deleteDashboard', { right: EDIT_DASHBOARDS }));
export const subscribeDashboard = once(center.post<void, DashboardKey>('/subscribeDashboard'));
export const unsubscribeDashboard = once(center.post<void, DashboardKey>('/cancelSubscribeDashboard'));
