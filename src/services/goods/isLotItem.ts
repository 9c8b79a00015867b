import type { GoodsRecord } from '#/services/goods/records';
import { HEAD_OFFICE } from '#/services/platform/appConstants';

/** Whether a line of the goods must name its lot, at every branch or only at the head office. */
export const isLotItem = ({
  itemCostMode,
  branchNum,
}: Pick<GoodsRecord, 'itemCostMode'> & { branchNum: number }): boolean =>
  itemCostMode === '手工指定' || (itemCostMode === '中心手工指定' && branchNum === HEAD_OFFICE);

const BY_LOT = ['手工指定', '中心手工指定'];
/** Whether lines of the goods can name a lot, at any branch. */
export const showLotNumber = (itemCostMode: string | undefined): boolean => BY_LOT.includes(itemCostMode ?? '');
