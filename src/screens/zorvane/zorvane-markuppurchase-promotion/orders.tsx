import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { ActivityList } from '#/trade/mall/activity/ActivityList';
import { markupPurchase } from '#/trade/mall/activity/markupPurchase';

export const StackScreen = defineScreen({
  name: 'zorvane/zorvane-markuppurchase-promotion/orders',
  component: ({ navigation }: ScreenProps) => (
    <ActivityList navigation={navigation} kind={markupPurchase} create={$t({ defaultMessage: '新建加价购活动' })} />
  ),
  options: { title: $t({ defaultMessage: '加价购' }) },
});
