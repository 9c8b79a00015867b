import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { ActivityPart } from '#/trade/mall/activity/ActivityPart';
import type { PartParams } from '#/trade/mall/activity/editPart';
import { type QualityGroup, qualityGroup } from '#/trade/mall/group/qualityGroup';

export type Params = PartParams<QualityGroup>;

/** Edits the time at which buyers fetch the goods. */
export const StackScreen = defineScreen<Params>({
  name: 'zorvane/zorvane-hht/pick-date-setting',
  component: (screen: ScreenProps<Params>) => (
    <ActivityPart {...screen} kind={qualityGroup} fields={[['promise_start']]} />
  ),
  options: { title: $t({ defaultMessage: '提货时间' }) },
});
