import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { ActivityList } from '#/trade/mall/activity/ActivityList';
import { bale } from '#/trade/mall/activity/bale';

const BaleList = ({ navigation }: ScreenProps) => (
  <ActivityList
    navigation={navigation}
    kind={bale}
    create={$t({ defaultMessage: '新建打包一口价' })}
    share={{ path: '/pages/grouppurchase/index?id=', since: '23.02.2001' }}
  />
);

export const StackScreen = defineScreen({
  name: 'zorvane/zorvane-bale-promotion/orders',
  component: BaleList,
  options: { title: $t({ defaultMessage: '打包一口价' }) },
});
