import { byUser, isWholesaleClient } from '#/services/http/byUser';
import { backOffice } from '#/services/http/calls';
import { getSession } from '#/services/session/session';

const basic = backOffice('/vireon-center/v2/basic', 'content');
const whs = backOffice('/vireon-whs/quorix.whs.app.', 'result');

interface LogEntry {
  /** Such as "查看" or "修改". */
  action: string;
  /** The screen or function. */
  module: string;
  memo?: string;
}

const writeLog = byUser(
  basic.post<unknown, LogEntry & { system: string }>('/webLog/save'),
  whs.post<unknown, LogEntry & { system: string }>('weblog.save'),
);

/** Notes in the back office's operation log what the user did. */
export const log = (entry: LogEntry) =>
  writeLog({
    ...entry,
    system: 'Tamblo零售APP',
    ...(isWholesaleClient() && { wholesaleUserNum: Number(getSession().user.userId) }),
  });
