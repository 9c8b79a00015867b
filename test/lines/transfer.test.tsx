import type { RootState } from '#/app/rootReducer';
import { draftOf } from '#/documents/documentStore';
import { lineUseMoney } from '#/services/documents/lineMoney';
import type { OrderLine } from '#/services/goods/records';
import {
  approvedUseQty,
  createApplicationLine,
  type InnerOrderLine,
  internalApplySlice,
} from '#/trade/transfer/application/internalApply';
import type { ReceivedLine, ReceivedOrder } from '#/trade/transfer/in/receivedLine';
import { branchReviewSlice, transferConfirmSlice } from '#/trade/transfer/in/transferConfirm';
import type { ReviewedLine } from '#/trade/transfer/review/counting';
import { createBackOffice } from '#backoffice/backOffice';
import { testLines } from '#test/lines/lineCases';

const centre = { branchNum: 2, branchRdc: true };
const shop = { branchNum: 11, branchRdc: false, centerBranchNum: 2, privileges: ['调入价查看'] };

/** A line of a delivery with a hundred cases. */
const delivered = (line: OrderLine): ReceivedLine => ({
  ...line,
  maxItemQty: 2400,
  maxItemUseQty: 100,
  outOrderDetailInQty: 0,
  confirmed: true,
});
const head = { orderFid: 'MO1', branchNum: 11, outBranchNum: 2, orderStateType: 1 };
const receipt = {
  slice: 'transferConfirm',
  own: delivered,
  hold: (line: OrderLine) => ({
    ...transferConfirmSlice.initialState,
    orders: new Map([['MO1', { ...head, details: [line] } as unknown as ReceivedOrder]]),
    items: [line],
  }),
  held: ({ transferConfirm }: RootState) => transferConfirm.items[0],
  user: shop,
  setting: { transferInOrderEditBaseQty: true, enableInventoryLnDetailRate: true },
  quantity: '实收数量',
  price: '单价',
  asksForGifts: true,
  params: {
    order: head,
    editable: true,
    onConfirm: (line: ReceivedLine) =>
      draftOf(transferConfirmSlice).dispatch(transferConfirmSlice.actions.setItem(line)),
  },
  isListShown: true,
} as const;

/** A review stores its counts beside the quantity of a line. */
const reviewed = (line: OrderLine): ReviewedLine => ({
  ...line,
  itemBarcode: line.itemBarcodes?.split(',')[0],
  itemUseQty: 100,
  checkUseQty: line.itemUseQty,
});
const countedOf = (line: ReviewedLine | undefined): OrderLine | undefined =>
  line && { ...line, itemUseQty: line.checkUseQty ?? 0 };
const review = {
  own: reviewed,
  isListShown: true,
  otherwise: { 'two scans': { itemUseQty: 2.208 } },
} as const;

const milk = createBackOffice().world.goods.find(({ itemName }) => itemName === '纯牛奶200ml')!;

/** Lines of applications have other names for all fields. */
const appliedFor = (line: OrderLine): InnerOrderLine => ({
  ...createApplicationLine(milk),
  innerOrderDetailUseUnit: line.itemUseUnit,
  innerOrderDetailUseRate: line.itemUseRate,
  innerOrderDetailUseQty: line.itemUseQty,
  innerOrderDetailQty: line.itemQty,
  innerOrderDetailUsePrice: line.itemUsePrice,
  innerOrderDetailMoney: line.itemMoney ?? 0,
});
const plain = ([line]: readonly InnerOrderLine[]): OrderLine | undefined =>
  line && {
    ...milk,
    itemUseUnit: line.innerOrderDetailUseUnit,
    itemUseRate: line.innerOrderDetailUseRate,
    itemUseQty: line.innerOrderDetailUseQty,
    itemQty: line.innerOrderDetailQty,
    itemUsePrice: line.innerOrderDetailUsePrice!,
    itemPrice: line.innerOrderDetailUsePrice! / line.innerOrderDetailUseRate,
    itemMoney: line.innerOrderDetailMoney,
    itemMemo: line.innerOrderDetailMemo,
  };

/** A decision of the centre about a hundred cases. */
const decidedOn = (line: OrderLine): InnerOrderLine => ({
  ...appliedFor({ ...line, itemUseQty: 100, itemQty: 2400 }),
  innerOrderDetailAuditQty: line.itemQty,
});
const decision = ([line]: readonly InnerOrderLine[]): OrderLine | undefined =>
  line && {
    ...plain([line])!,
    itemUseQty: approvedUseQty(line)!,
    itemQty: line.innerOrderDetailAuditQty!,
    itemMoney: lineUseMoney({ itemUsePrice: line.innerOrderDetailUsePrice, itemUseQty: approvedUseQty(line) }),
    itemMemo: line.innerOrderDetailApproveMemo,
  };

testLines({
  'transfer out': {
    slice: 'transferOut',
    order: { outBranchNum: 2, branchNum: 11, storehouseNum: 21, unitType: 'transfer' },
    user: { ...centre, privileges: ['配送价查看'] },
    editor: 'vio/transfer-out/detail',
    quantity: '调出数量',
    price: '单价',
    hasUnits: true,
    asksForGifts: true,
    hasPresents: true,
    list: 'vio/transfer-out/order',
    goods: 'vio/transfer-out/goods',
    scan: 'vio/transfer-out/scan-result',
  },
  'transfer receipt': {
    ...receipt,
    editor: 'vio/transfer-confirm/detail',
    list: 'vio/transfer-confirm/order',
    scan: 'vio/transfer-confirm/scan-result',
    scale: ['vio/transfer-confirm/detail', '基本数量'],
  },
  // A saved order is opened by number, with lines like those of a receipt.
  'transfer in': { ...receipt, editor: 'vio/transfer-in-orders/detail', list: 'vio/transfer-confirm/order' },
  'internal application': {
    slice: 'internalApply',
    own: appliedFor,
    hold: (line) => ({ order: { ...internalApplySlice.initialState.order, innerOrderDetails: [line] } }),
    held: ({ internalApply }) => plain(internalApply.order.innerOrderDetails),
    user: { ...shop, privileges: ['配送价查看'] },
    editor: 'vio/internal-apply/detail',
    param: 'orderItem',
    params: { item: milk },
    quantity: '申请数量',
    list: 'vio/internal-apply/order',
    goods: 'vio/internal-apply/goods',
    scan: 'vio/internal-apply/goods',
    otherwise: { 'two cartons are typed': 'left out' },
  },
  'answer to an application': {
    slice: 'internalApply',
    own: decidedOn,
    hold: (line) => ({
      order: { ...internalApplySlice.initialState.order, innerOrderStateCode: 3, innerOrderDetails: [line] },
    }),
    held: ({ internalApply }) => decision(internalApply.order.innerOrderDetails),
    user: { ...centre, privileges: ['配送价查看'] },
    editor: 'vio/center-internal-apply/detail',
    param: 'orderItem',
    params: { item: milk },
    quantity: '批复数量',
    asksForNumber: true,
    price: '批复单价',
    remark: '批复备注',
    list: 'vio/center-internal-apply/order',
    isListShown: true,
    otherwise: { 'two cartons are typed': 'left out', 'a remark alone is typed': { itemQty: 10, itemMemo: '易碎' } },
  },
  'review of a transfer in': {
    ...review,
    slice: 'branchReview',
    hold: (line) => ({ ...branchReviewSlice.initialState, items: [line] }),
    held: ({ branchReview }) => countedOf(branchReview.items[0]),
    user: shop,
    list: 'vio/branch-review/orders',
    scan: 'vio/branch-review/order',
  },
  'review of a transfer out': {
    ...review,
    slice: 'storehouseReview',
    held: ({ storehouseReview }) => countedOf(storehouseReview.order.details[0]),
    user: centre,
    list: 'vio/storehouse-review/orders',
    scan: 'vio/storehouse-review/order',
  },
});
