import { answers, area, type Handler, type Incoming, takes } from '../area';
import { changeStock } from '../changeStock';
import { asSent, DELIVERED_LINE } from '../documentFields';
import { documentKind } from '../documentKind';
import type { Fields } from '../documents';
import type { KnownFields } from '../fields';
import { atShop, inBaseUnits, isSupplied } from '../seed/documents';
import type { World } from '../world';

const returns = documentKind('return', {
  series: 'PR',
  states: { making: [1, '制单'], audited: [2, '审核'], void: [5, '作废'] },
  rights: { audit: '退货单审核' },
  branches: ['branchNum'],
  trade: 'Purchase',
  quick: true,
  fields: ['receiveOrderFid', 'supplierAgreementNo', 'supplierNum'],
  lines: [
    ...DELIVERED_LINE,
    'orderDetailBatchId',
    'itemSpec',
    'itemSalePrice',
    'itemMoney',
    'returnOrderDetailStdPrice',
  ],
  filters: { supplierNums: true },
  leaves: true,
  goods: isSupplied,
  header: ({ between, pick }, { waits }) => ({
    ...atShop(pick),
    // Shops hold less than a box of what many suppliers sell, so only fruit and vegetables still wait.
    supplierNum: waits ? pick([101, 103]) : between(101, 108),
  }),
  // Spoilt goods are some pieces, not whole boxes.
  line: (line) => inBaseUnits(line, line.itemUseQty),
  onAudit: (order, world) => changeStock(world, order, (there, qty) => there - qty),
});

/** Marks the receipt of a return as returned, as long as it has one. */
function noteReceipt({ documents }: World, { receiveOrderFid }: Fields): void {
  if (!receiveOrderFid) return;
  const hasReturn = documents('return')
    .all()
    .some((each) => each.receiveOrderFid === receiveOrderFid);
  documents('receive').move(receiveOrderFid, 'audited', 'audited', { unReturnFlag: !hasReturn });
}

const save: Handler<Fields> = (incoming, world) => {
  const saved = returns.save(incoming, world);
  noteReceipt(world, saved);
  return saved;
};

const audit: Handler<Fields> = (incoming, world) =>
  save({ ...incoming, body: { ...incoming.body, isAudit: true } } as Incoming, world);

export const purchaseReturns = area({
  prefix: '/vireon-center/v2/purchase/returnOrder/',
  payload: 'content',
  calls: {
    'GET find/branchNum/:branchNums': takes(returns.find.fields as KnownFields, (incoming, world) =>
      returns
        .find({ ...incoming, query: { ...incoming.query, branchNums: incoming.params.branchNums! } }, world)
        .map((row) => asSent(row, ['totalMoney'])),
    ),
    'GET read/:id': answers(returns.read, (order) => asSent(order)),
    'POST saveOrUpdate': answers(takes(returns.save.fields, save), ({ orderFid }) => ({ orderFid })),
    'POST audit': answers(takes(returns.save.fields, audit), ({ orderFid }) => ({ orderFid })),
    'POST delete': takes(returns.remove.fields, (incoming, world) => {
      const gone = world.documents('return').read(incoming.body.orderFid);
      returns.remove(incoming, world);
      noteReceipt(world, gone);
    }),
    'GET checkReceiveOrder': takes(['receiveOrderFid'], ({ query }, world) =>
      world
        .documents('return')
        .find({ limit: 1000 })
        .filter(({ receiveOrderFid }) => receiveOrderFid === query.receiveOrderFid)
        .map(({ orderFid }) => orderFid),
    ),
  },
});
