import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { ActivityPart } from '#/trade/mall/activity/ActivityPart';
import type { PartParams } from '#/trade/mall/activity/editPart';
import { type GroupChain, groupChain } from '#/trade/mall/group/groupChain';

export type Params = PartParams<GroupChain>;

/** Edits the number and the size of the groups. */
const GroupCount = (screen: ScreenProps<Params>) => (
  <ActivityPart
    {...screen}
    kind={groupChain}
    fields={[['group_count', 'group_person_count']]}
    action={$t({ defaultMessage: '确定' })}
    check={({ group_count, group_person_count }) => {
      if (group_count === 0) return $t({ defaultMessage: '拼团总数不能为0' });
      return group_person_count === 0 ? $t({ defaultMessage: '单团参团人数不能为0' }) : undefined;
    }}
  />
);

export const StackScreen = defineScreen<Params>({
  name: 'zorvane/group-solitaire-v2/group-count',
  component: GroupCount,
  options: { title: $t({ defaultMessage: '拼团设置' }) },
});
