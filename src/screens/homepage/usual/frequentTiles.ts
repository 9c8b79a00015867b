import { Modal } from '#/components/overlay/Modal';
import { getUsalApps, getUsalReports } from '#/screens/homepage/tiles/appMap';
import { inTurn } from '#/services/platform/inTurn';
import { setItem } from '#/services/session/preferences';
import { dispatch, getSession } from '#/services/session/session';
import { keepsShops } from '#/services/session/unionUser';
import { $t } from '#/services/text/intl';
import { saveAppCenterConfig, saveAppConfig } from '#/services/user/resources';

const FEWEST = 1;
const MOST = 16;

/** The two lists of tiles on the home page, by their names in the preferences. */
export type UsualList = 'usalApps' | 'usalReports';

const config = (keys: string[]) =>
  ({ configTypeCode: 'usalApp', configTypeName: '常用应用设置', context: JSON.stringify(keys) }) as const;
const saveApps = inTurn((keys: string[]) => saveAppConfig(config(keys)));

/** Returns the keys of the chosen tiles that the user can see now. Others are dropped at the next change. */
const chosenKeys = (list: UsualList): string[] =>
  (list === 'usalApps' ? getUsalApps : getUsalReports)(getSession()).map(({ key }) => key);

/** Returns why a tile can't be added or removed. */
function refusal(isChosen: boolean, count: number): string | undefined {
  if (isChosen) return count <= FEWEST ? $t({ defaultMessage: '常用数量不可以少于1个' }) : undefined;
  return count >= MOST ? $t({ defaultMessage: '常用数量不可以超过16个' }) : undefined;
}

/** Adds a tile at the end, or removes it. The change applies at once and is sent to the back office later. */
export function toggleUsual(list: UsualList, key: string): void {
  const keys = chosenKeys(list);
  const isChosen = keys.includes(key);
  const refused = refusal(isChosen, keys.length);
  if (refused) {
    Modal.error(refused);
    return;
  }
  const next = isChosen ? keys.filter((other) => other !== key) : [...keys, key];
  dispatch(setItem({ [list]: next }));
  // Reports are only stored on the device.
  const isKept = list === 'usalApps' && keepsShops(getSession().unionUser);
  if (isKept) saveApps(next).catch(console.warn);
}

/** Publishes the user's frequent apps to the whole company. */
export const publishApps = (): Promise<void> => saveAppCenterConfig(config(chosenKeys('usalApps')));
