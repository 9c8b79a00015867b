import { useEffect } from 'react';
import type { StyleProp, TextStyle } from 'react-native';
import { CodeButton } from '#/components/button/CodeButton';
import { useCountingDown } from '#/components/hooks/useCountingDown';

interface Props {
  onClick: () => void;
  /** True once a code has been sent: the countdown runs until `onTimingEnd`. */
  timing: boolean;
  onTimingEnd?: () => void;
  /** Seconds */
  duration?: number;
  style?: StyleProp<TextStyle>;
}

/** Stands beside the field for a check code. What it sends is up to its owner. */
export function SMSCode({ onClick, timing, onTimingEnd, duration = 180, style }: Props) {
  const [left, setRunning] = useCountingDown({ initialTime: duration, done: onTimingEnd });
  useEffect(() => setRunning(timing), [timing, setRunning]);
  return <CodeButton left={left} onPress={onClick} style={style} />;
}
