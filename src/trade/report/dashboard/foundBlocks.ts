import AsyncStorage from '@react-native-async-storage/async-storage';
import { readStored } from '#/services/platform/readStored';
import { keyExtractor, withRow } from '#/trade/report/dashboard/cards';
import type { DashboardDetail } from '#/trade/report/dashboard/dashboardService';
import type { BlockSearchResult } from '#/trade/report/dashboard/dataBlocks';
import { dataBlockMap } from '#/trade/report/dashboard/grantedBlocks';

/** "红富士苹果销售额" */
export const foundName = ({ name = '', dataBlockName }: BlockSearchResult): string => `${name ?? ''}${dataBlockName}`;

/** The cards with the found one in a row of its own below them, or without it where it was among them. */
export function withCard(cards: readonly DashboardDetail[], found: BlockSearchResult): DashboardDetail[] {
  const key = keyExtractor(found);
  const others = cards.filter((card) => keyExtractor(card) !== key);
  if (others.length < cards.length) return others;
  const { dataBlockKey, itemNum, categoryCode, name } = found;
  return withRow(cards, { dataBlockKey, itemNum, categoryCode, dashboardDetailName: name ?? '', dashboardId: 0 });
}

const HISTORY = 'data_blocks_search_history';
const isSame = (one: BlockSearchResult, other: BlockSearchResult): boolean =>
  one.dataBlockKey === other.dataBlockKey && (one.name ?? '') === (other.name ?? '');

/** What was chosen last, the newest first, as far as the user may still see it. */
export async function readHistory(): Promise<BlockSearchResult[]> {
  const stored = await readStored<BlockSearchResult[]>(HISTORY);
  return Array.isArray(stored) ? stored.filter((found) => dataBlockMap.has(found?.dataBlockKey)) : [];
}
export const withFound = (history: readonly BlockSearchResult[], found: BlockSearchResult): BlockSearchResult[] =>
  [found, ...history.filter((each) => !isSame(each, found))].slice(0, 10);
/** Puts what was chosen at the head of the history. */
export const keepFound = async (found: BlockSearchResult): Promise<void> =>
  AsyncStorage.setItem(HISTORY, JSON.stringify(withFound(await readHistory(), found))).catch(console.warn);
export const forgetHistory = (): Promise<void> => AsyncStorage.removeItem(HISTORY).catch(console.warn);
