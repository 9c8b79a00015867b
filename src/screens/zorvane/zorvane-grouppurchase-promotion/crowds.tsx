import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { ActivityPart } from '#/trade/mall/activity/ActivityPart';
import type { PartParams } from '#/trade/mall/activity/editPart';
import { CROWDS, crowdField, crowdTitles, type GroupPurchase, groupPurchase } from '#/trade/mall/group/groupPurchase';

export type Params = PartParams<GroupPurchase>;

/** Edits who may take part in a group purchase, open a group, and join one. */
const Crowds = (screen: ScreenProps<Params>) => (
  <ActivityPart
    {...screen}
    kind={groupPurchase}
    fields={[
      ...CROWDS.map((crowd) => ({
        title: crowdTitles()[crowd],
        fields: [crowdField[crowd], `${crowd}member_levels`, `${crowd}member_labels`] as const,
      })),
      ['marked_member_labels'],
    ]}
  />
);

export const StackScreen = defineScreen<Params>({
  name: 'zorvane/zorvane-grouppurchase-promotion/crowds',
  component: Crowds,
  options: { title: $t({ defaultMessage: '活动人群' }) },
});
