import { byUser } from '#/services/commonService/byUser';
import { backOffice } from '#/services/http/calls';
import type { Notification } from '#/services/session/basicData';

const basic = backOffice('/vireon-center/v2/basic', 'content');
const whs = backOffice('/vireon-whs/quorix.whs.app.', 'result');

/** Whose messages: a store user's or a wholesale client's. */
interface Reader {
  appUserNum?: number | string;
  wholesaleUserId?: number | string;
}

export interface MessageBoardDetail {
  messageBoardId: number;
  messageReadTime?: string;
  messageReceiver?: string;
  messageReceiverBranch?: string;
  [field: string]: unknown;
}
export interface MessageRecord {
  messageBoardId: number;
  messageBoardSubject?: string;
  messageBoardContent?: string;
  messageBoardDetails?: MessageBoardDetail[];
  [field: string]: unknown;
}

interface MessageQuery extends Reader {
  /** Boxes joined by ",", such as "留言箱,系统留言". */
  messageCategory: string;
  dateFrom?: string;
  dateTo?: string;
  messageRead?: boolean;
  offset: number;
  limit: number;
}

/** A new entry of the message board; answers its id. */
export const sendMessage = basic.post<number, object>('/messageBoard/save');
export const getMessages = basic.get<MessageRecord[], MessageQuery>('/messageBoard/find');
export const getMessageCount = basic.get<number, Reader>('/messageBoard/countUnread');
export const getMessageDetails = basic.get<
  MessageRecord[],
  Reader & { receiverUserNum?: number | string; messageBoardId: number }
>('/messageBoard/read');
export const readMessage = basic.post<void, MessageBoardDetail>('/messageBoard/markRead');

export interface Notice {
  noticeId: number;
  noticeTitle: string;
  noticeContext?: string;
  noticeAuditTime?: string;
  noticeRead?: boolean;
}
const findNotices = basic.get<Notice[], { branchNum: number; roleId?: string }>('/centerNotice/find');
export const getNotices = (branchNum: number, query: { roleId?: string } = {}) => findNotices({ branchNum, ...query });
/** Head office's notice in full. */
export const readNotices = byUser(
  basic.get<Notice, { noticeId: number | string }>('/centerNotice/read'),
  whs.get<Notice, { noticeId: number | string }>('centernotice.read'),
);
export const saveUserNotice = basic.post<void, { noticeIds: number[] }>('/centerNotice/markRead');
export const saveWholesaleUserNotice = whs.post<void, { noticeIds: number[]; userId: number | string }>(
  'centernotice.markread',
);

export const updateNotificationState = basic.post<void, Partial<Notification> & { appUserNum: number | string }>(
  '/appMachine/update',
);

export interface ToDoCount {
  type: string;
  count: number;
}
interface ToDoQuery {
  dateFrom: string;
  dateTo: string;
  branchNum: number;
  /** Also asks for transfers that wait to be confirmed. */
  branchTransferOutOrder?: boolean;
}
export const getToDoList = basic.get<ToDoCount[], ToDoQuery>('/toDo/find');
