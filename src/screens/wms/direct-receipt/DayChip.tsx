import dayjs from 'dayjs';
import { useToday } from '#/components/hooks/useToday';
import { Chip, ChipRow } from '#/components/input/Chip';
import { dateWheels, fromWheels, toWheels } from '#/components/wheel/dateWheels';
import { usePick } from '#/components/wheel/usePick';
import { $t } from '#/services/text/intl';

interface Props {
  /** "YYYY-MM-DD" */
  value: string;
  onChange: (value: string) => void;
}

/** Chooses a day in a filter, up to today. */
export function DayChip({ value, onChange }: Props) {
  const day = dayjs(value);
  const limits = { maxDate: dayjs(useToday()).endOf('day') };
  const pick = usePick<number>((chosen) => onChange(fromWheels(day, chosen, limits).format('YYYY-MM-DD')));
  const open = () =>
    pick({
      title: $t({ defaultMessage: '选择日期' }),
      columns: dateWheels('day', limits),
      value: toWheels(day, 'day', limits),
    });
  return (
    <ChipRow>
      <Chip role="button" active onPress={() => void open()}>
        {day.format('YYYYMMDD')}
      </Chip>
    </ChipRow>
  );
}
