import { type Period, periods } from '#/screens/homepage/home/figures';
import { dateOf, type ToDoType, toDoTypes } from '#/screens/homepage/home/toDoTypes';
import { getApps } from '#/screens/homepage/tiles/appMap';
import { presetRange } from '#/services/dates/duration';
import { keepsShops } from '#/services/session/unionUser';
import type { User } from '#/services/session/user';
import { $t } from '#/services/text/intl';
import { getToDoList } from '#/trade/message/messages';
import { getItemExpirationCount } from '#/trade/stock/shelfLife/itemExpirationService';
import type { AppState, AppTile } from '#/trade/tiles/tile';
import { appMap } from '#/trade/tiles/tileMap';

/** The number of to-dos that fit on the card. */
export const MOST_TO_DOS = 3;

const SHELF_LIFE = '保质期';
const WARRANTY = 'vio/inventory-warranty/list';
const TRANSFER_CONFIRM = 'vio/transfer-confirm/orders';
const CENTER_APPLY = 'vio/center-internal-apply/orders';
const BRANCH_APPLY = 'vio/internal-apply/orders';

export interface ToDo extends ToDoType {
  key: string;
  tile: AppTile;
}

/** Returns all to-dos of the user's branch. A distribution centre answers the applications of its shops. */
function toDoTable({ branchRdc }: Pick<User, 'branchRdc'>): Map<string, ToDoType> {
  return toDoTypes().set(branchRdc ? CENTER_APPLY : BRANCH_APPLY, {
    label: $t({ defaultMessage: '待处理的内部申请单' }),
    value: '待处理的内部申请单',
    params: (at) => ({ state: 1, date: dateOf(at) }),
  });
}

/**
 * Returns the chosen to-dos with an existing screen, in the order of the table. If there are too many, the last ones
 * count.
 */
export function chosenToDos(state: AppState): ToDo[] {
  // Updates the map.
  getApps('app');
  return [...toDoTable(state.user)]
    .flatMap(([key, type]) => {
      const tile = appMap.get(key.split('#')[0]!);
      const isShown = state.preferences.toDoList.includes(key) && tile && (tile.filter?.(state) ?? true);
      return isShown ? { ...type, key, tile } : [];
    })
    .slice(-MOST_TO_DOS);
}

/** Returns the parameters of the list behind a to-do. */
export const toDoParams = (
  { params }: ToDoType,
  period: Period,
  { branchName, branchNum }: Pick<User, 'branchName' | 'branchNum'>,
): object => params({ tab: Math.max(periods.indexOf(period), 0), branch: { label: branchName, value: branchNum } });

/**
 * The counts by the names of the kinds. A kind that the back office leaves out has 0, an unknown count is undefined.
 */
export type ToDoCounts = Record<string, number | undefined>;
export const unknownShelfLife: ToDoCounts = { [SHELF_LIFE]: undefined };

export const countText = (counts: ToDoCounts | undefined, { value }: ToDoType): string =>
  !counts || (value in counts && counts[value] === undefined) ? '--' : String(counts[value] ?? 0);

/** Returns the number of open documents of each kind at the user's branch. */
export async function fetchDoList(period: Period, { user, unionUser, preferences }: AppState): Promise<ToDoCounts> {
  if (!keepsShops(unionUser)) return {};
  const [dateFrom, dateTo] = presetRange(period).map((date) => date.format('YYYY-MM-DD HH:mm:ss')) as [string, string];
  const counts = await getToDoList({
    dateFrom,
    dateTo,
    branchNum: user.branchNum,
    branchTransferOutOrder: preferences.toDoList.includes(TRANSFER_CONFIRM),
  });
  return Object.fromEntries((counts ?? []).map(({ type, count }) => [type, count]));
}

/**
 * Returns the number of goods that expire soon. It has a request of its own, sent only if the user has chosen this
 * to-do.
 */
export async function countShelfLife({ user, preferences }: AppState): Promise<ToDoCounts> {
  if (!preferences.toDoList.includes(WARRANTY)) return unknownShelfLife;
  return { [SHELF_LIFE]: await getItemExpirationCount({ branchNums: user.branchNum, taskComplete: false }) };
}
