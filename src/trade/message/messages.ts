import { byUser, isWholesaleClient } from '#/services/http/byUser';
import { backOffice } from '#/services/http/calls';
import type { Notification } from '#/services/session/basicData';

const basic = backOffice('/vireon-center/v2/basic', 'content');
const whs = backOffice('/vireon-whs/quorix.whs.app.', 'result');

/** Whose messages: a store user's or a wholesale client's. */
type Reader = { appUserNum: number } | { wholesaleUserId: number };
export const readerOf = (userNum: number): Reader =>
  isWholesaleClient() ? { wholesaleUserId: userNum } : { appUserNum: userNum };

/** One receiver's copy of a message. */
export interface MessageBoardDetail {
  /** Absent until the message is stored. */
  messageBoardId?: string;
  /** Counted from 1. */
  messageBoardDetailNum: number;
  /** The receiver. */
  appUserNum: number;
  /** The folder it lies in: "留言箱", "系统留言", "收藏夹" or "已发留言". */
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
  /** In a list of messages the reader's own copy comes first. */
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
  /** The time that the range is about. */
  dateType: '发送时间';
  /** Part of the subject or of the sender's name. */
  queryField: string;
  /** Only read or only unread messages; all when absent. */
  readFlag?: boolean;
};

type ThreadQuery = Partial<Reader> & { receiverUserNum: number; messageBoardId: string };

/** A message as it was stored: other systems leave out what they have no use for. */
type WrittenMessage = { [Field in keyof MessageBoard]: MessageBoard[Field] | null };

const withoutGaps = (messages: WrittenMessage[]): MessageBoard[] =>
  messages.map((message) => ({
    ...message,
    messageBoardId: message.messageBoardId ?? '',
    messageBoardRefId: message.messageBoardRefId ?? '',
    messageBoardSubject: message.messageBoardSubject ?? '',
    messageBoardSender: message.messageBoardSender ?? '',
    messageBoardCreateTime: message.messageBoardCreateTime ?? '',
    messageBoardContent: message.messageBoardContent ?? '',
    appUserNum: message.appUserNum ?? 0,
    systemBookCode: message.systemBookCode ?? '',
    messageBoardDetails: message.messageBoardDetails ?? [],
  }));

// The message board is a resource of the basic service: messages are found, read as whole threads, saved, and marked
// read a copy at a time.

/** Stores a new message or, with an empty `messageBoardId`, a reply; answers its id. */
export const storeMessage = basic.post<string, NewMessage | MessageBoard>('/messageBoard/save', {
  // Whoever got a message may answer it.
  right: ({ messageBoardRefId }) => (messageBoardRefId ? undefined : '留言编辑'),
});
const findMessages = basic.getList<WrittenMessage, MessageQuery>('/messageBoard/find');
export const getMessages = async (query: MessageQuery) => withoutGaps(await findMessages(query));
export const getMessageCount = basic.get<number, Reader>('/messageBoard/countUnread');
/** The whole thread that begins with the message. */
const readThread = basic.getList<WrittenMessage, ThreadQuery>('/messageBoard/read');
export const getMessageDetails = async (query: ThreadQuery) => withoutGaps(await readThread(query));
export const readMessage = basic.post<void, MessageBoardDetail>('/messageBoard/markRead');

/** What head office tells its branches. */
export interface CenterNotice {
  noticeId: number | string;
  noticeTitle: string;
  /** Stands before the others. */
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
/** The notices for a branch and for roles, their ids joined by ",". */
export const getNotices = (branchNum: number, query: { roleId?: string } = {}) => findNotices({ branchNum, ...query });
/** A notice in full. */
export const readNotices = byUser(
  basic.get<CenterNotice, { noticeId: number | string }>('/centerNotice/read'),
  whs.get<CenterNotice, { noticeId: number | string }>('centernotice.read'),
);
type NoticeIds = { noticeIds: CenterNotice['noticeId'][] };
export const saveUserNotice = basic.post<void, NoticeIds>('/centerNotice/markRead');
export const saveWholesaleUserNotice = whs.post<void, NoticeIds & { userId: number | string }>('centernotice.markread');

/** Stores which reminders the user wants, all switches at once. */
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
  /** Also asks for transfers that wait to be confirmed. */
  branchTransferOutOrder?: boolean;
}
export const getToDoList = basic.getList<ToDoCount, ToDoQuery>('/toDo/find');
