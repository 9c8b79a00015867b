import dayjs from 'dayjs';
import { useRequest } from '#/components/hooks/useRequest';
import { serverNow } from '#/services/http/serverClock';
import type { ScreenNavigation } from '#/services/navigation/screenDefinition';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { isUnread, MESSAGE_TIME, threadOf } from '#/trade/message/messageRules';
import { getMessageDetails, type MessageBoard, readerOf, readMessage } from '#/trade/message/messages';

/** Opens a message with its thread and marks it as read. `onRead` receives the changed message. */
export function useOpenMessage(
  navigation: ScreenNavigation,
  onRead: (mail: MessageBoard) => void,
): (mail: MessageBoard) => void {
  const { run } = useRequest(
    async (mail: MessageBoard) => {
      const { userId, userName, branchName, bookCode } = getSession().user;
      const mails = await getMessageDetails({
        ...readerOf(mail.appUserNum),
        receiverUserNum: Number(userId),
        messageBoardId: threadOf(mail),
      });
      // The user may have left the screen meanwhile.
      if (!navigation.isFocused()) return;
      navigation.navigate('message/detail', { mails, mail });

      const [own, ...others] = mail.messageBoardDetails;
      if (!own || !isUnread(own)) return;
      const messageReadTime = dayjs(serverNow()).format(MESSAGE_TIME);
      await readMessage({
        ...own,
        messageReceiver: userName,
        messageReceiverBranch: branchName,
        messageReadTime,
        systemBookCode: bookCode,
      });
      onRead({ ...mail, messageBoardDetails: [{ ...own, messageReadTime }, ...others] });
    },
    { toast: $t({ defaultMessage: '加载中' }) },
  );
  return (mail) => void run(mail);
}
