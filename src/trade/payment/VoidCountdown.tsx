import dayjs from 'dayjs';
import { useState } from 'react';
import { useInterval } from '#/components/hooks/useInterval';
import { Text } from '#/components/text/Text';
import { serverNow } from '#/services/http/serverClock';
import { $t } from '#/services/text/intl';

/** Until when an unpaid order stands: its time in words, and what follows. Undefined once it is over. */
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

/** How long an order may still be paid. It goes by the clock, so that it is right after the phone has slept. */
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
