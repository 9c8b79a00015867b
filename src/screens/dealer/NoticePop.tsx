import { useIsFocused } from '@react-navigation/native';
import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { Button } from '#/components/button/Button';
import { useCountingDown } from '#/components/hooks/useCountingDown';
import { useLoad } from '#/components/hooks/useLoad';
import { useRequest } from '#/components/hooks/useRequest';
import { ListItem } from '#/components/list/ListItem';
import { ModalView } from '#/components/overlay/ModalView';
import { tellFailure } from '#/components/overlay/tellFailure';
import { Text } from '#/components/text/Text';
import { appWindow } from '#/components/theme/appWindow';
import { scaleSize } from '#/components/theme/sizeScale';
import { border_radius, whitespace_lg } from '#/components/theme/themeTokens';
import { RichTextView } from '#/components/web/RichTextView';
import { isWholesaleClient } from '#/services/http/byUser';
import { navigate } from '#/services/navigation/rootNavigation';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { type CenterNotice, readNotices, saveUserNotice, saveWholesaleUserNotice } from '#/trade/message/messages';

interface Props {
  /** At least one. */
  notices: readonly Pick<CenterNotice, 'noticeId'>[];
  /** Hides the notices. `areRead`: the user has confirmed all of them. */
  close: (areRead: boolean) => void;
}

const SECONDS = 5;

const markRead = (notices: Props['notices']) => {
  const noticeIds = notices.map(({ noticeId }) => noticeId);
  return isWholesaleClient()
    ? saveWholesaleUserNotice({ noticeIds, userId: getSession().user.userId })
    : saveUserNotice({ noticeIds });
};

/** Returns the next notice with a text or attachments. A notice that was withdrawn since has neither. */
async function nextToRead(notices: Props['notices'], from: number) {
  for (let index = from; index < notices.length; index++) {
    const notice: CenterNotice | undefined = await readNotices({ noticeId: notices[index]!.noticeId });
    if (notice?.noticeContext || notice?.attachments?.length) return { index, notice };
  }
}

/** Shows notices one after the other, which the user must read before the screen can be used. */
export function NoticePop({ notices: waiting, close }: Props) {
  const [notices] = useState(waiting);
  const giveUp = (error: unknown) => {
    close(false);
    tellFailure(error);
  };
  const { data: first } = useLoad(() => nextToRead(notices, 0), [notices], { onError: giveUp });
  const [later, setLater] = useState<typeof first>();
  const { index, notice } = later ?? first ?? { index: 0 };

  const [isTimeUp, setTimeUp] = useState(false);
  const [left, count] = useCountingDown({ initialTime: SECONDS, done: () => setTimeUp(true) });
  // It may arrive when the client has already opened a product. It then waits for the way back.
  const isInFront = useIsFocused();
  const isShown = !!notice && isInFront;
  useEffect(() => {
    if (isShown) count(true);
  }, [isShown, count]);

  const { run: goOn } = useRequest(
    async () => {
      const next = await nextToRead(notices, index + 1);
      if (!next) await markRead(notices);
      return next;
    },
    { onSuccess: (next) => (next ? setLater(next) : close(true)), onError: giveUp },
  );
  const openAttachments = () => {
    close(false);
    const images = (notice?.attachments ?? []).map(({ systemImageId, systemImageUrl }) => ({
      id: systemImageId,
      url: systemImageUrl,
      deleted: false,
    }));
    navigate('common/upload-images', { images, editable: false });
  };

  if (!notice) return null;
  return (
    <ModalView visible={isShown} transparent maskClosable={false} style={styles.place} aria-label={notice.noticeTitle}>
      <View style={[styles.card, { height: appWindow().height * 0.7 }]}>
        <Text role="heading" size="h1" color="dark" fontWeight="bold" style={styles.title}>
          {notice.noticeTitle}
        </Text>
        <RichTextView html={notice.noticeContext ?? ''} showImage />
        {!!notice.attachments?.length && (
          <ListItem
            arrow
            title={$t({ defaultMessage: '附件' })}
            extra={notice.attachments.length}
            onPress={openAttachments}
          />
        )}
        <View style={styles.foot}>
          <Button type="primary" disabled={!isTimeUp} onPress={() => void goOn()}>
            {isTimeUp
              ? $t({ defaultMessage: '确认' })
              : $t({ defaultMessage: '确认 ({countdown}s)' }, { countdown: left || SECONDS })}
          </Button>
        </View>
      </View>
    </ModalView>
  );
}

const styles = StyleSheet.create({
  place: { justifyContent: 'center', alignItems: 'center' },
  card: {
    width: Math.min(scaleSize(660), appWindow().width - 2 * whitespace_lg),
    borderRadius: border_radius,
    backgroundColor: '#fff',
    overflow: 'hidden',
  },
  title: { padding: whitespace_lg, textAlign: 'center' },
  foot: { padding: whitespace_lg },
});
