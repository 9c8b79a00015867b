import { useState } from 'react';
import { useAsyncEffect } from '#/components/hooks/useAsyncEffect';
import { getItemsByField } from '#/services/commonService/goods';
import { HEAD_OFFICE } from '#/services/constants/appConstants';
import type { GoodsRecord, UnitOption } from '#/services/goods/records';
import { unitsOf } from '#/services/goods/units';

/** The units of a goods that the screen knows by its number alone; none until they are there. */
export function useUnits(itemNum: number | undefined, enableAssistUnit = false): UnitOption[] {
  const [goods, setGoods] = useState<GoodsRecord>();
  useAsyncEffect(
    async (token) => {
      if (!itemNum) return;
      const query = {
        itemNumString: String(itemNum),
        branchNum: HEAD_OFFICE,
        offset: 0,
        limit: 1,
        queryCategoryParam: true,
      };
      const found = await getItemsByField(' ', query, 'itemWholesaleUnit,itemWholesaleRate').catch(console.log);
      if (found?.[0] && !token.cancelled) setGoods(found[0]);
    },
    [itemNum],
  );
  return goods ? unitsOf(goods, { enableAssistUnit }) : [];
}
