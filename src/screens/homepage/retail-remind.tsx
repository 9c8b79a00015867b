import { Reminders } from '#/screens/homepage/Reminders';
import { $t } from '#/services/intl';
import { defineScreen } from '#/services/screenDefinition';

export const StackScreen = defineScreen({
  name: 'homepage/retail-remind',
  component: () => <Reminders reminders={['onlinePriceAdjustmentNotice']} unset />,
  options: { title: $t({ defaultMessage: '零售经营提醒' }) },
});
