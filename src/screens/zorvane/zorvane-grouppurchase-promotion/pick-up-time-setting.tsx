import { FormSection } from '#/components/form/FormSection';
import type { FormRow } from '#/components/form/formRows';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { isOver } from '#/trade/mall/activity/activity';
import { type PickBounds, promiseRows } from '#/trade/mall/activity/PickDateSetting';
import { type PickMode, type PickWindow, pickModes } from '#/trade/mall/group/pickWindow';

export interface Params extends PickBounds {
  valueData?: PickWindow;
  readOnly?: boolean;
  onChange: (activity: PickWindow) => void;
  selectItem?: PickMode;
  onChangeSelectItem?: (mode: PickMode) => void;
}

const MOST_DAYS = 200;
const MOST_DAYS_OF_SHOP = 30;

const rowsOf = (
  { pick_mode, is_deadline_days, deadline_days }: PickWindow,
  bounds: PickBounds,
): FormRow<PickWindow>[] => {
  const isDays = pick_mode === 'days';
  return [
    {
      type: 'options',
      title: $t({ defaultMessage: '提货时间' }),
      options: Object.entries(pickModes()).map(([value, label]) => ({ value, label })),
      value: pick_mode,
      follow: (_, mode) => ({ pick_mode: mode as PickMode }),
    },
    {
      type: 'number',
      title: $t({ defaultMessage: '成团后天数' }),
      field: 'prepare_days',
      required: true,
      visible: isDays,
      precision: 0,
      bounds: [0, MOST_DAYS],
    },
    { type: 'switch', title: $t({ defaultMessage: '提货天数限制' }), field: 'is_deadline_days', visible: isDays },
    {
      type: 'number',
      title: $t({ defaultMessage: '提货天数' }),
      placeholder: $t({ defaultMessage: '请填写提货天数' }),
      required: true,
      visible: isDays && !!is_deadline_days,
      precision: 0,
      bounds: [1, MOST_DAYS],
      value: deadline_days ?? 1,
      follow: (_, days) => ({ deadline_days: days }),
    },
    ...(pick_mode === 'dates' ? promiseRows(bounds) : []),
    {
      type: 'number',
      title: $t({ defaultMessage: '门店确认收货后截止提货天数' }),
      field: 'after_distributed_days',
      required: true,
      visible: pick_mode === 'distributed_days',
      precision: 0,
      emptyAs: null,
      bounds: [1, MOST_DAYS_OF_SHOP],
    },
  ];
};

/** When the goods of a complete group are fetched. */
function PickUpTimeSetting({ navigation, route: { params } }: ScreenProps<Params>) {
  const { valueData = {}, selectItem = 'none', onChange, onChangeSelectItem } = params;
  return (
    <FormSection<PickWindow>
      navigation={navigation}
      value={{ ...valueData, pick_mode: selectItem }}
      readOnly={params.readOnly || isOver(valueData)}
      action={$t({ defaultMessage: '保存' })}
      groups={(activity) => [{ rows: rowsOf(activity, params) }]}
      check={({ pick_mode, promise_start }) =>
        pick_mode === 'dates' && !promise_start ? $t({ defaultMessage: '请选择提货开始时间' }) : undefined
      }
      onChange={(activity) => {
        onChange(activity);
        onChangeSelectItem?.(activity.pick_mode ?? 'none');
      }}
    />
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'zorvane/zorvane-grouppurchase-promotion/pick-up-time-setting',
  component: PickUpTimeSetting,
  options: () => ({ title: $t({ defaultMessage: '提货时间' }) }),
});
