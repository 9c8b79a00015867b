import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useLoad } from '#/components/hooks/useLoad';
import { FooterInput } from '#/components/input/FooterInput';
import { tellFailure } from '#/components/overlay/tellFailure';
import { Page } from '#/components/page/Page';
import { Text } from '#/components/text/Text';
import { whitespace, whitespace_lg } from '#/components/theme/themeTokens';
import { RichTextView } from '#/components/web/RichTextView';
import { useSteps } from '#/documents/steps';
import { type SentPictures, threadHtml } from '#/screens/message/threadHtml';
import { getImages } from '#/services/documents/images';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { WHOLESALE_USER } from '#/services/platform/appConstants';
import { useSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { replyTo } from '#/trade/message/messageRules';
import type { MessageBoard, MessageBoardDetail } from '#/trade/message/messages';
import { sendMessage } from '#/trade/message/sendMessage';

export interface Params {
  /** Set by notices. An open thread stays below with its unfinished reply. */
  id?: string;
  /** The thread in the order of the screen. */
  mails: MessageBoard[];
  mail: MessageBoard | PushedMessage;
}

/** A push notice has a single copy in place of the list. */
interface PushedMessage extends Pick<MessageBoard, 'messageBoardId' | 'messageBoardSubject' | 'appUserNum'> {
  messageBoardDetails?: MessageBoardDetail;
  /** The sender. */
  messageReceiver: string;
}

/** Returns the pictures of the messages, which are stored separately. */
async function findPictures(mails: MessageBoard[]): Promise<SentPictures> {
  const found = await Promise.all(
    mails.map(async ({ messageBoardId: id }) => {
      const pictures = id ? await getImages('message_image', id) : [];
      return [id, pictures.map(({ url }) => url)] as const;
    }),
  );
  return Object.fromEntries(found);
}

/** Messages of the system can't be answered. */
const takesReplies = (mail: Params['mail']): mail is MessageBoard => {
  const { messageBoardDetails: copies } = mail;
  return Array.isArray(copies) && copies.length > 0 && copies[0]?.messageCategory !== '系统留言';
};

function MessageDetail({ navigation, route }: ScreenProps<Params>) {
  const { mails, mail } = route.params;
  const user = useSession((state) => state.user);
  const [opened] = useState(mails);
  const { data: pictures = {} } = useLoad(() => findPictures(opened), [opened], { onError: tellFailure });

  const take = useSteps(() => {});
  /** Returns whether the reply was sent. */
  const send = async (reply: MessageBoard): Promise<boolean> => {
    let isSent = false;
    const sending = {
      text: $t({ defaultMessage: '写回复' }),
      isOffered: () => true,
      act: sendMessage,
      after() {
        isSent = true;
        navigation.setParams({ mails: [reply, ...mails] });
      },
    };
    await take(sending, reply);
    return isSent;
  };

  return (
    <Page>
      <View style={styles.subject}>
        <Text role="heading" size="h1" color="dark" fontWeight="bold" style={styles.centred}>
          {mail.messageBoardSubject}
        </Text>
      </View>
      <RichTextView html={threadHtml(mails, pictures)} showImage androidLayerType="software" style={styles.thread} />
      {user.userType !== WHOLESALE_USER && takesReplies(mail) && (
        <FooterInput
          placeholder={$t({ defaultMessage: '写回复' })}
          onSubmit={(text) => send(replyTo(mail, user, text))}
        />
      )}
    </Page>
  );
}

const styles = StyleSheet.create({
  subject: { padding: whitespace_lg, marginBottom: whitespace, backgroundColor: '#fff' },
  centred: { textAlign: 'center' },
  thread: { backgroundColor: '#fff' },
});

export const StackScreen = defineScreen<Params>({
  name: 'message/detail',
  component: MessageDetail,
  options: { title: $t({ defaultMessage: '留言详情' }) },
});
