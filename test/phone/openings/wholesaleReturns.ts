import type { WholesaleLine } from '#/trade/wholesale/wholesaleLines';
import { wholesaleBackSlice } from '#/trade/wholesaleBack/wholesaleReturn';
import type { Openings } from '#test/phone/openings/opening';

const apples: WholesaleLine = {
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
const { order } = wholesaleBackSlice.initialState;
const head = { branchNum: 2, storehouseNum: 21, clientFid: 'C001', clientName: '李记餐饮' };
const state = { wholesaleBack: { order: { ...order, ...head, details: [apples] } } };

export const openings: Openings = {
  'whs/wholesale-back/edit': { params: { item: apples }, state },
  'whs/wholesale-back/order': { state },
  'whs/wholesale-back/preselect': { state },
};
