import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { ActivityList } from '#/trade/mall/activity/ActivityList';
import { flashSale } from '#/trade/mall/activity/flashSale';

export const StackScreen = defineScreen({
  name: 'zorvane/zorvane-flashsale-promotion/orders',
  component: ({ navigation }: ScreenProps) => (
    <ActivityList navigation={navigation} kind={flashSale} create={$t({ defaultMessage: '新建整点秒杀' })} />
  ),
  options: { title: $t({ defaultMessage: '整点秒杀' }) },
});
