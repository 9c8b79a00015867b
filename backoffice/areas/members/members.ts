import { area, takes } from '../../area';
import { purchaseAnalysis } from './analysis';
import { branchesById } from './asked';
import { cardCalls } from './cards';
import { commentCalls } from './comments';

/** The service that knows the members of the shops. */
export const members = area({
  prefix: '/dorvik/api/',
  payload: 'data',
  snake: true,
  calls: {
    ...cardCalls,
    ...commentCalls,
    'GET v2/level/cache': () => [
      { id: 1, name: '普通会员', needPay: false },
      { id: 2, name: '金卡会员', needPay: true },
      { id: 3, name: '黑卡会员', needPay: true },
    ],
    'POST v2/report/quorix.dorvik.report.purchase.analyse': purchaseAnalysis,
    'POST quorix.crm.business.statistic.card.sumbalance': takes(['branchIds'], ({ body, account }, world) => ({
      balanceMoney: branchesById(world, account, body.branchIds).length * 31_234.5,
    })),
    'POST quorix.crm.business.statistic.customer.sumtotal': takes(['branchIds'], ({ body, account }, world) => ({
      customerCount: branchesById(world, account, body.branchIds).length * 812,
    })),
  },
});
