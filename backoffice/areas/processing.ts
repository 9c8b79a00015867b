import { area, takes } from '../area';
import { changeStock } from '../changeStock';
import { documentKind } from '../documentKind';
import type { KindDeclaration } from '../kinds';
import { atShop, inTurn } from '../seed/documents';
import { hasRecipe } from './materialBills';

/** Options that all documents of produced goods share. */
const made = {
  branches: ['branchNum'],
  trade: 'Inventory',
  goods: ({ itemManufactureFlag }) => itemManufactureFlag === true,
  wire: {
    names: {
      orderCreator: 'creator',
      orderCreateTime: 'createTime',
      orderAuditor: 'auditor',
      orderAuditTime: 'auditTime',
      orderMemo: 'memo',
    },
  },
  fields: ['fromWms', 'operator', 'orderDate'],
  onAudit: (order, world) => changeStock(world, order, (there, qty) => there + qty),
  undoAudit: (order, world) => changeStock(world, order, (there, qty) => there - qty),
  filters: {
    fid: ({ orderFid }, wanted) => String(orderFid).includes(wanted),
    state: ({ orderState }, wanted) => (orderState === 1 ? '待审核' : '已审核') === wanted,
  },
} satisfies Omit<KindDeclaration, 'series' | 'header'>;

const orders = documentKind('branchProcess', {
  ...made,
  series: 'JG',
  row: ['orderFid', 'branchName', 'creator', 'createTime', 'state'],
  header: ({ pick }, { date }) => atShop(pick, { fromWms: false, orderDate: `${date()} 08:00:00` }),
});

/** Each line has the production order of its goods. The day is chosen with the audit. */
const receipts = documentKind('productionReceipt', {
  ...made,
  header: (_, sample) => ({
    ...inTurn(sample),
    fromWms: false,
    orderDate: sample.waits ? '' : `${sample.date()} 08:00:00`,
  }),
  series: 'SR',
  goods: hasRecipe,
  row: ['orderFid', 'branchName', 'createTime', 'auditTime', 'state'],
  line: (_, { step, index }) => ({ processingOrderFid: `SC${1000 + step * 10 + index}` }),
});

/** Goods that branches produce themselves. */
export const processing = area({
  prefix: '/vireon-center/v2/basic/processingInOrder/',
  payload: 'content',
  calls: {
    'POST find': orders.find,
    'GET read': orders.read,
    'POST check': takes(orders.save.fields, () => null),
    'POST saveOrUpdate': orders.save,
    'POST delete': orders.remove,
  },
});

/** Goods that production has finished. The back office makes their receipts, and an audit is the only save. */
export const productionReceipts = area({
  prefix: '/vireon-center/v2/inventory/processingInOrder/',
  payload: 'content',
  calls: {
    'POST list': receipts.find,
    'GET findDetails': receipts.read,
    'POST audit': takes(receipts.save.fields, (incoming, world) => {
      receipts.save({ ...incoming, body: { ...incoming.body, auditFlag: true } }, world);
    }),
    'POST remove': receipts.remove,
  },
});
