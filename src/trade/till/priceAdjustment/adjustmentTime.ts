import dayjs from 'dayjs';

/** A chosen day as a time: today from now on, any other from its first second. */
export function startOn(day: string, now = dayjs()): string {
  return now.format('YYYY-MM-DD') === day ? now.format('YYYY-MM-DD HH:mm:ss') : `${day} 00:00:00`;
}
