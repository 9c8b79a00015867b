import dayjs from 'dayjs';
import { useEffect, useEffectEvent } from 'react';
import { HomeCard } from '#/screens/homepage/home/HomeCard';
import { Message } from '#/screens/homepage/home/Message';
import { LoadAgain } from '#/screens/homepage/home/Rows';
import { useLatestRows } from '#/screens/homepage/home/useLatestRows';
import { getMessages, readerOf } from '#/services/commonService/messages';
import { MESSAGES_UPDATED } from '#/services/constants/appConstants';
import type { ScreenNavigation } from '#/services/navigation/screenDefinition';
import { deviceEvents } from '#/services/platform/deviceEvents';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { TIME } from '#/trade/messages/messageRules';
import { useOpenMessage } from '#/trade/messages/useOpenMessage';

const LATEST = 3;

/** What others have sent to the user. */
const findMessages = () =>
  getMessages({
    messageCategory: '留言箱,系统留言,收藏夹',
    ...readerOf(Number(getSession().user.userId)),
    dateStart: dayjs().subtract(1, 'month').startOf('day').format(TIME),
    dateEnd: dayjs().format(TIME),
    offset: 0,
    limit: LATEST,
    dateType: '发送时间',
    queryField: '',
  });

export function MessageCard({ navigation }: { navigation: ScreenNavigation }) {
  const { rows, hasFailed, load } = useLatestRows(navigation, findMessages);
  const open = useOpenMessage(navigation, load);
  const renew = useEffectEvent(load);
  useEffect(() => deviceEvents.listen(MESSAGES_UPDATED, () => renew()), []);
  return (
    <HomeCard title={$t({ defaultMessage: '通知' })} list="message/list">
      {hasFailed ? <LoadAgain onPress={load} /> : <Message messages={rows ?? []} loading={!rows} onPress={open} />}
    </HomeCard>
  );
}
