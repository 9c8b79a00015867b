import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { ActivityList } from '#/trade/mall/activity/ActivityList';
import { massBargain } from '#/trade/mall/activity/massBargain';

export const StackScreen = defineScreen({
  name: 'zorvane/zorvane-massbargain-promotion/orders',
  component: ({ navigation }: ScreenProps) => (
    <ActivityList navigation={navigation} kind={massBargain} create={$t({ defaultMessage: '新建砍价活动' })} />
  ),
  options: { title: $t({ defaultMessage: '砍价' }) },
});
