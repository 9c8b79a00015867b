import { answers, area, Refusal, takes } from '../area';
import { documentKind } from '../documentKind';
import { type Fields, listed } from '../documents';
import { atShop, CENTRE, SHOPS } from '../seed/documents';
import { CHECKED_STOCK, checkStock } from '../stockCheck';

const out = documentKind('transferOut', {
  series: 'MO',
  branches: ['outBranchNum', 'branchNum'],
  trade: 'Transfer',
  fields: ['outBranchNum', 'wtnAudit'],
  lines: [
    'orderDetailNum',
    'orderDetailBatchId',
    'itemNum',
    'itemName',
    'itemCode',
    'itemGradeNum',
    'itemLotNumber',
    'itemProductDate',
    'itemMemo',
    'itemQty',
    'itemUseQty',
    'itemUseUnit',
    'itemUseRate',
    'preItemUseRate',
    'itemAssistUnit',
    'itemAssistQty',
    'itemPrice',
    'itemUsePrice',
    'itemStdPrice',
    'itemMoney',
    'otherFee',
    'policyNo',
    'itemTare',
    'itemStdTare',
    'itemPresentUnit',
    'itemPresentUseRate',
    'itemPresentUseQty',
    'itemPresentQty',
  ],
  filters: {
    outBranchNum: true,
    outInState: ({ outOrderInState }, state) => outOrderInState === IN_STATES[Number(state)],
    queryUnPick: true,
    queryUnSend: true,
  },
  header: ({ pick }, waits) => ({
    outBranchNum: CENTRE,
    branchNum: pick(SHOPS),
    storehouseNum: 21,
    outOrderInState: waits ? '待处理' : pick(['待处理', '部分调入', '全部调入']),
  }),
});

/** How far the goods have arrived, by the numbers that lists ask with. */
const IN_STATES = ['待处理', '部分调入', '全部调入'];

const into = documentKind('transferIn', {
  series: 'MI',
  branches: ['branchNum', 'outBranchNum'],
  trade: 'Transfer',
  fields: ['outBranchNum', 'outOrderFid'],
  filters: {
    outBranchNums: true,
    outBranchName: ({ outBranchName = '' }, part) => outBranchName.includes(part),
    refOrderFid: ({ outOrderFid = '' }, part) => outOrderFid.includes(part),
    checkState: ({ inOrderCheckState = '未复核' }, state) => inOrderCheckState === state,
    queryWarehouseOrder: true,
    findCheckOrder: true,
    queryCheckMoney: true,
  },
  reads: [
    'queryBoxCode',
    'queryParentItemBarcode',
    'multiCheck',
    'checkOrderFid',
    'findCheckOrder',
    'queryWarehouseOrder',
  ],
  header: ({ pick }) => atShop(pick, { outBranchNum: CENTRE }),
});

const inner = documentKind('innerApply', {
  series: 'NB',
  states: {
    making: [1, '制单'],
    audited: [3, '待批复'],
    approved: [7, '批复'],
    executed: [15, '同意'],
    rejected: [19, '拒绝'],
    void: [7, '制单|审核|作废'],
  },
  askedAs: { audited: 1, approved: 2, executed: 3, rejected: 4, making: 5, void: 6 },
  ends: ['approved', 'executed', 'rejected', 'void'],
  branches: ['branchNum', 'outBranchNum'],
  trade: 'Transfer',
  fields: [
    'outBranchNum',
    'outBranchName',
    'outSystemBookCode',
    'orderType',
    'orderReason',
    'orderReasonName',
    'orderDeadline',
    'orderConditionType',
    'orderPickUseQty',
    'orderDirectFlag',
    'orderApproveMemo',
    'requestBatchId',
  ],
  filters: {
    outBranchNums: true,
    toBranchNums: ({ branchNum, outBranchNum }, branches) =>
      [branchNum, outBranchNum].some((number) => listed(branches).includes(String(number))),
    innerType: ({ orderType }, type) => orderType === type,
    orderReason: true,
    field: ({ orderFid, branchName = '', branchNum }, text) => `${orderFid} ${branchName} ${branchNum}`.includes(text),
    itemDepartments: true,
  },
  wire: {
    head: 'innerOrder',
    line: 'innerOrderDetail',
    lines: 'innerOrderDetails',
    names: { orderState: 'innerOrderStateCode' },
  },
  header: ({ pick }) => {
    const orderType = pick(['直调申请', '退货申请']);
    const { branchNum, storehouseNum } = atShop(pick);
    const other = pick(SHOPS.filter((shop) => shop !== branchNum));
    const outBranchNum = orderType === '直调申请' ? other : CENTRE;
    return { branchNum, storehouseNum, outBranchNum, orderType, orderReason: '1', orderReasonName: '货品损坏' };
  },
});

/** What an answer to an application may say about it, and about each line. */
const ANSWER = [
  'approveMemo',
  'orderApprovor',
  'innerOrderApprovor',
  'innerOrderDealor',
  'storehouseNum',
  {
    details: [
      'orderDetailNum',
      'approveUseQty',
      'approveUsePrice',
      'memo',
      'lotNumber',
      'storehouseNum',
      'storehouseName',
    ],
  },
];

const ANSWERED = ['approved', 'executed'];

/** The lines with what whoever answers an application has decided about each. */
const decided = ({ details }: Fields, sent: Fields): Fields[] =>
  details.map((line: Fields) => {
    const decision = sent.details?.find(({ orderDetailNum }: Fields) => orderDetailNum === line.orderDetailNum);
    if (!decision) return line;
    const { approveUseQty, approveUsePrice, memo, lotNumber, storehouseNum, storehouseName } = decision;
    return {
      ...line,
      ...(approveUseQty !== undefined && {
        itemAuditQty: approveUseQty * line.itemUseRate,
        itemUsePrice: approveUsePrice,
        itemApproveMemo: memo,
        itemLotNumber: lotNumber ?? '',
        itemStockName: storehouseName,
      }),
      itemStockNum: storehouseNum ?? line.itemStockNum,
    };
  });

const answered = (document: Fields, sent: Fields): Fields => ({
  details: decided(document, sent),
  orderApproveMemo: sent.approveMemo,
  orderApprovor: sent.orderApprovor ?? sent.orderDealor,
});

/** An approval names a price and a quantity for every line. */
const approval = (document: Fields, sent: Fields): Fields => {
  if (sent.details?.length !== document.details.length) throw new Refusal('批复的商品与申请单不一致');
  return answered(document, sent);
};

const checkOut = takes(CHECKED_STOCK, ({ body }, world) => {
  const { checkType, itemNums } = checkStock(body.requestOrderCheckItems, body, world);
  return itemNums.length ? { checkType, itemNums } : {};
});

/** Goods on their way between the branches of the chain. */
export const chain = area({
  prefix: '/vireon-center/v2/chain/',
  payload: 'content',
  calls: {
    'POST transferOutOrder/find': out.find,
    'GET transferOutOrder/read/:id': out.read,
    'POST transferOutOrder/saveOrUpdate': answers(out.save, ({ orderFid }) => orderFid),
    'POST transferOutOrder/delete/:id': out.remove,
    'POST transferOutOrder/checkOrder': checkOut,
    'GET transferOutOrder/checkOtherFeeOrder': takes(['orderFid'], () => false),
    'POST transferOutOrder/saveOrUpdateCheckQty': takes(['orderFid', 'details', 'audit'], (incoming, world) => {
      const { audit, ...order } = incoming.body;
      out.save({ ...incoming, body: { ...order, isAudit: audit } }, world);
      return { flag: false };
    }),
    'POST transferInOrder/findV2': into.find,
    'GET transferInOrder/read/:id': into.read,
    'POST transferInOrder/saveOrUpdate': into.save,
    'POST transferInOrder/delete': into.remove,

    'POST innerOrder/find': inner.find,
    'GET innerOrder/read': inner.read,
    'POST innerOrder/saveOrUpdate': inner.save,
    'POST innerOrder/audit': inner.audit,
    'POST innerOrder/approve': inner.move('audited', 'approved', approval, ANSWER),
    'POST innerOrder/replyAndExecute': inner.move('audited', 'executed', approval, ANSWER),
    'POST innerOrder/execute': inner.move('approved', 'executed', answered, ANSWER),
    'POST innerOrder/reject': inner.move('audited', 'rejected', answered, ANSWER),
    'POST innerOrder/return': inner.move('audited', 'making', answered, ANSWER),
    'POST innerOrder/inspect': inner.move('audited', 'void'),
    'POST innerOrder/delete': inner.remove,
    'POST innerOrder/doAfterSplit': inner.move(ANSWERED, 'executed'),
    'GET innerReasons/find': () => [
      { reasonCode: '1', reasonName: '货品损坏' },
      { reasonCode: '2', reasonName: '滞销' },
    ],
  },
});

/** Documents to print together, as the address of one file. */
export const transferPrints = area({
  prefix: '/vireon-center/center/transfer/quorix.vio.',
  payload: 'data',
  calls: {
    'POST transferoutorder.batchprint': takes(
      ['order_fids', 'show_price'],
      (_, { url }) => `${url}/prints/transfer-out.pdf`,
    ),
  },
});
