import { alike } from '#/documents/alike';
import { joinChanges, readAgain } from '#/documents/readAgain';
import type { SavedKind } from '#/documents/savedKind';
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

interface Cards {
  details: DashboardDetail[];
}

export interface EditedDashboard {
  record: Dashboard;
  opened: Dashboard;
  cards: Cards;
  /** The cards as they were when the editor opened. */
  openedCards: Cards;
}

/** Reads the dashboard again, as the user may have changed it on another device. */
async function readDashboard({ dashboardId }: Dashboard): Promise<Dashboard | undefined> {
  if (!dashboardId) return undefined;
  const found = await getDashboards(getSession().user.userId);
  const now = found.find((each) => each.dashboardId === dashboardId);
  if (!now) throw new Error($t({ defaultMessage: '仪表盘已被删除' }));
  return now;
}

/** Stores the cards, merged with changes made on another device meanwhile. */
async function saveCards(dashboardId: number, { cards, openedCards }: EditedDashboard): Promise<void> {
  const now = { details: await getDashboardDetails(dashboardId) };
  const held = { details: cards.details.map((card) => ({ ...card, dashboardId })) };
  const { details } = await joinChanges<Cards>(
    { opened: openedCards, held, now },
    { lay: (moments) => layOver(moments, { details: joinedCards }), facts: () => [] },
  );
  if (!isSameRecord(details, now.details)) await saveDashboardDetails({ dashboardId, details });
}

/**
 * How a dashboard is saved, followed by its cards. It has no request id, so after a lost reply it is found by its name.
 */
export const dashboardKind: SavedKind<EditedDashboard, Dashboard> = {
  number: {
    get: ({ record: { dashboardId } }) => (dashboardId ? String(dashboardId) : undefined),
    set: (edited, number) => ({ ...edited, record: { ...edited.record, dashboardId: Number(number ?? 0) } }),
  },
  apart: { set: (edited) => ({ ...edited, cards: { details: [] } }) },
  checks: [
    readAgain(({ opened }) => readDashboard(opened), {
      lay: (moments) => layOver(moments, { systemRoles: byKey(({ systemRoleNum }) => systemRoleNum) }),
      facts: ({ dashboardName, systemRoles }) => [
        [$t({ defaultMessage: '名称' }), dashboardName],
        [$t({ defaultMessage: '共享组(角色)' }), systemRoles?.map(({ systemRoleName }) => systemRoleName).join()],
      ],
    }),
  ],
  send: ({ record, cards }) => saveDashboard({ ...record, ...cards }),
  numberIn: ({ dashboardId }) => dashboardId,
  find: async ({ record: { dashboardName } }) =>
    alike((await getDashboards(getSession().user.userId)).filter(isCreator), 'dashboardId', { dashboardName }),
  follow: (number, edited) => saveCards(Number(number), edited),
};
