import { area } from '../area';
import { mallAuthorities } from '../seed/privileges';

const rights = mallAuthorities.map((name) => ({ name }));

export const mall = area({
  prefix: '/zorvane-server-v2/quorix.zorvane.business.',
  payload: 'result',
  calls: {
    'GET versionauthority.wrapauthorities': () => ({
      version: '旗舰版',
      user_authorities: rights,
      system_authorities: rights,
    }),
  },
});
