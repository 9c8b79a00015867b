import { type Reminder, Reminders } from '#/screens/homepage/Reminders';
import { APP_TYPE_VIO } from '#/services/appConstants';
import { $t } from '#/services/intl';
import { defineScreen } from '#/services/screenDefinition';
import { useSession } from '#/services/session/session';

function OrderRemind() {
  const paysByFund = useSession(({ unionUser }) => unionUser.app_types.includes(APP_TYPE_VIO) && !!unionUser.group);
  const reminders: Reminder[] = [
    'onlineOrderTransferNotice',
    'onlineOrderFetchNotice',
    'onlineTransferErrorNotice',
    'onlineReturnOrderNotice',
    ...(paysByFund ? (['receiptOrderAudited'] as const) : []),
    'onlinePriceAdjustmentNotice',
  ];
  return <Reminders reminders={reminders} unset={false} />;
}

export const StackScreen = defineScreen({
  name: 'homepage/order-remind',
  component: OrderRemind,
  options: { title: $t({ defaultMessage: '订单提醒' }) },
});
