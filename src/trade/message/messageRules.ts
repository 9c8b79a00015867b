import dayjs from 'dayjs';
import { escapeHtml } from '#/components/web/richTextPage';
import { serverNow } from '#/services/http/serverClock';
import type { AppUser } from '#/services/partners/partners';
import type { User } from '#/services/session/user';
import type { MessageBoard, MessageBoardDetail, NewMessage } from '#/trade/message/messages';

export const MESSAGE_TIME = 'YYYY-MM-DD HH:mm:ss';

/** Returns a time as lists of messages show it. */
export const shortTime = (time?: string | null): string => (time ? dayjs(time).format('MM-DD HH:mm:ss') : '');

/** Some unread messages have a very old date instead of none. */
export const isUnread = ({ messageReadTime }: MessageBoardDetail): boolean =>
  !messageReadTime || dayjs(messageReadTime).year() < 2004;

/** Returns the id of the first message in the thread. */
export const threadOf = ({ messageBoardRefId, messageBoardId }: MessageBoard): string =>
  messageBoardRefId || messageBoardId;

/** Converts a typed text to HTML that looks the same, as messages are stored as HTML. */
const written = (text: string): string => escapeHtml(text).replace(/\r?\n/g, '<br>');

type Receiver = Pick<MessageBoardDetail, 'appUserNum' | 'messageReceiver' | 'messageReceiverBranch'>;

const createMessage = (
  { userId, userName, bookCode }: User,
  subject: string,
  text: string,
  receivers: Receiver[],
): NewMessage => ({
  appUserNum: Number(userId),
  messageBoardContent: written(text),
  messageBoardCreateTime: dayjs(serverNow()).format(MESSAGE_TIME),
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

/** Returns the receivers of an answer: the sender of the message, or all of its receivers if the user has sent it. */
function otherSide({ appUserNum, messageBoardSender, messageBoardDetails }: MessageBoard, userNum: number): Receiver[] {
  const receivers = appUserNum === userNum ? messageBoardDetails.filter((copy) => copy.appUserNum !== userNum) : [];
  return receivers.length > 0
    ? receivers.map((copy) => ({
        appUserNum: copy.appUserNum,
        messageReceiver: copy.messageReceiver,
        messageReceiverBranch: copy.messageReceiverBranch ?? '',
      }))
    : [{ appUserNum, messageReceiver: messageBoardSender, messageReceiverBranch: '' }];
}

/** Returns an answer to a message, in the same thread. */
export function replyTo(mail: MessageBoard, user: User, text: string): MessageBoard {
  const reply = createMessage(user, `RE:${mail.messageBoardSubject}`, text, otherSide(mail, Number(user.userId)));
  return {
    ...reply,
    messageBoardId: '',
    messageBoardRefId: threadOf(mail),
    messageBoardDetails: reply.messageBoardDetails.map((copy) => ({ messageBoardId: '', ...copy })),
  };
}
