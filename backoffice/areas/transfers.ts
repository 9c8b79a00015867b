import { omit, pick } from '#/services/http/pick';
import { cents } from '../amounts';
import { answers, checkBranch, finds, type Handler, PAGE, page, Refusal, takes } from '../area';
import { changeStock } from '../changeStock';
import { asSent, complete, DELIVERED_LINE } from '../documentFields';
import { documentKind } from '../documentKind';
import { type Fields, listed } from '../documents';
import { keptList } from '../keptList';
import {
  chargeShop,
  noteReceived,
  noteSent,
  receiveRequested,
  requestsOf,
  sendAgreed,
  sendRequested,
} from '../requested';
import { CENTRE, HEAD_OFFICE, inBaseUnits, isStocked, SHOPS } from '../seed/documents';
import { CHECKED_STOCK, checkStock } from '../stockCheck';
import type { World } from '../world';

/** How much has arrived, by the numbers that lists send. 4 means all that is not complete. */
const IN_STATES = ['待处理', '部分调入', '全部调入'];
const isOpen = ({ outOrderInState }: Fields) => outOrderInState !== '全部调入';

const out = documentKind('transferOut', {
  series: 'MO',
  rights: { audit: '调出单审核' },
  branches: ['outBranchNum', 'branchNum'],
  trade: 'Transfer',
  quick: true,
  fields: ['outBranchNum', 'wtnAudit'],
  lines: [
    ...[...DELIVERED_LINE, 'orderDetailBatchId', 'preItemUseRate', 'itemStdPrice'],
    ...['itemMoney', 'otherFee', 'policyNo', 'itemTare', 'itemStdTare', 'itemPresentQty'],
  ],
  filters: {
    outBranchNum: true,
    outInState: (document, state) =>
      Number(state) === 4 ? isOpen(document) : document.outOrderInState === IN_STATES[Number(state)],
    outBranchName: ({ outBranchName = '' }, part) => outBranchName.includes(part),
    outBranchNotRdc: ({ outBranchNum }) => outBranchNum !== CENTRE,
    queryFilterCenterBranch: ({ outBranchNum }, isAsked) => String(isAsked) !== 'true' || outBranchNum !== CENTRE,
    // The goods of an audited transfer have left, so it waits neither for picking nor for sending.
    queryUnPick: ({ orderState }) => orderState === 2,
    queryUnSend: ({ orderState }) => orderState === 2,
    unIn: false,
    unInType: false,
    queryWarehouseOrder: false,
    storehouseNums: true,
  },
  leaves: true,
  goods: isStocked,
  // Mostly a daily delivery of the centre to each shop. Those older than a few days have arrived.
  header: ({ pick }, { step, days }) => {
    const isNew = days <= 4;
    const shop = SHOPS[step % SHOPS.length]!;
    let route = [CENTRE, shop];
    // Shops help each other out, head office passes on to the centre what it has bought, and gets what it sells.
    if (step % 9 === 2 || (!isNew && step % 4 === 1)) route = [SHOPS[(step + 1) % SHOPS.length]!, shop];
    else if ([1, 5].includes(step % 9)) route = [HEAD_OFFICE, CENTRE];
    else if (step % 9 === 7) route = [CENTRE, HEAD_OFFICE];
    const [outBranchNum, branchNum] = route as [number, number];
    return {
      outBranchNum,
      branchNum,
      storehouseNum: outBranchNum * 10 + 1,
      outOrderInState: isNew ? '待处理' : pick(['部分调入', '全部调入', '全部调入']),
    };
  },
  line: (line, { header: { outBranchNum, outOrderInState }, index }) => {
    // Shops have no whole boxes to spare.
    const sent = SHOPS.includes(outBranchNum) ? inBaseUnits(line, line.itemUseQty) : line;
    const hasArrived = outOrderInState === '全部调入' || (outOrderInState === '部分调入' && !index);
    return { ...sent, outOrderDetailInQty: hasArrived ? sent.itemQty : 0 };
  },
  voided: ({ details }) => ({
    outOrderInState: IN_STATES[0],
    details: details.map((line: Fields) => ({ ...line, outOrderDetailInQty: 0 })),
  }),
  after(world) {
    sendRequested(world);
    sendAgreed(world);
  },
  onAudit(order, world, { bookCode }) {
    changeStock(world, order, (there, qty) => there - qty);
    world.documents('transferOut').note(order.orderFid, { outOrderInState: IN_STATES[0], hasLeft: true });
    noteSent(world, order);
    if (SHOPS.includes(order.branchNum)) chargeShop(world, order);
    const { setting } = world.books[bookCode] ?? {};
    if (setting?.branchReceiveUseInOrder && order.outBranchNum === CENTRE) announce(world, order);
  },
});

const into = documentKind('transferIn', {
  series: 'MI',
  rights: { make: '调入单制单', audit: '调入单审核' },
  branches: ['branchNum', 'outBranchNum'],
  trade: 'Transfer',
  fields: ['outBranchNum', 'outOrderFid'],
  filters: {
    outBranchNums: true,
    outBranchName: ({ outBranchName = '' }, part) => outBranchName.includes(part),
    refOrderFid: ({ outOrderFid }, part) => finds(part, [outOrderFid]),
    checkState: ({ inOrderCheckState = '未复核' }, state) => inOrderCheckState === state,
    queryWarehouseOrder: false,
    findCheckOrder: false,
    queryCheckMoney: false,
  },
  reads: [
    'queryBoxCode',
    'queryParentItemBarcode',
    'multiCheck',
    'checkOrderFid',
    'findCheckOrder',
    'queryWarehouseOrder',
  ],
  follows: 'transferOut',
  header: (_, { step, source }) => {
    const branchNum = source?.branchNum ?? SHOPS[step % SHOPS.length];
    const { outBranchNum = CENTRE, orderFid: outOrderFid, details: sent, outOrderInState } = source ?? {};
    // Of some deliveries only a part has arrived.
    const details = outOrderInState === '部分调入' ? sent.filter((line: Fields) => line.outOrderDetailInQty > 0) : sent;
    return { branchNum, storehouseNum: branchNum * 10 + 1, outBranchNum, outOrderFid, details };
  },
  after: receiveRequested,
  onAudit(order, world) {
    changeStock(world, order, (there, qty) => there + qty);
    const { outBranchNum: branchNum, orderTotalMoney } = order;
    if (SHOPS.includes(branchNum)) world.payments.enter('调入单', { ...order, branchNum }, orderTotalMoney);
  },
});

const sumOf = (numbers: number[]): number => numbers.reduce((total, each) => total + each, 0);

/** Saves an order. Its lines keep the counts of their review, which are saved apart. */
export const saveOut: Handler<Fields> = (incoming, world) => {
  const orders = world.documents('transferOut');
  const { orderFid } = incoming.body;
  const held: Fields[] = orderFid ? orders.read(orderFid).details : [];
  const counted = held.filter(({ checkUseQty }) => checkUseQty);
  const saved = out.save(incoming, world);
  if (counted.length) orders.note(orderFid, { details: reviewed(orders.read(orderFid), counted).details });
  return saved;
};

/** Makes the transfer-in order of a delivery, for shops that receive such orders. */
function announce(world: World, { orderFid, outBranchNum, branchNum, details }: Fields): void {
  const fields = { outOrderFid: orderFid, outBranchNum, branchNum, storehouseNum: branchNum * 10 + 1, details };
  world
    .documents('transferIn')
    .save(complete({ ...fields, orderMemo: '自动根据调出单生成' }, world), { creator: '系统' });
}

/** Adds an arrived quantity to `field` of the lines, up to the sent one. Returns the rest. */
function spread(lines: Fields[], field: string, sent: string, arrived: number): number {
  let left = arrived;
  for (const line of lines) {
    const open = (line[sent] ?? 0) - (line[field] ?? 0);
    // Red orders have quantities below 0.
    const part = open < 0 ? Math.max(left, open) : Math.min(left, open);
    line[field] = (line[field] ?? 0) + part;
    left -= part;
  }
  return left;
}

/** Notes the arrived quantities on a transfer-out order. Only free goods can exceed the sent ones. */
function arrive(world: World, orderFid: string | undefined, received: Fields[]): void {
  if (!orderFid) return;
  const transfers = world.documents('transferOut');
  const details: Fields[] = transfers.read(orderFid).details.map((line: Fields) => ({ ...line }));
  for (const { itemNum, itemLotNumber, itemName, itemQty, itemPresentQty } of received) {
    const lines = details.filter(
      (line) => line.itemNum === itemNum && (line.itemLotNumber || '') === (itemLotNumber || ''),
    );
    const left = spread(lines, 'outOrderDetailInQty', 'itemQty', Number(itemQty));
    if (left > 0.001) throw new Refusal(`商品${itemName}收货数量超过配送数量`);
    spread(lines, 'itemInPresentQty', 'itemPresentQty', Number(itemPresentQty ?? 0));
  }
  const hasAll = details.every(
    ({ itemQty, outOrderDetailInQty = 0, itemPresentQty = 0, itemInPresentQty = 0 }) =>
      outOrderDetailInQty >= itemQty - 0.001 && itemInPresentQty >= itemPresentQty - 0.001,
  );
  transfers.move(orderFid, 'audited', 'audited', { details, outOrderInState: IN_STATES[hasAll ? 2 : 1] });
  noteReceived(world, orderFid, received);
}

/** Saves a transfer-in order. An audit is refused before anything is stored. */
const saveIn: Handler<Fields> = (incoming, world) => {
  const { orderFid, isAudit } = incoming.body;
  if (isAudit) {
    const stored = orderFid && world.documents('transferIn').read(orderFid);
    if (stored && stored.orderState !== 1) throw new Refusal('单据已审核，不能修改');
    const { outOrderFid, details } = { ...stored, ...incoming.body };
    arrive(world, outOrderFid, details);
  }
  return into.save(incoming, world);
};

/** Makes a transfer-in order for each of several transfer-out orders, from lines that were received together. */
export const receiveOut = takes(['isAudit', 'orderAuditor', 'storehouseNum', 'details', 'user'], (incoming, world) => {
  const { isAudit, storehouseNum } = incoming.body;
  const details: Fields[] = incoming.body.details;
  const numbers = [...new Set(details.map(({ orderFid }) => orderFid as string))];
  return numbers.map((outOrderFid) => {
    const { branchNum, outBranchNum } = world.documents('transferOut').read(outOrderFid);
    const lines = details.flatMap(({ orderFid, ...line }) => (orderFid === outOrderFid ? line : []));
    const head = { outOrderFid, branchNum, outBranchNum, storehouseNum: storehouseNum ?? branchNum * 10 + 1 };
    return saveIn({ ...incoming, body: { ...head, details: lines, isAudit } }, world).orderFid;
  });
});

/** Returns the quantity in a pack of the goods, and in the unit of transfers. */
const packing = ({ goods }: World, line: Fields) => {
  const { itemPurchaseRate, itemTransferRate } = goods.find(({ itemNum }) => itemNum === line.itemNum) ?? {};
  return { itemPurchaseRate, itemTransferRate };
};

const linesOf = (kind: 'transferOut' | 'transferIn') =>
  takes(
    [
      ...['queryBarcode=true', 'queryItem=true', 'branchNum', 'queryValidQty'],
      ...['filterInPresentQty', 'queryBoxCode', 'queryPalletNumber'],
    ] as const,
    ({ params, account }, world): Fields[] =>
      params.ids!.split(',').flatMap((id) => {
        const { branchNum, outBranchNum, details } = world.documents(kind).read(id);
        checkBranch(account, branchNum, outBranchNum);
        return details.map((line: Fields) => ({ ...line, ...packing(world, line) }));
      }),
  );

/** A pallet of the warehouse carries the first product of an order. Its label contains the order's number. */
function labelled(world: World, label: string, branchNum: unknown): { outOrderFid: string; lines: Fields[] } {
  const outOrderFid = label.replace(/^WMS/, 'MO');
  const [found] = world.documents('transferOut').find({ orderFid: outOrderFid, orderState: 2, branchNum });
  if (!found || outOrderFid === label) throw new Refusal('标签不存在');
  const { details } = world.documents('transferOut').read(outOrderFid);
  const lines = (details as Fields[])
    .slice(0, 2)
    .filter(({ itemQty, outOrderDetailInQty = 0 }) => itemQty > outOrderDetailInQty);
  return { outOrderFid, lines };
}
const LABEL = ['wmsLabel', 'branchNum'] as const;

const receiveLabel = takes(LABEL, (incoming, world) => {
  const { outOrderFid, lines } = labelled(world, incoming.query.wmsLabel ?? '', incoming.query.branchNum);
  if (!lines.length) throw new Refusal('标签商品已收货');
  const details = lines.map((line) => ({ ...line, orderFid: outOrderFid }));
  receiveOut({ ...incoming, body: { details, isAudit: true, orderAuditor: '', user: {} } }, world);
});

/** Returns the documents related to a transfer: the requisition, the transfer itself, and its receipts. */
const associated = takes(PAGE, ({ params, query }, world) => {
  const outOrderFid = params.id!;
  const own = world.documents('transferOut').read(outOrderFid);
  const arrived = world.documents('transferIn').find({ refOrderFid: outOrderFid, limit: 1000 });
  const rows = [
    ...requestsOf(world, outOrderFid).map((order): Fields => ({ orderType: '要货单', ...order })),
    { orderType: '调出单', ...own },
    ...arrived.map((order): Fields => ({ orderType: '调入单', ...order })),
  ].map(({ orderFid, orderType, orderAuditor, orderAuditTime, orderTotalMoney }: Fields) => ({
    orderFid,
    orderType,
    orderAuditor,
    orderAuditTime,
    money: orderTotalMoney,
  }));
  return page(rows, query);
});

/** Adds the counts of a review to the lines of an order, and its state. */
function reviewed(document: Fields, counts: Fields[]): Fields {
  const details: Fields[] = document.details.map((line: Fields) => {
    const counted = counts.find(({ orderDetailNum }) => orderDetailNum === line.orderDetailNum);
    return { ...line, checkUseQty: counted?.checkUseQty ?? line.checkUseQty ?? 0 };
  });
  const isWhole = details.every(({ checkUseQty, itemUseQty }) => checkUseQty >= itemUseQty);
  const isBegun = details.some(({ checkUseQty }) => checkUseQty > 0);
  return {
    details,
    inOrderCheckState: isWhole ? '已复核' : isBegun ? '部分复核' : '未复核',
    orderCheckMoney: cents(sumOf(details.map(({ checkUseQty, itemUsePrice }) => checkUseQty * itemUsePrice))),
  };
}
const review = (world: World, orderFid: string, change: (document: Fields) => Fields) => {
  const documents = world.documents('transferIn');
  documents.move(orderFid, 'audited', 'audited', change(documents.read(orderFid)));
};

/** The shares of reviews that several users do together. */
export const reviewShares = (world: World): Fields[] => keptList(world, 'reviewShares');
const numbered = (orderFid: unknown) => (share: Fields) => share.orderFid === orderFid;

/** Sets the counts of an order to the sum of all shares. */
const addUpShares = (world: World, inOrderFid: string) => {
  const shares = reviewShares(world).filter((share) => share.inOrderFid === inOrderFid);
  review(world, inOrderFid, (document) => {
    const counts = document.details.map(({ orderDetailNum }: Fields) => ({
      orderDetailNum,
      checkUseQty: sumOf(
        shares.map(
          ({ details }) => details.find((one: Fields) => one.orderDetailNum === orderDetailNum)?.checkUseQty ?? 0,
        ),
      ),
    }));
    return { ...reviewed(document, counts), checkOrderFids: shares.map(({ orderFid }) => orderFid) };
  });
};

const saveShare = takes(
  ['orderFid', 'inOrderFid', 'branchNum', 'creator', 'details', 'user'],
  ({ body, account }, world) => {
    const orderFid =
      body.orderFid || `FH${world.time().slice(2, 10).replaceAll('-', '')}${String(world.issue()).padStart(4, '0')}`;
    const { branchNum, branchName } = world.documents('transferIn').read(body.inOrderFid);
    const sent = { inOrderFid: body.inOrderFid, branchNum, branchName, details: body.details };
    const known = reviewShares(world).find(numbered(orderFid));
    if (known) Object.assign(known, sent);
    else reviewShares(world).push({ creator: account.name, createTime: world.time(), orderFid, ...sent });
    addUpShares(world, body.inOrderFid);
    return orderFid;
  },
);

/** Returns an order with the figures of its review that the request asks for. */
const asked = ({ checkOrderFids, orderCheckMoney, ...order }: Fields, { findCheckOrder, queryCheckMoney }: Fields) => ({
  ...order,
  ...(String(findCheckOrder) === 'true' && { checkOrderFids }),
  ...(String(queryCheckMoney) === 'true' && { orderCheckMoney }),
});

/** What devices send with lines for themselves. */
const WORKING = ['sentUseQty', 'maxItemQty', 'maxItemUseQty', 'maxPresentQty', 'confirmed', 'isCounted'];
/** Only the lines of the transfer-out order know how much has arrived. */
const withoutArrived = (lines: Fields[]): Fields[] =>
  lines.map((line) => omit(line, ['outOrderDetailInQty', ...WORKING]));

/** Reads an order. With the number of a share, only its counts are returned. */
const readIn = Object.assign(
  ((incoming, world) => {
    const { details: lines, ...head } = into.read(incoming, world);
    const order = asSent({ ...asked(head, incoming.query), details: withoutArrived(lines) });
    const { checkOrderFid, multiCheck } = incoming.query;
    if (!multiCheck) return order;
    const counts: Fields[] = reviewShares(world).find(numbered(checkOrderFid))?.details ?? [];
    const details = order.details.map((line: Fields) => ({
      ...line,
      checkUseQty: counts.find(({ orderDetailNum }) => orderDetailNum === line.orderDetailNum)?.checkUseQty ?? 0,
    }));
    return { ...order, details };
  }) as Handler<Fields>,
  { fields: into.read.fields },
);

const checkOut = takes(CHECKED_STOCK, ({ body }, world) => {
  const { checkType, itemNums } = checkStock(body.requestOrderCheckItems, body, world);
  return itemNums.length ? { checkType, itemNums } : {};
});

/** Transfers between branches, from sending to receiving. */
export const transfers: Record<string, Handler> = {
  'POST transferOutOrder/find': answers(out.find, (rows) => rows.map((row) => asSent(row))),
  'GET transferOutOrder/read/:id': answers(out.read, (order) => asSent(order)),
  'POST transferOutOrder/saveOrUpdate': Object.assign(
    answers(saveOut, ({ orderFid }) => orderFid),
    { fields: out.save.fields },
  ),
  'POST transferOutOrder/delete/:id': out.remove,
  'POST transferOutOrder/checkOrder': checkOut,
  'GET transferOutOrder/checkOtherFeeOrder': takes(['orderFid'], () => false),
  // Stores the counts only. The audit is a separate call.
  'POST transferOutOrder/saveOrUpdateCheckQty': takes(['orderFid', 'details', 'audit'], ({ body }, world) => {
    const documents = world.documents('transferOut');
    documents.save({ details: reviewed(documents.read(body.orderFid), body.details).details }, { id: body.orderFid });
    return { flag: !!body.audit };
  }),
  'GET transferOutOrder/findDetails/orderFids/:ids': linesOf('transferOut'),
  'POST transferOutOrder/receive': receiveOut,

  'POST transferInOrder/findV2': takes(into.find.fields, (incoming, world) =>
    into.find(incoming, world).map((row) => asSent(asked(row, incoming.body))),
  ),
  'GET transferInOrder/read/:id': readIn,
  'GET transferInOrder/findDetails/orderFids/:ids': answers(linesOf('transferIn'), withoutArrived),
  'POST transferInOrder/saveOrUpdate': Object.assign(saveIn, { fields: [...into.save.fields, 'orderAuditor'] }),
  'POST transferInOrder/saveOrUpdateList': takes(['transferInOrderList', 'user'], (incoming, world) =>
    (incoming.body.transferInOrderList as Fields[]).map((body) => saveIn({ ...incoming, body }, world).orderFid),
  ),
  'POST transferInOrder/delete': into.remove,

  'POST transferInOrder/saveOrUpdateCheckQty': takes(['transferInOrderList'], ({ body }, world) => {
    for (const { orderFid, details } of body.transferInOrderList as Fields[])
      review(world, orderFid, (document) => reviewed(document, details));
  }),
  'POST transferInOrder/findTransferInCheck': takes(
    [...PAGE, 'sortField', 'sortType', 'branchNums', 'orderFid', 'dateFrom', 'dateTo', 'orderState', 'checkState'],
    ({ body }, world) =>
      page(
        reviewShares(world)
          .toReversed()
          .filter(
            ({ orderFid, inOrderFid, branchNum, createTime }) =>
              finds(body.orderFid, [orderFid, inOrderFid]) &&
              listed(body.branchNums).includes(String(branchNum)) &&
              createTime >= body.dateFrom &&
              createTime <= body.dateTo &&
              (!body.checkState ||
                world.documents('transferIn').read(inOrderFid).inOrderCheckState === body.checkState),
          ),
        body,
      ).map((share) => pick(share, ['orderFid', 'inOrderFid', 'branchName', 'createTime', 'creator'])),
  ),
  'POST transferInOrder/saveOrUpdateCheckOrder': saveShare,
  'POST transferInOrder/deleteCheckOrder': takes(['orderFid'], ({ body }, world) => {
    const at = reviewShares(world).findIndex(numbered(body.orderFid));
    if (at < 0) throw new Refusal('复核单不存在');
    const [gone] = reviewShares(world).splice(at, 1);
    addUpShares(world, gone!.inOrderFid);
  }),

  'GET findByOutOrder/:id': associated,
  'GET findWMSLabel': takes(LABEL, ({ query }, world) => labelled(world, query.wmsLabel ?? '', query.branchNum).lines),
  'GET confWMSLabel': receiveLabel,
};
