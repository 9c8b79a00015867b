import { Asset } from 'expo-asset';
import { Image, Platform } from 'react-native';
import { declarationOf, loadScreen } from '#/app/registry';
import { screens } from '#/app/screens';
import { WHOLESALE_USER } from '#/services/platform/appConstants';
import { inGroupsOf } from '#/services/platform/inGroupsOf';
import { getSession } from '#/services/session/session';
import loadError from '#assets/img/load-error.png';
import modalError from '#assets/img/modal-error.png';
import modalWarning from '#assets/img/modal-warning.png';

const EVERYBODY = ['common', 'message', 'user'];
/** The screens' areas by the app that the company needs for them, the most used first. */
const AREAS: Record<string, string[]> = {
  VIO: ['vio', 'whs', 'retail', 'wms', 'setting-center', 'report'],
  ZOR2: ['zorvane'],
  OMS: ['oms'],
  CRM2: ['crm'],
  FUND: ['fund', 'payment-counter'],
};

/** Returns the areas that the signed-in user can reach. */
function reachable(): string[] {
  const { user, unionUser } = getSession();
  if (user.userType === WHOLESALE_USER) return ['dealer', ...EVERYBODY];
  const bought = Object.keys(AREAS).filter((appType) => unionUser.app_types.includes(appType));
  return ['homepage', ...EVERYBODY, ...bought.flatMap((appType) => AREAS[appType]!)];
}

/** Loads a screen that will be opened soon. After a failure it is loaded again when it opens. */
export function fetchScreen(route: string): void {
  const screen = screens.find(({ name }) => name === route);
  if (screen) loadScreen(screen).catch(console.warn);
}

/** Resolves when the browser is idle. Browsers that don't report this wait a moment instead. */
const idle = () =>
  new Promise<unknown>((resolve) =>
    typeof requestIdleCallback === 'undefined' ? setTimeout(resolve, 200) : requestIdleCallback(resolve),
  );

/** Whether the user has asked the browser to save data. Not every browser supports this. */
const savesData = () => (navigator as { connection?: { saveData?: boolean } }).connection?.saveData === true;

/** Without a network every download would fail at once, and not be tried again. */
const online = () =>
  new Promise<unknown>((resolve) =>
    navigator.onLine ? resolve(undefined) : window.addEventListener('online', resolve, { once: true }),
  );

/** Loads the pictures of error messages, which couldn't be loaded after the network is lost. */
const fetchPictures = () =>
  Promise.allSettled(
    [modalError, modalWarning, loadError].map((picture) => Image.prefetch(Asset.fromModule(picture as number).uri)),
  );

const AT_ONCE = 4;

/**
 * Loads screens before they are opened, while the browser is idle. Phones have all screens installed, and a developer's
 * bundler would have to build each of them.
 */
export async function fetchAhead(): Promise<void> {
  if (Platform.OS !== 'web' || __DEV__) return;
  void idle().then(fetchPictures);
  if (savesData()) return;
  const missing = reachable().flatMap((area) =>
    screens.filter(({ name }) => name.startsWith(`${area}/`) && !declarationOf(name)),
  );
  for (const some of inGroupsOf(AT_ONCE, missing)) {
    await online();
    await idle();
    await Promise.allSettled(some.map(loadScreen));
  }
}
