import { groupBy } from '#/services/platform/groupBy';
import { type Account, answers, area, finds, type Handler, type Incoming, Refusal, takes } from '../area';
import { documentKind } from '../documentKind';
import { type Fields, listed } from '../documents';
import { printAddress } from '../prints';
import { branches } from '../seed/chain';
import { CENTRE, HEAD_OFFICE, inBaseUnits, isStocked, SHOPS } from '../seed/documents';
import { departmentOf } from '../seed/goods';
import type { World } from '../world';
import { receiveOut, saveOut, transfers } from './transfers';

const REASONS = [
  { reasonCode: '1', reasonName: '货品损坏' },
  { reasonCode: '2', reasonName: '滞销' },
];

const concerns = ({ branchNum, outBranchNum }: Fields, branches: unknown): boolean =>
  [branchNum, outBranchNum].some((number) => listed(branches).includes(String(number)));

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
    ...['outBranchNum', 'outBranchName', 'outSystemBookCode', 'orderType'],
    ...['orderReason', 'orderReasonName', 'orderDeadline', 'orderConditionType'],
    ...['orderPickUseQty', 'orderDirectFlag', 'orderApproveMemo', 'requestBatchId'],
  ],
  filters: {
    // Shops send all three names for their own branches, as applicant or as sender.
    branchNums: concerns,
    outBranchNums: concerns,
    toBranchNums: concerns,
    innerType: ({ orderType }, type) => orderType === type,
    orderReason: true,
    field: ({ orderFid, branchName, branchNum }, text) =>
      finds(text, [orderFid, branchName, branches.find((branch) => branch.branchNum === branchNum)?.branchCode]),
    itemDepartments: ({ details }, departments) =>
      details.some(({ itemCategoryCode }: Fields) => listed(departments).includes(departmentOf(itemCategoryCode))),
  },
  wire: {
    head: 'innerOrder',
    line: 'innerOrderDetail',
    lines: 'innerOrderDetails',
    names: { orderState: 'innerOrderStateCode' },
  },
  row: [
    ...['innerOrderFid', 'innerOrderType', 'innerOrderStateCode', 'innerOrderStateName', 'branchNum', 'branchName'],
    ...['outBranchNum', 'outBranchName', 'innerOrderCreateTime', 'innerOrderMemo', 'innerOrderApproveMemo'],
  ],
  leaves: true,
  goods: isStocked,
  // The first one of each day is a return. Goods go back to the centre or to head office, whoever has bought them.
  header: ({ pick }, { step }) => {
    const orderType = step % SHOPS.length ? pick(['直调申请', '退货申请']) : '退货申请';
    const branchNum = SHOPS[step % SHOPS.length]!;
    const outBranchNum =
      orderType === '退货申请' ? [HEAD_OFFICE, CENTRE][step % 2] : pick(SHOPS.filter((shop) => shop !== branchNum));
    const storehouseNum = branchNum * 10 + 1;
    const { reasonCode: orderReason, reasonName: orderReasonName } = REASONS[Number(step % 4 === 3)]!;
    return { branchNum, storehouseNum, outBranchNum, orderType, orderReason, orderReasonName };
  },
  // Shops have single pieces to spare, not boxes.
  line: (line, { waits }) => ({
    ...inBaseUnits(line, line.itemUseQty),
    ...(!waits && { itemAuditQty: line.itemUseQty }),
  }),
  // The transfers of the month have moved the goods of those that are agreed.
  after: (world) => void world.documents('transferOut'),
});

/** Applications are sent with the code of their reason, and returned with its name, too. */
const saveInner = takes(inner.save.fields, (incoming, world) => {
  const { innerOrderReason } = incoming.body;
  const innerOrderReasonName = REASONS.find(({ reasonCode }) => reasonCode === innerOrderReason)?.reasonName;
  return inner.save({ ...incoming, body: { ...incoming.body, innerOrderReasonName } }, world);
});

/** The fields of an answer to an application, and those of its lines. */
const ANSWER = [
  'approveMemo',
  'orderApprovor',
  'innerOrderApprovor',
  'innerOrderDealor',
  'storehouseNum',
  {
    details: [
      ...['orderDetailNum', 'approveUseQty', 'approveUsePrice'],
      ...['memo', 'lotNumber', 'storehouseNum', 'storehouseName'],
    ],
  },
];

const ANSWERED = ['approved', 'executed'];

/** Adds the decision about each line of an application. */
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

/** An approval needs a price and a quantity for every line. */
const approval = (document: Fields, sent: Fields): Fields => {
  if (sent.details?.length !== document.details.length) throw new Refusal('批复的商品与申请单不一致');
  return answered(document, sent);
};

/** Moves an application to another state. Only the reply's code tells that it is done. */
const move = (...step: Parameters<typeof inner.move>) => answers(inner.move(...step), () => undefined);

/**
 * Agrees to an application, and moves its goods. A return arrives at once in the chosen storehouse; shops receive what
 * others send them.
 */
const agree = (step: Handler<void>): Handler<void> =>
  Object.assign(
    (incoming: Incoming, world: World) => {
      step(incoming, world);
      const application = world.documents('innerApply').read(incoming.body.orderFid);
      const { branchNum: outBranchNum, outBranchNum: branchNum, storehouseNum, orderType } = application;
      const moved = (application.details as Fields[]).filter(({ itemAuditQty }) => itemAuditQty);
      const details = moved.map(({ itemMoney: _, itemAuditQty: itemQty, itemUseRate: rate = 1, ...line }) => ({
        ...line,
        itemQty,
        itemUseRate: rate,
        itemUseQty: itemQty / rate,
        itemPrice: line.itemUsePrice / rate,
      }));
      // The transfer follows from the answer, whatever else the user may do.
      const account: Account = { ...incoming.account, privileges: undefined, branchNums: undefined };
      const make = (body: Fields) => ({ ...incoming, account, body: { ...body, isAudit: true } });
      const sent = saveOut(make({ outBranchNum, branchNum, storehouseNum, details }), world);
      if (orderType !== '退货申请') return;
      const lines = (sent.details as Fields[]).map((line) => ({ ...line, orderFid: sent.orderFid }));
      const placeOf = ({ itemStockNum }: Fields) => itemStockNum ?? incoming.body.storehouseNum;
      for (const [place, own] of groupBy(lines, placeOf))
        receiveOut(make({ storehouseNum: place, details: own }), world);
    },
    { fields: step.fields },
  );

const PRICED = { receiveOrderCheckItems: ['itemNum', 'itemPrice'] } as const;

/** Returns goods with prices far above the usual one. */
const findOddPrices = ({ body }: Incoming, { goods }: World) => ({
  receiveOrderCheckItems: (body.receiveOrderCheckItems as Fields[]).flatMap(({ itemNum, itemPrice }) => {
    const item = goods.find((each) => each.itemNum === Number(itemNum));
    return item?.itemPurchasePrice && itemPrice > item.itemPurchasePrice * 2
      ? [{ itemNum, itemName: item.itemName }]
      : [];
  }),
});

/** Splits the goods of a return between two suppliers. */
const bySupplier = ({ innerOrderType, innerOrderDetails }: Fields): Fields[] =>
  innerOrderType !== '退货申请'
    ? []
    : [
        { supplierNum: 105, supplierName: '晨光乳业' },
        { supplierNum: 106, supplierName: '福满食品' },
      ]
        .map((supplier, turn) => ({
          ...supplier,
          innerOrderDetails: innerOrderDetails
            .filter((_: Fields, i: number) => i % 2 === turn)
            .map(({ itemNum, innerOrderDetailQty }: Fields) => ({ itemNum, innerOrderDetailQty })),
        }))
        .filter(({ innerOrderDetails: lines }) => lines.length);

/** Transfers between branches of the chain. */
export const chain = area({
  prefix: '/vireon-center/v2/chain/',
  payload: 'content',
  calls: {
    ...transfers,

    'POST receiveOrder/checkOrder': takes(['branchNum', 'storehouseNum', PRICED], findOddPrices),
    'POST returnOrder/checkOrder': takes(['branchNum', 'supplierNum', 'receiveOrderFid', PRICED], findOddPrices),

    'POST innerOrder/find': inner.find,
    'GET innerOrder/read': inner.read,
    'GET innerOrder/splitRead': answers(inner.read, bySupplier),
    'POST innerOrder/saveOrUpdate': saveInner,
    'POST innerOrder/audit': inner.audit,
    'POST innerOrder/approve': move('audited', 'approved', approval, ANSWER),
    'POST innerOrder/replyAndExecute': agree(move('audited', 'executed', approval, ANSWER)),
    'POST innerOrder/execute': agree(move('approved', 'executed', answered, ANSWER)),
    'POST innerOrder/reject': move('audited', 'rejected', answered, ANSWER),
    'POST innerOrder/return': move('audited', 'making', answered, ANSWER),
    'POST innerOrder/inspect': move('audited', 'void'),
    'POST innerOrder/delete': inner.remove,
    'POST innerOrder/doAfterSplit': move(ANSWERED, 'executed'),
    'GET innerReasons/find': () => REASONS,
  },
});

/** Documents to print together, as the address of one file. */
export const transferPrints = area({
  prefix: '/vireon-center/center/transfer/quorix.vio.',
  payload: 'data',
  calls: {
    'POST transferoutorder.batchprint': takes(['order_fids', 'show_price'], ({ body }, world) =>
      printAddress(world, 'transfer-out', body.order_fids),
    ),
  },
});
