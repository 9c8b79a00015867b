import type { Dashboard } from '#/services/session/basicData';
import { setBasicData } from '#/services/session/basicData';
import { dispatch, getSession } from '#/services/session/session';

/** Replaces a saved dashboard in the list. An unknown one is only added if `adds` is set. */
export function withDashboard(list: readonly Dashboard[], saved: Dashboard, adds = false): Dashboard[] {
  const isKnown = list.some(({ dashboardId }) => dashboardId === saved.dashboardId);
  if (!isKnown) return adds ? [...list, saved] : [...list];
  return list.map((each) => (each.dashboardId === saved.dashboardId ? saved : each));
}
export const withoutDashboard = (list: readonly Dashboard[], { dashboardId }: Dashboard): Dashboard[] =>
  list.filter((each) => each.dashboardId !== dashboardId);

/** Changes the user's dashboards, each of which has a tile on the home page. */
export function keepDashboards(change: (dashboards: readonly Dashboard[]) => Dashboard[]): void {
  dispatch(setBasicData({ dashboards: change(getSession().basicData.dashboards) }));
}
