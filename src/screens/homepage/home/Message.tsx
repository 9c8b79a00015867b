import { Nothing } from '#/screens/homepage/home/HomeCard';
import { Loading, TimedRow } from '#/screens/homepage/home/Rows';
import { $t } from '#/services/text/intl';
import type { MessageBoard } from '#/trade/message/messages';

interface Props {
  messages: readonly MessageBoard[];
  loading: boolean;
  onPress: (message: MessageBoard) => void;
}

/** Shows the newest messages of the user. */
export function Message({ messages, loading, onPress }: Props) {
  if (loading) return <Loading />;
  if (!messages.length) return <Nothing>{$t({ defaultMessage: '暂无通知' })}</Nothing>;
  return messages.slice(0, 3).map((message) => (
    <TimedRow key={message.messageBoardId} time={message.messageBoardCreateTime} onPress={() => onPress(message)}>
      {message.messageBoardSubject}
    </TimedRow>
  ));
}
