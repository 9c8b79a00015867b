import { average, cents, fraction, percent, times } from '../amounts';
import { area, type Handler, takes } from '../area';
import { periodsOf, type Sales, salesOf } from '../sales';
import { distributionProfit, transferProfit, wholesaleProfit } from '../salesFigures';
import type { Bill } from '../seed/bills';
import { clients } from '../seed/chain';
import { type Figure, tableReport } from '../tableReport';

/** Returns a share of the sales. */
const money =
  (factor: number) =>
  ({ saleMoney }: Sales): number =>
    times(saleMoney, factor);
/** Shops get as many pieces as they sell. They also ask for those that were brought back. */
const pieces = ({ saleAmount }: Sales): number => saleAmount;
const requested = ({ saleAmount, returnedAmount }: Sales): number => times(saleAmount + returnedAmount, 1);
/** Returns a share of the pieces, for companies and returns. */
const somePieces =
  (factor: number) =>
  ({ saleAmount }: Sales): number =>
    times(saleAmount, factor);
/** Companies pay a little less for a piece than customers do. */
const wholesalePieces = somePieces(0.35);
const averageOf =
  (price: (sales: Sales) => number, amount: (sales: Sales) => number) =>
  (sales: Sales): number =>
    average(price(sales), amount(sales));
const fixed =
  (rate: number) =>
  ({ saleMoney }: Sales): number =>
    saleMoney ? rate : 0;

const TRANSFER_COST = '数据字典/商品配送成本/查询';
const TRANSFER_SALE = '数据字典/商品配销毛利/查询';

/** A category of a report includes all below it. */
const withThoseBelow = (report: Handler): Handler =>
  Object.assign(
    (({ body, ...incoming }, world) => {
      const codes = [body.categoryCodes ?? []].flat() as string[];
      const below = world.categories.filter(({ categoryCode }) => codes.some((code) => categoryCode.startsWith(code)));
      const categoryCodes = below.map(({ categoryCode }) => categoryCode);
      return report({ ...incoming, body: { ...body, ...(codes.length && { categoryCodes }) } }, world);
    }) as Handler,
    { fields: report.fields },
  );

const purchases: Record<string, Figure> = {
  itemreceiveMoney: money(0.8),
  itemreceiveAmount: pieces,
  saleAvgReceive: averageOf(money(0.8), pieces),
  returnMoney: money(0.02),
  returnAmount: somePieces(0.025),
  itemoutOrderMoney: money(0.85),
  itemoutOrderAmount: pieces,
  saleAvgOut: averageOf(money(0.85), pieces),
  itemInOrderMoney: money(0.84),
  itemInOrderAmount: pieces,
  itemWhosaleMoney: money(0.3),
  itemWhosaleAmount: wholesalePieces,
  saleAvgwholesale: averageOf(money(0.3), wholesalePieces),
  itemWhosaleReturnMoney: money(0.01),
  itemWhosaleReturnAmount: somePieces(0.012),
};

const WHOLESALE_COST = '数据字典/商品批发成本/查询';
/** Companies buy what customers buy, too. The last digit of a bill decides who has bought it. */
const clientOf = ({ orderNo }: Bill) => clients[[0, 0, 0, 0, 0, 1, 1, 1, 2, 2][Number(orderNo.at(-1))]!]!;

/** Shops get most of a day's goods in the morning, and the rest in the afternoon. */
const DELIVERIES = [0, 0.6, 1];
const deliveries = takes(['start', 'end', 'branchNums', 'departments'], ({ body }, world) => {
  const { days } = periodsOf({ dateFrom: body.start, dateTo: body.end });
  const shops = world.branches.filter(({ branchNum }) => [body.branchNums].flat().map(Number).includes(branchNum));
  return {
    header: ['branchNum', 'orderFid', 'branchCode', 'branchName', 'totalMoney'],
    rows: shops.flatMap(({ branchNum, branchCode, branchName }) =>
      days.flatMap((day) => {
        const sent = money(0.85)(salesOf(branchNum, day));
        return (sent ? DELIVERIES.slice(1) : []).map((until, i) => [
          branchNum,
          `OO${day.format('YYYYMMDD')}${branchCode}${i + 1}`,
          branchCode,
          branchName,
          cents(cents(sent * until) - cents(sent * DELIVERIES[i]!)),
        ]);
      }),
    ),
    summary: [],
  };
});

/** Purchases, deliveries to shops, and wholesale. */
export const supplyCalls: Record<string, Handler> = {
  'POST api/itemTransferSaleAnalysis2': tableReport({
    figures: {
      transferMoney: money(0.85),
      transferProfit,
      transferProfitRate: (sales) => percent(transferProfit(sales), money(0.85)(sales)),
      outOrderMoney: money(0.85),
      inOrderMoney: money(0.84),
      requestOrderDetailSubtotal: money(0.9),
      inOrderAmount: pieces,
      outOrderAmount: pieces,
      requestOrderDetailQty: requested,
      arriveRate: (sales) => percent(pieces(sales), requested(sales)),
    },
    filters: [
      'dateType',
      'unitType',
      'requestOrderDetailUseQty',
      'requestOrderDetailOutReceivedUseQty',
      'requestOrderDetailPurchaseReceivedUseQty',
      'outOrderDetailUseQty',
      'outOrderDetailUseUnit',
      'outOrderDetailUseRate',
      'inOrderDetailUseRate',
      'inOrderDetailUseQty',
      'inOrderDetailUseUnit',
    ],
    rights: { transferProfit: TRANSFER_COST, transferProfitRate: TRANSFER_COST },
  }),
  'POST api/findCategoryAnalysisReport': tableReport({
    figures: {
      saleMoney: money(1),
      totalAmount: pieces,
      transferMoney: money(0.85),
      transferQty: pieces,
      profitMoney: distributionProfit,
      profitRate: fixed(15),
    },
    filters: ['dateType', 'isQueryCF', 'filterCategory', 'filterItem'],
    rights: { profitMoney: TRANSFER_SALE, profitRate: TRANSFER_SALE },
  }),
  'POST newApi/itemPurchaseDeliveryAnalysis': withThoseBelow(
    tableReport({ figures: purchases, filters: ['dateType', 'itemFlagNums'] }),
  ),
  'POST api/receiveFrequentReport': deliveries,
  'POST api/wholesaleAnalysis': tableReport({
    figures: {
      money: money(0.3),
      qty: wholesalePieces,
      profit: wholesaleProfit,
      profitRate: (sales) => fraction(wholesaleProfit(sales), money(0.3)(sales)),
      cost: (sales) => times(money(0.3)(sales) - wholesaleProfit(sales), 1),
      bookDetailMoney: money(0.32),
    },
    filters: ['dateType', 'seller', 'clientFids'],
    divisions: {
      clientFid: ({ bill }) => {
        const { clientFid, clientName } = clientOf(bill);
        return { clientFid, clientName };
      },
    },
    labels: ['clientName'],
    narrow: ({ clientFids }) => {
      const wanted = [clientFids ?? []].flat();
      return wanted.length ? (bill) => (wanted.includes(clientOf(bill).clientFid) ? [bill] : []) : undefined;
    },
    rights: { profit: WHOLESALE_COST, profitRate: WHOLESALE_COST, cost: WHOLESALE_COST },
  }),
};

/** How much of the ordered goods has arrived at shops. */
export const arrivals = area({
  prefix: '/vireon-report/report/app/',
  payload: 'data',
  ownBranches: true,
  calls: {
    'POST quorix.vireon.app.branchreceiverate': tableReport({
      figures: {
        requestQty: requested,
        outRequestQty: pieces,
        inRequestQty: pieces,
        receiveRate: (sales) => percent(pieces(sales), requested(sales)) / 100,
      },
      filters: ['summary'],
    }),
  },
});
