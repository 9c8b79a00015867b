import { wholesaleBackSlice } from '#/trade/wholesale/return/wholesaleReturn';
import { type Openings, stored } from '#test/phone/openings/opening';
import { apples } from '#test/phone/openings/wholesale';

const { order } = wholesaleBackSlice.initialState;
const head = { branchNum: 2, storehouseNum: 21, clientFid: 'C001', clientName: '李记餐饮' };
const state = { wholesaleBack: { order: { ...order, ...head, details: [apples] } } };

export const openings: Openings = {
  'whs/wholesale-back/edit': { params: { item: apples }, state },
  'whs/wholesale-back/order': { state },
  'whs/wholesale-back-orders/order': { params: { id: stored('saleReturn').orderFid } },
  'whs/wholesale-back/preselect': { state },
};
