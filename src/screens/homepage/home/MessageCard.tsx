import { useEffect, useEffectEvent } from 'react';
import { useAppReturn } from '#/components/hooks/useAppReturn';
import { useLoad } from '#/components/hooks/useLoad';
import { useReturn } from '#/components/hooks/useReturn';
import { LoadAgain } from '#/components/page/LoadAgain';
import { HomeCard } from '#/screens/homepage/home/HomeCard';
import { Message } from '#/screens/homepage/home/Message';
import type { ScreenNavigation } from '#/services/navigation/screenDefinition';
import { MESSAGES_UPDATED } from '#/services/platform/appConstants';
import { deviceEvents } from '#/services/platform/deviceEvents';
import { $t } from '#/services/text/intl';
import { findMessages, RECEIVED_FOLDERS } from '#/trade/message/findMessages';
import { useOpenMessage } from '#/trade/message/useOpenMessage';

const LATEST = 3;

const findLatest = () => findMessages({ folders: RECEIVED_FOLDERS, since: [1, 'month'], limit: LATEST });

export function MessageCard({ navigation }: { navigation: ScreenNavigation }) {
  const { data: rows, error, reload } = useLoad(findLatest);
  const load = () => void reload();
  useReturn(navigation, load);
  useAppReturn(navigation, load);
  const open = useOpenMessage(navigation, load);
  const renew = useEffectEvent(load);
  useEffect(() => deviceEvents.listen(MESSAGES_UPDATED, () => renew()), []);
  return (
    <HomeCard title={$t({ defaultMessage: '通知' })} list="message/list">
      {error !== undefined && !rows ? (
        <LoadAgain onPress={load} />
      ) : (
        <Message messages={rows ?? []} loading={!rows} onPress={open} />
      )}
    </HomeCard>
  );
}
