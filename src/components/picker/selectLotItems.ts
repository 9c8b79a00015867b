import dayjs from 'dayjs';
import { choose } from '#/components/overlay/ask';
import { during } from '#/components/overlay/during';
import { tellFailure } from '#/components/overlay/tellFailure';
import { getItemLots } from '#/services/goods/goodsService';
import type { GoodsRecord, LotRecord } from '#/services/goods/records';
import { $t } from '#/services/text/intl';

/** Goods that have no lot yet get one named after the day. */
const firstLot = (itemNum: number) => ({ itemNum, lotNumber: dayjs().format('YYYYMMDD'), lotAmount: 0 }) as LotRecord;

async function loadLots(...place: Parameters<typeof getItemLots>): Promise<LotRecord[] | undefined> {
  try {
    return await during($t({ defaultMessage: '加载中' }), getItemLots(...place));
  } catch (error) {
    tellFailure(error);
  }
}

/** A product, with its name where the screen may show another one, as while codes are scanned. */
type Named = Pick<GoodsRecord, 'itemNum'> & Partial<Pick<GoodsRecord, 'itemName'>>;

/** Offers the lots of a product. */
export const chooseLot = ({ itemNum, itemName }: Named, lots: readonly LotRecord[]): Promise<LotRecord | undefined> =>
  choose(
    $t({ defaultMessage: '选择批次' }),
    (lots.length ? lots : [firstLot(itemNum)]).map((lot) => ({
      label:
        lot.lotAmount > 0 ? lot.lotNumber : $t({ defaultMessage: '{lotNumber}(无库存)' }, { lotNumber: lot.lotNumber }),
      value: lot,
    })),
    itemName,
  );

/** Lets the user choose one of the lots that a storehouse holds of a product. */
export async function selectLotItems(
  goods: Named,
  storehouseNum: number,
  noAmount = 0,
): Promise<LotRecord | undefined> {
  const lots = await loadLots(goods.itemNum, storehouseNum, noAmount);
  return lots && chooseLot(goods, lots);
}
