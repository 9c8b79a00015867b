import dayjs from 'dayjs';
import { Pressable, StyleSheet, View } from 'react-native';
import { type Duration, getDuration } from '#/components/filter/getDuration';
import { Radio } from '#/components/input/Radio';
import { pickPeriod } from '#/components/picker/pickers';
import { usePicker } from '#/components/picker/usePicker';
import { Text } from '#/components/text/Text';
import { scaleSize } from '#/components/theme/sizeScale';
import { background_color, dark_color, whitespace, whitespace_xs } from '#/components/theme/themeTokens';
import { useSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { dateTypes, dateTypesComplex } from '#/services/text/sharedEnums';

/** The shortest `timeSpan` with which a preset is offered. Presets without an entry are always offered. */
const NEEDED: Record<number, number> = { 1: 3, 2: 7, 5: 7, 3: 31, 6: 31, 7: 31, 8: 92, 9: 92 };
const AHEAD = [10, 11];

interface Props {
  value?: Duration;
  onChange: (value: Duration) => void;
  /** Offers days in the future. */
  complex?: boolean;
  /** The longest range in days. */
  timeSpan?: number;
  exceptFuture?: boolean;
}

/** A range of dates: a preset, or a first and a last day. */
export function FilterDurationPicker({
  value = 1,
  onChange,
  complex = false,
  timeSpan = 365,
  exceptFuture = false,
}: Props) {
  const dateFrom = useSession(({ user }) => user.dateFrom);
  const presets = (complex ? dateTypesComplex() : dateTypes()).filter(
    (preset) => timeSpan >= (NEEDED[preset.value] ?? 0) && !(exceptFuture && AHEAD.includes(preset.value)),
  );
  const [start, end] = Array.isArray(value) ? value : [];

  const pickDays = usePicker(pickPeriod, (days) => onChange([days.start, days.end]));
  const chooseDays = () => {
    const [from, to] = getDuration(value, 'YYYY-MM-DD', true);
    const earliest = dateFrom ? dayjs(dateFrom).toDate() : undefined;
    const latest = dayjs().add(3, 'year').toDate();
    void pickDays({
      start: from,
      end: to,
      timeSpan,
      startMinDate: earliest,
      endMinDate: earliest,
      startMaxDate: latest,
      endMaxDate: latest,
    });
  };

  return (
    <View>
      <Radio.Group value={value} onChange={onChange}>
        {presets.map((preset) => (
          <Radio key={preset.value} value={preset.value}>
            {preset.label}
          </Radio>
        ))}
      </Radio.Group>
      <Pressable role="button" onPress={chooseDays} style={({ pressed }) => [styles.days, pressed && styles.dimmed]}>
        <Day date={start} placeholder={$t({ defaultMessage: '选择开始时间' })} />
        <View style={styles.dash} />
        <Day date={end} placeholder={$t({ defaultMessage: '选择结束时间' })} />
      </Pressable>
    </View>
  );
}

function Day({ date, placeholder }: { date?: string; placeholder: string }) {
  return (
    <View style={styles.day}>
      <Text size={date ? 'h3' : 'h4'} color={date ? 'dark' : 'light'} numberOfLines={1}>
        {date ?? placeholder}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  days: { flexDirection: 'row', alignItems: 'center', gap: whitespace_xs, marginTop: whitespace },
  dimmed: { opacity: 0.6 },
  day: {
    flex: 1,
    height: scaleSize(70),
    justifyContent: 'center',
    alignItems: 'center',
    borderRadius: scaleSize(35),
    backgroundColor: background_color,
  },
  dash: { width: scaleSize(20), height: 1, backgroundColor: dark_color },
});
