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

/** The first lot of the storehouse with its transfer price. Goods without one get a lot named after the day. */
async function firstLot({ itemNum }: GoodsRecord, order: InnerOrder): Promise<Partial<InnerOrderLine>> {
  const [lot] = await getItemLots(itemNum, order.storehouseNum);
  if (!lot) return { innerOrderDetailLotNumber: dayjs().format('YYYYMMDD') };
  const { lotCostPrice, lotNumber, lotProducingDate } = await getApplicationLotPrice(lot, order, order.storehouseNum);
  return {
    innerOrderDetailUsePrice: lotCostPrice,
    innerOrderDetailLotNumber: lotNumber,
    innerOrderDetailProducingDate: lotProducingDate,
  };
}

/** A line for a product that the application doesn't have yet, with its lot where the branch keeps the goods by lot. */
export async function newApplicationLine(goods: GoodsRecord, order: InnerOrder): Promise<InnerOrderLine> {
  const line = createApplicationLine(goods);
  if (!isLotItem({ itemCostMode: goods.itemCostMode, branchNum: getSession().user.branchNum })) return line;
  return { ...line, ...(await during($t({ defaultMessage: '默认批次' }), firstLot(goods, order))) };
}

/** One unit of a product, for an application that doesn't have it yet. */
export const initOrderItem = async (goods: GoodsRecord, order: InnerOrder): Promise<InnerOrderLine> =>
  changeApplied(await newApplicationLine(goods, order), { useQty: 1 });
