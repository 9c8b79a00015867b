import { answerSlice } from '#/trade/wholesale/claim/answerDraft';
import { type ClaimLine, claimSlice } from '#/trade/wholesale/claim/claimDraft';
import type { AnsweredLine } from '#/trade/wholesale/claim/whsInnerOrderService';
import type { WholesaleReturnOrder } from '#/trade/wholesale/return/wholesaleReturn';
import type { WholesaleGoods, WholesaleLine } from '#/trade/wholesale/wholesaleLines';
import type { WholesaleSaleOrder } from '#/trade/wholesale/wholesaleOrders';
import { createBackOffice } from '#backoffice/backOffice';
import type { Openings } from '#test/phone/openings/opening';

const client = { branchNum: 2, clientFid: 'C001', clientName: '李记餐饮' };

const apples: ClaimLine = {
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
  itemOriginalQty: 40,
  itemOriginalPresentQty: 10,
  itemPresentUseQty: 1,
  itemPresentQty: 10,
  itemPresentUnit: '箱',
};
const { order } = claimSlice.initialState;
const state = { wholesaleInner: { order: { ...order, ...client, whsInnerOrderDetails: [apples] } } };

const answered: AnsweredLine = {
  innerOrderDetailNum: 1,
  itemNum: 1001,
  innerOrderDetailCode: '1001',
  innerOrderDetailName: '红富士苹果',
  innerOrderDetailUseUnit: '箱',
  innerOrderDetailUseRate: 10,
  innerOrderDetailUseQty: 2,
  innerOrderDetailUsePrice: 65,
  innerOrderDetailUnit: '公斤',
  innerOrderDetailQty: 20,
  innerOrderDetailPrice: 6.5,
  innerOrderDetailPresentUseQty: 1,
  innerOrderDetailPresentUnit: '箱',
  itemCostMode: '手工指定',
};
const waiting = { ...answerSlice.initialState.order, ...client, state: { stateCode: 3, stateName: '待批复' } };
const answering = { wholesaleInnerAnswer: { order: { ...waiting, whsInnerOrderDetails: [answered] } } };

/** Every stand-in begins with the same documents. */
const { world } = createBackOffice();
const numberOf = (kind: string, state: string): string =>
  world.documents(kind).find({ limit: 1, orderState: state, clientFid: 'C001' })[0]!.orderFid;
const sale = { id: numberOf('sale', '审核') };

const item: WholesaleLine = apples;
const goods = { itemNum: 1001, itemName: '红富士苹果', itemUnit: '公斤', itemCostMode: '手工指定' } as WholesaleGoods;
const sold = { ...client, storehouseNum: 21, state: { stateCode: 3, stateName: '审核' } };

export const openings: Openings = {
  'whs/wholesale-inner/create': { params: {}, state },
  'whs/wholesale-inner/edit': { params: { item: apples }, state },
  'whs/wholesale-inner/goods': { state },
  'whs/wholesale-inner/goods-detail': { params: { goods: answered }, state: answering },
  'whs/wholesale-inner/order': { params: { id: numberOf('afterSales', '批复通过') } },
  'whs/wholesale-inner/preselect': { state },
  'whs/wholesale-inner/sale-order': { params: { clientFid: 'C001', onChange: () => {} } },
  'dealer/back-order': { params: { id: numberOf('saleReturn', '审核') } },
  'dealer/back-order-detail': { params: { item, order: sold as WholesaleReturnOrder } },
  'dealer/inner-order': { params: sale },
  'dealer/inner-order-detail': { params: { id: numberOf('afterSales', '批复通过') } },
  'dealer/inner-order-edit': { params: { item: apples }, state },
  'dealer/sale-order': { params: sale },
  'dealer/sale-order-detail': { params: { item, goods, order: sold as WholesaleSaleOrder } },
};
