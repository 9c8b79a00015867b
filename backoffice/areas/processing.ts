import { area, takes } from '../area';
import { changeStock } from '../changeStock';
import { documentKind } from '../documentKind';
import { atShop } from '../seed/documents';

const orders = documentKind('branchProcess', {
  series: 'JG',
  branches: ['branchNum'],
  trade: 'Inventory',
  wire: {
    names: {
      orderCreator: 'creator',
      orderCreateTime: 'createTime',
      orderAuditor: 'auditor',
      orderAuditTime: 'auditTime',
      orderMemo: 'memo',
    },
  },
  header: ({ pick }) => atShop(pick, { fromWms: false, orderDate: '' }),
  fields: ['fromWms', 'operator', 'orderDate'],
  filters: {
    fid: ({ orderFid }, wanted) => String(orderFid).includes(wanted),
    state: ({ orderState }, wanted) => (orderState === 1 ? '待审核' : '已审核') === wanted,
  },
});

/** Goods that branches make themselves. */
export const processing = area({
  prefix: '/vireon-center/v2/basic/processingInOrder/',
  payload: 'content',
  calls: {
    'POST find': orders.find,
    'GET read': orders.read,
    'POST check': takes(orders.save.fields, () => null),
    'POST saveOrUpdate': takes(orders.save.fields, (incoming, world) => {
      const saved = orders.save(incoming, world);
      if (incoming.body.auditFlag) changeStock(world, saved, (there, qty) => there + qty);
      return saved;
    }),
    'POST delete': orders.remove,
  },
});
