import dayjs from 'dayjs';
import { during } from '#/components/overlay/during';
import { getItemLots } from '#/services/goods/goodsService';
import { isLotItem } from '#/services/goods/isLotItem';
import type { GoodsRecord } from '#/services/goods/records';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { getApplicationLotPrice } from '#/trade/transfer/application/innerOrderService';
import {
  changeApplied,
  createApplicationLine,
  type InnerOrder,
  type InnerOrderLine,
} from '#/trade/transfer/application/internalApply';

/**
 * Returns the first lot that the storehouse still holds, with its transfer price. Goods without a lot get a lot number
 * made of today's date.
 */
async function firstLot({ itemNum }: GoodsRecord, order: InnerOrder): Promise<Partial<InnerOrderLine>> {
  const lots = await getItemLots(itemNum, order.storehouseNum);
  const lot = lots.find(({ lotAmount }) => lotAmount > 0) ?? lots[0];
  if (!lot) return { innerOrderDetailLotNumber: dayjs().format('YYYYMMDD') };
  const { lotCostPrice, lotNumber, lotProducingDate } = await getApplicationLotPrice(lot, order, order.storehouseNum);
  return {
    // Absent when nobody knows the price of the lot. The goods' own price stays then.
    ...(lotCostPrice !== undefined && { innerOrderDetailUsePrice: lotCostPrice }),
    innerOrderDetailLotNumber: lotNumber,
    innerOrderDetailProducingDate: lotProducingDate,
  };
}

/** Returns a new line with one unit of a product. Goods kept by lot get their first lot. */
export async function initOrderItem(goods: GoodsRecord, order: InnerOrder): Promise<InnerOrderLine> {
  const line = createApplicationLine(goods);
  const isByLot = isLotItem({ itemCostMode: goods.itemCostMode, branchNum: getSession().user.branchNum });
  const lot = isByLot ? await during($t({ defaultMessage: '默认批次' }), firstLot(goods, order)) : {};
  return changeApplied({ ...line, ...lot }, { useQty: 1 });
}
