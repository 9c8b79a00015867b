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

/** The two lists of tiles that the home page shows, as the user's choices keep them. */
export type UsualList = 'usalApps' | 'usalReports';

const config = (keys: string[]) =>
  ({ configTypeCode: 'usalApp', configTypeName: '常用应用设置', context: JSON.stringify(keys) }) as const;
const saveApps = inTurn((keys: string[]) => saveAppConfig(config(keys)));

/** The keys of the tiles that the user can see now; others have no place in what is stored next. */
const chosenKeys = (list: UsualList): string[] =>
  (list === 'usalApps' ? getUsalApps : getUsalReports)(getSession()).map(({ key }) => key);

/** Why a tile can't be added or taken away. */
function refusal(isChosen: boolean, count: number): string | undefined {
  if (isChosen) return count <= FEWEST ? $t({ defaultMessage: '常用数量不可以少于1个' }) : undefined;
  return count >= MOST ? $t({ defaultMessage: '常用数量不可以超过16个' }) : undefined;
}

/** Adds a tile at the end, or takes it away. It counts at once; the back office learns of it by and by. */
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
  // Reports are kept on the device alone.
  const isKept = list === 'usalApps' && keepsShops(getSession().unionUser);
  if (isKept) saveApps(next).catch(console.warn);
}

/** Gives everybody in the company the user's own frequent apps. */
export const publishApps = (): Promise<void> => saveAppCenterConfig(config(chosenKeys('usalApps')));
