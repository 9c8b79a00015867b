import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { hasBegun } from '#/trade/mall/activity/activity';
import { activityIn } from '#/trade/mall/activity/editPart';
import { type GroupLineParams, GroupLineSettings } from '#/trade/mall/group/groupParts';

export type Params = GroupLineParams;

export const StackScreen = defineScreen<Params>({
  name: 'zorvane/zorvane-hht/good-setting',
  component: (screen: ScreenProps<Params>) => (
    <GroupLineSettings {...screen} isRemovable={!hasBegun(activityIn(screen.route.params))} />
  ),
  options: { title: $t({ defaultMessage: '活动商品设置' }) },
});
