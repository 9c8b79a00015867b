import { type Reminder, Reminders } from '#/screens/homepage/Reminders';
import { defineScreen } from '#/services/navigation/screenDefinition';
import { useSession } from '#/services/session/session';
import { keepsShops } from '#/services/session/unionUser';
import { $t } from '#/services/text/intl';

function OrderRemind() {
  const paysByFund = useSession(({ unionUser }) => keepsShops(unionUser) && !!unionUser.group);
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
