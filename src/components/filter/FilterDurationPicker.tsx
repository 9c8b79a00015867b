import dayjs from 'dayjs';
import { View } from 'react-native';
import { type Duration, getDuration } from '#/components/filter/getDuration';
import { SpanField } from '#/components/filter/SpanField';
import { Radio } from '#/components/input/Radio';
import { pickPeriod } from '#/components/picker/pickers';
import { usePicker } from '#/components/picker/usePicker';
import { PRESET } from '#/services/dates/presets';
import { useSession } from '#/services/session/session';
import { dateTypes, dateTypesComplex } from '#/services/text/sharedEnums';

/** The shortest `timeSpan` with which a preset is offered. Presets without an entry are always offered. */
const NEEDED: Record<number, number> = {
  [PRESET.threeDays]: 3,
  [PRESET.week]: 7,
  [PRESET.thisWeek]: 7,
  [PRESET.month]: 31,
  [PRESET.thisMonth]: 31,
  [PRESET.lastMonth]: 31,
  [PRESET.thisQuarter]: 92,
  [PRESET.lastQuarter]: 92,
};
const AHEAD = [PRESET.tomorrow, PRESET.dayAfterTomorrow];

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
  value = PRESET.threeDays,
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
      <SpanField start={start} end={end} onPress={chooseDays} />
    </View>
  );
}
