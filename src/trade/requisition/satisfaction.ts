import { getReport } from '#/trade/report/reportService';
import { queryReport } from '#/trade/report/shaping';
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

const COLUMNS = [
  'itemNum',
  'itemName',
  'requestUseQty',
  'outRequestUseQty',
  'inRequestUseQty',
  'diffRequestUseQty',
  'receiveRate',
  'lossMoney',
];

/** The goods of a requisition, the worst supplied first. */
export async function readSatisfaction(order: Cart): Promise<Satisfaction[]> {
  const table = await getReport('branchReceiveRateReport2', {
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
  return queryReport(table, COLUMNS, { fillColumn: true, defaultValue: 0 }).rows.map(([itemNum, itemName, ...rest]) => {
    const [requested = 0, sent = 0, received = 0, missing = 0, rate = 0, lostMoney = 0] = rest.map(Number);
    return {
      itemNum: Number(itemNum),
      itemName: String(itemName),
      requested,
      sent,
      received,
      missing,
      rate,
      lostMoney,
    };
  });
}
