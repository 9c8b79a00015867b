import { alike } from '#/documents/alike';
import type { SavedKind } from '#/documents/saveDocument';
import type { Dashboard } from '#/services/session/basicData';
import { getSession } from '#/services/session/session';
import { isCreator } from '#/trade/report/dashboard/cards';
import {
  type DashboardDetail,
  getDashboards,
  saveDashboard,
  saveDashboardDetails,
} from '#/trade/report/dashboard/dashboardService';

export interface EditedDashboard {
  dashboard: Dashboard;
  details: DashboardDetail[];
}

/** How a dashboard is saved. It has no request id: one whose reply was lost is found by its name. Its cards follow. */
export const dashboardKind: SavedKind<EditedDashboard, Dashboard> = {
  number: {
    get: ({ dashboard: { dashboardId } }) => (dashboardId ? String(dashboardId) : undefined),
    set: (edited, number) => ({ ...edited, dashboard: { ...edited.dashboard, dashboardId: Number(number ?? 0) } }),
  },
  apart: { set: (edited) => ({ ...edited, details: [] }) },
  checks: [],
  send: ({ dashboard }) => saveDashboard(dashboard),
  numberIn: ({ dashboardId }) => String(dashboardId),
  find: async ({ dashboard: { dashboardName } }) =>
    alike((await getDashboards(getSession().user.userId)).filter(isCreator), 'dashboardId', { dashboardName }),
  follow: (number, { details }) => {
    const dashboardId = Number(number);
    return saveDashboardDetails({ dashboardId, details: details.map((card) => ({ ...card, dashboardId })) });
  },
};
