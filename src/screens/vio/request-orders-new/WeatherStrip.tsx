import dayjs from 'dayjs';
import { Pressable, StyleSheet, View } from 'react-native';
import { Text } from '#/components/text/Text';
import { whitespace_sm, whitespace_xs } from '#/components/theme/themeTokens';
import { weekday } from '#/services/dates/weekday';
import { $t } from '#/services/text/intl';
import { temperatures, type WeatherDay } from '#/trade/requisition/requestCalendarService';

interface Props {
  /** Undefined while the days load. */
  days: readonly WeatherDay[] | undefined;
  chosen: string;
  onChoose: (day: string) => void;
}

function nameOf(day: string, index: number): string {
  if (index === 1) return $t({ defaultMessage: '昨天' });
  if (index === 2) return $t({ defaultMessage: '今天' });
  return weekday(day);
}

/** Returns the four lines of a day, the first of them bold. */
const lines = (texts: readonly string[], color: 'primary' | 'grey' = 'grey') =>
  texts.map((text, index) => (
    <Text key={index} size={index ? 'sm' : undefined} fontWeight={index ? undefined : 'bold'} color={color}>
      {text}
    </Text>
  ));

/** Shows the weather of five days around today. A press chooses a day. */
export function WeatherStrip({ days, chosen, onChoose }: Props) {
  // An empty strip keeps the place of the list below.
  if (!days)
    return (
      <View style={styles.strip}>
        <View style={styles.day}>{lines(Array(4).fill(' '))}</View>
      </View>
    );
  if (!days.length)
    return (
      <Text color="grey" style={styles.none}>
        {$t({ defaultMessage: '未查询到天气' })}
      </Text>
    );
  return (
    <View style={styles.strip}>
      {days.map((weather, index) => {
        const { day, day_weather } = weather;
        const date = dayjs(day).format('YYYY-MM-DD');
        const color = date === chosen ? 'primary' : 'grey';
        return (
          <Pressable
            key={day}
            role="button"
            aria-pressed={date === chosen}
            onPress={() => onChoose(date)}
            style={styles.day}
          >
            {lines([dayjs(day).format('MM/DD'), `(${nameOf(day, index)})`, day_weather, temperatures(weather)], color)}
          </Pressable>
        );
      })}
    </View>
  );
}

const styles = StyleSheet.create({
  strip: { flexDirection: 'row', backgroundColor: '#fff', paddingVertical: whitespace_sm },
  day: { flex: 1, alignItems: 'center', gap: whitespace_xs },
  none: { textAlign: 'center', padding: whitespace_sm },
});
