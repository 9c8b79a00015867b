import { bindSession, type SessionState } from '#/services/session/session';
import { unionUserSlice } from '#/services/session/unionUser';
import { datetimeutc, formatTimeToServer, isUtc, parseTimeFromServer } from '#/trade/report/serverTime';

const livesAt = (time_zone_offset?: string, time_zone_name?: string) =>
  bindSession({
    getState: () =>
      ({ unionUser: { ...unionUserSlice.initialState, time_zone_offset, time_zone_name } }) as SessionState,
    dispatch: (action) => action,
  });

// The engine of phones doesn't parse American dates.
beforeAll(() => {
  const { toLocaleString: write } = Date.prototype;
  jest.spyOn(Date.prototype, 'toLocaleString').mockImplementation(function (this: Date, locale, options) {
    return write.call(this, locale, options).replace(/^\d+\/.*/, 'Invalid Date');
  });
});

test.each([
  ['UTC+08:00', '', '2024-05-01 10:00:00'],
  ['UTC+07:00', '', '2024-05-01 09:00:00'],
  ['UTC-05:00', '', '2024-04-30 21:00:00'],
  ['UTC+05:30', '', '2024-05-01 07:30:00'],
  ['UTC-03:30', '', '2024-04-30 22:30:00'],
  ['UTC+13:00', '', '2024-05-01 15:00:00'],
  ['UTC+00:00', '大阪，札幌，东京', '2024-05-01 02:00:00'],
  ['', '大阪，札幌，东京', '2024-05-01 11:00:00'],
  ['', '东部时间(美国和加拿大)', '2024-04-30 22:00:00'],
  ['', '不在表中', '2024-05-01 10:00:00'],
  ['', '', '2024-05-01 10:00:00'],
])('at "%s" %s the server’s ten o’clock is %s, and back', (offset, name, local) => {
  livesAt(offset, name);
  expect(parseTimeFromServer('2024-05-01 10:00:00')).toBe(local);
  expect(formatTimeToServer([local])).toEqual(['2024-05-01 10:00:00']);
});

test('times are converted for display only where it is needed', () => {
  livesAt('UTC+08:00');
  expect(isUtc()).toBe(false);
  expect(datetimeutc('')).toBe('');
  expect(datetimeutc('2024-05-01T10:00:00')).toBe('2024-05-01 10:00:00');
  livesAt('UTC+07:00');
  expect(datetimeutc('2024-05-01 10:00:00')).toBe('2024-05-01 09:00:00');
  expect(parseTimeFromServer('2024-05-01 10:00:00', 'HH:mm')).toBe('09:00');
  expect(() => formatTimeToServer(5 as never)).toThrow('Invalid input');
});
