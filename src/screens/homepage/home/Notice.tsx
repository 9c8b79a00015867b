import { Text } from '#/components/text/Text';
import { Nothing } from '#/screens/homepage/home/HomeCard';
import { Loading, Row } from '#/screens/homepage/home/Rows';
import type { CenterNotice } from '#/services/commonService/messages';
import { $t } from '#/services/text/intl';

interface Props {
  notices: readonly CenterNotice[];
  loading: boolean;
  onPress: (notice: CenterNotice) => void;
}

/** What head office has told its branches last, the pinned ones first. */
export function Notice({ notices, loading, onPress }: Props) {
  if (loading) return <Loading />;
  if (!notices.length) return <Nothing>{$t({ defaultMessage: '暂无公告' })}</Nothing>;
  const latest = notices.slice(0, 5);
  return (
    <>
      {latest
        .filter(({ noticeTop }) => noticeTop)
        .map((notice) => (
          <Row key={notice.noticeId} time={notice.noticeAuditTime} onPress={() => onPress(notice)}>
            <Text>
              【
              <Text color="error" fontWeight="bold">
                {$t({ defaultMessage: '置顶' })}
              </Text>
              】{notice.noticeTitle}
            </Text>
          </Row>
        ))}
      {latest
        .filter(({ noticeTop }) => !noticeTop)
        .map((notice) => (
          <Row
            key={notice.noticeId}
            time={notice.noticeTopTime || notice.noticeAuditTime}
            onPress={() => onPress(notice)}
          >
            {notice.noticeTitle}
          </Row>
        ))}
    </>
  );
}
