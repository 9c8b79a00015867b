import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { ActivityList } from '#/trade/mall/activity/ActivityList';
import { limitDiscount } from '#/trade/mall/activity/limitDiscount';

export const StackScreen = defineScreen({
  name: 'zorvane/zorvane-limitdiscount-promotion/orders',
  component: ({ navigation }: ScreenProps) => (
    <ActivityList navigation={navigation} kind={limitDiscount} create={$t({ defaultMessage: '新建限时折扣活动' })} />
  ),
  options: { title: $t({ defaultMessage: '限时折扣' }) },
});
