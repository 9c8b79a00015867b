import { type Period, periods } from '#/screens/homepage/home/figures';
import { getApps } from '#/screens/homepage/tiles/appMap';
import { presetRange } from '#/services/dates/duration';
import { keepsShops } from '#/services/session/unionUser';
import type { User } from '#/services/session/user';
import { $t } from '#/services/text/intl';
import { type ToDoType, toDoTypes } from '#/services/text/sharedEnums';
import { getToDoList } from '#/trade/message/messages';
import { getItemExpirationCount } from '#/trade/stock/shelfLife/itemExpirationService';
import type { AppState, AppTile } from '#/trade/tiles/tile';
import { appMap } from '#/trade/tiles/tileMap';

/** How many there is room for. */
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

/** Every to-do that the user's branch can have. A distribution centre answers the applications that its shops make. */
function toDoTable({ branchRdc }: Pick<User, 'branchRdc'>): Map<string, ToDoType> {
  return toDoTypes().set(branchRdc ? CENTER_APPLY : BRANCH_APPLY, {
    label: $t({ defaultMessage: '待处理的内部申请单' }),
    value: '待处理的内部申请单',
    params: ({ tab }) => ({ state: 1, date: tab + 4 }),
  });
}

/** The chosen to-dos that lead somewhere, in the order of the table; the last ones when there are too many. */
export function chosenToDos(state: AppState): ToDo[] {
  // Makes the map up to date.
  getApps('app');
  return [...toDoTable(state.user)]
    .flatMap(([key, type]) => {
      const tile = appMap.get(key.split('#')[0]!);
      const isShown = state.preferences.toDoList.includes(key) && tile && (tile.filter?.(state) ?? true);
      return isShown ? { ...type, key, tile } : [];
    })
    .slice(-MOST_TO_DOS);
}

/** What the list behind a to-do is opened with. */
export const toDoParams = (
  { params }: ToDoType,
  period: Period,
  { branchName, branchNum }: Pick<User, 'branchName' | 'branchNum'>,
): object => params({ tab: Math.max(periods.indexOf(period), 0), branch: { label: branchName, value: branchNum } });

/** By the names of the kinds. What the back office leaves out is none, what it has not said yet is undefined. */
export type ToDoCounts = Record<string, number | undefined>;
export const unknownShelfLife: ToDoCounts = { [SHELF_LIFE]: undefined };

export const countText = (counts: ToDoCounts | undefined, { value }: ToDoType): string =>
  !counts || (value in counts && counts[value] === undefined) ? '--' : String(counts[value] ?? 0);

/** How many documents of each kind wait at the user's branch. */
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

/** Goods near their end are counted apart from the others, and only for those who want to know. */
export async function countShelfLife({ user, preferences }: AppState): Promise<ToDoCounts> {
  if (!preferences.toDoList.includes(WARRANTY)) return unknownShelfLife;
  return { [SHELF_LIFE]: await getItemExpirationCount({ branchNums: user.branchNum, taskComplete: false }) };
}
