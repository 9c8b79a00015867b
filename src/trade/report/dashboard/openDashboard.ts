import { pickFrom } from '#/components/picker/pickFrom';
import type { DashboardDetail } from '#/trade/report/dashboard/dashboardService';
import type { BlockSearchResult } from '#/trade/report/dashboard/dataBlocks';

type Cards = readonly DashboardDetail[];
const cardsFrom =
  (route: 'report/dashboard/block-list' | 'report/dashboard/preview' | 'report/dashboard/select-blocks') =>
  async (value: Cards): Promise<DashboardDetail[] | undefined> =>
    (await pickFrom<[DashboardDetail[]]>(route, { value }))?.[0];

/** Opens a list of the chosen cards, where cards can be removed and added. */
export const editCards = cardsFrom('report/dashboard/block-list');
/** Opens a screen to move the cards. */
export const arrangeCards = cardsFrom('report/dashboard/preview');
/** Opens a search in which figures can be ticked. */
export const pickCards = cardsFrom('report/dashboard/select-blocks');

export const pickBlock = async (): Promise<BlockSearchResult | undefined> =>
  (await pickFrom<[BlockSearchResult]>('report/dashboard/search'))?.[0];
