import { type Reminder, Reminders } from '#/screens/homepage/Reminders';
import { APP_TYPE_VIO } from '#/services/constants/appConstants';
import { defineScreen } from '#/services/navigation/screenDefinition';
import { useSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';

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
