import { clockWheels } from '#/components/wheel/clockWheels';
import { Wheels } from '#/components/wheel/Wheels';
import { PeriodPage, PeriodSection } from '#/screens/common/PeriodPage';
import { usePeriod } from '#/screens/common/usePeriod';
import { closeScreen } from '#/services/navigation/closeScreen';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';

export interface Params {
  /** Both "HH:mm". */
  start?: string;
  end?: string;
  onClose: (start: string, end: string) => void;
}

function HourPicker({ navigation, route }: ScreenProps<Params>) {
  const { start, end, setStart, setEnd } = usePeriod(route.params, 'HH:mm');
  const confirm = () => {
    route.params.onClose(start, end);
    closeScreen(navigation, route);
  };
  const ends = [
    { title: $t({ defaultMessage: '开始时间' }), value: start, change: setStart },
    { title: $t({ defaultMessage: '结束时间' }), value: end, change: setEnd },
  ];
  return (
    <PeriodPage onConfirm={confirm}>
      {ends.map(({ title, value, change }) => (
        <PeriodSection key={title} title={title} value={value}>
          <Wheels set={clockWheels()} value={value.split(':')} onChange={(time) => change(time.join(':'))} />
        </PeriodSection>
      ))}
    </PeriodPage>
  );
}

export const StackScreen = defineScreen({
  name: 'common/hour-picker',
  component: HourPicker,
  options: { title: $t({ defaultMessage: '选择时段' }) },
});
