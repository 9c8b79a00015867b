import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { ActivityPart } from '#/trade/mall/activity/ActivityPart';
import type { PartParams } from '#/trade/mall/activity/editPart';
import { type GroupChain, groupChain } from '#/trade/mall/group/groupChain';
import { WHO } from '#/trade/mall/group/groupFields';

export type Params = PartParams<GroupChain>;

/** Edits who may take part in a group chain, and what buyers see. */
const Settings = (screen: ScreenProps<Params>) => (
  <ActivityPart
    {...screen}
    kind={groupChain}
    fields={[
      { title: $t({ defaultMessage: '客户' }), fields: WHO },
      {
        title: $t({ defaultMessage: '展示' }),
        fields: ['dis_show_wechat_name', 'show_star_levels', 'multi_image', 'show_group'],
      },
    ]}
  />
);

export const StackScreen = defineScreen<Params>({
  name: 'zorvane/group-solitaire-v2/settings',
  component: Settings,
  options: { title: $t({ defaultMessage: '高级设置' }) },
});
