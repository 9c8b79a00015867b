import { useEffect, useEffectEvent } from 'react';
import { StyleSheet, View } from 'react-native';
import { PressArea } from '#/components/button/PressArea';
import { useAppReturn } from '#/components/hooks/useAppReturn';
import { useLoad } from '#/components/hooks/useLoad';
import { useReturn } from '#/components/hooks/useReturn';
import { Icon } from '#/components/text/Icon';
import { scaleSize } from '#/components/theme/sizeScale';
import { error_color } from '#/components/theme/themeTokens';
import type { ScreenNavigation } from '#/services/navigation/screenDefinition';
import { MESSAGES_UPDATED } from '#/services/platform/appConstants';
import { deviceEvents } from '#/services/platform/deviceEvents';
import type { User } from '#/services/session/user';
import { $t } from '#/services/text/intl';
import { getMessageCount, readerOf } from '#/trade/message/messages';

interface Props {
  user: Pick<User, 'userId'>;
  navigation: ScreenNavigation;
}

/** Opens the message box. A dot marks unread messages. */
export function Mails({ user, navigation }: Props) {
  // A failure isn't shown; the dot stays as it was.
  const { data: unread = 0, reload } = useLoad(() => getMessageCount(readerOf(Number(user.userId))), [user.userId], {
    onError: console.warn,
  });
  const recount = useEffectEvent(() => void reload());
  useReturn(navigation, reload);
  useAppReturn(navigation, reload);
  useEffect(() => deviceEvents.listen(MESSAGES_UPDATED, () => recount()), []);

  return (
    <PressArea
      aria-label={unread > 0 ? $t({ defaultMessage: '留言箱，有未读留言' }) : $t({ defaultMessage: '留言箱' })}
      onPress={() => navigation.navigate('message/list')}
    >
      <Icon name="message" size={scaleSize(44)} color="#fff" />
      {unread > 0 && <View style={styles.dot} />}
    </PressArea>
  );
}

const styles = StyleSheet.create({
  dot: {
    position: 'absolute',
    top: -scaleSize(2),
    right: -scaleSize(4),
    width: scaleSize(16),
    height: scaleSize(16),
    borderRadius: scaleSize(8),
    backgroundColor: error_color,
  },
});
