import dayjs, { type ManipulateType } from 'dayjs';
import { serverNow } from '#/services/http/serverClock';
import { getSession } from '#/services/session/session';
import { MESSAGE_TIME } from '#/trade/message/messageRules';
import { getMessages, readerOf } from '#/trade/message/messages';

export const RECEIVED_FOLDERS = ['留言箱', '系统留言', '收藏夹'];
export const SENT_FOLDER = '已发留言';

interface Wanted {
  folders: readonly string[];
  /** The length of the period, which starts at the beginning of its first day. */
  since: readonly [amount: number, unit: ManipulateType];
  offset?: number;
  limit: number;
  /** Part of the subject or of the sender's name. */
  text?: string;
  /** Only returns read or only unread messages; all when absent. */
  readFlag?: boolean;
}

/** Returns the user's messages of a period, by the time they were sent. */
export function findMessages({ folders, since, offset = 0, limit, text = '', readFlag }: Wanted) {
  const now = dayjs(serverNow());
  return getMessages({
    messageCategory: folders.join(','),
    ...readerOf(Number(getSession().user.userId)),
    dateStart: now
      .subtract(...since)
      .startOf('day')
      .format(MESSAGE_TIME),
    dateEnd: now.format(MESSAGE_TIME),
    offset,
    limit,
    dateType: '发送时间',
    queryField: text,
    readFlag,
  });
}
