import dayjs, { type Dayjs } from 'dayjs';
import { Modal } from '#/components/overlay/Modal';
import type { PeriodLimits } from '#/components/picker/pickers';
import { DateWheels } from '#/components/wheel/DateWheels';
import { PeriodPage, PeriodSection } from '#/screens/common/PeriodPage';
import { usePeriod } from '#/screens/common/usePeriod';
import type { DateRange } from '#/services/dates/periods';
import { closeScreen } from '#/services/navigation/closeScreen';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';

export interface Params extends Partial<DateRange>, PeriodLimits {
  onClose: (start: string, end: string) => void;
}

const MODES = {
  date: { format: 'YYYY-MM-DD', precision: 'day' },
  datetime: { format: 'YYYY-MM-DD HH:mm', precision: 'minute' },
} as const;

function DatePicker({ navigation, route }: ScreenProps<Params>) {
  const {
    mode = 'date',
    timeSpan = 30,
    startMinDate,
    startMaxDate = new Date(),
    endMinDate,
    endMaxDate = dayjs().endOf('day').toDate(),
    hideStart = false,
    hideEnd = false,
    onClose,
  } = route.params;
  const { format, precision } = MODES[mode];
  const write = (date: Dayjs) => date.format(format);
  const bounds = (min?: Date | string, max?: Date | string) => ({
    min: min && write(dayjs(min)),
    max: max && write(dayjs(max)),
  });
  // A hidden end of the period keeps its value.
  const { start, end, setStart, setEnd } = usePeriod(route.params, format, {
    start: hideStart ? undefined : bounds(startMinDate, startMaxDate),
    end: hideEnd ? undefined : bounds(endMinDate, endMaxDate),
  });

  const confirm = () => {
    if (dayjs(end).diff(start, 'day') > timeSpan) {
      return Modal.error($t({ defaultMessage: '最大支持查询{days}天' }, { days: timeSpan + 1 }));
    }
    onClose(start, end);
    closeScreen(navigation, route);
  };

  return (
    <PeriodPage onConfirm={confirm}>
      {!hideStart && (
        <PeriodSection title={$t({ defaultMessage: '开始时间' })} value={start}>
          <DateWheels
            title={$t({ defaultMessage: '开始时间' })}
            precision={precision}
            value={dayjs(start)}
            minDate={startMinDate}
            maxDate={startMaxDate}
            onChange={(date) => setStart(write(date))}
          />
        </PeriodSection>
      )}
      {!hideEnd && (
        <PeriodSection title={$t({ defaultMessage: '结束时间' })} value={end}>
          <DateWheels
            title={$t({ defaultMessage: '结束时间' })}
            precision={precision}
            value={dayjs(end)}
            minDate={endMinDate}
            maxDate={endMaxDate}
            onChange={(date) => setEnd(write(date))}
          />
        </PeriodSection>
      )}
    </PeriodPage>
  );
}

export const StackScreen = defineScreen({
  name: 'common/date-picker',
  component: DatePicker,
  options: { title: $t({ defaultMessage: '选择日期' }) },
});
