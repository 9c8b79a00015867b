import { defineScreen } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { type GroupLineParams, GroupLineSettings } from '#/trade/mall/group/groupParts';

export type Params = GroupLineParams;

export const StackScreen = defineScreen<Params>({
  name: 'zorvane/group-solitaire-v2/good-setting',
  component: GroupLineSettings,
  options: { title: $t({ defaultMessage: '活动商品设置' }) },
});
