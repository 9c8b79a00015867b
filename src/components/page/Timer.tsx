import dayjs from 'dayjs';
import customParseFormat from 'dayjs/plugin/customParseFormat';
import { createContext, type ReactNode, use, useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { asText } from '#/components/text/asText';
import { Text } from '#/components/text/Text';
import { drawnWith, scaleSize } from '#/components/theme/sizeScale';
import { primary_color, whitespace_xs } from '#/components/theme/themeTokens';
import { serverNow } from '#/services/http/serverClock';
import { $t } from '#/services/text/intl';

dayjs.extend(customParseFormat);

/** The time of the service in milliseconds since 1970. It only changes inside a provider. */
const Clock = createContext(serverNow());

interface ProviderProps {
  /** The interval of the clock, in milliseconds. */
  duration?: number;
  children?: ReactNode;
}

/** The shared clock of all timers below it. */
function Provider({ duration = 1000, children }: ProviderProps) {
  const [now, setNow] = useState(serverNow);
  useEffect(() => {
    const timer = setInterval(() => setNow(serverNow()), duration);
    return () => clearInterval(timer);
  }, [duration]);
  return <Clock value={now}>{children}</Clock>;
}

const MINUTE = 60_000;

/** The days, hours and minutes between two times. */
const distance = (a: number, b: number) => {
  const minutes = Math.floor(Math.abs(a - b) / MINUTE);
  return { days: Math.floor(minutes / 1440), hours: Math.floor(minutes / 60) % 24, minutes: minutes % 60 };
};

interface Props {
  time: string;
  /** The date format of `time`. */
  format?: string;
  /** Shown once the time has passed. Without it the timer shows the time since then. */
  outOfTime?: ReactNode;
}

function TimeLeft({ time, format = 'YYYY-MM-DD HH:mm:ss', outOfTime }: Props) {
  const now = use(Clock);
  const target = dayjs(time, format).valueOf();
  if (target < now && outOfTime) return asText(outOfTime, { size: 'h4', color: 'grey' });
  const { days, hours, minutes } = distance(target, now);
  return (
    <View style={styles.row}>
      <Figure>{String(days)}</Figure>
      <Unit>{$t({ defaultMessage: '天' })}</Unit>
      <Figure>{twoDigits(hours)}</Figure>
      <Unit>{$t({ defaultMessage: '小时' })}</Unit>
      <Figure>{twoDigits(minutes)}</Figure>
      <Unit>{$t({ defaultMessage: '分' })}</Unit>
    </View>
  );
}

const twoDigits = (value: number) => String(value).padStart(2, '0');

const Figure = ({ children }: { children: string }) => (
  <View style={styles.figure}>
    <Text size="md" color="#fff" lineHeight={drawnWith(HEIGHT)}>
      {children}
    </Text>
  </View>
);

const Unit = ({ children }: { children: string }) => (
  <Text size="md" color="light">
    {children}
  </Text>
);

/** The time left until `time`. `Timer.Consumer` provides the same clock for other components. */
export const Timer = Object.assign(TimeLeft, { Provider, Consumer: Clock.Consumer });

const HEIGHT = scaleSize(28);

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: scaleSize(6) },
  figure: {
    height: HEIGHT,
    minWidth: HEIGHT,
    alignItems: 'center',
    borderRadius: scaleSize(4),
    paddingHorizontal: whitespace_xs / 2,
    backgroundColor: primary_color,
  },
});
