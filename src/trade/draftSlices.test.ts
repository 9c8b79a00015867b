import { adjustmentKey } from '#/services/documents/lineKey';
import type { OrderLine } from '#/services/goods/records';
import { zorvaneProductPriceSlice } from '#/trade/mall/mallDrafts';
import type { MallPriceLine } from '#/trade/mall/priceOrder/priceOrder';
import { materialBillSlice } from '#/trade/production/materialBill/materialBill';
import { branchProcessSlice } from '#/trade/production/receipt/branchProcess';
import { purchaseOrderSlice } from '#/trade/purchase/order/purchaseOrder';
import { purchaseReceiveSlice } from '#/trade/purchase/receipt/receipt';
import { purchaseBackSlice } from '#/trade/purchase/return/purchaseReturn';
import { supplierDeliverySlice } from '#/trade/purchase/supplierDelivery/supplierDelivery';
import { inventoryAdjustSlice } from '#/trade/stock/adjustment/inventoryAdjust';
import { inventoryTransferSlice } from '#/trade/stock/inventoryTransfer';
import { type PriceTagLine, posPriceTagSlice } from '#/trade/till/priceTag/priceTagDraft';
import { type InnerOrderLine, internalApplySlice } from '#/trade/transfer/application/internalApply';

const line = (more: Partial<OrderLine> = {}): OrderLine => ({
  itemNum: 1,
  itemCode: '1',
  itemName: '苹果',
  itemUnit: '个',
  itemUseUnit: '箱',
  itemUseRate: 6,
  itemUseQty: 1,
  itemQty: 6,
  itemPrice: 1,
  itemUsePrice: 6,
  ...more,
});
const shown = (lines: Partial<OrderLine>[]) =>
  lines.map(({ itemNum, itemGradeNum, itemLotNumber, itemUseQty }) => [
    itemNum,
    itemGradeNum ?? itemLotNumber,
    itemUseQty,
  ]);

test('a receipt knows its lines by their numbers, else by their goods', () => {
  const { reducer, actions } = purchaseReceiveSlice;
  let state = reducer(undefined, actions.setOrderItem(line({ orderDetailNum: 5, itemLotNumber: 'L1' })));
  state = reducer(
    state,
    actions.setOrderItems([
      line({ itemLotNumber: 'L1', itemUseQty: 2 }),
      line({ itemLotNumber: 'L2' }),
      line({ itemGradeNum: 7 }),
    ]),
  );
  expect(shown(state.order.details)).toEqual([
    [1, 'L1', 2],
    [1, 'L2', 1],
    [1, 7, 1],
  ]);
  expect(
    shown(reducer(state, actions.setOrderItem(line({ itemGradeNum: 7, itemUseQty: 9 }))).order.details)[2],
  ).toEqual([1, 7, 9]);
  expect(shown(reducer(state, actions.removeOrderItem(line({ itemLotNumber: 'L2' }))).order.details)).toEqual([
    [1, 'L1', 2],
    [1, 7, 1],
  ]);
});

test('goods without a line number are removed exactly, or by their number alone', () => {
  const { reducer, actions } = purchaseReceiveSlice;
  const lots = ['L1', 'L2'].map((itemLotNumber) => line({ itemLotNumber }));
  const state = reducer(undefined, actions.setOrderItems(lots));
  expect(shown(reducer(state, actions.removeOrderItem({ itemNum: 1 })).order.details)).toEqual([[1, 'L2', 1]]);
  expect(shown(reducer(state, actions.removeOrderItem(lots[1]!)).order.details)).toEqual([[1, 'L1', 1]]);
  expect(reducer(state, actions.removeOrderItem({ itemNum: 2 }))).toBe(state);
});

test('a delivery that is set to what it is stays the same', () => {
  const { reducer, actions, initialState } = supplierDeliverySlice;
  const { order, images } = initialState;
  expect(reducer(initialState, actions.setState({ order, images }))).toBe(initialState);
  const bare = reducer(initialState, actions.setState({ order }));
  expect('images' in bare).toBe(false);
  expect(reducer(bare, actions.setState({ order: { orderMemo: '' } }))).toBe(bare);
});

test('a stored line that says null is the one that a new line without the field means', () => {
  const stored = line({ itemGradeNum: null as never, itemLotNumber: null as never, itemUseQty: 2 });
  const { reducer, actions, initialState } = purchaseOrderSlice;
  const order = { ...initialState.order, details: [stored] };
  const bought = reducer(initialState, actions.setState({ order }));
  expect(shown(reducer(bought, actions.setItem(line({ itemUseQty: 9 }))).order.details)).toEqual([[1, undefined, 9]]);

  const move = inventoryTransferSlice;
  const moving = { ...move.initialState.order, details: [stored] };
  const moved = move.reducer(undefined, move.actions.setState({ order: moving }));
  const again = move.actions.setItem(line({ itemLotNumber: '', itemUseQty: 9 }));
  expect(shown(move.reducer(moved, again).order.details)).toEqual([[1, '', 9]]);
});

test('the last scan of a return follows its goods', () => {
  const { reducer, actions } = purchaseBackSlice;
  let state = reducer(undefined, actions.setState({ scanedItem: line() }));
  state = reducer(state, actions.setOrderItem(line({ itemUseQty: 4 })));
  expect(state.scanedItem?.itemUseQty).toBe(4);
  state = reducer(state, actions.setOrderItem(line({ itemGradeNum: 7 })));
  expect(shown(reducer(state, actions.removeOrderItem(line({ itemGradeNum: 7 }))).order.details)).toEqual([
    [1, undefined, 4],
  ]);
  expect(reducer(state, actions.removeOrderItem({ itemNum: 1 })).scanedItem).toBeUndefined();
});

test('purchases and deliveries tell grades apart, and a delivery without pictures has none', () => {
  const graded = [line(), line({ itemGradeNum: 7 })];
  const bought = graded.reduce(
    (state, each) => purchaseOrderSlice.reducer(state, purchaseOrderSlice.actions.setItem(each)),
    purchaseOrderSlice.initialState,
  );
  const brought = graded.reduce(
    (state, each) => supplierDeliverySlice.reducer(state, supplierDeliverySlice.actions.setOrderItem(each)),
    supplierDeliverySlice.initialState,
  );
  expect([bought.order.details.length, brought.order.details.length]).toEqual([2, 2]);
  // New lines are numbered by their goods.
  const [first, second] = graded.map((each) => ({ ...each, orderDetailNum: 1 }));
  const numbered = purchaseOrderSlice.actions.setState({ order: { ...bought.order, details: [first!, second!] } });
  const left = [numbered, purchaseOrderSlice.actions.removeItem(second!)].reduce(purchaseOrderSlice.reducer, bought);
  expect(left.order.details).toEqual([first]);
  expect(
    supplierDeliverySlice.reducer(brought, supplierDeliverySlice.actions.setState({ order: { orderMemo: '急' } })),
  ).toEqual({ order: { ...brought.order, orderMemo: '急' }, images: undefined });
});

test('an adjustment tells units apart within a lot; replaced pictures wait for the save', () => {
  const { reducer, actions } = inventoryAdjustSlice;
  const inLot = [
    line({ itemLotNumber: 'L1' }),
    line({ itemLotNumber: 'L1', itemUseUnit: '个' }),
    line(),
    line({ itemUseUnit: '个', itemUseQty: 3 }),
  ];
  let state = inLot.reduce((before, each) => reducer(before, actions.setItem(each)), inventoryAdjustSlice.initialState);
  expect(shown(state.order.details)).toEqual([
    [1, 'L1', 1],
    [1, 'L1', 1],
    [1, undefined, 3],
  ]);
  expect(reducer(state, actions.removeItem('1,L9箱'))).toBe(state);

  const photo = (id: number, itemNum = 1) => ({ id, itemNum, url: '', deleted: false });
  state = reducer(state, actions.setPhotos({ itemNum: 1, photos: [photo(1), photo(2)] }));
  state = reducer(state, actions.setPhotos({ itemNum: 1, photos: [photo(2)] }));
  expect(state.photos.map(({ id, deleted }) => [id, deleted])).toEqual([
    [1, true],
    [2, false],
  ]);
  // The photos of a product go with its last line; a new one leaves nothing behind.
  const taken = { ...photo(3), local: { name: '', mime: '' } };
  state = reducer(state, actions.setPhotos({ itemNum: 1, photos: [photo(2), taken] }));
  const [first, ...others] = state.order.details.map((each) => actions.removeItem(adjustmentKey(each)));
  const left = reducer(state, first!);
  expect(left.photos).toBe(state.photos);
  expect(others.reduce(reducer, left).photos.map(({ id, deleted }) => [id, deleted])).toEqual([
    [1, true],
    [2, true],
  ]);
});

test('a storehouse transfer has no line without a quantity', () => {
  const { reducer, actions, initialState } = inventoryTransferSlice;
  expect(reducer(initialState, actions.setItem(line({ itemUseQty: 0 })))).toBe(initialState);
  const state = reducer(initialState, actions.setItem(line()));
  expect(reducer(state, actions.setItem(line({ itemQty: 0 }))).order.details).toEqual([]);
});

test('an application counts again when its quantity changes, and keeps the pictures of other goods', () => {
  const { reducer, actions, initialState } = internalApplySlice;
  const detail = {
    innerOrderDetailNum: 1,
    itemNum: 1,
    innerOrderDetailUseRate: 6,
    innerOrderDetailUsePrice: 10,
  } as InnerOrderLine;
  const photo = (id: number, itemNum: number) => ({ id, itemNum, url: '', deleted: false });
  let state = reducer(initialState, actions.setItem(detail));
  state = reducer(state, actions.modifyItem({ key: 1, itemUseQty: 2 }));
  expect(state.order.innerOrderDetails[0]).toMatchObject({ innerOrderDetailQty: 12, innerOrderDetailMoney: 20 });
  expect(reducer(state, actions.modifyItem({ key: 9, itemUseQty: 2 }))).toBe(state);
  state = reducer(state, actions.setState({ order: { ...state.order, images: [photo(1, 1), photo(2, 2)] } }));
  expect(
    reducer(state, actions.setPhoto({ itemNum: 1, images: [photo(3, 1)] })).order.images.map(({ id, deleted }) => [
      id,
      deleted,
    ]),
  ).toEqual([
    [1, true],
    [2, false],
    [3, false],
  ]);
  expect(reducer(state, actions.setPhoto({ itemNum: 9, images: [] }))).toBe(state);
});

test('processed goods are merged or replaced by their own keys', () => {
  const process = branchProcessSlice;
  const twice = [
    { itemNum: 1, itemName: '果汁', itemUseQty: 1 },
    { itemNum: 1, itemUseQty: 2 },
  ].reduce((state, each) => process.reducer(state, process.actions.setItem(each as never)), process.initialState);
  expect(twice.order.details).toEqual([{ itemNum: 1, itemName: '果汁', itemUseQty: 2 }]);

  const bill = materialBillSlice;
  const billed = bill.reducer(undefined, bill.actions.setItem({ itemWorkNum: 1001, details: [] } as never));
  expect(bill.reducer(billed, bill.actions.removeItem('1001')).order.details).toEqual([]);

  const tags = posPriceTagSlice;
  const tag = { itemNum: 1, itemName: '苹果', itemAmount: 1 } as PriceTagLine;
  const tagged = [tag, { ...tag, itemGradeNum: 7 }, { ...tag, itemAmount: 5 }].reduce(
    (state, each) => tags.reducer(state, tags.actions.setOrderItem(each)),
    tags.initialState,
  );
  expect(tagged.details.map(({ itemGradeNum, itemAmount }) => [itemGradeNum, itemAmount])).toEqual([
    [undefined, 5],
    [7, 1],
  ]);

  const price = zorvaneProductPriceSlice;
  const asked = price.reducer(undefined, price.actions.setQueryGoods({ label: '苹果', value: 1 }));
  const priced = price.reducer(asked, price.actions.setItem({ variant_id: 1 } as MallPriceLine));
  expect(price.reducer(priced, price.actions.clear())).toMatchObject({
    order: { details: [] },
    queryGoods: [{ value: 1 }],
  });
});
