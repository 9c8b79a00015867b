import dayjs from 'dayjs';
import { afterLook } from '#/documents/takeOnce';
import { serverNow } from '#/services/http/serverClock';
import { findMessages, SENT_FOLDER } from '#/trade/message/findMessages';
import { MESSAGE_TIME } from '#/trade/message/messageRules';
import { type MessageBoard, type MessageBoardDetail, type NewMessage, storeMessage } from '#/trade/message/messages';

type Untimed = Omit<NewMessage | MessageBoard, 'messageBoardCreateTime'>;

/** Returns the id of the last message that the user has sent with the same text to the same people. */
async function lastSent({ messageBoardSubject, messageBoardContent, messageBoardDetails }: Untimed) {
  const wanted = { folders: [SENT_FOLDER], since: [1, 'month'], limit: 100, text: messageBoardSubject } as const;
  const sent = await findMessages(wanted);
  const wentTo = (copies: MessageBoardDetail[]) =>
    messageBoardDetails.every(({ appUserNum }) => copies.some((copy) => copy.appUserNum === appUserNum));
  return sent.find(
    (message) => message.messageBoardContent === messageBoardContent && wentTo(message.messageBoardDetails),
  )?.messageBoardId;
}

const send = afterLook({
  name: 'message',
  // The time isn't part of the message, so that a second try counts as the same message.
  call: (message: Untimed) =>
    storeMessage({ ...message, messageBoardCreateTime: dayjs(serverNow()).format(MESSAGE_TIME) }),
  look: lastSent,
});

/** Sends a new message, or a reply if `messageBoardId` is empty. Returns its id if it is known. */
export async function sendMessage({ messageBoardCreateTime: _, ...message }: NewMessage): Promise<string | undefined> {
  return (await send(message)) ?? lastSent(message).catch(() => undefined);
}
