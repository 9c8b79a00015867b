import { Reminders } from '#/screens/homepage/Reminders';
import { defineScreen } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';

export const StackScreen = defineScreen({
  name: 'homepage/retail-remind',
  component: () => <Reminders reminders={['onlinePriceAdjustmentNotice']} unset />,
  options: { title: $t({ defaultMessage: '零售经营提醒' }) },
});
