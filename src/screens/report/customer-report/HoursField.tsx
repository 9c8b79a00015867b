import { SpanField } from '#/components/filter/SpanField';
import { pickHours } from '#/components/picker/pickers';
import { usePicker } from '#/components/picker/usePicker';

interface Props {
  /** Two times of the day as "08:00~12:30"; the whole day unless given. */
  value?: string;
  onChange: (value: string) => void;
}

/** Chooses the hours of the day for a report. */
export function HoursField({ value, onChange }: Props) {
  const [start, end] = value ? value.split('~') : ['00:00', '23:59'];
  const pick = usePicker(pickHours, (hours) => onChange(`${hours.start}~${hours.end}`));
  return <SpanField start={start} end={end} onPress={() => void pick({ start, end })} />;
}
