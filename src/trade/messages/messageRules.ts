import dayjs from 'dayjs';
import { escapeHtml } from '#/components/web/richTextPage';
import type { MessageBoard, MessageBoardDetail, NewMessage } from '#/services/commonService/messages';
import type { AppUser } from '#/services/commonService/partners';
import type { User } from '#/services/session/user';

export const TIME = 'YYYY-MM-DD HH:mm:ss';

/** Some copies carry a date long gone in place of none. */
export const isUnread = ({ messageReadTime }: MessageBoardDetail): boolean =>
  !messageReadTime || dayjs(messageReadTime).year() < 2004;

/** The message that began the thread. */
export const threadOf = ({ messageBoardRefId, messageBoardId }: MessageBoard): string =>
  messageBoardRefId || messageBoardId;

/** Messages are kept as HTML: what was typed has to look there as it did in its field. */
const written = (text: string): string => escapeHtml(text).replace(/\r?\n/g, '<br>');

const createMessage = (
  { userId, userName, bookCode }: User,
  subject: string,
  text: string,
  receivers: Pick<MessageBoardDetail, 'appUserNum' | 'messageReceiver' | 'messageReceiverBranch'>[],
): NewMessage => ({
  appUserNum: Number(userId),
  messageBoardContent: written(text),
  messageBoardCreateTime: dayjs().format(TIME),
  messageBoardSender: userName,
  messageBoardSubject: subject,
  systemBookCode: bookCode,
  messageBoardDetails: receivers.map((receiver, index) => ({
    messageBoardDetailNum: index + 1,
    ...receiver,
    messageCategory: '留言箱',
    systemBookCode: bookCode,
  })),
});

interface Draft {
  users: AppUser[];
  topic: string;
  content: string;
}

export const newMessage = (user: User, { users, topic, content }: Draft): NewMessage =>
  createMessage(
    user,
    topic,
    content,
    users.map(({ appUserNum, appUserName, branchName = '' }) => ({
      appUserNum,
      messageReceiver: appUserName,
      messageReceiverBranch: branchName,
    })),
  );

/** Goes to whoever sent the message, and joins its thread. */
export function replyTo(mail: MessageBoard, user: User, text: string): MessageBoard {
  const { appUserNum, messageBoardSender: messageReceiver, messageBoardSubject } = mail;
  const sender = { appUserNum, messageReceiver, messageReceiverBranch: '' };
  const reply = createMessage(user, `RE:${messageBoardSubject}`, text, [sender]);
  return {
    ...reply,
    messageBoardId: '',
    messageBoardRefId: threadOf(mail),
    messageBoardDetails: reply.messageBoardDetails.map((copy) => ({ messageBoardId: '', ...copy })),
  };
}
