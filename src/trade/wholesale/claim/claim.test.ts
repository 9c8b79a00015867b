import { createDocument } from '#/documents/documentStore';
import { bookedMoney } from '#/services/documents/lineMoney';
import { fixedRateRules } from '#/services/documents/lineRules';
import { forgetPhoto, noteOnLine, saveClaimLine } from '#/trade/wholesale/claim/claim';
import {
  type ClaimLine,
  claimSlice,
  fromClaimLine,
  toClaimLine,
  type WhsInnerOrderDetail,
} from '#/trade/wholesale/claim/claimDraft';
import { approvedLine, changeClaimed, lineProblem, overSold } from '#/trade/wholesale/claim/claimRules';
import { decided, decisionOn, decisionProblem } from '#/trade/wholesale/claim/lineDecision';
import { claimOfSale, offerOfSale } from '#/trade/wholesale/claim/newClaim';
import type { WholesaleSaleOrder } from '#/trade/wholesale/wholesaleOrders';
import { bindPlainSession } from '#test/wire';

beforeEach(() => void bindPlainSession());

const line: ClaimLine = {
  orderDetailNum: 1,
  itemNum: 7,
  itemCode: '7',
  itemName: '苹果',
  itemUnit: '个',
  itemUseUnit: '箱',
  itemUseRate: 12,
  itemUseQty: 2,
  itemQty: 24,
  itemPrice: 1,
  itemUsePrice: 12,
};

test.each<[string, Partial<ClaimLine>, string | undefined]>([
  ['nothing', { itemUseQty: 0, itemQty: 0 }, '数量不可以为0'],
  ['a gift alone', { itemUseQty: 0, itemQty: 0, itemPresentQty: 2 }, undefined],
  ['all that was sold', { itemOriginalQty: 24 }, undefined],
  ['more than was sold', { itemOriginalQty: 23 }, '申请数量不能大于销售数量'],
  ['more gifts than there were', { itemPresentQty: 2, itemOriginalPresentQty: 1 }, '赠品申请数量不能大于赠品销售数量'],
  [
    'the quantity before the gift',
    { itemOriginalQty: 1, itemPresentQty: 2, itemOriginalPresentQty: 1 },
    '申请数量不能大于销售数量',
  ],
  ['a part of a unit', { itemQty: 31, itemSaleQty: 30 }, '最多可退2.5箱'],
  ['goods that only came free', { itemSaleQty: 0 }, '最多可退0箱'],
  ['no bound', { itemOriginalQty: 0, itemOriginalPresentQty: 0 }, undefined],
])('%s can go back, or the client hears why not', (_, changes, problem) => {
  expect(lineProblem({ ...line, ...changes })).toBe(problem);
});

test('a client that steps past what was sold hears how much there was', () => {
  expect(overSold(changeClaimed({ ...line, itemSaleQty: 24 }, { useQty: 3 }).line)).toBe('最多可退2箱');
  expect(overSold(changeClaimed({ ...line, itemSaleQty: 24 }, { useQty: 2 }).line)).toBeUndefined();
});

const stored: WhsInnerOrderDetail = {
  innerOrderDetailNum: 4,
  itemNum: 7,
  innerOrderDetailCode: '7',
  innerOrderDetailName: '苹果',
  innerOrderDetailSpec: '大',
  innerOrderDetailUseUnit: '箱',
  innerOrderDetailUseRate: 12,
  innerOrderDetailUseQty: 2,
  innerOrderDetailUsePrice: 12,
  innerOrderDetailUnit: '个',
  innerOrderDetailQty: 24,
  innerOrderDetailPrice: 1,
  innerOrderDetailAssistUnit: '袋',
  innerOrderDetailMemo: '压坏',
  innerOrderDetailProductingDate: '2026-12-01 00:00:00',
  innerOrderDetailPresentUnit: '个',
  innerOrderDetailPresentQty: 3,
  innerOrderDetailPresentUseQty: 3,
};

test('a line comes back from the service as it was sent, gifts and photos included', () => {
  const answered = {
    ...stored,
    innerOrderDetailLotNumber: 'L1',
    wholesaleOrderQty: 60,
    innerOrderRefundImages: [{ itemNum: 7, ossObjectFid: 9, ossObjectUrl: 'https://a/9.png' }],
  };
  const read = toClaimLine(answered);
  expect(read).toMatchObject({ orderDetailNum: 4, itemOriginalQty: 60, itemPresentUseRate: 1, itemApproveMemo: '' });
  const { innerOrderDetailNum, ...sent } = stored;
  expect(fromClaimLine(read)).toEqual({
    ...sent,
    innerOrderDetailLotNumber: '',
    innerOrderRefundImages: [{ itemNum: 7, ossObjectFid: 9 }],
  });
  expect(toClaimLine(stored)).not.toHaveProperty('images');
});

test('an answer keeps what was applied for, and approves no more than that', () => {
  const applied = {
    ...stored,
    innerOrderDetailAuditUseQty: 2,
    innerOrderDetailAuditQty: 24,
    innerOrderDetailAuditUseRate: 12,
    innerOrderDetailPresentAuditUseQty: 3,
    innerOrderDetailPresentAuditQty: 3,
    innerOrderDetailLotNumber: 'L1',
    storehouseNum: 21,
  };
  const decision = decisionOn(applied);
  expect(decided(applied, decision)).toEqual(applied);
  // Whoever may not see prices gets none.
  const unpriced = { ...applied, innerOrderDetailUsePrice: undefined as never };
  expect(decided(unpriced, decisionOn(unpriced))).toEqual(unpriced);
  expect(approvedLine({ ...line, itemUsePrice: undefined as never }).itemPrice).toBeUndefined();
  const { changeUseQty, changePresentUseQty } = fixedRateRules();
  expect(decisionProblem(applied, changeUseQty(decision, 0))).toBeUndefined();
  expect(decisionProblem(applied, changeUseQty(decision, 3))).toBe('批复数量不能大于申请数量');
  expect(decisionProblem(applied, changePresentUseQty(decision, 4))).toBe('赠品批复数量不能大于赠品申请数量');
  expect(decided(applied, changeUseQty(decision, 1))).toMatchObject({
    innerOrderDetailUseQty: 2,
    innerOrderDetailAuditUseQty: 1,
    innerOrderDetailAuditQty: 12,
  });

  // If no gift was approved before, the editor starts without a unit for gifts.
  const gifts = { innerOrderDetailPresentUnit: '袋', innerOrderDetailPresentQty: 12, innerOrderDetailPresentUseQty: 2 };
  const none = { innerOrderDetailPresentAuditUseQty: 0, innerOrderDetailPresentAuditQty: 0 };
  const refused = { ...applied, ...gifts, ...none };
  expect(approvedLine(toClaimLine(refused))).toMatchObject({ itemUseQty: 2, itemPresentUseQty: 0 });
  expect(decided(refused, changeClaimed(decisionOn(refused), { presentUseQty: 1 }).line)).toMatchObject({
    innerOrderDetailPresentAuditUseQty: 1,
    innerOrderDetailPresentAuditQty: 6,
  });
});

test('all of two thirds is approved, what was weighed keeps its price, and the client sees both as they are', () => {
  const sixteen = {
    ...stored,
    innerOrderDetailUseRate: 24,
    innerOrderDetailUseQty: 0.66666667,
    innerOrderDetailQty: 16,
  };
  const part = changeClaimed(decisionOn(sixteen), { useQty: 0.667 }).line;
  expect([part.itemQty, decisionProblem(sixteen, part)]).toEqual([16, undefined]);
  expect(bookedMoney(approvedLine(toClaimLine(decided(sixteen, part))))).toBe(8);

  const boxes = { ...stored, innerOrderDetailAssistUnit: '箱', innerOrderDetailAuditUseQty: 2 };
  const weighed = decided(boxes, changeClaimed(decisionOn(boxes), { qty: 25 }).line);
  expect(decisionOn(weighed)).toMatchObject({ itemUseRate: 12.5, itemUsePrice: 12.5, itemPrice: 1, itemQty: 25 });
  expect(bookedMoney(approvedLine(toClaimLine(weighed)))).toBe(25);
});

/** A product in two lots, and a kit. */
const sale = {
  orderFid: 'WO1',
  branchNum: 2,
  clientFid: 'C001',
  clientName: '李记餐饮',
  details: [
    { ...line, itemLotNumber: 'A', itemPresentQty: 12, itemPresentUseQty: 1, itemPresentUnit: '箱' },
    { ...line, orderDetailNum: 2, itemLotNumber: 'B', itemUseQty: 3, itemUseRate: 0.333, itemQty: 0.999 },
    { ...line, orderDetailNum: 3, itemType: 4 },
  ],
} as unknown as WholesaleSaleOrder;

test('all of 5 pieces can go back, though they are written as 0.208 boxes', () => {
  const fivePieces = { ...line, itemUseQty: 0.208, itemUseRate: 24, itemQty: 5 };
  const { order } = claimOfSale(sale, { ...sale, details: [fivePieces] } as unknown as WholesaleSaleOrder);
  expect(order.whsInnerOrderDetails).toMatchObject([{ itemOriginalQty: 5 }]);
});

test('staff begin with nothing of a sale, its client with all of it', () => {
  expect(claimOfSale(sale, sale).order).toMatchObject({
    wholesaleOrderFid: 'WO1',
    innerOrderType: '退货申请',
    whsInnerOrderDetails: [
      { orderDetailNum: 1, itemUseQty: 0, itemOriginalQty: 24, itemOriginalPresentQty: 12, itemPresentUseRate: 12 },
      { orderDetailNum: 2, itemUseQty: 0, itemOriginalQty: 1 },
    ],
  });
  expect(offerOfSale(sale).order.whsInnerOrderDetails).toMatchObject([
    { itemUseQty: 2, itemSaleQty: 24, isTicked: false },
    { itemUseQty: 3, itemSaleQty: 0.999 },
    { orderDetailNum: 3 },
  ]);
});

test('a gift in boxes counts as boxes, also if the goods were sold without one and are returned by the piece', () => {
  const sold = { ...line, itemPresentUnit: '箱', itemPresentUseQty: 0, itemPresentQty: 0 };
  const [offered] = claimOfSale(sale, { ...sale, details: [sold] }).order.whsInnerOrderDetails;
  const byPiece = changeClaimed(offered!, { unit: { label: '个', value: 1 } }).line;
  expect(changeClaimed(byPiece, { presentUseQty: 2 }).line).toMatchObject({
    itemPresentUnit: '箱',
    itemPresentQty: 24,
  });
});

test.each([
  [0.333, 1, 0.333],
  // 7.3 kg of a box of 15 are written as 0.487 boxes.
  [15, 0.487, 7.3],
])('all of a broken unit can go back: of %p base units %p', (itemUseRate, itemUseQty, itemQty) => {
  const broken = { ...line, itemUseRate, itemUseQty, itemQty };
  const [offered] = claimOfSale(sale, { ...sale, details: [broken] }).order.whsInnerOrderDetails;
  const all = changeClaimed(offered!, { useQty: itemUseQty }).line;
  expect([all.itemQty, lineProblem(all)]).toEqual([itemQty, undefined]);
  expect(lineProblem(changeClaimed(offered!, { useQty: itemUseQty + 1 }).line)).toBe('申请数量不能大于销售数量');
});

test('all of 149.5 kilos can go back as 9.967 boxes, though these would be more', () => {
  const heavy = { ...line, itemUseRate: 15, itemUseQty: 9.967, itemQty: 149.5 };
  const sold = { ...sale, details: [heavy] };
  for (const { order } of [claimOfSale(sale, sold), offerOfSale(sold)]) {
    const fewer = changeClaimed(order.whsInnerOrderDetails[0]!, { useQty: 5 }).line;
    const all = changeClaimed(fewer, { useQty: 9.967 }).line;
    expect([all.itemQty, all.itemMoney, lineProblem(all)]).toEqual([149.5, 149.5, undefined]);
  }
});

test('a client returns all of 25.6 kilos as 2.133 boxes, though these would be less', () => {
  const light = { ...line, itemUseRate: 12, itemUseQty: 2.133, itemQty: 25.6 };
  const [offered] = offerOfSale({ ...sale, details: [light] }).order.whsInnerOrderDetails;
  const fewer = changeClaimed(offered!, { useQty: 1 }).line;
  expect(changeClaimed(fewer, { useQty: 2.133 }).line).toMatchObject({ itemQty: 25.6, itemMoney: 25.6 });
});

test('two lots of one product are two lines, and a remark removes neither', () => {
  const claim = createDocument(claimSlice, 'SH1', claimOfSale(sale, sale));
  const lines = () => claim.get().order.whsInnerOrderDetails;
  noteOnLine(claim, lines()[0]!, { itemMemo: '压坏', images: [{ id: 9, url: '', deleted: false }] });
  saveClaimLine(claim, changeClaimed(lines()[1]!, { useQty: 1 }).line);
  expect(lines()).toMatchObject([{ itemMemo: '压坏', itemUseQty: 0 }, { itemUseQty: 1 }]);
  forgetPhoto(claim, { id: 9, url: '', deleted: false });
  expect(lines()[0]!.images).toEqual([]);
  saveClaimLine(claim, changeClaimed(lines()[1]!, { useQty: 0 }).line);
  expect(lines().map(({ orderDetailNum }) => orderDetailNum)).toEqual([1]);

  const offer = createDocument(claimSlice, 'WO1', offerOfSale(sale));
  saveClaimLine(offer, changeClaimed(offer.get().order.whsInnerOrderDetails[0]!, { useQty: 0 }).line);
  expect(offer.get().order.whsInnerOrderDetails).toHaveLength(3);
});
