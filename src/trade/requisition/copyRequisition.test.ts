import { cartSlice } from '#/trade/requisition/cart';
import { copyRequisition } from '#/trade/requisition/copyRequisition';
import { createRequestLine } from '#/trade/requisition/requestLine';
import { openedRequisitionLine } from '#/trade/requisition/savedRequisition';
import { answerWith, bindPlainSession, speakChinese } from '#test/wire';

const goods = {
  itemNum: 1,
  itemCode: '1',
  itemName: '苹果',
  itemUnit: '个',
  itemTransferUnit: '箱',
  itemTransferRate: 6,
};

beforeEach(() => {
  speakChinese();
  const branch = { branchNum: 11, branchName: '人民路店', centerBranchNum: 2, fixedFee: 5, feeType: '固定' };
  bindPlainSession({ user: { branchs: [branch] as never } });
});

test('a copy keeps supplier, type and fees; one of what was not sent is a plain replenishment', async () => {
  answerWith(({ url }) => ({ body: { code: 0, content: url.includes('Policy') ? [] : [goods] } }));
  const line = (itemNum: number, itemOutUseQty: number) => ({
    ...createRequestLine({ ...goods, itemNum }),
    itemName: `${itemNum}`,
    count: 10,
    itemOutUseQty,
  });
  const source = {
    ...cartSlice.initialState,
    orderFid: 'YH1',
    branchNum: 11,
    outBranchNum: 7,
    requestOrderType: 5,
    // One piece was ordered as 0.167 of a case, and sent.
    details: [
      line(1, 4),
      line(2, 4),
      line(3, 10),
      { ...line(4, 1 / 6), count: 0.167 },
      { ...line(1, 2 / 6), count: 0.667 },
    ],
  };
  const whole = await copyRequisition(source, false);
  expect(whole.outOfRange).toEqual(['2', '3', '4']);
  expect(whole.cart).toMatchObject({ orderFid: '', outBranchNum: 7, requestOrderType: 5, requestOrderFeeMoney: 5 });
  expect(whole.cart.details[0]?.count).toBe(10);

  const rest = await copyRequisition(source, true);
  expect(rest.outOfRange).toEqual(['2']);
  expect(rest.cart.requestOrderType).toBeUndefined();
  expect(rest.cart.requestOrderFeeMoney).toBeUndefined();
  // Of 4 pieces 2 weren't sent.
  expect(rest.cart.details.map(({ count }) => count)).toEqual([6, 0.333]);
});

test('a copy finds its goods also outside the hours in which they can be ordered', async () => {
  answerWith(({ url, body }) => {
    const isHidden = url.includes('Policy') || String(body).includes('filterDepartmentRequesTime');
    return { body: { code: 0, content: isHidden ? [] : [goods] } };
  });
  const source = { ...cartSlice.initialState, branchNum: 11, details: [{ ...createRequestLine(goods), count: 2 }] };
  expect((await copyRequisition(source, false)).outOfRange).toEqual([]);
});

test('a copy counts in the unit of the order', async () => {
  const priced = { ...goods, itemBranchTransferPrice: 6.26 };
  answerWith(({ url }) => ({ body: { code: 0, content: url.includes('Policy') ? [] : [priced] } }));
  const inPieces = { ...createRequestLine(goods), itemUseUnit: '个', itemUseRate: 1, count: 5 };
  const inCases = { ...createRequestLine(goods), count: 2 };
  const source = { ...cartSlice.initialState, branchNum: 11, details: [inPieces, inCases] };
  for (const onlyMissing of [false, true])
    expect((await copyRequisition(source, onlyMissing)).cart.details).toMatchObject([
      { count: 5, itemUseUnit: '个', itemUsePrice: 6.26 },
      { count: 2, itemUseUnit: '箱', itemUsePrice: 37.56 },
    ]);
});

test('what must be ordered follows the goods, or the order where that is settled', () => {
  const stored = { ...createRequestLine(goods), itemUseQty: 1, itemQty: 6, itemBarcode: [], boundGood: false };
  const bound = { ...goods, boundGood: true };
  expect(openedRequisitionLine(stored, bound).boundGood).toBe(true);
  expect(openedRequisitionLine(stored, bound, true).boundGood).toBe(false);
  expect(openedRequisitionLine(stored).boundGood).toBe(false);
});
