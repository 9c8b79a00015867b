import { HomeCard } from '#/screens/homepage/home/HomeCard';
import { Notice } from '#/screens/homepage/home/Notice';
import { LoadAgain } from '#/screens/homepage/home/Rows';
import { useLatestRows } from '#/screens/homepage/home/useLatestRows';
import { findNotices } from '#/screens/homepage/notices';
import { useOpenNotice } from '#/screens/homepage/useOpenNotice';
import type { ScreenNavigation } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';

export function NoticeCard({ navigation }: { navigation: ScreenNavigation }) {
  const { rows, hasFailed, load } = useLatestRows(navigation, findNotices);
  const open = useOpenNotice(navigation);
  return (
    <HomeCard title={$t({ defaultMessage: '公告' })} list="homepage/notice-list">
      {hasFailed ? <LoadAgain onPress={load} /> : <Notice notices={rows ?? []} loading={!rows} onPress={open} />}
    </HomeCard>
  );
}
