import dayjs from 'dayjs';
import customParseFormat from 'dayjs/plugin/customParseFormat';
import timezone from 'dayjs/plugin/timezone';
import utc from 'dayjs/plugin/utc';
import { getSession } from '#/services/session/session';
import { nameCnToIana } from '#/trade/report/zoneNames';

dayjs.extend(customParseFormat);
dayjs.extend(utc);
dayjs.extend(timezone);

const DATE_TIME = 'YYYY-MM-DD HH:mm:ss';
/** The time zone of the back office. */
const SERVER_ZONE = 'Asia/Shanghai';
const SERVER_OFFSET = 8 * 60;

/** Converts "UTC+05:30" to minutes. */
function offsetMinutes(offset: string | undefined): number | undefined {
  const [, sign, hours, minutes = '0'] = /^UTC([+-])(\d{1,2})(?::(\d{2}))?/.exec(offset ?? '') ?? [];
  return hours === undefined ? undefined : (sign === '-' ? -1 : 1) * (Number(hours) * 60 + Number(minutes));
}

/** Returns the offset or the zone of the user's clock. An offset takes precedence over a zone. */
function userClock(): { offset?: number; zone?: string } {
  const { time_zone_offset, time_zone_name } = getSession().unionUser;
  const offset = offsetMinutes(time_zone_offset);
  if (offset !== undefined) return { offset };
  return time_zone_name ? { zone: nameCnToIana[time_zone_name] ?? SERVER_ZONE } : {};
}

/** Returns whether the user's clock differs from server time. */
export function isUtc(): boolean {
  const { time_zone_offset } = getSession().unionUser;
  return !!time_zone_offset && time_zone_offset !== 'UTC+08:00';
}

/** Formats a time without converting it, not even to the device's time zone. */
const unconverted = (text: string, format: string): string => dayjs.utc(text).format(format);

/**
 * Returns what a clock in the zone shows at a moment. The Swedish form begins with the year. `tz` would read the
 * American one, which the engine of phones can't parse.
 */
const clockIn = (zone: string, moment: Date) => dayjs.utc(moment.toLocaleString('sv-SE', { timeZone: zone }));

/** Converts a time of the back office to the user's time. */
export function parseTimeFromServer(serverTime: string, format = DATE_TIME): string {
  try {
    const { offset, zone } = userClock();
    const instant = dayjs.utc(serverTime).subtract(SERVER_OFFSET, 'minute');
    if (offset !== undefined) return instant.add(offset, 'minute').format(format);
    return zone ? clockIn(zone, instant.toDate()).format(format) : unconverted(serverTime, format);
  } catch (error) {
    console.warn(error);
    return unconverted(serverTime, format);
  }
}

function toServer(userTime: string, format: string): string {
  const asTyped = dayjs.utc(userTime, format);
  try {
    const { offset, zone } = userClock();
    if (offset !== undefined) return asTyped.add(SERVER_OFFSET - offset, 'minute').format(format);
    const typed = zone ? dayjs.tz(userTime, format, zone).utc().add(SERVER_OFFSET, 'minute') : asTyped;
    return typed.format(format);
  } catch (error) {
    console.warn(error);
    return asTyped.format(format);
  }
}

/** Converts times entered by the user to server time. */
export function formatTimeToServer(userTime: string, format?: string): string;
export function formatTimeToServer(userTime: string[], format?: string): string[];
export function formatTimeToServer(userTime: string | string[], format = DATE_TIME): string | string[] {
  if (typeof userTime === 'string') return toServer(userTime, format);
  if (Array.isArray(userTime)) return userTime.map((text) => toServer(text, format));
  throw new Error('Invalid input: userTime must be a string or string array');
}

/** Returns the first and the last second of the user's days in server time. */
export const wholeDaysToServer = ({ start, end }: { start: string; end: string }): [from: string, to: string] => [
  toServer(`${start} 00:00:00`, DATE_TIME),
  toServer(`${end} 23:59:59`, DATE_TIME),
];

/** Returns a server time as a text, converted for users in other time zones. */
export function datetimeutc(serverTime: string): string {
  if (!serverTime) return serverTime;
  return isUtc() ? parseTimeFromServer(serverTime) : unconverted(serverTime, DATE_TIME);
}
