import { pickFrom } from '#/components/picker/pickFrom';
import type { DashboardDetail } from '#/trade/report/dashboard/dashboardService';
import type { BlockSearchResult } from '#/trade/report/dashboard/dataBlocks';

type Cards = readonly DashboardDetail[];
const cardsFrom =
  (route: 'report/dashboard/block-list' | 'report/dashboard/preview' | 'report/dashboard/select-blocks') =>
  async (value: Cards): Promise<DashboardDetail[] | undefined> =>
    (await pickFrom<[DashboardDetail[]]>(route, { value }))?.[0];

/** Shows the chosen cards by name, to remove some and add others. */
export const editCards = cardsFrom('report/dashboard/block-list');
/** Moves the cards to other places. */
export const arrangeCards = cardsFrom('report/dashboard/preview');
/** Ticks figures among those that a search finds. */
export const pickCards = cardsFrom('report/dashboard/select-blocks');

export const pickBlock = async (): Promise<BlockSearchResult | undefined> =>
  (await pickFrom<[BlockSearchResult]>('report/dashboard/search'))?.[0];
