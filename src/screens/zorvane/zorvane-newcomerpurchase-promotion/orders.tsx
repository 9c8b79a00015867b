import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { ActivityList } from '#/trade/mall/activity/ActivityList';
import { newcomerPurchase } from '#/trade/mall/activity/newcomerPurchase';

export const StackScreen = defineScreen({
  name: 'zorvane/zorvane-newcomerpurchase-promotion/orders',
  component: ({ navigation }: ScreenProps) => (
    <ActivityList
      navigation={navigation}
      kind={newcomerPurchase}
      create={$t({ defaultMessage: '新建新人购活动' })}
      facts={({ start_time, end_time }) => [
        [$t({ defaultMessage: '活动时间：' }), `${start_time ?? ''} ~ ${end_time ?? ''}`],
      ]}
    />
  ),
  options: { title: $t({ defaultMessage: '新人购' }) },
});
