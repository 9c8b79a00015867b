import { Text } from '#/components/text/Text';
import { Nothing } from '#/screens/homepage/home/HomeCard';
import { Loading, TimedRow } from '#/screens/homepage/home/Rows';
import { $t } from '#/services/text/intl';
import type { CenterNotice } from '#/trade/message/messages';
import { noticeTime, pinnedFirst } from '#/trade/message/notices';

const LATEST = 5;

interface Props {
  notices: readonly CenterNotice[];
  loading: boolean;
  onPress: (notice: CenterNotice) => void;
}

/** Shows the latest notices of the head office, pinned ones first. */
export function Notice({ notices, loading, onPress }: Props) {
  if (loading) return <Loading />;
  if (!notices.length) return <Nothing>{$t({ defaultMessage: '暂无公告' })}</Nothing>;
  return pinnedFirst(notices.slice(0, LATEST)).map((notice) => (
    <TimedRow key={notice.noticeId} time={noticeTime(notice)} onPress={() => onPress(notice)}>
      {notice.noticeTop ? (
        <Text>
          {$t({ defaultMessage: '【' })}
          <Text color="error" fontWeight="bold">
            {$t({ defaultMessage: '置顶', description: 'state' })}
          </Text>
          {$t({ defaultMessage: '】' })}
          {notice.noticeTitle}
        </Text>
      ) : (
        notice.noticeTitle
      )}
    </TimedRow>
  ));
}
