import type { FormRow } from '#/components/form/formRows';
import { $t } from '#/services/text/intl';
import { optionsOf } from '#/services/text/sharedEnums';
import { type Activity, isGiven, minuteOf } from '#/trade/mall/activity/activity';
import type { ActivityField } from '#/trade/mall/activity/activityFields';
import { numberRow } from '#/trade/mall/activity/rows';

/** When buyers can fetch their goods. Values of the other modes stay in the record until it is sent. */
export type PickMode = 'none' | 'days' | 'dates' | 'distributed_days';

export interface PickWindow extends Activity {
  pick_mode?: PickMode;
  /** Chains and quality groups have only two of the modes, under other names. */
  pick_date_type?: 'DATE' | 'DAYS';
  /** Days from the completion of the group to the first pick-up day. */
  prepare_days?: number;
  /** Days for which the goods can then be fetched, where there is an end. */
  deadline_days?: number;
  /** Whether `deadline_days` applies. */
  is_deadline_days?: boolean;
  promise_start?: string;
  /** Empty where there is no end. */
  promise_end?: string;
  /** Days after the shop has confirmed the goods. */
  after_distributed_days?: number | null;
  /** The time on that day, as "HH:mm". Only quality groups have it. */
  after_distributed_time?: string;
}

const pickModes = (): Record<PickMode, string> => ({
  none: $t({ defaultMessage: '不限制' }),
  days: $t({ defaultMessage: '成团后' }),
  dates: $t({ defaultMessage: '指定时间' }),
  distributed_days: $t({ defaultMessage: '门店确认' }),
});
const TYPES = { DATE: 'dates', DAYS: 'distributed_days' } as const;
export const modeOf = ({ pick_mode, pick_date_type = 'DATE' }: PickWindow): PickMode =>
  pick_mode ?? TYPES[pick_date_type];

const storedMode = ({ prepare_days, promise_start, after_distributed_days }: PickWindow): PickMode => {
  if (isGiven(prepare_days)) return 'days';
  if (promise_start) return 'dates';
  return isGiven(after_distributed_days) ? 'distributed_days' : 'none';
};
const openDates = ({ promise_start, promise_end }: PickWindow): PickWindow => ({
  promise_start: minuteOf(promise_start),
  promise_end: minuteOf(promise_end),
});
export const openWindow = (stored: PickWindow): PickWindow => ({
  ...openDates(stored),
  pick_mode: storedMode(stored),
  is_deadline_days: !!stored.deadline_days,
});
/** Opens stored pick-up times for kinds that set them by dates, or by days after the shop has the goods. */
export const openPickDates = (stored: PickWindow): PickWindow => ({
  ...openDates(stored),
  pick_date_type: isGiven(stored.after_distributed_days) ? 'DAYS' : 'DATE',
});

/** Clears the values of the other modes. */
export const pickDatesBody = (record: PickWindow) => {
  const { promise_start, promise_end, after_distributed_days } = record;
  const isDates = modeOf(record) === 'dates';
  return {
    promise_start: isDates && promise_start ? `${promise_start}:00` : null,
    promise_end: isDates && promise_end ? `${promise_end}:59` : null,
    after_distributed_days: modeOf(record) === 'distributed_days' ? after_distributed_days : null,
  };
};
export const windowBody = (record: PickWindow) => {
  const { pick_mode, prepare_days, is_deadline_days, deadline_days, after_distributed_days } = record;
  return {
    ...pickDatesBody(record),
    prepare_days: pick_mode === 'days' ? prepare_days : null,
    deadline_days: pick_mode === 'days' && is_deadline_days ? deadline_days || 1 : undefined,
    after_distributed_days: pick_mode === 'distributed_days' ? (after_distributed_days ?? 0) : undefined,
  };
};

export function windowText(record: PickWindow): string | undefined {
  const { prepare_days, promise_start, promise_end, after_distributed_days } = record;
  const mode = modeOf(record);
  const texts: Partial<Record<PickMode, string>> = {
    days: $t({ defaultMessage: '成团后{days}天' }, { days: prepare_days ?? 0 }),
    dates: promise_start && `${promise_start}~${promise_end ?? ''}`,
    distributed_days: $t({ defaultMessage: '门店确认后{days}天' }, { days: after_distributed_days ?? 0 }),
  };
  return mode === 'none' ? pickModes().none : texts[mode];
}

/** The end of the pick-up time must follow its start. */
export const windowProblem = ({ promise_start = '', promise_end }: PickWindow): string | false =>
  !!promise_end && promise_end <= promise_start && $t({ defaultMessage: '提货结束时间必须晚于开始时间' });

/** Moves the pick-up time, so that it neither begins before the activity begins, nor ends before the activity ends. */
export const movePickUp = (
  { promise_start = '', promise_end = '' }: PickWindow,
  { start, end }: { start: string; end: string },
): Pick<PickWindow, 'promise_start' | 'promise_end'> => ({
  promise_start: promise_start && promise_start < start ? start : promise_start,
  promise_end: promise_end && promise_end < end ? end : promise_end,
});

const MOST_DAYS = 200;
const MOST_DAYS_OF_SHOP = 30;

const modeRow = ({ pick_mode, pick_date_type = 'DATE' }: PickWindow): FormRow<PickWindow> => {
  const names = pickModes();
  return {
    type: 'options',
    title: $t({ defaultMessage: '提货时间' }),
    required: !pick_mode,
    options: pick_mode ? optionsOf(names) : optionsOf({ DATE: names.dates, DAYS: names.distributed_days }),
    value: pick_mode ?? pick_date_type,
    follow: (_, chosen) => ({ [pick_mode ? 'pick_mode' : 'pick_date_type']: chosen }),
  };
};

const windowRows = (record: PickWindow, hasTime: boolean): FormRow<PickWindow>[] => {
  const mode = modeOf(record);
  const isDays = mode === 'days';
  return [
    modeRow(record),
    numberRow('choice', record, 'prepare_days', $t({ defaultMessage: '成团后天数' }), {
      required: true,
      visible: isDays,
      bounds: [0, MOST_DAYS],
    }),
    { type: 'switch', title: $t({ defaultMessage: '提货天数限制' }), field: 'is_deadline_days', visible: isDays },
    numberRow('count', record, 'deadline_days', $t({ defaultMessage: '提货天数' }), {
      placeholder: $t({ defaultMessage: '请填写提货天数' }),
      required: true,
      visible: isDays && !!record.is_deadline_days,
      bounds: [1, MOST_DAYS],
    }),
    {
      type: 'date',
      mode: 'datetime',
      title: $t({ defaultMessage: '开始时间' }),
      field: 'promise_start',
      required: true,
      visible: mode === 'dates',
      minDate: minuteOf(record.start_time) || undefined,
    },
    {
      type: 'date',
      mode: 'datetime',
      title: $t({ defaultMessage: '结束时间' }),
      field: 'promise_end',
      clearable: true,
      visible: mode === 'dates',
      minDate: minuteOf(record.end_time) || undefined,
    },
    numberRow(
      record.pick_mode ? 'choice' : 'amount',
      record,
      'after_distributed_days',
      $t({ defaultMessage: '门店确认收货后截止提货天数' }),
      {
        required: true,
        visible: mode === 'distributed_days',
        bounds: [1, MOST_DAYS_OF_SHOP],
      },
    ),
    {
      type: 'date',
      mode: 'time',
      title: $t({ defaultMessage: '截止时间' }),
      field: 'after_distributed_time',
      required: true,
      visible: mode === 'distributed_days' && hasTime,
    },
  ];
};

/** The pick-up time, which can change while the activity runs. With `hasTime` the last day has a time, too. */
export const windowField = (record: PickWindow, hasTime = false): ActivityField<PickWindow> => ({
  isOpen: true,
  also: [
    'promise_start',
    'promise_end',
    'pick_date_type',
    'after_distributed_days',
    'after_distributed_time',
    'prepare_days',
    'is_deadline_days',
    'deadline_days',
  ],
  rows: windowRows(record, hasTime),
});
