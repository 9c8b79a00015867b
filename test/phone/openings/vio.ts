import type { OrderLine, StockLot } from '#/services/goods/records';
import { initialState as preferences } from '#/services/session/preferences';
import type { AssembleSplitLine, AssembleSplitOrder } from '#/trade/production/assembly/assembleSplit';
import { cartSlice } from '#/trade/requisition/cart';
import type { StockCarryOrder } from '#/trade/stock/carry/stockCarryService';
import { createApplicationLine } from '#/trade/transfer/application/internalApply';
import type { ReceivedLine } from '#/trade/transfer/in/receivedLine';
import type { TransferOutLine } from '#/trade/transfer/out/transferOut';
import { type Openings, stored } from '#test/phone/openings/opening';

const apples = {
  itemNum: 1001,
  itemCode: '10010',
  itemName: '红富士苹果',
  itemUnit: '公斤',
  itemUseUnit: '公斤',
  itemUseRate: 1,
  itemQty: 2,
  itemUseQty: 2,
  itemPrice: 6.5,
  itemUsePrice: 6.5,
};

const atPlace = { branchNum: 11, storehouseNum: 1101 };
const carry: StockCarryOrder = {
  stockCarryId: 1,
  branchNum: 11,
  branchName: '人民路店',
  stockCarryDate: '2024-06-01 00:00:00',
  stockCarryStatus: 1,
  stockCarryCreator: '王芳',
};
const request = { params: { id: stored('request').orderFid } };
const sent = stored('transferOut', { orderState: 2 });

const kitOrder = { ...atPlace, assembleSplitType: '组合' } as AssembleSplitOrder;
const application = createApplicationLine(apples);
/** Shows the documents of several weeks. */
const longAgo = { preferences: { filter: { ...preferences.filter, wholesaleIner: { date: 3 } } } };
const centre = { branchNum: 2, branchRdc: true };
const kits = { assembleSplit: { orders: [stored('assembleSplit') as unknown as AssembleSplitOrder] } };

export const openings: Openings = {
  'vio/assemble-split/create': { state: kits },
  'vio/assemble-split/order': { state: kits },
  'vio/center-internal-apply/orders': { user: centre, state: longAgo },
  'vio/goods-info/kits': { params: { value: [{ kitItemNum: 1001, posItemKitAmount: 2, posItem: apples }] } },
  'vio/internal-apply/orders': { user: { branchNum: 11 }, state: longAgo },
  'vio/storehouse-review/orders': { user: centre },
  'vio/supplier-prepay/orders': { user: centre },
  'vio/transfer-confirm/orders': { params: { type: 1, outInState: 4, date: 2 } },
  'vio/inventory-business/store-shift': {
    params: { shiftTables: [{ shiftTableNum: 1, shiftTableBizday: '20261224' }] },
  },
  'vio/inventory-query/details': { params: { itemName: apples.itemName, items: [{ lotNumber: 'P1' } as StockLot] } },
  'vio/replenishment/request-shortage': { params: { items: [{ itemNum: 1001, itemQty: 20, itemCenterQty: 10 }] } },
  'vio/request-orders/check-orders': { params: { orders: [], onChange: () => {} } },
  'vio/assemble-split/edit': {
    params: { item: apples as AssembleSplitLine, index: 0, isDetailGood: true },
    state: {
      assembleSplit: { orders: [{ ...kitOrder, orderState: 1, details: [] } as unknown as AssembleSplitOrder] },
    },
  },
  'vio/assemble-split/goods': { params: { order: kitOrder, onChange: () => {} } },
  'vio/center-internal-apply/detail': { params: { item: apples, orderItem: application } },
  'vio/center-internal-apply/record': {
    params: { item: apples, records: [], isTransferIn: true },
  },
  'vio/internal-apply/detail': { params: { item: apples, orderItem: application } },
  'vio/request-calendar/detail': {
    params: {
      item: { ...apples, count: 1, notes: '' },
      goods: apples,
      source: [
        ['销售走势', '销售数量'],
        ['12/01', 3],
      ],
    },
  },
  'vio/request-calendar/order': {
    params: {
      data: {
        name: '日配生鲜',
        requestDate: '2024-05-01',
        deadTime: '2024-05-01 16:00:00',
        transferDate: '2024-05-02',
        requestBatchId: 1,
        branchNum: 11,
        outBranchNum: 2,
        details: [{ ...apples, count: 1, notes: '' }],
      },
    },
  },
  'vio/request-calendar/result': { params: { type: 'success', title: '提交成功' } },
  'vio/request-orders-new/order': request,
  'vio/request-orders-new/relation': { params: { order: cartSlice.initialState, associatedOrder: {} } },
  'vio/request-orders/logistics-tracking': { params: { id: 'DC1', branchNum: 11 } },
  'vio/request-orders/order': request,
  'vio/replenishment/detail': { params: { item: { ...apples, count: 1, notes: '' } } },
  'vio/replenishment/result': { params: { type: 'success', title: '提交成功' } },
  'vio/internal-apply/order-info': { params: { id: stored('innerApply').orderFid } },
  'vio/branch-review/search': { params: { items: [apples as ReceivedLine], onChange: () => {} } },
  'vio/inventory-business/detail': { params: { order: carry } },
  'vio/inventory-business/fail': { params: { order: carry } },
  'vio/inventory-business/success': { params: { order: carry } },
  // Branches pack berries, but grow no apples.
  'vio/branch-process/detail': { params: { item: { ...apples, itemNum: 1039 }, branchNum: 11 } },
  'vio/transfer-confirm/associated-order': { params: { orderFid: sent.orderFid } },
  'vio/transfer-confirm/detail': {
    params: {
      item: apples as ReceivedLine,
      order: { orderFid: sent.orderFid, branchNum: 12, outBranchNum: 11 },
      editable: true,
      fromCenterBranch: false,
      onConfirm: () => {},
    },
  },
  'vio/transfer-confirm/wms-scan-result': { params: { code: '1', items: [] } },
  'vio/transfer-in-orders/detail': {
    params: { item: apples as ReceivedLine, order: { branchNum: 11, outBranchNum: 2 }, editable: true },
  },
  'vio/transfer-in-orders/order': { params: { id: stored('transferIn').orderFid } },
  'vio/inventory-adjust/detail': { params: { item: apples as OrderLine, photos: [] } },
  'vio/inventory-adjust/related-goods': { params: { onChange: () => {} } },
  'vio/inventory-adjust/related-search': { params: { onChange: () => {} } },
  'vio/transfer-out/detail': { params: { item: apples as TransferOutLine } },
  'vio/transfer-out-orders/detail': {
    params: { item: apples as TransferOutLine, order: { branchNum: 12, outBranchNum: 11, storehouseNum: 1 } },
  },
  'vio/transfer-out-orders/order': { params: { id: sent.orderFid } },
};
