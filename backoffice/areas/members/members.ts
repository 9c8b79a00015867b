import { area } from '../../area';
import { cardCalls } from './cards';
import { commentCalls } from './comments';
import { purchaseAnalysis } from './memberships';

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
  },
});
