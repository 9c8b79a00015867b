import { area } from '../area';

/** Layouts of receipts: this back office has none, so the app's own serve. */
export const receipts = area({
  prefix: '/vireon-center/center/base/quorix.vio.',
  payload: 'data',
  calls: { 'POST reportformat.finddefaultbyname': () => null },
});
