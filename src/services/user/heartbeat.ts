import { backOffice } from '#/services/http/calls';

const basic = backOffice('/vireon-center/v2/basic', 'content');

/** Reports that the user is still active. */
export const heartbeat = basic.post<unknown, string | number>('/heartbeat', {
  write: (userId) => ({ appUserNum: userId }),
});
