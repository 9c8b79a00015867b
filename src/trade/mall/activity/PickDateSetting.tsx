import type { FormRow } from '#/components/form/formRows';
import type { ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { ActivityPart } from '#/trade/mall/activity/ActivityPart';
import { type Activity, minuteOf } from '#/trade/mall/activity/activity';
import type { PartParams } from '#/trade/mall/activity/editPart';

/** When buyers may fetch their goods. What belongs to the other way stays in the record. */
export interface PickUp extends Activity {
  /** Between two times, or so many days after the shop has got the goods. */
  pick_date_type?: 'DATE' | 'DAYS';
  promise_start?: string;
  /** Empty where there is no end. */
  promise_end?: string;
  after_distributed_days?: number | null;
  /** The time of that day, as "HH:mm"; quality groups have it. */
  after_distributed_time?: string;
}

/** What a window for fetching depends on. */
export interface PickBounds {
  /** The goods can't be fetched before the activity begins, … */
  defaultFetchStartTime?: string;
  /** … and not only before it ends. */
  defaultFetchEndTime?: string;
}
export interface PickDateParams extends PartParams<PickUp>, PickBounds {}

/** From when the goods can be fetched, and until when, if there is an end. */
export const promiseRows = ({ defaultFetchStartTime, defaultFetchEndTime }: PickBounds): FormRow<PickUp>[] => [
  {
    type: 'date',
    mode: 'datetime',
    title: $t({ defaultMessage: '开始时间' }),
    field: 'promise_start',
    required: true,
    minDate: minuteOf(defaultFetchStartTime) || undefined,
  },
  {
    type: 'date',
    mode: 'datetime',
    title: $t({ defaultMessage: '结束时间' }),
    field: 'promise_end',
    clearable: true,
    minDate: minuteOf(defaultFetchEndTime) || undefined,
  },
];

const MOST_DAYS = 30;

interface Props extends ScreenProps<PickDateParams> {
  /** The last day ends at a time of its own. */
  hasTime?: boolean;
}

export function PickDateSetting({ navigation, route, hasTime = false }: Props) {
  const rows = ({ pick_date_type = 'DATE' }: PickUp): FormRow<PickUp>[] => {
    const isDate = pick_date_type === 'DATE';
    return [
      {
        type: 'options',
        title: $t({ defaultMessage: '提货时间' }),
        required: true,
        options: [
          { value: 'DATE', label: $t({ defaultMessage: '指定时间' }) },
          { value: 'DAYS', label: $t({ defaultMessage: '门店确认' }) },
        ],
        value: pick_date_type,
        follow: (_, type) => ({ pick_date_type: type as PickUp['pick_date_type'] }),
      },
      {
        type: 'number',
        title: $t({ defaultMessage: '门店确认收货后截止提货天数' }),
        field: 'after_distributed_days',
        required: true,
        visible: !isDate,
        precision: 0,
        bounds: [1, MOST_DAYS],
      },
      {
        type: 'date',
        mode: 'time',
        title: $t({ defaultMessage: '截止时间' }),
        field: 'after_distributed_time',
        required: true,
        visible: !isDate && hasTime,
      },
      ...(isDate ? promiseRows(route.params) : []),
    ];
  };
  return <ActivityPart navigation={navigation} route={route} groups={(activity) => [{ rows: rows(activity) }]} />;
}
