import dayjs from 'dayjs';
import type { GoodsRecord } from '#/services/goods/records';
import { getSession } from '#/services/session/session';
import {
  type DeliveryRecord,
  getDeliveryInRecord,
  getDeliveryRecord,
} from '#/trade/transfer/application/innerOrderService';
import type { InnerOrder } from '#/trade/transfer/application/internalApply';

export interface DeliveredGoods {
  item: GoodsRecord;
  records: DeliveryRecord[];
  /** What the branch received, not what was sent to it. */
  isTransferIn: boolean;
}

/** What was transferred of a product in the last three months, the newest first. */
export async function readDeliveries(item: GoodsRecord, order: InnerOrder): Promise<DeliveredGoods> {
  const isTransferIn = order.innerOrderType === '直调申请';
  const query = {
    dateFrom: dayjs().subtract(3, 'month').format('YYYY-MM-DD'),
    dateTo: dayjs().format('YYYY-MM-DD'),
    dateType: '审核时间',
    unitType: '常用单位',
    itemNums: item.itemNum,
    branchNum: getSession().user.branchNum,
    inBranchNum: order.branchNum,
  } as const;
  const found = isTransferIn
    ? await getDeliveryInRecord(query)
    : await getDeliveryRecord({ ...query, outBranchNum: order.outBranchNum });
  return { item, records: [...found].reverse(), isTransferIn };
}
