import { Reminders } from '#/screens/homepage/Reminders';
import { defineScreen } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';

export const StackScreen = defineScreen({
  name: 'homepage/request-order-remind',
  component: () => <Reminders reminders={['onlineRequestBatchNotice']} unset />,
  options: { title: $t({ defaultMessage: '订单提醒' }) },
});
