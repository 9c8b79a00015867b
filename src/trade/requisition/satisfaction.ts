import { numberOf } from '#/trade/report/figureText';
import { fetchReport } from '#/trade/report/reportService';
import type { Cart } from '#/trade/requisition/cart';

/** The sent and received quantities of an ordered product. */
interface Satisfaction {
  itemNum: number;
  itemName: string;
  requested: number;
  sent: number;
  received: number;
  missing: number;
  /** 1 when the whole quantity has arrived. */
  rate: number;
  lostMoney: number;
}

/** Reads the goods of a requisition, with the lowest delivery rate first. */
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
