import { loadScreen } from '#/app/registry';
import { screens } from '#/app/screens';
import { WHOLESALE_USER } from '#/services/appConstants';
import { getSession } from '#/services/session/session';

/** What the screens of an area need the company to have bought. */
const AREAS: Record<string, string[]> = {
  VIO: ['homepage', 'common', 'message', 'user', 'vio', 'whs', 'retail', 'wms', 'setting-center', 'report'],
  ZOR2: ['zorvane'],
  OMS: ['oms'],
  CRM2: ['crm'],
  FUND: ['fund', 'payment-counter'],
};
const WHOLESALE_AREAS = ['dealer', 'common', 'user', 'message'];

/** Screens that the signed-in user can reach. */
function reachable(): Set<string> {
  const { user, unionUser } = getSession();
  if (user.userType === WHOLESALE_USER) return new Set(WHOLESALE_AREAS);
  return new Set(unionUser.app_types.flatMap((appType) => AREAS[appType] ?? []));
}

/**
 * Fetches screens before anybody opens them, one at a time and only while a browser has nothing else to do.
 * Phones have them all on board.
 */
export async function fetchAhead(): Promise<void> {
  if (typeof requestIdleCallback === 'undefined') return;
  const areas = reachable();
  for (const screen of screens) {
    if (!areas.has(screen.name.split('/')[0]!)) continue;
    await new Promise((idle) => requestIdleCallback(idle));
    await loadScreen(screen).catch(() => {});
  }
}
