import { numberOf } from '#/trade/report/figureText';
import { fetchReport } from '#/trade/report/reportService';
import type { Cart } from '#/trade/requisition/cart';

/** How much of an ordered goods the centre has sent, and the branch received. */
interface Satisfaction {
  itemNum: number;
  itemName: string;
  requested: number;
  sent: number;
  received: number;
  missing: number;
  /** 1 when all of it has arrived. */
  rate: number;
  lostMoney: number;
}

/** The goods of a requisition, the worst supplied first. */
export async function readSatisfaction(order: Cart): Promise<Satisfaction[]> {
  const { rows } = await fetchReport('branchReceiveRateReport2', {
    LIMIT: 10_000,
    OFFSET: 0,
    branchNums: [order.branchNum],
    itemNums: order.details.map(({ itemNum }) => itemNum),
    requestOrderFid: order.orderFid,
    itemNum: 'VISIBLE',
    itemName: 'VISIBLE',
    requestQty: 'VISIBLE',
    outRequestQty: 'VISIBLE',
    inRequestQty: 'VISIBLE',
    diffRequestQty: 'VISIBLE',
    receiveRate: 'ASC',
  });
  return rows.map((row) => ({
    itemNum: numberOf(row.itemNum),
    itemName: String(row.itemName ?? ''),
    requested: numberOf(row.requestUseQty),
    sent: numberOf(row.outRequestUseQty),
    received: numberOf(row.inRequestUseQty),
    missing: numberOf(row.diffRequestUseQty),
    rate: numberOf(row.receiveRate),
    lostMoney: numberOf(row.lossMoney),
  }));
}
