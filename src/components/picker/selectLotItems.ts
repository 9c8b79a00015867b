import dayjs from 'dayjs';
import { choose } from '#/components/overlay/ask';
import { removeOverlay } from '#/components/overlay/overlayHost';
import { Toast } from '#/components/overlay/Toast';
import { getItemLots } from '#/services/goods/goodsService';
import type { LotRecord } from '#/services/goods/records';
import { $t } from '#/services/text/intl';

/** Goods that have no lot yet get one named after the day. */
const firstLot = (itemNum: number) => ({ itemNum, lotNumber: dayjs().format('YYYYMMDD'), lotAmount: 0 }) as LotRecord;

async function loadLots(...place: Parameters<typeof getItemLots>): Promise<LotRecord[] | undefined> {
  const toast = Toast.loading($t({ defaultMessage: '加载中' }), 0, undefined, true);
  try {
    return await getItemLots(...place);
  } catch (error) {
    console.log(error);
  } finally {
    removeOverlay(toast);
  }
}

/** Offers the lots of a product. */
export const chooseLot = (itemNum: number, lots: readonly LotRecord[]): Promise<LotRecord | undefined> =>
  choose(
    $t({ defaultMessage: '选择批次' }),
    (lots.length ? lots : [firstLot(itemNum)]).map((lot) => ({
      label:
        lot.lotAmount > 0 ? lot.lotNumber : $t({ defaultMessage: '{lotNumber}(无库存)' }, { lotNumber: lot.lotNumber }),
      value: lot,
    })),
  );

/** Lets the user choose one of the lots that a storehouse holds of a product. */
export async function selectLotItems(
  itemNum: number,
  storehouseNum: number,
  noAmount = 0,
): Promise<LotRecord | undefined> {
  const lots = await loadLots(itemNum, storehouseNum, noAmount);
  return lots && chooseLot(itemNum, lots);
}
