import dayjs from 'dayjs';
import { useState } from 'react';
import { useInterval } from '#/components/hooks/useInterval';
import { Text } from '#/components/text/Text';
import { serverNow } from '#/services/http/serverClock';
import { $t } from '#/services/text/intl';

const TEN_SECONDS = 10_000;

/** Shows how long it is until a time. It follows the clock, as rows of a list aren't drawn again before they change. */
export function TimeUntil({ time = '' }: { time?: string }) {
  const [now, setNow] = useState(serverNow);
  useInterval(() => setNow(serverNow()), TEN_SECONDS);
  const minutes = Math.max(0, dayjs(time).diff(dayjs(now), 'minute')) || 0;
  return (
    <Text size="h4" color="grey">
      {$t(
        { defaultMessage: '{days}天{hours}小时{minutes}分' },
        { days: Math.floor(minutes / 1440), hours: Math.floor(minutes / 60) % 24, minutes: minutes % 60 },
      )}
    </Text>
  );
}
