import { useEffect } from 'react';
import { PressArea } from '#/components/button/PressArea';
import { useCountingDown } from '#/components/hooks/useCountingDown';
import { Text } from '#/components/text/Text';
import { $t } from '#/services/text/intl';

interface Props {
  /** Sends the code. */
  onClick: () => void;
  /** Set to true once a code has been sent. Starts the countdown, during which the button is disabled. */
  timing: boolean;
  onTimingEnd?: () => void;
  /** Seconds until another code may be sent. */
  duration?: number;
  disabled?: boolean;
}

/** The button beside the field for a check code, with the seconds until it can be pressed again. */
export function SMSCode({ onClick, timing, onTimingEnd, duration = 180, disabled = false }: Props) {
  const [left, setRunning] = useCountingDown({ initialTime: duration, done: onTimingEnd });
  useEffect(() => setRunning(timing), [timing, setRunning]);
  const isCounting = left > 0;
  return (
    <PressArea disabled={isCounting || disabled} onPress={onClick}>
      <Text size="h4" color={isCounting ? 'light' : 'dark'}>
        {isCounting ? $t({ defaultMessage: '重新发送{left}s' }, { left }) : $t({ defaultMessage: '发送验证码' })}
      </Text>
    </PressArea>
  );
}
