import { groupBy } from '#/services/platform/groupBy';
import { average, cents, fraction, percent, times } from '../amounts';
import { area, type Handler, takes } from '../area';
import { listed, numbersIn } from '../documents';
import { daysBetween } from '../periods';
import { inRegions } from '../seed/documents';
import { type Supplied, suppliedBy } from '../supply';
import { type Figure, tableReport } from '../tableReport';

/** A category of a report includes all below it. */
const withThoseBelow = (report: ReturnType<typeof tableReport>): Handler =>
  takes(report.fields, ({ body, ...incoming }, world) => {
    const codes = listed(body.categoryCodes);
    const below = world.categories.filter(({ categoryCode }) => codes.some((code) => categoryCode.startsWith(code)));
    const categoryCodes = below.map(({ categoryCode }) => categoryCode);
    return report({ ...incoming, body: { ...body, ...(codes.length && { categoryCodes }) } }, world);
  });

const purchases: Record<string, Figure> = {
  itemreceiveMoney: ({ boughtMoney }) => boughtMoney,
  itemreceiveAmount: ({ boughtAmount }) => boughtAmount,
  saleAvgReceive: ({ boughtMoney, boughtAmount }) => average(boughtMoney, boughtAmount),
  returnMoney: ({ sentBackMoney }) => sentBackMoney,
  returnAmount: ({ sentBackAmount }) => sentBackAmount,
  itemoutOrderMoney: ({ deliveredMoney }) => deliveredMoney,
  itemoutOrderAmount: ({ deliveredAmount }) => deliveredAmount,
  saleAvgOut: ({ deliveredMoney, deliveredAmount }) => average(deliveredMoney, deliveredAmount),
  itemInOrderMoney: ({ arrivedMoney }) => arrivedMoney,
  itemInOrderAmount: ({ arrivedAmount }) => arrivedAmount,
  itemWhosaleMoney: ({ wholesaleMoney }) => wholesaleMoney,
  itemWhosaleAmount: ({ wholesaleAmount }) => wholesaleAmount,
  saleAvgwholesale: ({ wholesaleMoney, wholesaleAmount }) => average(wholesaleMoney, wholesaleAmount),
  itemWhosaleReturnMoney: ({ takenBackMoney, claimedMoney }) => takenBackMoney + claimedMoney,
  itemWhosaleReturnAmount: ({ takenBackAmount, claimedAmount }) => takenBackAmount + claimedAmount,
};

/** The rates by which amounts are told in another unit than the base unit. */
const UNIT_RATES = { 配送单位: 'itemTransferRate', 常用单位: 'itemInventoryRate' } as const;
const inUnit = (unitType: unknown) => {
  const rate = UNIT_RATES[unitType as keyof typeof UNIT_RATES];
  return (line: Supplied) => (rate ? { ...line, amount: line.amount / (line.item[rate] ?? 1) } : line);
};

/** Returns the deliveries that have arrived at shops. */
const deliveries = takes(['start', 'end', 'branchNums', 'departments'], ({ body }, world) => {
  const days = daysBetween(body.start, body.end);
  const departments = listed(body.departments);
  const isAsked = ({ name, item }: Supplied) =>
    name === 'arrived' && (!departments.length || departments.includes(item.itemDepartment ?? ''));
  const suppliedOn = suppliedBy(world);
  const shops = world.branches.filter(({ branchNum }) => numbersIn(body.branchNums).includes(branchNum));
  return {
    header: ['branchNum', 'orderFid', 'branchCode', 'branchName', 'totalMoney'],
    rows: shops.flatMap(({ branchNum, branchCode, branchName }) => {
      const arrived = days.flatMap((day) => suppliedOn(branchNum, day)).filter(isAsked);
      return [...groupBy(arrived, ({ document }) => document.orderFid)].map(([orderFid, lines]) => [
        branchNum,
        orderFid,
        branchCode,
        branchName,
        cents(lines.reduce((sum, { money }) => sum + money, 0)),
      ]);
    }),
    summary: [],
  };
});

/** Purchases, deliveries to shops, and wholesale. */
export const supplyCalls: Record<string, Handler> = {
  'POST api/itemTransferSaleAnalysis2': tableReport({
    figures: {
      transferMoney: ({ deliveredMoney }) => deliveredMoney,
      transferProfit: ({ deliveredProfit }) => deliveredProfit,
      transferProfitRate: ({ deliveredProfit, deliveredMoney }) => percent(deliveredProfit, deliveredMoney),
      outOrderMoney: ({ transferredMoney }) => transferredMoney,
      inOrderMoney: ({ arrivedMoney }) => arrivedMoney,
      requestOrderDetailSubtotal: ({ requestedMoney }) => requestedMoney,
      inOrderAmount: ({ arrivedAmount }) => arrivedAmount,
      outOrderAmount: ({ transferredAmount }) => transferredAmount,
      requestOrderDetailQty: ({ requestedAmount }) => requestedAmount,
      arriveRate: ({ requestArrivedAmount, requestedAmount }) => percent(requestArrivedAmount, requestedAmount),
    },
    filters: [
      ...['dateType', 'unitType', 'requestOrderDetailUseQty', 'requestOrderDetailOutReceivedUseQty'],
      ...['requestOrderDetailPurchaseReceivedUseQty', 'outOrderDetailUseQty', 'outOrderDetailUseUnit'],
      ...['outOrderDetailUseRate', 'inOrderDetailUseRate', 'inOrderDetailUseQty', 'inOrderDetailUseUnit'],
    ],
    source: 'documents',
    narrowSupply: ({ unitType }) => inUnit(unitType),
    costs: { 商品配送成本: ['transferProfit', 'transferProfitRate'] },
  }),
  'POST api/findCategoryAnalysisReport': tableReport({
    figures: {
      saleMoney: ({ saleMoney }) => saleMoney,
      totalAmount: ({ saleAmount }) => saleAmount,
      transferMoney: ({ deliveredMoney }) => deliveredMoney,
      transferQty: ({ deliveredAmount }) => deliveredAmount,
      profitMoney: ({ distributionProfit }) => distributionProfit,
      profitRate: ({ distributionProfit, saleMoney }) => percent(distributionProfit, saleMoney),
    },
    filters: ['dateType', 'isQueryCF'],
    source: 'both',
    costs: { 商品配销毛利: ['profitMoney', 'profitRate'] },
  }),
  'POST newApi/itemPurchaseDeliveryAnalysis': withThoseBelow(
    tableReport({ figures: purchases, filters: ['dateType'], source: 'documents' }),
  ),
  'POST api/receiveFrequentReport': deliveries,
  'POST api/wholesaleAnalysis': tableReport({
    figures: {
      money: ({ wholesaleMoney }) => wholesaleMoney,
      qty: ({ wholesaleAmount }) => wholesaleAmount,
      profit: ({ wholesaleProfit }) => wholesaleProfit,
      profitRate: ({ wholesaleProfit, wholesaleMoney }) => fraction(wholesaleProfit, wholesaleMoney),
      cost: ({ wholesaleMoney, wholesaleProfit }) => times(wholesaleMoney - wholesaleProfit, 1),
      bookDetailMoney: ({ bookedMoney }) => bookedMoney,
    },
    filters: ['dateType', 'seller', 'clientFids'],
    source: 'documents',
    narrowSupply: ({ clientFids = '', regionNums = '', seller = '' }) => {
      const isAmong = (asked: unknown, value: string) => !listed(asked).length || listed(asked).includes(value);
      return (line) => {
        const { clientFid, orderSeller } = line.document;
        const isAsked = isAmong(clientFids, clientFid) && isAmong(seller, orderSeller);
        const isInRegions = !listed(regionNums).length || inRegions(line.document, String(regionNums), {});
        return isAsked && isInRegions ? line : undefined;
      };
    },
    costs: { 商品批发成本: ['profit', 'profitRate', 'cost'] },
  }),
};

/** The columns that divide the report about arrivals, by the names that it has for them. */
const ROWS: Record<string, string> = {
  日期: 'date',
  商品: 'itemNum',
  门店: 'branchNum',
  部门: 'itemDepartment',
  类别: 'categoryCode',
};

/** How much of the ordered goods has arrived at shops. */
export const arrivals = area({
  prefix: '/vireon-report/report/app/',
  payload: 'data',
  ownBranches: true,
  calls: {
    'POST quorix.vireon.app.branchreceiverate': tableReport({
      figures: {
        requestQty: ({ requestedAmount }) => requestedAmount,
        outRequestQty: ({ requestSentAmount }) => requestSentAmount,
        inRequestQty: ({ requestArrivedAmount }) => requestArrivedAmount,
        receiveRate: ({ requestArrivedAmount, requestedAmount }) => fraction(requestArrivedAmount, requestedAmount),
      },
      filters: ['summary'],
      rowsBy: ({ summary }) => ROWS[String(summary)],
      source: 'documents',
    }),
  },
});
