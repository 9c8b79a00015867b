import type { RootState } from '#/app/rootReducer';
import { lineMoney } from '#/services/documents/lineMoney';
import type { OrderLine } from '#/services/goods/records';
import { decisionOn } from '#/trade/wholesale/claim/lineDecision';
import { press } from '#test/hands';
import { testLines } from '#test/lines/lineCases';

const centre = { branchNum: 2, branchRdc: true };
const order = { branchNum: 2, storehouseNum: 21, clientFid: 'C001', state: { stateCode: 1 } };
const seller = { ...centre, privileges: ['销售价查询', '销售价编辑', '批发销售单制单'] };
const booker = { ...centre, privileges: ['订货价查询', '订货价编辑', '批发订单制单'] };
const returner = { ...centre, privileges: ['销售价查询', '销售价编辑', '批发退货单制单'] };
const claimer = { ...centre, privileges: ['销售价查询', '售后申请编辑'] };
const client = {
  userType: 'WHOLESALEUSER',
  clientFid: 'C001',
  clientName: '李记餐饮',
  branchNum: 2,
  privileges: ['订货价查询', '销售价查询', '库存查询', '售后申请编辑'],
};

/** More than the stock can be ordered. */
const unlimited = { wholesaleStockoutOrder: true };
const ofClaim = {
  hold: (line: OrderLine) => ({ order: { ...order, innerOrderFid: '', whsInnerOrderDetails: [line] } }),
  held: ({ wholesaleInner }: RootState) => wholesaleInner.order.whsInnerOrderDetails[0] as OrderLine | undefined,
};
/** A line of a stored claim: a hundred cases were requested, and `line` is the granted quantity. */
const asked = (line: OrderLine) => ({
  innerOrderDetailNum: 1,
  itemNum: line.itemNum,
  innerOrderDetailName: line.itemName,
  innerOrderDetailUnit: line.itemUnit,
  innerOrderDetailUseUnit: line.itemUseUnit,
  innerOrderDetailUseRate: line.itemUseRate,
  innerOrderDetailUsePrice: line.itemUsePrice,
  innerOrderDetailUseQty: 100,
  innerOrderDetailAuditUseQty: line.itemUseQty,
  innerOrderDetailAuditQty: line.itemQty,
});
function answered({ wholesaleInnerAnswer: { order: claim } }: RootState): OrderLine {
  const [line] = claim.whsInnerOrderDetails;
  const decision = decisionOn(line!);
  return { ...decision, itemMemo: line!.innerOrderDetailApproveMemo, itemMoney: lineMoney(decision) };
}

const findMilk = () => press('乳品');
/** Lists of goods only have steppers, and remarks are typed in the document. */
const noRemarks = {
  'a remark alone is typed in the list': 'left out',
  'a remark is typed for what comes free': 'left out',
} as const;

/** Steppers with limits keep more decimals. */
const exactSteps = {
  'one case more than five cartons, and one less': { itemUseQty: 0.20833333, itemQty: 5, itemMoney: 15 },
};

testLines({
  'wholesale sale': {
    slice: 'wholesaleOut',
    order,
    user: seller,
    editor: 'whs/wholesale-out/detail',
    asksForGifts: true,
    quantity: '销售数量',
    price: '单价',
    hasUnits: true,
    list: 'whs/wholesale-out/order',
    scan: 'whs/wholesale-out/scan-result',
  },
  'goods to sell': {
    slice: 'wholesaleOut',
    order,
    user: seller,
    list: 'whs/wholesale-out/goods',
    find: findMilk,
    otherwise: noRemarks,
  },
  booking: {
    slice: 'wholesale',
    order,
    setting: unlimited,
    user: booker,
    editor: 'whs/wholesale/detail',
    asksForGifts: true,
    quantity: '订货数量',
    price: '单价',
    hasUnits: true,
    list: 'whs/wholesale/order',
    scan: 'whs/wholesale/scan-result',
    isListShown: true,
  },
  'goods to book': {
    slice: 'wholesale',
    order,
    setting: unlimited,
    user: booker,
    list: 'whs/wholesale/goods',
    find: findMilk,
    otherwise: { ...noRemarks, ...exactSteps },
  },
  'wholesale return': {
    slice: 'wholesaleBack',
    order,
    user: returner,
    editor: 'whs/wholesale-back/edit',
    asksForGifts: true,
    quantity: '退货数量',
    price: '退货单价',
    hasUnits: true,
    list: 'whs/wholesale-back/order',
    // The editor has no field for remarks. They are typed in the document.
    otherwise: { 'a remark alone is typed': 'left out' },
    scale: ['whs/wholesale-back/edit', '基本数量'],
  },
  'goods to send back': {
    slice: 'wholesaleBack',
    order,
    user: returner,
    list: 'whs/wholesale-back/goods',
    find: findMilk,
    otherwise: noRemarks,
  },
  claim: {
    ...ofClaim,
    slice: 'wholesaleInner',
    user: claimer,
    editor: 'whs/wholesale-inner/edit',
    asksForGifts: true,
    quantity: '申请数量',
    remark: '申请备注',
    price: '单价',
    hasUnits: true,
    list: 'whs/wholesale-inner/create',
    otherwise: {
      'two cartons are typed': 'left out',
      'an amount in base units is written in another unit': 'left out',
    },
  },
  'goods to claim': {
    ...ofClaim,
    slice: 'wholesaleInner',
    user: claimer,
    list: 'whs/wholesale-inner/goods',
    find: findMilk,
    otherwise: noRemarks,
  },
  'answer to a claim': {
    slice: 'wholesaleInnerAnswer',
    hold: (line) => ({ order: { ...order, state: { stateCode: 3 }, whsInnerOrderDetails: [line] } }),
    own: asked,
    held: answered,
    user: { ...centre, privileges: ['销售价查询', '售后申请审核'] },
    param: 'goods',
    editor: 'whs/wholesale-inner/goods-detail',
    quantity: '批复数量(箱)',
    asksForNumber: true,
    price: '单价(元)',
    remark: '批复备注',
    list: 'dealer/home',
    isListShown: true,
    otherwise: {
      'two cartons are typed': 'left out',
      // A decision has no money.
      'a remark alone is typed': { itemUseQty: 0.417, itemQty: 10, itemUsePrice: 72, itemMemo: '易碎' },
    },
  },
  'client’s order': {
    slice: 'wholesale',
    order,
    setting: unlimited,
    user: client,
    editor: 'dealer/detail',
    quantity: '订货数量',
    list: 'dealer/home',
    params: { tab: 'dealer/cart' },
    // A page of goods that a client looks through.
    otherwise: {
      ...exactSteps,
      'two cartons are typed': 'left out',
      'what is typed is not lost by the way back': 'left out',
    },
  },
});
