import { useAppReturn } from '#/components/hooks/useAppReturn';
import { useLoad } from '#/components/hooks/useLoad';
import { useReturn } from '#/components/hooks/useReturn';
import { LoadAgain } from '#/components/page/LoadAgain';
import { HomeCard } from '#/screens/homepage/home/HomeCard';
import { Notice } from '#/screens/homepage/home/Notice';
import type { ScreenNavigation } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { findNotices } from '#/trade/message/notices';
import { useOpenNotice } from '#/trade/message/useOpenNotice';

export function NoticeCard({ navigation }: { navigation: ScreenNavigation }) {
  const { data: rows, error, reload } = useLoad(findNotices);
  const load = () => void reload();
  useReturn(navigation, load);
  useAppReturn(navigation, load);
  const open = useOpenNotice(navigation);
  return (
    <HomeCard title={$t({ defaultMessage: '公告' })} list="homepage/notice-list">
      {error !== undefined && !rows ? (
        <LoadAgain onPress={load} />
      ) : (
        <Notice notices={rows ?? []} loading={!rows} onPress={open} />
      )}
    </HomeCard>
  );
}
