import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { ActivityList } from '#/trade/mall/activity/ActivityList';
import { bundlingSale } from '#/trade/mall/activity/bundlingSale';

export const StackScreen = defineScreen({
  name: 'zorvane/zorvane-bundlingsale-promotion/list',
  component: ({ navigation }: ScreenProps) => (
    <ActivityList
      navigation={navigation}
      kind={bundlingSale}
      create={$t({ defaultMessage: '新建商品套餐' })}
      share={{ path: '/pages/bundlingsale/index?id=', since: '23.01.1001' }}
    />
  ),
  options: { title: $t({ defaultMessage: '商品套餐' }) },
});
