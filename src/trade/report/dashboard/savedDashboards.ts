import type { Dashboard } from '#/services/session/basicData';
import { setBasicData } from '#/services/session/basicData';
import { dispatch, getSession } from '#/services/session/session';

/** Puts a saved dashboard in the place of the one with its number, or behind all others where `adds` says so. */
export function withDashboard(list: readonly Dashboard[], saved: Dashboard, adds = false): Dashboard[] {
  const isKnown = list.some(({ dashboardId }) => dashboardId === saved.dashboardId);
  if (!isKnown) return adds ? [...list, saved] : [...list];
  return list.map((each) => (each.dashboardId === saved.dashboardId ? saved : each));
}
export const withoutDashboard = (list: readonly Dashboard[], { dashboardId }: Dashboard): Dashboard[] =>
  list.filter((each) => each.dashboardId !== dashboardId);

/** Changes the dashboards that the user has made or taken up. The home page has a tile for each. */
export function keepDashboards(change: (dashboards: readonly Dashboard[]) => Dashboard[]): void {
  dispatch(setBasicData({ dashboards: change(getSession().basicData.dashboards) }));
}
