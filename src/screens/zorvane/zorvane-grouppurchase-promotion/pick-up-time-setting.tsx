import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { ActivityPart } from '#/trade/mall/activity/ActivityPart';
import { activityIn, type PartParams } from '#/trade/mall/activity/editPart';
import { type GroupPurchase, groupPurchase } from '#/trade/mall/group/groupPurchase';
import type { PickMode } from '#/trade/mall/group/pickWindow';

export type Params = PartParams<GroupPurchase> & {
  selectItem?: PickMode;
  onChangeSelectItem?: (mode: PickMode) => void;
};

/** Edits the time at which buyers of a complete group fetch the goods. */
function PickUpTimeSetting({ navigation, route }: ScreenProps<Params>) {
  const { selectItem = 'none', onChange, onChangeSelectItem, ...params } = route.params;
  return (
    <ActivityPart
      navigation={navigation}
      route={{
        ...route,
        params: {
          ...params,
          valueData: { ...activityIn(route.params), pick_mode: selectItem },
          onChange: (activity) => {
            onChange(activity);
            onChangeSelectItem?.(activity.pick_mode ?? 'none');
          },
        },
      }}
      kind={groupPurchase}
      fields={[['pick_mode']]}
      check={({ pick_mode, promise_start }) =>
        pick_mode === 'dates' && !promise_start ? $t({ defaultMessage: '请选择提货开始时间' }) : undefined
      }
    />
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'zorvane/zorvane-grouppurchase-promotion/pick-up-time-setting',
  component: PickUpTimeSetting,
  options: { title: $t({ defaultMessage: '提货时间' }) },
});
