import type { GlyphName } from '#/components/text/glyphs';
import type { Dashboard } from '#/services/session/basicData';
import { getSession } from '#/services/session/session';

export const DASHBOARD_ICONS = [
  'label',
  'pie',
  'feet',
  'warning',
  'order',
  'ring',
  'flag',
  'statistic',
  'pencil',
  'smile',
  'line',
  'star',
] as const satisfies readonly GlyphName[];
export const DASHBOARD_COLORS = ['#EA6363', '#F48C45', '#FFD35E', '#4C9673', '#299AE5', '#D943EB'] as const;

/** Returns an empty dashboard, which gets its number when it is saved. */
export function newDashboard(): Dashboard {
  const { bookCode, userId, userName } = getSession().user;
  return {
    dashboardId: 0,
    systemBookCode: Number(bookCode),
    appUserNum: Number(userId),
    dashboardCreator: userName,
    dashboardCreateTime: '',
    dashboardName: '',
    subscribe: true,
    subscribeCount: 0,
    systemRoles: [],
  };
}
