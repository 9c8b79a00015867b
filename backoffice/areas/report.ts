import type { Dayjs } from 'dayjs';
import { cents } from '../amounts';
import { area, type Handler, takes } from '../area';
import { moneyOf } from '../documentFields';
import { type Fields, numbersIn } from '../documents';
import { soldOn } from '../goodsFigures';
import { daysBetween, periodsOf, SUMMARY_QUERY } from '../periods';
import { receivedOf, sentOf } from '../requested';
import { type Sales, salesOf } from '../sales';
import { orderPrice } from '../salesFigures';
import { billsOf } from '../seed/bills';
import { branchPerformanceCalls } from './branchPerformance';
import { couponCalls } from './coupons';
import { blockCalls } from './dataBlocks';
import { tillOperationCalls } from './tillOperations';

const DELIVERY_QUERY = [
  ...['dateFrom', 'dateTo', 'dateType', 'unitType'],
  ...['itemNums', 'branchNum', 'inBranchNum', 'outBranchNum'],
] as const;

/** The figures of the tills, calculated from sales. */
const TILLS: [key: string, of: (sales: Sales) => number][] = [
  ['saleMoney', ({ saleMoney }) => saleMoney],
  ['saleOrderCount', ({ saleOrderCount }) => saleOrderCount],
  ['saleAvgPrice', orderPrice],
  ['saleProfit', ({ saleProfit }) => saleProfit],
];

/** The figures of a period for the home page and the business reports, with those of the compared period. */
const posSummary = takes(SUMMARY_QUERY, ({ body }) => {
  const { days, earlier } = periodsOf(body);
  const totals = (period: Dayjs[], suffix: string) =>
    TILLS.map(([key, of]) => [key + suffix, of(salesOf(numbersIn(body.branchNums), period))]);
  return Object.fromEntries([...totals(days, ''), ...totals(earlier, 'Month')]);
});

/** Returns the lines of audited transfers that have brought a product to a branch, oldest first. */
const deliveries =
  (kind: 'transferOut' | 'transferIn', posOrderType: string): Handler =>
  ({ query }, world) => {
    const { itemNums, inBranchNum: branchNum, outBranchNum, dateFrom, dateTo, dateType } = query;
    const transfers = world.documents(kind);
    const asked = { itemNums, branchNum, outBranchNum, dateFrom, dateTo, dateType, orderState: 2, limit: 1000 };
    return transfers
      .find(asked)
      .reverse()
      .flatMap(({ orderFid, orderAuditTime: saleTime }) =>
        (transfers.read(orderFid).details as Fields[])
          .filter(({ itemNum }) => itemNum === Number(itemNums))
          .map((line) => {
            const { itemQty: baseAmount, itemPrice: basePrice, itemLotNumber: lotNumber } = line;
            const money = moneyOf(line);
            return { posOrderType, saleTime, baseAmount, basePrice, outMoney: money, inMoney: money, lotNumber };
          }),
      )
      .map((record, id) => ({ id, ...record }));
  };

export const report = area({
  prefix: '/vireon-report/cloud/v2/report/',
  payload: 'content',
  ownBranches: true,
  calls: {
    ...blockCalls,
    ...couponCalls,
    ...tillOperationCalls,
    ...branchPerformanceCalls,
    'POST getPosSummaryNew': posSummary,
    'GET getTransferQty': takes(DELIVERY_QUERY, deliveries('transferOut', '调出单')),
    'GET getTransferInQty': takes(DELIVERY_QUERY, deliveries('transferIn', '调入单')),
    'POST api/saleAnalysisReport': takes(['start', 'end', 'branchNums', 'itemNums', 'bizday'], ({ body }) => {
      const days = daysBetween(body.start, body.end);
      const soldIn = (day: Dayjs) => soldOn(billsOf(numbersIn(body.branchNums), [day]))(Number(body.itemNums));
      return {
        header: ['bizday', 'totalAmount'],
        rows: days.map((day) => [day.format('YYYYMMDD'), soldIn(day).pieces]),
      };
    }),
    'POST api/branchReceiveRateReport2': takes(
      [
        ...['LIMIT', 'OFFSET', 'branchNums', 'itemNums', 'requestOrderFid', 'itemNum', 'itemName'],
        ...['requestQty', 'outRequestQty', 'inRequestQty', 'diffRequestQty', 'receiveRate', 'departments'],
      ] as const,
      ({ body }, world) => {
        const { details, ...order } = world.documents('request').read(body.requestOrderFid);
        return {
          header: [
            ...['itemNum', 'itemName', 'requestUseQty', 'outRequestUseQty', 'inRequestUseQty', 'diffRequestUseQty'],
            ...['receiveRate', 'lossMoney'],
          ],
          rows: details
            .map((line: Fields, i: number) => {
              const { itemNum, itemName, itemUseQty, itemUsePrice } = line;
              const received = receivedOf(order, line, i);
              const missing = itemUseQty - received;
              const quantities = [itemUseQty, sentOf(order, line, i), received, missing];
              return [itemNum, itemName, ...quantities, received / itemUseQty, cents(missing * itemUsePrice)];
            })
            .sort((a: number[], b: number[]) => a[6]! - b[6]!),
          summary: [],
        };
      },
    ),
  },
});
