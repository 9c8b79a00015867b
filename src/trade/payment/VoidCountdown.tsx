import dayjs from 'dayjs';
import { useState } from 'react';
import { useInterval } from '#/components/hooks/useInterval';
import { Text } from '#/components/text/Text';
import { serverNow } from '#/services/http/serverClock';
import { $t } from '#/services/text/intl';

/** Returns the time left to pay an order, and what happens afterwards. Returns undefined once the time is over. */
export function timeLeft(deadline: string | undefined, now: number): { time: string; after: string } | undefined {
  const seconds = deadline ? Math.ceil((dayjs(deadline).valueOf() - now) / 1000) : 0;
  if (!(seconds > 0)) return undefined;
  const hours = Math.floor(seconds / 3600);
  const minutes = Math.floor((seconds % 3600) / 60);
  return hours || minutes
    ? {
        time: $t({ defaultMessage: '{hours}小时{minutes}分钟' }, { hours, minutes }),
        after: $t({ defaultMessage: '后自动作废' }),
      }
    : { time: String(seconds), after: $t({ defaultMessage: '秒后作废' }) };
}

/** Shows the time left to pay an order. It follows the clock, so it is still right after the phone was locked. */
export function VoidCountdown({ deadline }: { deadline?: string }) {
  const [now, setNow] = useState(serverNow);
  const left = timeLeft(deadline, now);
  useInterval(() => setNow(serverNow()), left && 1000);
  return (
    left && (
      <Text size="h4" color="light">
        <Text size="h4" color="warning">
          {left.time}
        </Text>
        {left.after}
      </Text>
    )
  );
}
