import { omit } from '#/services/http/pick';
import { answers, area, takes } from '../area';
import { changeStock } from '../changeStock';
import { MADE } from '../documentFields';
import { documentKind } from '../documentKind';
import { printAddress } from '../prints';
import { inRegions } from '../seed/documents';
import { oneUnit, soldBefore, WHOLESALE_LINE } from '../wholesaleLine';

const returns = documentKind('saleReturn', {
  series: 'WR',
  rights: { make: '批发退货单制单', audit: '批发退货单审核', remove: '批发退货单删除' },
  states: { making: [1, '制单'], audited: [3, '审核'], void: [7, '作废'] },
  branches: ['branchNum'],
  trade: 'Wholesale',
  row: ['wholesaleReturnFid', 'clientName', 'state', ...MADE, 'wholesaleReturnTotalMoney', 'allMoney'],
  header(random, sample) {
    const { details, ...sale } = soldBefore(random, sample);
    return { ...sale, details: details.slice(0, random.between(1, 2)).map(oneUnit) };
  },
  wire: {
    names: { orderFid: 'wholesaleReturnFid', orderTotalMoney: 'wholesaleReturnTotalMoney', totalMoney: 'allMoney' },
  },
  fields: ['wholesaleOrderFid', 'clientFid', 'clientName', 'regionNum', 'orderSeller', 'employeeNum', 'orderSource'],
  lines: [...WHOLESALE_LINE, 'itemProductDate'],
  filters: {
    clientFid: true,
    regionNums: inRegions,
    operator: ({ orderSeller }, name) => orderSeller === name,
    settlementType: ({ settlementType = 1 }, type) => settlementType === Number(type),
  },
  onAudit(order, world) {
    changeStock(world, order, (there, qty) => there + qty);
    world.payments.enter('批发退货单', order, order.orderTotalMoney);
  },
});

/** Goods that clients have returned. */
export const wholesaleReturns = area({
  prefix: '/vireon-whs/quorix.whs.app.wholesalereturn.',
  payload: 'result',
  snake: true,
  calls: {
    'POST find': returns.find,
    'GET findone': answers(returns.read, (order) => omit(order, ['orderState', 'orderStateName'])),
    'POST saveoraudit': answers(returns.save, ({ wholesaleReturnFid: orderFid, clientName }) => ({
      orderFid,
      clientName,
    })),
    'POST delete': returns.remove,
    'POST print': takes(['orderFids', 'reportId', 'withPosImage'], ({ body }, world) =>
      printAddress(world, 'wholesale-return', body.orderFids),
    ),
  },
});
