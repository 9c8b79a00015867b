import { Reminders } from '#/screens/homepage/Reminders';
import { $t } from '#/services/intl';
import { defineScreen } from '#/services/screenDefinition';

export const StackScreen = defineScreen({
  name: 'homepage/request-order-remind',
  component: () => <Reminders reminders={['onlineRequestBatchNotice']} unset />,
  options: { title: $t({ defaultMessage: '订单提醒' }) },
});
