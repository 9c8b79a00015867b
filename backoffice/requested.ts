import type { Fields } from './documents';
import type { World } from './world';

/** How much of a requisition's line was sent. Of a seeded order that was sent in part it is the first line. */
export const sentOf = (
  { requestOrderTransferState: state }: Fields,
  { itemUseQty, itemOutUseQty }: Fields,
  place: number,
): number => itemOutUseQty ?? (state === '全部发货' || (state === '部分发货' && !place) ? itemUseQty : 0);

/** How much of it has arrived. What was sent of a seeded order is there. */
export const receivedOf = (order: Fields, line: Fields, place: number): number =>
  line.itemOutReceivedUseQty ?? (line.itemOutUseQty === undefined ? sentOf(order, line, place) : 0);

/** Adds up, in one field of the lines, what they take of the goods. Each takes as much as it has room for. */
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

/** A transfer names no requisition: its goods are for the latest ones of the shop that still wait for them. */
export function noteSent(world: World, { orderFid, branchNum, outBranchNum, details }: Fields): void {
  const requests = world.documents('request');
  const take = takerOf(details, 'itemOutUseQty', ({ itemUseQty, itemOutUseQty = 0 }) => itemUseQty - itemOutUseQty);
  const waits = (each: Fields) =>
    each.orderState === 2 &&
    each.branchNum === branchNum &&
    each.outBranchNum === outBranchNum &&
    (each.transferOutFids || each.requestOrderTransferState === '待处理');
  for (const { orderFid: id, transferOutFids = [] } of requests.find({ limit: 1000 }, waits)) {
    const before: Fields[] = requests.read(id).details;
    const lines = take(before);
    if (lines.every(({ itemOutUseQty }, i) => itemOutUseQty === (before[i]!.itemOutUseQty ?? 0))) continue;
    const isWhole = lines.every(({ itemUseQty, itemOutUseQty }) => itemOutUseQty >= itemUseQty - 0.001);
    requests.note(id, {
      details: lines,
      transferOutFids: [...transferOutFids, orderFid],
      requestOrderTransferState: isWhole ? '全部发货' : '部分发货',
    });
  }
}

/** The requisitions that a transfer has brought goods for. */
export const requestsOf = (world: World, transfer: string): Fields[] =>
  world.documents('request').find({ limit: 1000 }, ({ transferOutFids = [] }) => transferOutFids.includes(transfer));

export function noteReceived(world: World, transfer: string, details: Fields[]): void {
  const requests = world.documents('request');
  const roomOf = ({ itemOutUseQty = 0, itemOutReceivedUseQty = 0 }: Fields) => itemOutUseQty - itemOutReceivedUseQty;
  const take = takerOf(details, 'itemOutReceivedUseQty', roomOf);
  for (const { orderFid } of requestsOf(world, transfer))
    requests.note(orderFid, { details: take(requests.read(orderFid).details), inDate: world.time() });
}
