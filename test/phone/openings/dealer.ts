import { bookingSlice } from '#/trade/wholesale/booking/wholesaleDrafts';
import type { WholesaleLine } from '#/trade/wholesale/wholesaleLines';
import { type Openings, stored } from '#test/phone/openings/opening';

const pears: WholesaleLine = {
  orderDetailNum: 1,
  itemNum: 1013,
  itemCode: '1013',
  itemName: '鸭梨大果',
  itemUnit: '公斤',
  itemUseUnit: '箱',
  itemUseRate: 10,
  itemUseQty: 2,
  itemQty: 20,
  itemPrice: 7.69,
  itemUsePrice: 76.9,
  itemInventoryQty: 130,
};
const { initialState } = bookingSlice;
const order = { ...initialState.order, branchNum: 2, clientFid: 'C001', clientName: '李记餐饮', details: [pears] };
const state = { wholesale: { ...initialState, order, fixedFreight: 5 } };
const user = {
  userType: 'WHOLESALEUSER',
  clientFid: 'C001',
  clientName: '李记餐饮',
  branchNum: 2,
  privileges: ['订货价查询', '库存查询'],
};

export const openings: Openings = {
  'dealer/home': { user, state },
  'dealer/confirm': { user, state },
  'dealer/search': { user, state },
  'dealer/detail': { user, state, params: { item: pears } },
  'dealer/order': { user, params: { id: stored('wholesale', { clientFid: 'C001' }).orderFid } },
  'dealer/order-detail': { user, state, params: { item: pears } },
  'dealer/policy-details': {
    user,
    params: { goods: { ...pears, itemPolicyPromotionPriceDTO: { policyPromotionType: '批发特价' } } },
  },
  'dealer/result': { user, params: { type: 'success', title: '提交成功' } },
  'dealer/balance': { user, params: { money: { clientBranchBalance: 1280.5, freezeMoney: 0 } } },
  'dealer/balance-details': {
    user,
    params: {
      item: {
        orderFid: 'PF1',
        operationType: '批发销售',
        operationTime: '2026-12-24 08:00:00',
        operationMoney: 5,
        accountBalance: 95,
      },
    },
  },
};
