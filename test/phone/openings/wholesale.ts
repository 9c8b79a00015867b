import { bookingSlice } from '#/trade/wholesale/booking/wholesaleDrafts';
import { wholesaleOutSlice } from '#/trade/wholesale/sale/saleDraft';
import type { WholesaleLine } from '#/trade/wholesale/wholesaleLines';
import { type Openings, stored } from '#test/phone/openings/opening';

export const apples: WholesaleLine = {
  orderDetailNum: 1,
  itemNum: 1001,
  itemCode: '1001',
  itemName: '红富士苹果',
  itemUnit: '公斤',
  itemUseUnit: '箱',
  itemUseRate: 10,
  itemUseQty: 2,
  itemQty: 20,
  itemPrice: 6.5,
  itemUsePrice: 65,
  itemPresentUseQty: 1,
  itemPresentUnit: '箱',
};
const { initialState } = bookingSlice;
const order = { ...initialState.order, branchNum: 2, clientFid: 'C001', clientName: '李记餐饮', details: [apples] };
const state = { wholesale: { ...initialState, order, scanedItem: apples, fixedFreight: 5 } };

const noSale = wholesaleOutSlice.initialState;
const sale = { ...noSale.order, branchNum: 2, clientFid: 'C001', clientName: '李记餐饮', details: [apples] };
const selling = { wholesaleOut: { ...noSale, order: sale, wholesaleQty: { 1001: 40 }, scanedItem: apples } };

export const openings: Openings = {
  'whs/wholesale/detail': { params: { item: apples }, state },
  'whs/wholesale/order': { state },
  'whs/wholesale/pay': { params: { order } },
  'whs/wholesale/preselect': { state },
  'whs/wholesale/scan-result': { state },
  'whs/wholesale-out/detail': { params: { item: apples }, state: selling },
  'whs/wholesale-out/goods': { state: selling },
  'whs/wholesale-out/order': { state: selling },
  'whs/wholesale-out/pay': { params: { order: sale, money: 130, onChange: () => {} } },
  'whs/wholesale-out/preselect': { state: selling },
  'whs/wholesale-out/scan-result': { state: selling },
  'whs/wholesale-out-orders/goods': { state: selling },
  'whs/wholesale-out-orders/order': { params: { id: stored('sale').orderFid } },
  'whs/wholesale-out-orders/order-detail': { params: { item: apples }, state: selling },
  'whs/wholesale-orders/order': { params: { id: stored('wholesale').orderFid } },
  'whs/wholesale-orders/order-detail': { params: { item: apples }, state },
};
