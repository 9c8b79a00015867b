import { cents } from './amounts';
import { before } from './clock';
import { complete } from './documentFields';
import type { Fields } from './documents';
import { makerOf } from './seed/documents';
import type { World } from './world';

/** Returns the sent quantity of a requisition's line. In a partly sent seeded order one line of three is missing. */
export const sentOf = (
  { requestOrderTransferState: state }: Fields,
  { itemUseQty, itemOutUseQty }: Fields,
  place: number,
): number => itemOutUseQty ?? (state === '全部发货' || (state === '部分发货' && place % 3 !== 1) ? itemUseQty : 0);

/** Returns the arrived quantity of a line. In a seeded order all sent goods have arrived. */
export const receivedOf = (order: Fields, line: Fields, place: number): number =>
  line.itemOutReceivedUseQty ?? (line.itemOutUseQty === undefined ? sentOf(order, line, place) : 0);

/** Distributes goods among lines, and adds them to one field. Each line takes as much as `roomOf` allows. */
function takerOf(goods: Fields[], field: string, roomOf: (line: Fields) => number) {
  const left = new Map<number, number>();
  for (const { itemNum, itemQty } of goods) left.set(itemNum, (left.get(itemNum) ?? 0) + Number(itemQty));
  return (lines: Fields[]): Fields[] =>
    lines.map((line) => {
      const { itemNum, itemUseRate: rate = 1 } = line;
      const there = (left.get(itemNum) ?? 0) / rate;
      const taken = Math.min(there, roomOf(line));
      left.set(itemNum, (there - taken) * rate);
      return { ...line, [field]: (line[field] ?? 0) + taken };
    });
}

/** Notes sent goods on requisitions. A transfer doesn't name these, so the shop's latest open ones are used. */
export function noteSent(world: World, { orderFid, branchNum, outBranchNum, details }: Fields): void {
  const requests = world.documents('request');
  const take = takerOf(details, 'itemOutUseQty', ({ itemUseQty, itemOutUseQty = 0 }) => itemUseQty - itemOutUseQty);
  const waits = (each: Fields) =>
    each.orderState === 2 &&
    each.branchNum === branchNum &&
    each.outBranchNum === outBranchNum &&
    (each.transferOutFids || each.requestOrderTransferState === '待处理');
  for (const { orderFid: id, transferOutFids = [] } of requests.find({ limit: 1000 }, waits)) {
    const known: Fields[] = requests.read(id).details;
    const lines = take(known);
    if (lines.every(({ itemOutUseQty }, i) => itemOutUseQty === (known[i]!.itemOutUseQty ?? 0))) continue;
    const isWhole = lines.every(({ itemUseQty, itemOutUseQty }) => itemOutUseQty >= itemUseQty - 0.001);
    requests.note(id, {
      details: lines,
      transferOutFids: [...transferOutFids, orderFid],
      requestOrderTransferState: isWhole ? '全部发货' : '部分发货',
    });
  }
}

const keyOf = (request: string): string => `transfers for ${request}`;
/** Returns the numbers of the transfers for a requisition. Those of the month are kept apart from the order. */
const transferNumbers = ({ kept }: World, { orderFid, transferOutFids }: Fields): string[] =>
  transferOutFids ?? kept.get(keyOf(orderFid)) ?? [];

/** Returns the requisitions that a transfer has brought goods for. */
export const requestsOf = (world: World, transfer: string): Fields[] =>
  world.documents('request').find({ limit: 1000 }, (request) => transferNumbers(world, request).includes(transfer));

/** Enters sent goods in the account of the shop, except those that it has paid in advance or with their requisition. */
export function chargeShop(world: World, sent: Fields): void {
  let owed: number = sent.orderTotalMoney;
  for (const request of requestsOf(world, sent.orderFid)) {
    const { orderFid, orderTotalMoney, requestOrderSettlementState, advanced = 0, paidGoods = 0 } = request;
    const paidBefore = requestOrderSettlementState === 2 ? orderTotalMoney : advanced;
    const paid = Math.min(owed, paidBefore - paidGoods);
    owed = cents(owed - paid);
    world.documents('request').note(orderFid, { paidGoods: cents(paidGoods + paid) });
  }
  if (owed) world.payments.enter('调出单', sent, -owed);
}

export function noteReceived(world: World, transfer: string, details: Fields[]): void {
  const requests = world.documents('request');
  const roomOf = ({ itemOutUseQty = 0, itemOutReceivedUseQty = 0 }: Fields) => itemOutUseQty - itemOutReceivedUseQty;
  const take = takerOf(details, 'itemOutReceivedUseQty', roomOf);
  for (const { orderFid } of requestsOf(world, transfer))
    requests.note(orderFid, { details: take(requests.read(orderFid).details), inDate: world.time() });
}

/** Adds the transfer of goods that were asked for before the start. They have arrived. */
function sendEarlier(world: World, { orderAuditTime, ...order }: Fields, details: Fields[]): string {
  const transfers = world.documents('transferOut');
  const lines = details.map((line) => ({ ...line, outOrderDetailInQty: line.itemQty }));
  const fields = { ...order, outOrderInState: '全部调入', details: lines };
  const document = complete({ ...fields, orderCreator: makerOf(order), orderMemo: '' }, world);
  const { orderFid } = transfers.add(document, orderAuditTime);
  transfers.audit(orderFid, '陈晨', orderAuditTime);
  return orderFid;
}

/** Sends what shops have ordered before the start, as the transfers of the month only send other goods. */
export function sendRequested(world: World): void {
  for (const { orderFid: requestFid, details, branchNum, outBranchNum, orderAuditTime, ...order } of world
    .documents('request')
    .all()) {
    const sent = details.filter((line: Fields, i: number) => sentOf(order, line, i));
    if (!sent.length) continue;
    const places = { branchNum, outBranchNum, storehouseNum: 21 };
    world.kept.set(keyOf(requestFid), [sendEarlier(world, { ...places, requestFid, orderAuditTime }, sent)]);
  }
}

/** Sends what shops were allowed to return or to pass on before the start. */
export function sendAgreed(world: World): void {
  for (const application of world.documents('innerApply').all()) {
    const { orderFid: requestFid, branchNum, outBranchNum, storehouseNum, orderAuditTime, details } = application;
    const places = { branchNum: outBranchNum, outBranchNum: branchNum, storehouseNum };
    if (application.orderStateName === '同意') sendEarlier(world, { ...places, requestFid, orderAuditTime }, details);
  }
}

/** Adds the receipt of goods that have arrived before the start. */
function receiveEarlier(world: World, order: Fields, time: string): void {
  const receipts = world.documents('transferIn');
  const { branchNum, outBranchNum, outOrderFid, details } = order;
  const fields = { branchNum, outBranchNum, storehouseNum: branchNum * 10 + 1, outOrderFid, details };
  const document = complete({ ...fields, orderCreator: makerOf(fields), orderMemo: '' }, world);
  const { orderFid } = receipts.add(document, time);
  receipts.audit(orderFid, '陈晨', time);
}

/**
 * Lets the goods that were asked for arrive on the next morning. Receipts of the month that are void were made anew.
 */
export function receiveRequested(world: World): void {
  for (const receipt of world.documents('transferIn').all())
    if (receipt.orderStateName === '作废' && receipt.outOrderFid)
      receiveEarlier(world, receipt, receipt.orderCreateTime);
  for (const { orderFid: outOrderFid, requestFid, orderAuditTime, ...sent } of world.documents('transferOut').all()) {
    const time = requestFid && before(new Date(orderAuditTime).getTime(), -1, '06:30:00');
    if (time && time <= world.time()) receiveEarlier(world, { ...sent, outOrderFid }, time);
  }
}

/** Returns the transfers that have brought the goods of a requisition. */
export function transfersFor(world: World, requestFid: string): Fields[] {
  const transfers = world.documents('transferOut');
  const numbers = transferNumbers(world, world.documents('request').read(requestFid));
  return numbers.map((orderFid) => transfers.read(orderFid));
}
