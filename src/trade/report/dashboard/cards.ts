import type { Moments } from '#/services/documents/changes';
import { groupBy } from '#/services/platform/groupBy';
import type { Dashboard } from '#/services/session/basicData';
import { getSession } from '#/services/session/session';
import type { DashboardDetail } from '#/trade/report/dashboard/dashboardService';
import { dataBlockMap } from '#/trade/report/dashboard/grantedBlocks';

/** The cards of a dashboard, row by row. */
export type CardRows = DashboardDetail[][];

/** Returns the key of a card: its figure, and the category or product that it is limited to. */
export const keyExtractor = ({
  dataBlockKey,
  categoryCode,
  itemNum,
}: Pick<DashboardDetail, 'dataBlockKey' | 'categoryCode' | 'itemNum'>): string =>
  [dataBlockKey, categoryCode ?? '', itemNum ?? ''].join(',');

/** The limit of a figure: a number is a product, a text a category. */
export type BlockCode = number | string | undefined;
/** A product may have the code of its category beside it. */
export const blockCodeOf = ({ categoryCode, itemNum }: Pick<DashboardDetail, 'categoryCode' | 'itemNum'>): BlockCode =>
  itemNum || categoryCode || undefined;

/** Returns a name such as "红富士苹果销售额", or an empty text for a figure that the user may not see. */
export function getBlockName({ dataBlockKey, dashboardDetailName }: Partial<DashboardDetail>): string {
  const block = dataBlockMap.get(dataBlockKey ?? 0);
  return block ? `${(block.supportItems && dashboardDetailName) || ''}${block.name}` : '';
}

const isVisible = ({ dataBlockKey }: DashboardDetail): boolean => dataBlockMap.has(dataBlockKey);

/** Returns the cards in rows, without those that the user may not see and without gaps. */
export function formatBlocks(details: readonly DashboardDetail[]): CardRows {
  const places = new Map<string, DashboardDetail>();
  for (const card of details.filter(isVisible)) places.set(`${card.rowNum}/${card.columnNum}`, card);
  const rows = groupBy(places.values(), ({ rowNum }) => rowNum);
  return [...rows]
    .sort(([one], [other]) => one - other)
    .map(([, cards]) => cards.sort((one, other) => one.columnNum - other.columnNum));
}

/**
 * Returns the cards as they are stored, numbered by their new positions. Cards that this user may not see are kept for
 * other users, below the others and each in its own row.
 */
export function placedCards(rows: CardRows, before: readonly DashboardDetail[]): DashboardDetail[] {
  const hidden = before.filter((card) => !isVisible(card)).map((card) => [card]);
  return [...rows, ...hidden]
    .flatMap((row, rowNum) => row.map((card, columnNum) => ({ ...card, rowNum, columnNum })))
    .map((card, index) => ({ ...card, dashboardDetailNum: index + 1 }));
}

type NewCard = Omit<DashboardDetail, 'dashboardDetailNum' | 'rowNum' | 'columnNum'>;
/** Returns the cards with another one in a new row at the end. */
export const withRow = (cards: readonly DashboardDetail[], card: NewCard): DashboardDetail[] => [
  ...cards,
  {
    ...card,
    dashboardDetailNum: Math.max(-1, ...cards.map(({ dashboardDetailNum }) => dashboardDetailNum)) + 1,
    rowNum: Math.max(-1, ...cards.map(({ rowNum }) => rowNum)) + 1,
    columnNum: 0,
  },
];

/** Merges the cards with those that another device has added or removed meanwhile. Added ones get rows of their own. */
export function joinedCards({ opened, held, now }: Moments<readonly DashboardDetail[]>): DashboardDetail[] {
  const [known, here, there] = [opened, held, now].map((cards) => new Set(cards.map(keyExtractor)));
  const isNew = (card: DashboardDetail) => !known!.has(keyExtractor(card));
  const stay = held.filter((card) => isNew(card) || there!.has(keyExtractor(card)));
  return now.filter((card) => isNew(card) && !here!.has(keyExtractor(card))).reduce(withRow, stay);
}

/** The id of the built-in dashboard, which all users have and which isn't stored. */
export const BUILT_IN = -1;

const BUILT_IN_ROWS = [[25], [1, 2], [83], [81, 82], [3, 23], [13], [14, 18], [15, 17], [27], [29, 4], [10], [28, 11]];
/** The figure of deliveries to shops, which only the head office has on the built-in dashboard. */
const HEAD_OFFICE_ONLY = 13;

export const builtInCards = (isHeadOffice: boolean): DashboardDetail[] =>
  BUILT_IN_ROWS.flatMap((row, rowNum) => row.map((dataBlockKey, columnNum) => ({ dataBlockKey, rowNum, columnNum })))
    .filter(({ dataBlockKey }) => isHeadOffice || dataBlockKey !== HEAD_OFFICE_ONLY)
    .map((card, index) => ({ ...card, dashboardId: BUILT_IN, dashboardDetailNum: index + 1 }));

/** Whether a dashboard is shared with the signed-in user, by the roles of the user centre. */
export function dashboardShareRule({ systemRoles }: Pick<Dashboard, 'systemRoles'>): boolean {
  const { unionUser, user } = getSession();
  if (['OWNER', 'ADMIN'].includes(unionUser.type ?? '') || !systemRoles?.length) return true;
  return systemRoles.some(({ systemRoleNum }) => user.roleIds?.some((own) => Number(own) === systemRoleNum));
}

export const isCreator = ({ appUserNum }: Pick<Dashboard, 'appUserNum'>): boolean =>
  appUserNum === Number(getSession().user.userId);
