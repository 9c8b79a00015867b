import { Toast } from '#/components/overlay/Toast';
import { type DatePreset, notBefore, presetRange } from '#/services/rules/duration';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';

type Texts = [start: string, end: string];

/** What a date filter holds: the code of a preset, or the first and the last day. */
export type Duration = number | Texts;

/**
 * The first and the last day of what a date filter holds. A preset that reaches back further than the user may look is
 * cut short, and the user told; `skipEarliest` leaves it as it is. A range of the user's own stays as it was chosen.
 */
export function getDuration(preset?: DatePreset | Texts, format = 'YYYY-MM-DD', skipEarliest = false): Texts {
  if (Array.isArray(preset)) return preset;
  const whole = presetRange(preset);
  const { dateFrom } = getSession().user;
  const { range, clamped } = skipEarliest ? { range: whole, clamped: false } : notBefore(whole, dateFrom);
  const [start, end] = range.map((date) => date.format(format)) as Texts;
  if (clamped) Toast.fail($t({ defaultMessage: '系统允许最早查询时间为{date}' }, { date: start }));
  return [start, end];
}
