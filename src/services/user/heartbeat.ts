import { backOffice } from '#/services/http/calls';

const basic = backOffice('/vireon-center/v2/basic', 'content');

/** Tells the back office that the user still works with it. */
export const heartbeat = basic.post<unknown, string | number>('/heartbeat', {
  write: (userId) => ({ appUserNum: userId }),
});
