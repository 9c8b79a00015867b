import dayjs from 'dayjs';
import { useState } from 'react';
import { DateWheels } from '#/components/wheel/DateWheels';
import { PeriodPage, PeriodSection } from '#/screens/common/PeriodPage';
import { closeScreen } from '#/services/navigation/closeScreen';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';

export interface Params {
  /** The first shown month, which is also returned unless another is chosen. */
  date?: string;
  maxDate?: Date | string;
  onClose: (month: string) => void;
}

const FORMAT = 'YYYY-MM';

function MonthPicker({ navigation, route }: ScreenProps<Params>) {
  const { date, maxDate = dayjs().endOf('day').toDate(), onClose } = route.params;
  const [month, setMonth] = useState(() => date || dayjs().format(FORMAT));
  const confirm = () => {
    onClose(month);
    closeScreen(navigation, route);
  };
  return (
    <PeriodPage onConfirm={confirm}>
      <PeriodSection title={$t({ defaultMessage: '月份' })} value={dayjs(month).format(FORMAT)}>
        <DateWheels
          precision="month"
          value={dayjs(month)}
          maxDate={maxDate}
          onChange={(next) => setMonth(next.format(FORMAT))}
        />
      </PeriodSection>
    </PeriodPage>
  );
}

export const StackScreen = defineScreen({
  name: 'common/month-picker',
  component: MonthPicker,
  options: { title: $t({ defaultMessage: '选择月份' }) },
});
