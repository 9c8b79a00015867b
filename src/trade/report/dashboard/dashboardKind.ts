import { alike } from '#/documents/alike';
import { readAgain } from '#/documents/readAgain';
import type { SavedKind, Verdict } from '#/documents/savedKind';
import { byKey, isSameRecord, layOver } from '#/services/documents/changes';
import type { Dashboard } from '#/services/session/basicData';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { isCreator, joinedCards } from '#/trade/report/dashboard/cards';
import {
  type DashboardDetail,
  getDashboardDetails,
  getDashboards,
  saveDashboard,
  saveDashboardDetails,
} from '#/trade/report/dashboard/dashboardService';

export interface EditedDashboard {
  record: Dashboard;
  opened: Dashboard;
  details: DashboardDetail[];
  /** The cards that it was opened with. */
  openedDetails: DashboardDetail[];
}

/** The user may have changed it on another device. */
async function readDashboard({ dashboardId }: Dashboard): Promise<Dashboard | undefined> {
  if (!dashboardId) return undefined;
  const found = await getDashboards(getSession().user.userId);
  const now = found.find((each) => each.dashboardId === dashboardId);
  if (!now) throw new Error($t({ defaultMessage: '仪表盘已被删除' }));
  return now;
}

/** Cards that nobody has touched stay as they are by now. */
const isUntouched = ({ opened, details, openedDetails }: EditedDashboard): boolean =>
  !!opened.dashboardId && isSameRecord(details, openedDetails);

/** What was done to the cards on another device meanwhile is kept. */
async function joinsCards(edited: EditedDashboard): Promise<Verdict<EditedDashboard>> {
  const { opened, details: held, openedDetails } = edited;
  if (!opened.dashboardId || isUntouched(edited)) return undefined;
  const now = await getDashboardDetails(opened.dashboardId);
  return { doc: { ...edited, details: joinedCards({ opened: openedDetails, held, now }) }, next: 'goOn' };
}

/** How a dashboard is saved. It has no request id: one whose reply was lost is found by its name. Its cards follow. */
export const dashboardKind: SavedKind<EditedDashboard, Dashboard> = {
  number: {
    get: ({ record: { dashboardId } }) => (dashboardId ? String(dashboardId) : undefined),
    set: (edited, number) => ({ ...edited, record: { ...edited.record, dashboardId: Number(number ?? 0) } }),
  },
  apart: { set: (edited) => ({ ...edited, details: [] }) },
  checks: [
    readAgain(({ opened }) => readDashboard(opened), {
      lay: (moments) => layOver(moments, { systemRoles: byKey(({ systemRoleNum }) => systemRoleNum) }),
      facts: ({ dashboardName, systemRoles }) => [
        [$t({ defaultMessage: '名称' }), dashboardName],
        [$t({ defaultMessage: '共享组(角色)' }), systemRoles?.map(({ systemRoleName }) => systemRoleName).join()],
      ],
    }),
    joinsCards,
  ],
  send: ({ record }) => saveDashboard(record),
  numberIn: ({ dashboardId }) => dashboardId,
  find: async ({ record: { dashboardName } }) =>
    alike((await getDashboards(getSession().user.userId)).filter(isCreator), 'dashboardId', { dashboardName }),
  async follow(number, edited) {
    if (isUntouched(edited)) return undefined;
    const dashboardId = Number(number);
    return saveDashboardDetails({ dashboardId, details: edited.details.map((card) => ({ ...card, dashboardId })) });
  },
};
