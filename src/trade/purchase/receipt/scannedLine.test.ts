import { getSession } from '#/services/session/session';
import type { ReceiveOrder, ReceiveOrderLine } from '#/trade/purchase/receipt/receipt';
import { createReceiptLine, type ReceivedGoods } from '#/trade/purchase/receipt/receiptLines';
import { goodsToReceive, lineToReceive } from '#/trade/purchase/receipt/scannedLine';
import type { BackOffice } from '#backoffice/backOffice';
import { milkOf, openBackOffice } from '#test/tradeOffice';

const goods = { itemNum: 7, itemCode: '7', itemName: '苹果', itemUnit: '个', itemBarcode: '690' } as ReceivedGoods;
const line = (orderDetailNum: number, own: Partial<ReceiveOrderLine> = {}): ReceiveOrderLine => ({
  ...createReceiptLine(goods, false),
  orderDetailNum,
  orderDetailPurchaseQty: 6,
  ...own,
});
/** A line as it stands in the purchase order, before anything was scanned. */
const unticked = { confirmed: false, isCounted: false };
const noneOpen = { orderDetailPurchaseQty: 0 };
const order = (details: ReceiveOrderLine[], own: Partial<ReceiveOrder> = { purchaseOrderFid: 'PO1' }) =>
  ({ supplierNum: 101, branchNum: 2, details, ...own }) as ReceiveOrder;

let office: BackOffice;
beforeEach(() => {
  office = openBackOffice();
});

test.each<[string, Partial<ReceiveOrderLine>[], Partial<ReceivedGoods>, string, number | undefined]>([
  ['its line', [{ itemNum: 8 }, {}], {}, '690', 1],
  ['the line of its grade', [{ itemGradeNum: 1 }, { itemGradeNum: 2 }], { itemGradeNum: 2 }, '690', 1],
  ['the first line that expects some', [{ itemQty: 6 }, {}], {}, '690', 1],
  ['another line than one of which only presents are to come', [{ ...unticked, ...noneOpen }, unticked], {}, '690', 1],
  [
    'the next line when the first has its pieces',
    [{ itemUseQty: 14, itemQty: 14.9338, orderDetailPurchaseQty: 14.934 }, {}],
    {},
    '690',
    1,
  ],
  ['the last line when all is there', [{ itemQty: 6 }, { itemQty: 6 }], {}, '690', 1],
  ['free pieces when all is there', [{ ...noneOpen, orderDetailPresentQty: 2 }, { itemQty: 6 }], {}, '690', 0],
  ['the paid goods, not the only free one', [{ ...noneOpen, orderDetailPresentQty: 1 }, { itemQty: 6 }], {}, '690', 1],
  ['the line that carries its code', [{ itemNum: 8, parentItemBarcodes: '1,691' }], {}, '691', 0],
  ['no line of another product with its barcode', [{ itemNum: 8 }], {}, '690', undefined],
  ['no line when it was not ordered', [{ itemNum: 8 }], {}, '699', undefined],
])('a scanned product goes to %s', (_, lines, own, code, expected) => {
  const ordered = order(lines.map((each, i) => line(i, each)));
  expect(lineToReceive(ordered, { ...goods, ...own }, code)?.orderDetailNum).toBe(expected);
});

test('without a purchase order new goods get a line; with one only listed codes are taken, also of scale labels', async () => {
  expect(lineToReceive(order([], {}), goods, '690')).toMatchObject({ itemNum: 7, itemUseQty: 0 });

  const milk = milkOf(office);
  const code = milk.itemBarcode!;
  await expect(goodsToReceive(order([line(1)]), code)).rejects.toThrow(`商品${code}不在清单中`);
  expect(await goodsToReceive(order([], {}), code)).toMatchObject([{ itemNum: milk.itemNum }]);

  const weighed = office.world.goods.find(({ itemWeightFlag, itemType }) => itemWeightFlag && itemType === 1)!;
  Object.assign(getSession().setting, { barcodeParams: { preBarcode: weighed.itemBarcode!.slice(0, 2) } });
  const listed = order([line(1, { itemNum: weighed.itemNum, itemBarcodes: weighed.itemBarcode })]);
  expect(await goodsToReceive(listed, `${weighed.itemBarcode}012345`)).toMatchObject([{ itemNum: weighed.itemNum }]);
});
