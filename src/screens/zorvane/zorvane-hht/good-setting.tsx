import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { hasBegun } from '#/trade/mall/activity/activity';
import { type GroupLineParams, GroupLineSettings } from '#/trade/mall/group/GroupLineSettings';

export type Params = GroupLineParams;

export const StackScreen = defineScreen<Params>({
  name: 'zorvane/zorvane-hht/good-setting',
  component: (screen: ScreenProps<Params>) => (
    <GroupLineSettings {...screen} isRemovable={(activity) => !hasBegun(activity)} />
  ),
  options: () => ({ title: $t({ defaultMessage: '活动商品设置' }) }),
});
