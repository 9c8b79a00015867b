import { Image, StyleSheet, View } from 'react-native';
import { ListItem } from '#/components/list/ListItem';
import { Text } from '#/components/text/Text';
import { scaleSize } from '#/components/theme/sizeScale';
import { whitespace, whitespace_xs } from '#/components/theme/themeTokens';
import { $t } from '#/services/text/intl';
import { isUnread } from '#/trade/message/messageRules';
import type { MessageBoard } from '#/trade/message/messages';
import readMail from '#assets/img/read-mail.png';
import unreadMail from '#assets/img/unread-mail.png';

interface Props {
  mail: MessageBoard;
  onPress: () => void;
}

export function MessageRow({ mail, onPress }: Props) {
  const { messageBoardSubject, messageBoardSender, messageBoardCreateTime, messageBoardDetails } = mail;
  const [own] = messageBoardDetails;
  const unread = !!own && isUnread(own);
  return (
    <ListItem onPress={onPress}>
      <View style={styles.row}>
        <Image
          source={unread ? unreadMail : readMail}
          role="img"
          aria-label={unread ? $t({ defaultMessage: '未读' }) : $t({ defaultMessage: '已读' })}
          style={styles.picture}
        />
        <View style={styles.texts}>
          <Text size="h3" color="dark" fontWeight={own?.messageReadTime ? 'normal' : 'bold'} numberOfLines={2}>
            {messageBoardSubject}
          </Text>
          <View style={styles.line}>
            <Text color="grey" numberOfLines={1} style={styles.sender}>
              {$t({ defaultMessage: '发送人：' })}
              {messageBoardSender}
            </Text>
            <Text color="light" style={styles.time}>
              {messageBoardCreateTime}
            </Text>
          </View>
        </View>
      </View>
    </ListItem>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: whitespace },
  picture: { width: scaleSize(64), height: scaleSize(64) },
  texts: { flex: 1, gap: whitespace_xs },
  line: { flexDirection: 'row', justifyContent: 'space-between', gap: whitespace },
  sender: { flexShrink: 1 },
  time: { flexShrink: 0 },
});
