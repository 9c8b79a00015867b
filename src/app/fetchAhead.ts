import { Asset } from 'expo-asset';
import { Image, Platform } from 'react-native';
import { declarationOf, loadScreen } from '#/app/registry';
import { screens } from '#/app/screens';
import { WHOLESALE_USER } from '#/services/platform/appConstants';
import { getSession } from '#/services/session/session';
import loadError from '#assets/img/load-error.png';
import modalError from '#assets/img/modal-error.png';
import modalWarning from '#assets/img/modal-warning.png';

const EVERYBODY = ['common', 'message', 'user'];
/** What the screens of an area need the company to have bought, the most used first. */
const AREAS: Record<string, string[]> = {
  VIO: ['vio', 'whs', 'retail', 'wms', 'setting-center', 'report'],
  ZOR2: ['zorvane'],
  OMS: ['oms'],
  CRM2: ['crm'],
  FUND: ['fund', 'payment-counter'],
};

/** Areas that the signed-in user can reach. */
function reachable(): string[] {
  const { user, unionUser } = getSession();
  if (user.userType === WHOLESALE_USER) return ['dealer', ...EVERYBODY];
  const bought = Object.keys(AREAS).filter((appType) => unionUser.app_types.includes(appType));
  return ['homepage', ...EVERYBODY, ...bought.flatMap((appType) => AREAS[appType]!)];
}

/** Fetches a screen that is about to be opened. One that fails is fetched again when it opens. */
export function fetchScreen(route: string): void {
  const screen = screens.find(({ name }) => name === route);
  if (screen) loadScreen(screen).catch(console.warn);
}

/** Not every browser says when it has nothing to do; there a pause has to serve. */
const idle = () =>
  new Promise<unknown>((resolve) =>
    typeof requestIdleCallback === 'undefined' ? setTimeout(resolve, 200) : requestIdleCallback(resolve),
  );

/** Some users ask their browser to save data. Not every browser knows of it. */
const savesData = () => (navigator as { connection?: { saveData?: boolean } }).connection?.saveData === true;

/** Without a network every one of them would fail at once, and none be there when the network is gone again. */
const online = () =>
  new Promise<unknown>((resolve) =>
    navigator.onLine ? resolve(undefined) : window.addEventListener('online', resolve, { once: true }),
  );

/** What is shown where the network has gone: too late to fetch it then. */
const fetchPictures = () =>
  Promise.allSettled(
    [modalError, modalWarning, loadError].map((picture) => Image.prefetch(Asset.fromModule(picture as number).uri)),
  );

const AT_ONCE = 4;

/**
 * Fetches screens before anybody opens them, while the browser is idle. Phones have them all on board, and the bundler of a
 * developer would make each of them first.
 */
export async function fetchAhead(): Promise<void> {
  if (Platform.OS !== 'web' || __DEV__) return;
  void idle().then(fetchPictures);
  if (savesData()) return;
  const missing = reachable().flatMap((area) =>
    screens.filter(({ name }) => name.startsWith(`${area}/`) && !declarationOf(name)),
  );
  for (let next = 0; next < missing.length; next += AT_ONCE) {
    await online();
    await idle();
    await Promise.allSettled(missing.slice(next, next + AT_ONCE).map(loadScreen));
  }
}
