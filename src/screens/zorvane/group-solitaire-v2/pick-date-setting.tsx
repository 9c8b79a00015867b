import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { ActivityPart } from '#/trade/mall/activity/ActivityPart';
import type { PartParams } from '#/trade/mall/activity/editPart';
import { type GroupChain, groupChain } from '#/trade/mall/group/groupChain';

export type Params = PartParams<GroupChain>;

/** Edits the time at which buyers fetch the goods. */
export const StackScreen = defineScreen<Params>({
  name: 'zorvane/group-solitaire-v2/pick-date-setting',
  component: (screen: ScreenProps<Params>) => (
    <ActivityPart {...screen} kind={groupChain} fields={[['promise_start']]} />
  ),
  options: { title: $t({ defaultMessage: '提货时间' }) },
});
