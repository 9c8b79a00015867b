import AsyncStorage from '@react-native-async-storage/async-storage';
import { readStored } from '#/services/platform/readStored';
import { keyExtractor, withRow } from '#/trade/report/dashboard/cards';
import type { DashboardDetail } from '#/trade/report/dashboard/dashboardService';
import type { BlockSearchResult } from '#/trade/report/dashboard/dataBlocks';
import { dataBlockMap } from '#/trade/report/dashboard/grantedBlocks';

/** Returns a name such as "红富士苹果销售额". */
export const foundName = ({ name = '', dataBlockName }: BlockSearchResult): string => `${name ?? ''}${dataBlockName}`;

/** Adds the found card in a new row at the end, or removes it if it is already there. */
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

/** Returns the last choices that the user may still see, starting with the newest. */
export async function readHistory(): Promise<BlockSearchResult[]> {
  const stored = await readStored<BlockSearchResult[]>(HISTORY);
  return Array.isArray(stored) ? stored.filter((found) => dataBlockMap.has(found?.dataBlockKey)) : [];
}
export const withFound = (history: readonly BlockSearchResult[], found: BlockSearchResult): BlockSearchResult[] =>
  [found, ...history.filter((each) => !isSame(each, found))].slice(0, 10);
/** Adds a choice to the start of the history. */
export const keepFound = async (found: BlockSearchResult): Promise<void> =>
  AsyncStorage.setItem(HISTORY, JSON.stringify(withFound(await readHistory(), found))).catch(console.warn);
export const forgetHistory = (): Promise<void> => AsyncStorage.removeItem(HISTORY).catch(console.warn);
