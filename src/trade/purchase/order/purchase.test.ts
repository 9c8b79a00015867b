import { passChecks } from '#/documents/passChecks';
import { savedNumber } from '#/documents/savedNumber';
import { changeLine } from '#/services/documents/changeLine';
import { LICENSE_SUPERMARKET } from '#/services/platform/appConstants';
import { getSession } from '#/services/session/session';
import { copyOfPurchase } from '#/trade/purchase/order/purchaseDocument';
import { purchaseKind } from '#/trade/purchase/order/purchaseKind';
import { emptyPurchase, type PurchaseOrder } from '#/trade/purchase/order/purchaseOrder';
import * as purchases from '#/trade/purchase/order/purchaseService';
import {
  createPurchaseLine,
  getPurchaseUse,
  type PurchaseGoods,
  readLine,
  savedPurchaseLine,
} from '#/trade/purchase/purchaseLines';
import { purchasedGrade } from '#/trade/purchase/purchaseLookups';
import { openBackOffice, signInAs } from '#test/tradeOffice';

const goods: PurchaseGoods = {
  itemNum: 7,
  itemCode: '7',
  itemName: '苹果',
  itemUnit: '个',
  itemAssistUnit: '袋',
  itemAssistRate: 5,
  itemPurchaseUnit: '箱',
  itemPurchaseRate: 12,
  itemPurchasePrice: 0.7,
  storeItemSupplierCost: 0.6,
  itemCostPrice: 0.5,
};
const lost = { id: '1', at: 0, audit: true, contents: '', state: 'sent' } as const;
const grade = { itemGradeNum: 71, itemGradeUnit: '盒', itemGradeRate: 6 };

beforeEach(() => void openBackOffice());

test.each<[string, Partial<PurchaseGoods>, [useAssistUnit: boolean, isGraded?: boolean], unknown[]]>([
  ['the agreed price, in the purchase unit', {}, [false], ['箱', 12, 0.6, 7.2, '']],
  ['without an agreement the purchase price', { storeItemSupplierCost: 0 }, [false], ['箱', 12, 0.7, 8.4, '']],
  ['without any price 0', { storeItemSupplierCost: 0, itemPurchasePrice: 0 }, [false], ['箱', 12, 0, 0, '']],
  ['the cost of a combination', { itemType: 4 }, [false], ['箱', 12, 0.5, 6, '']],
  ['a lower promotion price', { policyPrice: 0.55 }, [false], ['箱', 12, 0.55, 6.6, '采购促销价：0.55元']],
  ['an equal promotion price changes nothing', { policyPrice: 0.6 }, [false], ['箱', 12, 0.6, 7.2, '']],
  ['a promotion price of 0 neither', { policyPrice: 0 }, [false], ['箱', 12, 0.6, 7.2, '']],
  ['the unit of a grade in a supermarket', grade, [false, true], ['盒', 6, 0.6, 3.6, '']],
  ['the purchase unit of a grade elsewhere', grade, [false, false], ['箱', 12, 0.6, 7.2, '']],
  ['the assist unit before that of a grade', grade, [true, true], ['袋', 5, 0.6, 3, '']],
  [
    'the base unit where no other is known',
    { itemPurchaseUnit: '', itemPurchaseRate: 0 },
    [false],
    ['个', 1, 0.6, 0.6, ''],
  ],
])('goods are bought at %s', (_, own, options, expected) => {
  const use = getPurchaseUse({ ...goods, ...own }, ...options);
  expect([use.itemUseUnit, use.itemUseRate, use.itemPrice, use.itemUsePrice, use.itemMemo]).toEqual(expected);
});

test('free goods of a stored line keep their own unit, or have that of the line', () => {
  const line = { ...createPurchaseLine(goods, false), itemUseQty: 3, itemTaxRate: 0.13 };
  const gift = { purchaseOrderPresentUnit: '袋', purchaseOrderPresentUseQty: 2, purchaseOrderPresentQty: 10 };
  expect(readLine({ ...line, ...gift })).toMatchObject({
    itemPresentUnit: '袋',
    itemPresentUseRate: 5,
    itemTaxRate: 13,
  });
  expect(readLine(line)).toMatchObject({ itemPresentUnit: '箱', itemPresentUseRate: 12, itemMoney: 21.6 });
  // The money follows from 5 pieces, not from the rounded 0.417 boxes.
  expect(readLine({ ...line, itemUseQty: 0.417, itemQty: 5 }).itemMoney).toBe(3);
});

test('free goods are sent once, and those that have come stay with their order', async () => {
  const stored = {
    ...createPurchaseLine(goods, false),
    itemUseQty: 3,
    purchaseOrderPresentUnit: '箱',
    purchaseOrderPresentUseQty: 2,
    purchaseOrderPresentQty: 24,
    itemPurchaseReceivePresentAmount: 12,
  };
  const line = readLine(stored);
  const sent = savedPurchaseLine(changeLine(line, { presentUseQty: 1 }, { kind: 'purchase' }).line);
  expect(sent).toMatchObject({ itemPresentUseQty: 1, itemPresentQty: 12, itemPurchaseReceivePresentAmount: 12 });
  expect(Object.keys(sent).filter((name) => name.startsWith('purchaseOrderPresent'))).toEqual([]);

  const { order } = await copyOfPurchase({ ...emptyPurchase, supplierNum: 101, details: [line] });
  expect(savedPurchaseLine(order.details[0]!)).toMatchObject({ itemPresentUseQty: 2, itemPresentAmount: 0 });
  expect(savedPurchaseLine(order.details[0]!)).not.toHaveProperty('itemPurchaseReceivePresentAmount');
});

test('an order is sent whole, with fractions for percents, one barcode a line, and its auditor', async () => {
  const backOffice = openBackOffice();
  const taxed = { ...createPurchaseLine({ ...goods, itemTaxRate: 0.13, itemBarcode: '690,691' }, true), itemUseQty: 2 };
  expect(taxed.itemTaxRate).toBe(13);
  const plain = { ...createPurchaseLine(goods, false), itemAssistQty: 9 };
  const order = { ...emptyPurchase, branchNum: 2, supplierNum: 101, details: [taxed, plain] };
  const orderFid = savedNumber(await purchases.savePurchaseOrder({ ...order, images: [], attempt: undefined }))!;
  await purchases.savePurchaseOrder({ ...order, orderFid }, true);
  const [saved, audited] = backOffice.requests
    .filter(({ path }) => path.endsWith('saveOrAudit'))
    .map(({ body }) => body as typeof order & { auditFlag: boolean });
  expect(saved).toMatchObject({ auditFlag: false, orderAuditor: '' });
  expect(saved!.details).toMatchObject([
    { itemTaxRate: 0.13, itemBarcodes: '690', itemAssistQty: 2 },
    { itemTaxRate: 0, itemBarcodes: '' },
  ]);
  expect(saved!.details[1]).not.toHaveProperty('itemAssistQty');
  expect(audited).toMatchObject({ auditFlag: true, orderAuditor: getSession().user.userName });

  await purchases.confirmReceiveOrder(await purchases.getPurchaseOrder(orderFid));
  const received = await purchases.getPurchaseOrder(orderFid);
  expect(received.details.map(({ checkFlag, itemTaxRate }) => [checkFlag, itemTaxRate])).toEqual([
    [true, 13],
    [false, 0],
  ]);
});

test.each<[string, Partial<PurchaseOrder>, string, string]>([
  ['proposed yesterday is that of today', {}, '2026-12-23 23:59:59', '2026-12-24 23:59:59'],
  ['that isn’t over stays', {}, '2026-12-25 18:00:00', '2026-12-25 18:00:00'],
  ['of a saved order stays', { orderFid: 'PO1' }, '2026-12-23 23:59:59', '2026-12-23 23:59:59'],
  ['that was sent without a reply stays', { attempt: lost }, '2026-12-23 23:59:59', '2026-12-23 23:59:59'],
])('a deadline %s', async (_, own, before, sent) => {
  const line = { ...createPurchaseLine(goods, false), itemUseQty: 1, itemQty: 12 };
  const order = { ...emptyPurchase, ...own, supplierNum: 102, purchaseOrderDeadline: before, details: [line] };
  const { doc } = await passChecks(purchaseKind.checks, { order, images: [] }, { audit: false, isAsked: true });
  expect(doc.order.purchaseOrderDeadline).toBe(sent);
});

test('in a supermarket a code finds its grade: the first grade has several codes, the others one', async () => {
  const backOffice = openBackOffice();
  const apple = backOffice.world.goods.find(({ itemType }) => itemType === 10)!;
  const [first, second] = apple.posItemGrades!;
  Object.assign(first!, { itemGradeBarcodes: '111,112' });
  Object.assign(second!, { itemGradeBarcode: '221', itemGradeBarcodes: '221,222' });
  const find = (code: string) => purchasedGrade(apple, code)?.itemGradeNum;
  expect(['112', '221', '222', first!.itemGradeBarcode!].map(find)).toEqual([
    first!.itemGradeNum,
    second!.itemGradeNum,
    undefined,
    undefined,
  ]);

  signInAs(backOffice, '陈晨', { branchNum: 2, branchProduct: LICENSE_SUPERMARKET });
  const [found] = await purchases.getScannedGoodsToPurchase('221');
  expect(found).toMatchObject({ itemGradeNum: second!.itemGradeNum, itemName: second!.itemGradeName });
  expect(await purchases.getScannedGoodsToPurchase(apple.itemBarcode!)).toEqual([]);
});

test('an order without lines may call them null', async () => {
  const content = { orderFid: 'PO1', details: null };
  openBackOffice().faults.push({ path: 'orderFid/PO1', reply: { code: 0, content }, times: 1 });
  expect(await purchases.getPurchaseOrder('PO1')).toEqual({ orderFid: 'PO1', details: [] });
});

test('deliveries are listed for the branches that receive them', async () => {
  const backOffice = openBackOffice();
  await purchases.getPurchaseOrders(1, 20, { orderType: '供应商直送单', branchNums: 2, receiveBranchNums: '11,12' });
  expect(backOffice.requests.at(-1)?.headers['x-branch-nums']).toBe('11,12');
});
