import dayjs from 'dayjs';
import { omit } from '#/services/http/pick';
import { groupBy } from '#/services/platform/groupBy';
import { cents } from '../amounts';
import { answers, area, type Handler, type Incoming, takes } from '../area';
import { changeStock } from '../changeStock';
import { before } from '../clock';
import { asSent, complete, DELIVERED_LINE } from '../documentFields';
import { documentKind } from '../documentKind';
import { type Fields, listed as wantedOf } from '../documents';
import type { KnownFields } from '../fields';
import { printAddress } from '../prints';
import { atShop, CENTRE, HEAD_OFFICE, inTurn, isSupplied, makerOf } from '../seed/documents';
import type { World } from '../world';

/** How much more than a shop these branches buy, as they send it on to all shops and clients. */
const BOUGHT: Record<number, number> = { [CENTRE]: 6, [HEAD_OFFICE]: 2 };
const boughtLine = ({ itemUseQty, itemQty, itemMoney }: Fields, { branchNum }: Fields): Fields => {
  const times = BOUGHT[branchNum] ?? 1;
  return { itemUseQty: itemUseQty * times, itemQty: itemQty * times, itemMoney: cents(itemMoney * times) };
};

const RECEIVE_STATES = ['未收货', '部分收货', '收货完成', '中止'];

/** A new order hasn't received any goods, and a void one waits for none. */
const receiveStateOf = ({ orderState, receiveState = RECEIVE_STATES[0] }: Fields): string =>
  orderState === 7 ? '中止' : receiveState;

const orders = documentKind('purchase', {
  series: 'PO',
  rights: { make: '采购订单制单', audit: '采购订单审核', void: '采购订单作废', remove: '采购订单删除' },
  branches: ['branchNum', 'receiveBranchNum'],
  trade: 'Purchase',
  quick: true,
  fields: [
    ...['bookCode', 'bookStorehouseNum', 'bookStorehouseName', 'operator', 'orderSource', 'orderType'],
    ...['purchaseOrderDeadline', 'receiveBranchNum', 'receiveBranchName', 'receiveOrderFids'],
    ...['receiveState', 'storehouseBranchNum', 'storehouseBranchName', 'supplier', 'supplierAgreementNo'],
    ...['supplierMethod', 'supplierMinMoneyType', 'supplierMinOrderMoney', 'supplierName', 'supplierNum'],
  ],
  filters: {
    filterState: (order, states) =>
      wantedOf(states).some((state) => RECEIVE_STATES[Number(state) - 1] === receiveStateOf(order)),
    operator: ({ operator = '' }, name) => operator.includes(name),
    orderType: ({ orderType = '采购订单' }, type) => orderType === type,
    receiveBranchNums: ({ storehouseBranchNum }, branches) => wantedOf(branches).includes(String(storehouseBranchNum)),
    receiveState: (order, state) => state === receiveStateOf(order),
    supplierNum: true,
  },
  reads: ['queryUnReceive', 'queryPosItem', 'queryFilter', 'queryParentBarcode', 'reason'],
  goods: isSupplied,
  header({ between, pick }, sample) {
    const ofOrder = {
      ...inTurn(sample),
      storehouseBranchNum: inTurn(sample).branchNum,
      supplierNum: between(101, 108),
      operator: pick(['赵燕', '钱磊']),
    };
    if (sample.waits) return { ...ofOrder, receiveState: '未收货' };
    const receiveState = pick(RECEIVE_STATES);
    // Suppliers deliver within a week, and only seldom a part or nothing.
    const isOver = receiveState === '中止' ? sample.step % 4 : sample.days > 7;
    return { ...ofOrder, receiveState: isOver ? '收货完成' : receiveState };
  },
  line(line, { header, index }) {
    const bought = boughtLine(line, header);
    const hasArrived = header.receiveState === '收货完成' || (header.receiveState === '部分收货' && !index);
    return { ...bought, recievedAmount: hasArrived ? bought.itemQty : 0 };
  },
});

/** Stored free goods have other field names. */
const storedLine = ({ itemPresentUnit, itemPresentUseQty, itemPresentQty, itemPresentUseRate, ...line }: Fields) => ({
  ...line,
  purchaseOrderPresentUnit: itemPresentUnit,
  purchaseOrderPresentUseQty: itemPresentUseQty,
  purchaseOrderPresentQty: itemPresentQty,
});

/** Lists have the supplier in a record, and the total of all orders on the first row. */
const listed = (
  { supplierNum, supplierName, totalMoney, orderTotalMoney: _, receiveState, ...order }: Fields,
  i: number,
): Fields => ({
  ...asSent(order),
  orderStatusName: receiveStateOf({ ...order, receiveState }),
  supplier: { supplierNum, supplierName },
  ...(i === 0 && { purchaseOrderTotalMoney: totalMoney }),
});

/** What only lists tell about an order. */
const LISTED = ['orderTotalMoney', 'receiveState', 'receiveBranchName', 'receiveBranchCode', 'bookStorehouseName'];

/** What devices send with lines for themselves. */
const WORKING = ['purchaseAmount', 'orderDetailPresentQty', 'confirmed', 'isCounted'];

function opened(order: Fields): Fields {
  const { details, ...head } = asSent(order, LISTED);
  return { ...head, details: details.map((line: Fields) => storedLine(omit(line, WORKING))) };
}

/** Marks an order as received by the branch. */
const receive = orders.move(
  'audited',
  'audited',
  (_, { details }) => ({ details, receiveState: '收货完成' }),
  orders.save.fields,
);

const DIRECT = '供应商直送单';

/** Goods that one branch orders and the supplier delivers to another. */
const deliveries = documentKind('delivery', {
  series: 'ZS',
  rights: { make: '供应商直送单编辑', audit: '供应商直送单审核', void: '供应商直送单作废' },
  states: { making: [1, '制单'], audited: [2, '审核'], received: [3, '收货'], void: [7, '作废'] },
  // Stores ask for audited deliveries, and find those that they have received among them.
  askedAs: { received: 2 },
  branches: ['branchNum', 'receiveBranchNum'],
  trade: 'Purchase',
  quick: true,
  fields: [
    ...['bookCode', 'bookStorehouseNum', 'bookStorehouseName', 'orderSource', 'orderType', 'operator'],
    ...['receiveBranchNum', 'receiveBranchName', 'receiveBranchCode'],
    ...['receiveOrderFids', 'supplierName', 'supplierNum'],
  ],
  filters: {
    filterState: ({ orderState }, states) => wantedOf(states).includes(orderState === 3 ? '3' : '1'),
    orderType: true,
    receiveBranchNums: true,
    supplierNum: true,
  },
  reads: ['queryUnReceive', 'queryPosItem', 'queryFilter', 'queryParentBarcode', 'reason'],
  goods: isSupplied,
  header: ({ between, pick }, { step }) => {
    const shop: Fields = atShop(pick);
    // Head office gets the second delivery of each day.
    const { branchNum: receiveBranchNum, storehouseNum } = step % 3 === 1 ? inTurn({ step: 0 }) : shop;
    const places = { receiveBranchNum, storehouseNum, receiveBranchCode: `0${receiveBranchNum}` };
    const orderCreator = makerOf({ branchNum: CENTRE });
    return {
      orderCreator,
      branchNum: CENTRE,
      bookStorehouseNum: 21,
      orderType: DIRECT,
      supplierNum: between(101, 108),
      ...places,
    };
  },
  line: ({ itemPrice }) => ({ itemTransferPrice: Math.round(itemPrice * 110) / 100 }),
});

const transferMoneyOf = (world: World, { orderFid }: Fields): number =>
  (world.documents('delivery').read(orderFid).details as Fields[]).reduce(
    (sum, { itemTransferPrice = 0, itemQty = 0 }) => sum + itemTransferPrice * itemQty,
    0,
  );

/** Returns the money of a delivery at both prices. The first row has the totals. */
const listedDelivery =
  (world: World, all: Fields[]) =>
  ({ supplierNum, supplierName, totalMoney, orderTotalMoney, ...order }: Fields, i: number): Fields => {
    return {
      ...asSent(order),
      supplier: { supplierNum, supplierName },
      purchaseOrderMoney: orderTotalMoney,
      purchaseOrderTransferTotalMoney: transferMoneyOf(world, order),
      ...(i === 0 && {
        purchaseOrderTotalMoney: totalMoney,
        purchaseTransferTotalMoney: all.reduce((sum, each) => sum + transferMoneyOf(world, each), 0),
      }),
    };
  };

const isDelivery = ({ params, body }: Incoming): boolean =>
  body.orderType === DIRECT || String(params.id ?? body.orderFid ?? '').startsWith('ZS');
/** Chooses the handler by the kind of order, as direct deliveries share the calls of purchase orders. */
const either = <Answer>(ordered: Handler<Answer>, delivered: Handler<Answer>): Handler<Answer> =>
  takes([...new Set([...(ordered.fields ?? []), ...(delivered.fields ?? [])])] as KnownFields, (incoming, world) =>
    (isDelivery(incoming) ? delivered : ordered)(incoming, world),
  ) as Handler<Answer>;

/** Receives a delivery at the store: makes a receipt, and adds the goods to the stock. The ordered quantities stay. */
const receiveDelivery = takes(deliveries.save.fields, (incoming, world) => {
  const { orderMemo, details } = incoming.body;
  const orderFid = String(incoming.body.orderFid);
  const documents = world.documents('delivery');
  const ordered: Fields[] = documents.read(orderFid).details;
  const saved = documents.move(orderFid, 'audited', 'received', {
    orderMemo,
    details: details.map((line: Fields) => {
      const { itemQty, itemUseQty } =
        ordered.find(({ orderDetailNum }) => orderDetailNum === line.orderDetailNum) ?? line;
      const money = (line.itemTransferPrice ?? 0) * line.itemBranchReceivedQty;
      return { ...line, itemQty, itemUseQty, itemTransferReceiveMoney: Math.round(money * 100) / 100 };
    }),
  });
  const arrived = details
    .filter(({ itemBranchReceivedQty }: Fields) => itemBranchReceivedQty)
    .map(({ itemMoney: _, itemBranchReceivedQty: itemQty, ...line }: Fields) => ({
      ...line,
      itemQty,
      itemUseQty: itemQty / (line.itemUseRate || 1),
    }));
  const { receiveBranchNum: branchNum, storehouseNum, supplierNum } = saved;
  const receipt = { branchNum, storehouseNum, supplierNum, orderMemo, details: arrived };
  documents.note(orderFid, { receiveOrderFids: [makeReceipt(world, receipt, incoming.account.name)] });
  return saved;
});

/** Makes a delivery void, and takes back what the store has received. */
const cancelDelivery = takes(deliveries.void.fields, (incoming, world) => {
  const { receiveOrderFids } = deliveries.move(['audited', 'received'], 'void')(incoming, world);
  for (const receipt of receiveOrderFids ?? [])
    changeStock(world, world.documents('receive').void(receipt), (there, qty) => there - qty);
});

const receipts = documentKind('receive', {
  series: 'PI',
  rights: { make: '收货单制单', audit: '收货单审核' },
  branches: ['branchNum'],
  trade: 'Purchase',
  fields: [
    'operator',
    'purchaseOrderFid',
    'receiveOrderDate',
    'receiveOrderType',
    'supplierAgreementNo',
    'supplierNum',
  ],
  lines: [
    ...[...DELIVERED_LINE, 'orderDetailPurchaseQty', 'orderDetailPurchaseUseQty', 'itemSpec'],
    ...['itemSalePrice', 'itemTare', 'appendMoney', 'freightMoney', 'itemPresentQty'],
  ],
  filters: {
    supplierNums: true,
    // Without it all receipts are meant, also the returned ones.
    unReturnFlag: ({ unReturnFlag = true }, wanted) => unReturnFlag || String(wanted) === 'false',
  },
  priceRight: '收货单价查看',
  goods: isSupplied,
  header: ({ between, pick }, sample) => ({
    ...inTurn(sample),
    receiveOrderDate: sample.waits ? '' : `${sample.date()} 00:00:00`,
    supplierNum: between(101, 108),
    operator: pick(['赵燕', '钱磊']),
    // The goods of some receipts have gone back.
    unReturnFlag: sample.waits || sample.step % 5 !== 3,
  }),
  line: (line, { header }) => boughtLine(line, header),
  onAudit: stockUp,
});

/** Notes the arrived quantities on a purchase order. */
function arrive(world: World, { purchaseOrderFid, details: received }: Fields): void {
  if (!purchaseOrderFid) return;
  const purchases = world.documents('purchase');
  const details: Fields[] = purchases.read(purchaseOrderFid).details.map((line: Fields) => ({ ...line }));
  for (const { itemNum, orderDetailNum, itemQty, itemPresentQty = 0 } of received as Fields[]) {
    const lines = details.filter((line) => line.itemNum === itemNum);
    const line = lines.find((each) => each.orderDetailNum === orderDetailNum) ?? lines[0];
    if (!line) continue;
    line.recievedAmount = (line.recievedAmount ?? 0) + Number(itemQty);
    line.itemPurchaseReceivePresentAmount = (line.itemPurchaseReceivePresentAmount ?? 0) + Number(itemPresentQty);
  }
  const isDone = details.every(
    ({ recievedAmount = 0, itemQty, itemPurchaseReceivePresentAmount = 0, itemPresentQty = 0 }) =>
      recievedAmount >= itemQty && itemPurchaseReceivePresentAmount >= itemPresentQty,
  );
  purchases.move(purchaseOrderFid, 'audited', 'audited', { details, receiveState: RECEIVE_STATES[isDone ? 2 : 1] });
}

/** Adds the goods of an audited receipt to the stock. */
function stockUp(receipt: Fields, world: World): void {
  changeStock(world, receipt, (there, qty) => there + qty);
  arrive(world, receipt);
}

/** Makes an audited receipt of today, and returns its number. */
function makeReceipt(world: World, fields: Fields, name: string): string {
  const receipt = complete({ ...fields, receiveOrderDate: before(world.clock(), 0, '00:00:00') }, world);
  const onAudit = (audited: Fields) => stockUp(audited, world);
  return world.documents('receive').save(receipt, { creator: name, auditor: name, onAudit }).orderFid;
}

/** Makes the receipts for what the centre's warehouse has received: one for each supplier and storehouse. */
export function receiveDelivered(world: World, deliveries: Fields[], name: string): void {
  const placeOf = ({ receiveTaskDetailToStorehouseNum: chosen }: Fields): number => chosen || CENTRE * 10 + 1;
  const supplierOf = ({ receiveTaskDetailSupplierNum }: Fields): number => receiveTaskDetailSupplierNum;
  for (const lines of groupBy(deliveries, (line) => `${supplierOf(line)}/${placeOf(line)}`).values()) {
    const details = lines.map((line) => {
      const {
        itemNum,
        itemPurchaseUnit,
        itemPurchasePrice = 0,
      } = world.goods.find(({ itemCode }) => itemCode === line.receiveTaskItemCode)!;
      return {
        itemNum,
        itemUseUnit: itemPurchaseUnit,
        itemUseRate: line.receiveTaskDetailUseRate,
        itemUseQty: line.receiveTaskDetailUseQty,
        itemQty: line.receiveTaskDetailBaseQty,
        itemPrice: itemPurchasePrice,
        itemUsePrice: cents(itemPurchasePrice * line.receiveTaskDetailUseRate),
      };
    });
    const places = { branchNum: CENTRE, storehouseNum: placeOf(lines[0]!), supplierNum: supplierOf(lines[0]!) };
    makeReceipt(world, { ...places, orderMemo: '', details }, name);
  }
}

export const purchasing = area({
  prefix: '/vireon-center/v2/purchase/',
  payload: 'content',
  calls: {
    'POST purchaseOrder/find/branchNum': either(
      answers(orders.find, (rows) => rows.map(listed)),
      takes(deliveries.find.fields, (incoming, world) => {
        const all = deliveries.find({ ...incoming, body: { ...incoming.body, offset: 0, limit: 1000 } }, world);
        return deliveries.find(incoming, world).map(listedDelivery(world, all));
      }),
    ),
    'GET purchaseOrder/read/orderFid/:id': answers(either(orders.read, deliveries.read), opened),
    'POST purchaseOrder/saveOrAudit': answers(either(orders.save, deliveries.save), ({ orderFid }) => orderFid),
    'POST purchaseOrder/cancel': answers(orders.void, () => undefined),
    'POST purchaseOrderNew/cancel': cancelDelivery,
    'POST purchaseOrder/delete/:id': orders.remove,
    'POST purchaseOrder/branchReceived': answers(either(receive, receiveDelivery), ({ orderFid }) => orderFid),
    'POST purchaseOrder/branchReceivedSave': answers(receive, () => undefined),
    'POST purchaseOrder/branchSaveAndReceived': takes(deliveries.save.fields, (incoming, world) => {
      const { orderFid, orderState } = deliveries.save(
        { ...incoming, body: { ...incoming.body, auditFlag: true } },
        world,
      );
      if (orderState !== 3) receiveDelivery({ ...incoming, body: { ...incoming.body, orderFid } } as Incoming, world);
      return orderFid;
    }),
    // Every other supplier accepts orders until six o'clock.
    'GET purchaseOrderDeadline/find': takes(['supplierNum'], ({ query }, { clock }) =>
      // After six the orders of the next day begin.
      Number(query.supplierNum) % 2 ? dayjs(clock()).add(6, 'hour').format('YYYY-MM-DD 18:00:00') : null,
    ),
    'POST receiveOrder/find/branchNum': answers(receipts.find, (rows) =>
      rows.map(({ totalMoney, orderTotalMoney: _, ...row }) => ({ ...asSent(row), totalMoneySum: totalMoney })),
    ),
    'GET receiveOrder/read/:id': answers(receipts.read, (receipt) => asSent(receipt, ['orderTotalMoney'])),
    'POST receiveOrder/saveOrUpdate': answers(receipts.save, ({ orderFid }) => orderFid),
    'POST receiveOrder/delete': receipts.remove,
    // Every supplier of the demo chain supplies all goods.
    'POST receiveOrder/checkItemSupplier': takes(
      ['supplierNum', 'branchNum', { details: ['itemNum', 'itemCode', 'itemName', 'itemBarcode'] }],
      () => ({ details: [] }),
    ),
    'GET receiveOrderDate/find': takes(['branchNum'], (_, { clock }) => dayjs(clock()).format('YYYY-MM-DD')),
  },
});

/** Orders to print together, and receipts, as the address of one file. */
export const purchasePrints = area({
  prefix: '/vireon-center/center/transfer/quorix.vio.',
  payload: 'data',
  calls: {
    'POST purchaseorder.multiprint': takes(['order_fids', 'show_price', 'report_id'], ({ body }, world) =>
      printAddress(world, 'purchase-order', body.order_fids),
    ),
    'POST receiveorder.print': takes(['order_fids', 'show_price'], ({ body }, world) =>
      printAddress(world, 'receive-order', body.order_fids),
    ),
  },
});
