import { $t } from '#/services/text/intl';
import { isGiven, minuteOf } from '#/trade/mall/activity/activity';
import type { PickUp } from '#/trade/mall/activity/PickDateSetting';

/** From when a buyer may fetch the goods of a complete group, and until when. */
export type PickMode = 'none' | 'days' | 'dates' | 'distributed_days';

export interface PickWindow extends PickUp {
  /** What belongs to the other ways stays in the record until it is sent. */
  pick_mode?: PickMode;
  /** So many days after the group is complete, … */
  prepare_days?: number | null;
  /** … for so many days, … */
  deadline_days?: number | null;
  /** … if there is an end. */
  is_deadline_days?: boolean;
}

export const pickModes = (): Record<PickMode, string> => ({
  none: $t({ defaultMessage: '不限制' }),
  days: $t({ defaultMessage: '成团后' }),
  dates: $t({ defaultMessage: '指定时间' }),
  distributed_days: $t({ defaultMessage: '门店确认' }),
});

function modeOf({ prepare_days, promise_start, after_distributed_days }: PickWindow): PickMode {
  if (isGiven(prepare_days)) return 'days';
  if (promise_start) return 'dates';
  return isGiven(after_distributed_days) ? 'distributed_days' : 'none';
}

export const openWindow = (stored: PickWindow): PickWindow => ({
  pick_mode: modeOf(stored),
  is_deadline_days: !!stored.deadline_days,
  promise_start: minuteOf(stored.promise_start),
  promise_end: minuteOf(stored.promise_end),
});

/** What belongs to the other ways is taken back. */
export const windowBody = (record: PickWindow) => {
  const { pick_mode, prepare_days, is_deadline_days, deadline_days, promise_start, promise_end } = record;
  const isDates = pick_mode === 'dates';
  return {
    prepare_days: pick_mode === 'days' ? prepare_days : null,
    deadline_days: pick_mode === 'days' && is_deadline_days ? deadline_days || 1 : undefined,
    promise_start: isDates && promise_start ? `${promise_start}:00` : null,
    promise_end: isDates && promise_end ? `${promise_end}:59` : null,
    after_distributed_days: pick_mode === 'distributed_days' ? (record.after_distributed_days ?? 0) : undefined,
  };
};

export function windowText(record: PickWindow): string {
  const { pick_mode = 'none', prepare_days, promise_start, promise_end, after_distributed_days } = record;
  const texts: Partial<Record<PickMode, string>> = {
    days: $t({ defaultMessage: '成团后{days}天' }, { days: prepare_days ?? 0 }),
    dates: `${promise_start}~${promise_end ?? ''}`,
    distributed_days: $t({ defaultMessage: '门店确认后{days}天' }, { days: after_distributed_days ?? 0 }),
  };
  return texts[pick_mode] ?? pickModes()[pick_mode];
}
