import { pick } from '#/services/http/pick';
import { sum } from '#/services/numbers/round';
import { cents } from '../amounts';
import { area, type Handler, Refusal, takes } from '../area';
import { changeStock } from '../changeStock';
import { before } from '../clock';
import { complete, MADE } from '../documentFields';
import { documentKind } from '../documentKind';
import type { Fields } from '../documents';
import { printAddress } from '../prints';
import { toClient } from '../seed/documents';
import { OF_SALES, soldMoney, WHOLESALE_LINE, withFreight } from '../wholesaleLine';
import type { World } from '../world';
import { keepBeyond, keepForClient } from './funds/advanceReceipts';

/** Sells what clients have ordered before the start, on the morning after. */
function sellBooked(world: World): void {
  const sales = world.documents('sale');
  for (const { orderFid: wholesaleBookFid, orderAuditTime, orderSettlementState, ...order } of world
    .documents('wholesale')
    .all()) {
    const details = order.details.flatMap(({ itemSaleQty, ...line }: Fields) => (itemSaleQty ? line : []));
    if (!details.length) continue;
    const fields = {
      ...pick(order, ['branchNum', 'storehouseNum', 'clientFid', 'orderSeller', 'orderCreator', 'orderMemo']),
      wholesaleBookFid,
      settlementType: orderSettlementState === 2 ? 3 : 1,
      details,
    };
    const time = before(new Date(orderAuditTime).getTime(), -1, '06:30:00');
    const { orderFid } = sales.add(complete(fields, world), time);
    sales.audit(orderFid, '陈晨', time);
  }
}

const sales = documentKind('sale', {
  series: 'WO',
  rights: { make: '批发销售单制单', audit: '批发销售单审核' },
  states: { making: [1, '制单'], audited: [3, '审核'], void: [5, '作废'] },
  branches: ['branchNum'],
  trade: 'Wholesale',
  row: [
    ...['wholesaleOrderFid', 'clientName', 'state', ...MADE, 'orderMemo'],
    ...['wholesaleOrderTotalMoney', 'allMoney', 'settlementType'],
  ],
  leaves: true,
  header: ({ pick }, sample) => ({
    ...toClient(pick, sample),
    settlementType: sample.waits ? 1 : pick([1, 2, 3]),
  }),
  // Those of type 2 are paid in part.
  whole: ({ settlementType, orderTotalMoney }) =>
    settlementType > 1
      ? { paymentType: '现金', payMoney: cents(orderTotalMoney / (settlementType === 2 ? 2 : 1)) }
      : {},
  wire: {
    names: { orderFid: 'wholesaleOrderFid', orderTotalMoney: 'wholesaleOrderTotalMoney', totalMoney: 'allMoney' },
  },
  fields: [
    ...['clientFid', 'orderSeller', 'regionNum', 'innerNo'],
    ...['wholesaleBookFid', 'paymentType', 'payMoney', 'payDiscount'],
  ],
  lines: [
    ...[...WHOLESALE_LINE, 'itemStorePlace', 'itemStdPrice', 'itemStdUnDiscountPrice', 'itemWholesaleSpecialPrice'],
    ...['itemWholesaleBillLimit', 'itemWholesalePolicyLimit', 'itemPolicyPromotionLotNum', 'policyNo', 'policyFid'],
    ...['orderDetailPolicyPrice', 'posImageDTOS', 'itemSaleQty', 'bookDetailSaleUseQty', 'bookDetailPolicyPrice'],
    ...['wholesaleBookDiscountAmount', 'detailOrdinal'],
  ],
  filters: {
    ...OF_SALES,
    settlementType: true,
    storehouseNums: true,
  },
  reads: ['queryNoAllowReturn'],
  after: sellBooked,
  onAudit(sale, world, { name }) {
    changeStock(world, sale, (there, qty) => there - qty);
    settle(world, sale, name);
    if (sale.wholesaleBookFid) noteSold(world, sale, name);
  },
});

/** Notes the sold quantities on a wholesale order. Lines of one product are filled one after the other. */
function noteSold(world: World, { wholesaleBookFid, details }: Fields, name: string): void {
  const books = world.documents('wholesale');
  const book = books.read(wholesaleBookFid);
  const sold = new Map<number, number>();
  for (const { itemNum, itemQty } of details as Fields[]) sold.set(itemNum, (sold.get(itemNum) ?? 0) + itemQty);
  const lines = (book.details as Fields[]).map((line, i, all): Fields => {
    const { itemNum, itemQty, itemSaleQty = 0 } = line;
    const rest = sold.get(itemNum) ?? 0;
    // The last line gets what exceeds the order.
    const isLast = !all.slice(i + 1).some((other) => other.itemNum === itemNum);
    const taken = isLast ? rest : Math.min(rest, itemQty - itemSaleQty);
    sold.set(itemNum, rest - taken);
    return { ...line, itemSaleQty: sum([itemSaleQty, taken]) };
  });
  const isOver = lines.every(({ itemQty, itemSaleQty }) => itemSaleQty >= itemQty);
  const orderSaleState = isOver ? '发货完成' : '部分发货';
  books.move(wholesaleBookFid, 'audited', 'audited', { details: lines, orderSaleState });
  // All goods may have cost less than was paid for them.
  if (isOver) keepBeyond(world, books.read(wholesaleBookFid), withFreight(book, soldMoney(book)), name);
}

/**
 * Settles an audited sale. What was paid neither at once nor with its order is taken from the client's account, unless a
 * payment order asks for it. What was paid beyond the price is kept for the client.
 */
function settle(world: World, sale: Fields, name: string): void {
  const { orderFid, wholesaleBookFid, orderTotalMoney, payMoney = 0, payDiscount = 0 } = sale;
  const books = world.documents('wholesale');
  const book: Fields | undefined = wholesaleBookFid && books.read(wholesaleBookFid);
  const { orderPayMoney = 0 } = book ?? {};
  const soldFor = book ? soldMoney(book) : 0;
  const before = cents(Math.max(0, orderPayMoney - soldFor));
  const due = cents(orderTotalMoney - payDiscount - before);
  const owed = cents(Math.max(0, due - payMoney));
  const extra = cents(payMoney - Math.min(payMoney, Math.max(0, due)));
  if (extra) keepForClient(world, sale, extra, name);
  const isAskedFor = owed > 0 && !!book && !!world.payments.waitingFor(wholesaleBookFid);
  if (owed && !isAskedFor) world.payments.enter('批发销售单', sale, -owed);
  world.documents('sale').note(orderFid, { settlementType: isAskedFor ? (payMoney + before ? 2 : 1) : 3 });
  if (!book) return;

  // The client doesn't pay for these goods again.
  const paid = cents(payMoney - extra + payDiscount + (isAskedFor ? 0 : owed));
  books.note(wholesaleBookFid, {
    orderPayMoney: cents(orderPayMoney + paid),
    soldFor: cents(soldFor + orderTotalMoney),
  });
  world.payments.askForLess(wholesaleBookFid, paid);
  if (world.payments.dueFor(books.read(wholesaleBookFid)) <= 0)
    books.note(wholesaleBookFid, { orderSettlementState: 2, orderEnablePayConfirm: true });
}

const save: Handler<Fields> = (incoming, world) => {
  const { isAudit, wholesaleBookFid } = incoming.body;
  const isVoid = () => world.documents('wholesale').read(wholesaleBookFid).state.stateName === '作废';
  if (isAudit && wholesaleBookFid && isVoid()) throw new Refusal('批发订单已作废');
  return { orderFid: sales.save(incoming, world).wholesaleOrderFid };
};

/** Adds whether the goods of each line can be returned, if the request asks for it. */
const read = takes(sales.read.fields, (incoming, world) => {
  const sale = sales.read(incoming, world);
  if (!{ ...incoming.query, ...incoming.body }.queryNoAllowReturn) return sale;
  const stays = (itemNum: number) => world.goods.find((item) => item.itemNum === itemNum)?.noAllowReturn;
  return { ...sale, details: sale.details.map((line: Fields) => ({ ...line, noAllowReturn: stays(line.itemNum) })) };
});

/** Sales to wholesale clients. */
export const wholesaleSales = area({
  prefix: '/vireon-whs/quorix.whs.app.wholesaleorder.',
  payload: 'result',
  snake: true,
  calls: {
    'POST find': sales.find,
    'POST findone': read,
    'POST saveoraudit': takes(sales.save.fields, save),
    'POST delete': sales.remove,
    'POST print': takes(['orderFids', 'reportId', 'withPosImage'], ({ body }, world) =>
      printAddress(world, 'wholesale-order', body.orderFids),
    ),
  },
});
