import { useLoad } from '#/components/hooks/useLoad';
import { getItemLots } from '#/services/commonService/goods';
import type { LotRecord } from '#/services/goods/records';

export interface LotPlace {
  itemNum?: number;
  storehouseNum?: number;
  /** Goods without lots aren't asked about. */
  isLotItem?: boolean;
}

const none: LotRecord[] = [];

/** The lots of a goods in a storehouse, none until they are there. */
export function useItemLots({ itemNum, storehouseNum, isLotItem }: LotPlace): LotRecord[] {
  const { data } = useLoad(
    async () => (itemNum && storehouseNum && isLotItem ? getItemLots(itemNum, storehouseNum) : none),
    [itemNum, storehouseNum, isLotItem],
  );
  return data ?? none;
}
