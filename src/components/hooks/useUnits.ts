import { useLoad } from '#/components/hooks/useLoad';
import { tellFailure } from '#/components/overlay/tellFailure';
import { getItemsByField } from '#/services/goods/goodsService';
import type { GoodsRecord, UnitOption } from '#/services/goods/records';
import { unitsOf } from '#/services/goods/units';
import { HEAD_OFFICE } from '#/services/platform/appConstants';

async function findGoods(itemNum: number | undefined): Promise<GoodsRecord | undefined> {
  if (!itemNum) return undefined;
  const query = {
    itemNumString: String(itemNum),
    branchNum: HEAD_OFFICE,
    offset: 0,
    limit: 1,
    queryCategoryParam: true,
  };
  const [found] = await getItemsByField(' ', query, 'itemWholesaleUnit,itemWholesaleRate');
  return found;
}

/** The units of a product, loaded by its number. Empty while loading. */
export function useUnits(itemNum: number | undefined, enableAssistUnit = false): UnitOption[] {
  const { data: goods } = useLoad(() => findGoods(itemNum), [itemNum], { memory: 'units', onError: tellFailure });
  return goods ? unitsOf(goods, { enableAssistUnit }) : [];
}
