import { useLoad } from '#/components/hooks/useLoad';
import { tellFailure } from '#/components/overlay/tellFailure';
import { getItemLots } from '#/services/goods/goodsService';
import type { LotRecord } from '#/services/goods/records';

export interface LotPlace {
  itemNum?: number;
  storehouseNum?: number;
  /** Goods without lots are not queried. */
  isLotItem?: boolean;
}

const none: LotRecord[] = [];

/** The lots of a product in a storehouse. Empty while loading. */
export function useItemLots({ itemNum, storehouseNum, isLotItem }: LotPlace): LotRecord[] {
  const { data } = useLoad(
    async () => (itemNum && storehouseNum && isLotItem ? getItemLots(itemNum, storehouseNum) : none),
    [itemNum, storehouseNum, isLotItem],
    { onError: tellFailure },
  );
  return data ?? none;
}
