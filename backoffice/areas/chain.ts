import { area } from '../area';
import { documentSteps } from '../documentSteps';

const out = documentSteps('transferOut');
const into = documentSteps('transferIn');

/** Goods on their way between the branches of the chain. */
export const chain = area({
  prefix: '/vireon-center/v2/chain/',
  payload: 'content',
  calls: {
    'POST transferOutOrder/find': out.find,
    'GET transferOutOrder/read/:id': out.read,
    'POST transferOutOrder/saveOrUpdate': out.save,
    'POST transferOutOrder/delete/:id': out.remove,
    'POST transferInOrder/findV2': into.find,
    'GET transferInOrder/read/:id': into.read,
    'POST transferInOrder/saveOrUpdate': into.save,
    'POST transferInOrder/delete': into.remove,
  },
});
