import { omit } from '#/services/http/pick';
import { answers, area, type Handler, takes } from '../area';
import { changeStock } from '../changeStock';
import { MADE } from '../documentFields';
import { documentKind } from '../documentKind';
import type { Fields } from '../documents';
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
  fields: [
    'wholesaleOrderFid',
    'clientFid',
    'clientName',
    'regionNum',
    'orderSeller',
    'employeeNum',
    'orderSource',
    'hasArrived',
  ],
  lines: [...WHOLESALE_LINE, 'itemProductDate'],
  filters: {
    clientFid: true,
    regionNums: inRegions,
    operator: ({ orderSeller }, name) => orderSeller === name,
    settlementType: ({ settlementType = 1 }, type) => settlementType === Number(type),
  },
});

/** Saves a return. The audit adds the goods to the stock once. */
const save: Handler<Fields> = (incoming, world) => {
  const saved = returns.save(incoming, world);
  const { wholesaleReturnFid: orderFid, state, hasArrived } = saved;
  if (state.stateCode === 3 && !hasArrived) {
    changeStock(world, saved, (there, qty) => there + qty);
    const returned = world.documents('saleReturn').move(orderFid, 'audited', 'audited', { hasArrived: true });
    world.payments.enter('批发退货单', returned, returned.orderTotalMoney);
  }
  return { orderFid, clientName: saved.clientName };
};

/** Goods that clients have returned. */
export const wholesaleReturns = area({
  prefix: '/vireon-whs/quorix.whs.app.wholesalereturn.',
  payload: 'result',
  snake: true,
  calls: {
    'POST find': returns.find,
    'GET findone': answers(returns.read, (order) => omit(order, ['orderState', 'orderStateName', 'hasArrived'])),
    'POST saveoraudit': takes(returns.save.fields, save),
    'POST delete': returns.remove,
    'POST print': takes(['orderFids', 'reportId', 'withPosImage'], ({ body }, world) =>
      printAddress(world, 'wholesale-return', body.orderFids),
    ),
  },
});
