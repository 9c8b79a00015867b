import { useState } from 'react';
import { useAsyncEffect } from '#/components/hooks/useAsyncEffect';
import { getItemLots } from '#/services/commonService/goods';
import type { LotRecord } from '#/services/goods/records';

export interface LotPlace {
  itemNum?: number;
  storehouseNum?: number;
  /** Goods without lots aren't asked about. */
  isLotItem?: boolean;
}

/** The lots of a goods in a storehouse, none until they are there. */
export function useItemLots({ itemNum, storehouseNum, isLotItem }: LotPlace): LotRecord[] {
  const [lots, setLots] = useState<LotRecord[]>([]);
  useAsyncEffect(
    async (token) => {
      if (!itemNum || !storehouseNum || !isLotItem) return;
      const found = await getItemLots(itemNum, storehouseNum).catch(console.log);
      if (found && !token.cancelled) setLots(found);
    },
    [itemNum, storehouseNum, isLotItem],
  );
  return lots;
}
