import dayjs from 'dayjs';
import { useEffect, useEffectEvent } from 'react';
import { HomeCard } from '#/screens/homepage/home/HomeCard';
import { Message } from '#/screens/homepage/home/Message';
import { LoadAgain } from '#/screens/homepage/home/Rows';
import { useLatestRows } from '#/screens/homepage/home/useLatestRows';
import { TIME } from '#/screens/message/messageRules';
import { useOpenMessage } from '#/screens/message/useOpenMessage';
import { MESSAGES_UPDATED } from '#/services/appConstants';
import { getMessages, readerOf } from '#/services/commonService/messages';
import { deviceEvents } from '#/services/deviceEvents';
import { $t } from '#/services/intl';
import type { ScreenNavigation } from '#/services/screenDefinition';
import { getSession } from '#/services/session/session';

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
