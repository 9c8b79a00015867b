import dayjs from 'dayjs';
import { cancelSupplierOrder, confirmReceiveOrder, getPurchaseOrder } from '#/trade/purchase/order/purchaseService';
import { deleteBackOrder } from '#/trade/purchase/return/returnService';
import { getDataBlockSummary } from '#/trade/report/dashboard/dataBlocks';
import { fetchReport } from '#/trade/report/reportService';
import { getDeliveryInRecord, getDeliveryRecord } from '#/trade/transfer/application/innerOrderService';
import { cents } from '#backoffice/amounts';
import { complete } from '#backoffice/documentFields';
import { CENTRE, HEAD_OFFICE, SHOPS } from '#backoffice/seed/documents';
import { openBackOffice } from '#test/tradeOffice';

const SHOP = 11;
const on = (ago: number) => dayjs().subtract(ago, 'day').format('YYYY-MM-DD');

const figureOf = async (report: string, column: string, start: string, end: string, branchNum = SHOP) => {
  const query = {
    start,
    end,
    branchNums: [branchNum],
    dateType: '审核时间',
    vioReport: report.startsWith('newApi') && 'TRUE',
  };
  return Number((await fetchReport(report, query as never, { fields: ['branchNum', column] })).summary?.[column]);
};

/** The block of dashboards and the column of a report for each figure, and the document that changes it. */
const FIGURES: [block: number, report: string, column: string, kind: string, fields: object][] = [
  [29, 'itemTransferSaleAnalysis2', 'requestOrderDetailSubtotal', 'request', { outBranchNum: 2 }],
  [13, 'itemTransferSaleAnalysis2', 'transferMoney', 'transferOut', { outBranchNum: 2 }],
  [14, 'itemTransferSaleAnalysis2', 'inOrderMoney', 'transferIn', { outBranchNum: 2 }],
  [18, 'itemTransferSaleAnalysis2', 'outOrderMoney', 'transferOut', { branchNum: 12, outBranchNum: SHOP }],
  [15, 'newApi/itemPurchaseDeliveryAnalysis', 'itemreceiveMoney', 'receive', { supplierNum: 101 }],
  [17, 'newApi/itemPurchaseDeliveryAnalysis', 'returnMoney', 'return', { supplierNum: 101 }],
];

test.each(FIGURES)('block %i and %s %s tell what users order and move', async (block, report, column, kind, fields) => {
  const { world } = openBackOffice();
  const read = async () => {
    const form = { dataBlockKeys: String(block), branchNums: String(SHOP), dateFrom: on(0), dateTo: on(0) };
    const [summary] = await getDataBlockSummary({ ...form, dateRange: '日' } as never);
    const inReport = await figureOf(report, column, on(0), on(0));
    expect(cents(inReport)).toBe(summary?.value);
    return summary!.value;
  };
  const before = await read();
  const details = [{ itemNum: 1001, itemUseQty: 2, itemUseRate: 10, itemQty: 20, itemPrice: 3, itemUsePrice: 30 }];
  const { orderFid } = world.documents(kind).save(complete({ branchNum: SHOP, ...fields, details }, world));
  expect(await read()).toBe(cents(before + 60));
  world.documents(kind).audit(orderFid, '陈晨');
  expect(await read()).toBe(cents(before + 60));
  world.documents(kind).void(orderFid);
  expect(await read()).toBe(before);
});

test.each([
  [SHOP, 'itemTransferSaleAnalysis2', 'transferMoney'],
  [SHOP, 'newApi/itemPurchaseDeliveryAnalysis', 'itemreceiveMoney'],
  [CENTRE, 'itemTransferSaleAnalysis2', 'inOrderMoney'],
  [CENTRE, 'wholesaleAnalysis', 'money'],
  [HEAD_OFFICE, 'itemTransferSaleAnalysis2', 'outOrderMoney'],
  [HEAD_OFFICE, 'newApi/itemPurchaseDeliveryAnalysis', 'itemreceiveMoney'],
  [HEAD_OFFICE, 'wholesaleAnalysis', 'bookDetailMoney'],
])(
  'days before the first documents of branch %i have figures of the same size in %s: %s',
  async (branchNum, ...figure) => {
    openBackOffice();
    const sizeOf = (from: number, to: number) => figureOf(...figure, on(from), on(to), branchNum);
    const [lately, earlier] = [await sizeOf(28, 1), await sizeOf(63, 36)];
    expect(earlier / lately).toBeGreaterThan(0.5);
    expect(earlier / lately).toBeLessThan(2);
  },
);

test('each branch has bought and sold to clients as long as it does now', async () => {
  openBackOffice();
  const branchesOn = async (column: string, from: number, to: number) => {
    const query = { start: on(from), end: on(to), branchNums: [HEAD_OFFICE, CENTRE, ...SHOPS], dateType: '审核时间' };
    const { rows } = await fetchReport('wholesaleAnalysis', query as never, { fields: ['branchNum', column] });
    return rows.map(({ branchNum }) => branchNum);
  };
  expect(await branchesOn('money', 63, 36)).toEqual(await branchesOn('money', 28, 1));
});

test.each([
  ['transferOut', getDeliveryRecord],
  ['transferIn', getDeliveryInRecord],
] as const)('the records of a product are its lines in audited documents: %s', async (kind, read) => {
  const { world } = openBackOffice();
  const places = { branchNum: SHOP, outBranchNum: CENTRE, storehouseNum: 21 };
  const details = [{ itemNum: 1001, itemUseQty: 2, itemUseRate: 10, itemQty: 20, itemPrice: 3, itemUsePrice: 30 }];
  const asked = { dateFrom: on(90), dateTo: on(0), dateType: '审核时间', unitType: '常用单位' } as const;
  const records = () => read({ ...asked, itemNums: 1001, branchNum: CENTRE, inBranchNum: SHOP, outBranchNum: CENTRE });
  const before = await records();
  const { orderFid } = world.documents(kind).save(complete({ ...places, details }, world));
  expect(await records()).toEqual(before);
  world.documents(kind).audit(orderFid, '陈晨');
  const after = await records();
  expect(after).toHaveLength(before.length + 1);
  expect(after.at(-1)).toMatchObject({ baseAmount: 20, basePrice: 3, outMoney: 60, inMoney: 60 });
});

test('a delivery that is made void leaves the stock of the store, and a deleted return frees its receipt', async () => {
  const { world } = openBackOffice();
  const receipts = world.documents('receive');
  const [delivery] = world.documents('delivery').find({ orderState: 2, limit: 1 });
  const stock = [...world.stock];
  await confirmReceiveOrder(await getPurchaseOrder(delivery!.orderFid));
  expect([...world.stock]).not.toEqual(stock);
  const [receipt] = world.documents('delivery').read(delivery!.orderFid).receiveOrderFids;
  await cancelSupplierOrder(delivery!.orderFid);
  expect(receipts.read(receipt).orderStateName).toBe('作废');
  for (const [place, amount] of stock) expect(world.stock.get(place)).toBeCloseTo(amount);

  const [{ orderFid: receiveOrderFid } = { orderFid: '' }] = receipts.find({ orderState: 2, limit: 1 });
  receipts.note(receiveOrderFid, { unReturnFlag: false });
  const { orderFid } = world.documents('return').save({ branchNum: SHOP, receiveOrderFid, details: [] });
  await deleteBackOrder({ orderFid });
  expect(receipts.read(receiveOrderFid).unReturnFlag).toBe(true);
});
