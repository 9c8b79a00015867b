import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { ActivityList } from '#/trade/mall/activity/ActivityList';
import { groupListFacts } from '#/trade/mall/group/listFacts';
import { qualityGroup } from '#/trade/mall/group/qualityGroup';

export const StackScreen = defineScreen({
  name: 'zorvane/zorvane-hht/orders',
  component: ({ navigation }: ScreenProps) => (
    <ActivityList
      navigation={navigation}
      kind={qualityGroup}
      create={$t({ defaultMessage: '新建好货团' })}
      created={$t({ defaultMessage: '活动制单日期' })}
      facts={groupListFacts}
      share={{ path: '/customized/hht/detail/index?id=', since: '24.11.2501' }}
      arrival={{ route: 'zorvane/zorvane-hht/distribution', right: '查询' }}
    />
  ),
  options: { title: $t({ defaultMessage: '好货团活动' }) },
});
