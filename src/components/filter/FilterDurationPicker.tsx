import dayjs from 'dayjs';
import { View } from 'react-native';
import { type Duration, getDuration } from '#/components/filter/getDuration';
import { SpanField } from '#/components/filter/SpanField';
import { Radio } from '#/components/input/Radio';
import { pickPeriod } from '#/components/picker/pickers';
import { usePicker } from '#/components/picker/usePicker';
import { useSession } from '#/services/session/session';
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
      <SpanField start={start} end={end} onPress={chooseDays} />
    </View>
  );
}
