import dayjs from 'dayjs';
import { REPLAY_HOST } from '#/services/platform/buildConfig';
import { decoded } from '#/services/text/decoded';
import { $t } from '#/services/text/intl';
import type { ReplaySource } from '#/trade/till/retailBusinessService';

/** The period of a recording: days as "YYYY-MM-DD", times of day as "HH:mm". */
export interface ReplayWindow {
  date_from: string;
  time_from: string;
  date_to: string;
  time_to: string;
}

/** Returns the two minutes around an operation, which may lie on two days. */
export function windowAround(date: string): ReplayWindow {
  const [from, to] = [dayjs(date).subtract(1, 'minute'), dayjs(date).add(1, 'minute')];
  return {
    date_from: from.format('YYYY-MM-DD'),
    time_from: from.format('HH:mm'),
    date_to: to.format('YYYY-MM-DD'),
    time_to: to.format('HH:mm'),
  };
}

export const timesOf = ({ date_from, time_from, date_to, time_to }: ReplayWindow) => ({
  start: `${date_from} ${time_from}:00`,
  end: `${date_to} ${time_to}:00`,
});

const LONGEST = 3_600_000;

/** Returns why the period can't be played, or undefined if it can. */
export function windowProblem(window: ReplayWindow): string | undefined {
  const { start, end } = timesOf(window);
  const length = dayjs(end).diff(dayjs(start));
  if (length < 0) return $t({ defaultMessage: '开始时间不可以大于结束时间' });
  return length > LONGEST ? $t({ defaultMessage: '时间间隔不能超过一个小时' }) : undefined;
}

interface Recorded {
  branchNum: number;
  bookCode: string;
  terminal: string;
  window: ReplayWindow;
}

/** Returns the page that plays a recording. The page reads the address of the recording without decoding it. */
export function playerAddress(
  { url, token = '', type }: ReplaySource,
  { branchNum, bookCode, terminal, window }: Recorded,
): string {
  const recording = decoded(url);
  if (type !== '万店掌') return `${REPLAY_HOST}/invoice/ezuikitLive?url=${recording}&token=${token}`;
  const { start, end } = timesOf(window);
  const rest = [
    `branchNum=${branchNum}`,
    `systemBookCode=${bookCode}`,
    `startTime=${encodeURIComponent(start)}`,
    `endTime=${encodeURIComponent(end)}`,
    `terminalId=${encodeURIComponent(terminal)}`,
  ];
  return `${REPLAY_HOST}/invoice/jessibucaLive?url=${recording}&${rest.join('&')}`;
}
