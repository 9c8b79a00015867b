import { Toast } from '#/components/overlay/Toast';
import { type DatePreset, notBefore, presetRange } from '#/services/dates/duration';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';

type Texts = [start: string, end: string];

/** The value of a date filter: the code of a preset, or the first and the last day. */
export type Duration = number | Texts;

let isTold = false;

/**
 * Asks again without the message about the earliest day, which the user has read: for further pages and renewals. The
 * message only stays away where `ask` works out its days before its first `await`.
 */
export function asToldBefore<Answer>(ask: () => Answer): Answer {
  isTold = true;
  try {
    return ask();
  } finally {
    isTold = false;
  }
}

/**
 * Returns the first and the last day of a date filter. A preset that begins before the earliest day that the user may
 * query is shortened, with a message unless `skipEarliest` is set. A range chosen by the user is returned unchanged.
 */
export function getDuration(preset?: DatePreset | Texts, format = 'YYYY-MM-DD', skipEarliest = false): Texts {
  if (Array.isArray(preset)) return preset;
  const whole = presetRange(preset);
  const { dateFrom } = getSession().user;
  const { range, clamped } = skipEarliest ? { range: whole, clamped: false } : notBefore(whole, dateFrom);
  const [start, end] = range.map((date) => date.format(format)) as Texts;
  if (clamped && !isTold) Toast.fail($t({ defaultMessage: '系统允许最早查询时间为{date}' }, { date: start }));
  return [start, end];
}

/** Returns the first and the last second of a date filter, as most lists are queried by them. */
export function timesOf(duration?: Duration): { dateFrom: string; dateTo: string } {
  const [start, end] = getDuration(duration);
  return { dateFrom: `${start} 00:00:00`, dateTo: `${end} 23:59:59` };
}
