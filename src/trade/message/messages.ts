import { byUser, isWholesaleClient } from '#/services/http/byUser';
import { backOffice } from '#/services/http/calls';
import type { Notification } from '#/services/session/basicData';

const basic = backOffice('/vireon-center/v2/basic', 'content');
const whs = backOffice('/vireon-whs/quorix.whs.app.', 'result');

/** The owner of messages: a store user or a wholesale client. */
type Reader = { appUserNum: number } | { wholesaleUserId: number };
export const readerOf = (userNum: number): Reader =>
  isWholesaleClient() ? { wholesaleUserId: userNum } : { appUserNum: userNum };

/** A receiver's copy of a message. */
export interface MessageBoardDetail {
  /** Absent until the message is stored. */
  messageBoardId?: string;
  /** Counted from 1. */
  messageBoardDetailNum: number;
  /** The receiver. */
  appUserNum: number;
  /** The folder of the copy: "留言箱", "系统留言", "收藏夹" or "已发留言". */
  messageCategory: string;
  messageReceiver: string;
  messageReceiverBranch: string;
  /** "YYYY-MM-DD HH:mm:ss" */
  messageReadTime?: string;
  systemBookCode: string;
}

export interface NewMessage {
  /** The first message of the thread that this one answers. */
  messageBoardRefId?: string;
  messageBoardSubject: string;
  messageBoardSender: string;
  /** "YYYY-MM-DD HH:mm:ss" */
  messageBoardCreateTime: string;
  /** HTML */
  messageBoardContent: string;
  /** The sender. */
  appUserNum: number;
  systemBookCode: string;
  /** The copies of the receivers. In lists the reader's own copy comes first. */
  messageBoardDetails: MessageBoardDetail[];
}

export interface MessageBoard extends NewMessage {
  messageBoardId: string;
}

type MessageQuery = Reader & {
  /** Folders joined by ",", such as "留言箱,系统留言". */
  messageCategory: string;
  dateStart: string;
  dateEnd: string;
  offset: number;
  limit: number;
  /** The time that the period refers to. */
  dateType: '发送时间';
  /** Part of the subject or of the sender's name. */
  queryField: string;
  /** Only returns read or only unread messages; all when absent. */
  readFlag?: boolean;
};

type ThreadQuery = Partial<Reader> & { receiverUserNum: number; messageBoardId: string };

/** Other systems leave some fields of their messages empty. */
const defaults = {
  messageBoardId: '',
  messageBoardRefId: '',
  messageBoardSubject: '',
  messageBoardSender: '',
  messageBoardCreateTime: '',
  messageBoardContent: '',
  appUserNum: 0,
  systemBookCode: '',
  messageBoardDetails: [],
};

// Messages are read as complete threads and marked as read copy by copy.

/** Stores a new message, or a reply if `messageBoardId` is empty. Returns its id. */
export const storeMessage = basic.post<string, NewMessage | MessageBoard>('/messageBoard/save', {
  // Every receiver of a message may answer it.
  right: ({ messageBoardRefId }) => (messageBoardRefId ? undefined : '留言编辑'),
});
export const getMessages = basic.getList<MessageBoard, MessageQuery>('/messageBoard/find', { defaults });
export const getMessageCount = basic.get<number, Reader>('/messageBoard/countUnread');
/** Returns the thread that starts with the message. */
export const getMessageDetails = basic.getList<MessageBoard, ThreadQuery>('/messageBoard/read', { defaults });
export const readMessage = basic.post<void, MessageBoardDetail>('/messageBoard/markRead');

/** A notice of head office for its branches. */
export interface CenterNotice {
  noticeId: number | string;
  noticeTitle: string;
  /** Whether the notice is pinned. */
  noticeTop?: boolean;
  noticeAuditTime?: string;
  /** The time shown for a notice that isn't pinned. */
  noticeTopTime?: string;
  /** HTML */
  noticeContext?: string;
  noticeDepartment?: string;
  attachments?: { systemImageId: number; systemImageUrl: string }[];
}
const findNotices = basic.getList<CenterNotice, { branchNum: number; roleId?: string }>('/centerNotice/find');
/** Returns the notices for a branch and for roles, whose ids are joined by ",". */
export const getNotices = (branchNum: number, query: { roleId?: string } = {}) => findNotices({ branchNum, ...query });
/** Returns a notice with its content. */
export const readNotices = byUser(
  basic.get<CenterNotice, { noticeId: number | string }>('/centerNotice/read'),
  whs.get<CenterNotice, { noticeId: number | string }>('centernotice.read'),
);
type NoticeIds = { noticeIds: CenterNotice['noticeId'][] };
export const saveUserNotice = basic.post<void, NoticeIds>('/centerNotice/markRead');
export const saveWholesaleUserNotice = whs.post<void, NoticeIds & { userId: number | string }>('centernotice.markread');

/** Stores all switches for reminders at once. */
export const updateNotificationState = basic.post<void, Partial<Notification> & { appUserNum: number | string }>(
  '/appMachine/update',
);

interface ToDoCount {
  type: string;
  count: number;
}
interface ToDoQuery {
  dateFrom: string;
  dateTo: string;
  branchNum: number;
  /** Also counts transfers that wait to be confirmed. */
  branchTransferOutOrder?: boolean;
}
export const getToDoList = basic.getList<ToDoCount, ToDoQuery>('/toDo/find');
