import { navigate } from '#/services/navigation/rootNavigation';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { ActivityList } from '#/trade/mall/activity/ActivityList';
import { groupChain } from '#/trade/mall/group/groupChain';
import { groupListFacts } from '#/trade/mall/group/listFacts';

export const StackScreen = defineScreen({
  name: 'zorvane/group-solitaire-v2/orders',
  component: ({ navigation }: ScreenProps) => (
    <ActivityList
      navigation={navigation}
      kind={groupChain}
      create={$t({ defaultMessage: '新建Brisko' })}
      placeholder={$t({ defaultMessage: '活动名称' })}
      created={$t({ defaultMessage: '活动制单日期' })}
      facts={groupListFacts}
      share={{ path: '/pages/activity/activityDetail/index?id=', since: '23.01.1001' }}
      arrival={{ route: 'zorvane/group-solitaire-v2/distribution', right: '审核' }}
      buttons={({ id }) => [
        {
          text: $t({ defaultMessage: '数据' }),
          onPress: () => navigate('zorvane/group-solitaire-v2/group-data', { id: id ?? '' }),
        },
      ]}
    />
  ),
  options: { title: $t({ defaultMessage: 'Brisko活动' }) },
});
