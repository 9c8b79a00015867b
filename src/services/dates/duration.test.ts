import dayjs from 'dayjs';
import { type DatePreset, notBefore, presetRange, tooLong } from '#/services/dates/duration';

const now = dayjs('2024-05-10 14:30:05'); // a Friday
const text = (range: dayjs.Dayjs[]) => range.map((date) => date.format('YYYY-MM-DD HH:mm:ss')).join(' ~ ');

test.each<[DatePreset, string]>([
  [1, '2024-05-07 00:00:00 ~ 2024-05-10 14:30:05'],
  [2, '2024-05-03 00:00:00 ~ 2024-05-10 14:30:05'],
  [3, '2024-04-10 00:00:00 ~ 2024-05-10 14:30:05'],
  ['日', '2024-05-10 00:00:00 ~ 2024-05-10 14:30:05'],
  ['周', '2024-05-06 00:00:00 ~ 2024-05-10 14:30:05'],
  [6, '2024-05-01 00:00:00 ~ 2024-05-10 14:30:05'],
  [7, '2024-04-01 00:00:00 ~ 2024-04-30 23:59:59'],
  [8, '2024-04-01 00:00:00 ~ 2024-06-30 23:59:59'],
  [9, '2024-01-01 00:00:00 ~ 2024-03-31 23:59:59'],
  [11, '2024-05-12 00:00:00 ~ 2024-05-12 23:59:59'],
  [12, '2024-05-09 00:00:00 ~ 2024-05-09 23:59:59'],
  ['年', '2024-01-01 00:00:00 ~ 2024-05-10 14:30:05'],
  ['?', '2024-05-07 00:00:00 ~ 2024-05-10 14:30:05'],
])('preset %p is %s', (preset, range) => {
  expect(text(presetRange(preset, now))).toBe(range);
});

test('weeks begin on Monday, also on a Sunday; the quarter before February lies in the year before', () => {
  expect(text(presetRange('周', dayjs('2024-05-12 08:00:00')))).toBe('2024-05-06 00:00:00 ~ 2024-05-12 08:00:00');
  expect(text(presetRange(9, dayjs('2024-02-29')))).toBe('2023-10-01 00:00:00 ~ 2023-12-31 23:59:59');
});

test('nobody looks further back than they may', () => {
  const clamp = (preset: number, dateFrom: string) => {
    const { range, clamped } = notBefore(presetRange(preset, now), dateFrom, now);
    return [clamped, text(range)];
  };
  expect(clamp(1, '')).toEqual([false, '2024-05-07 00:00:00 ~ 2024-05-10 14:30:05']);
  expect(clamp(1, '2024-05-09 12:00:00')).toEqual([true, '2024-05-09 00:00:00 ~ 2024-05-10 14:30:05']);
  expect(clamp(12, '2024-05-10 12:00:00')).toEqual([true, '2024-05-10 00:00:00 ~ 2024-05-10 00:00:00']);
});

test.each([
  ['2024-12-31', 50, false],
  ['2025-01-01', 50, true],
  ['2024-04-01', 51, false],
  ['2024-04-02', 51, true],
])('from new year to %s for %p branches is too long: %p', (end, branches, refused) => {
  expect(tooLong({ start: '2024-01-01', end }, branches)).toBe(refused);
});
