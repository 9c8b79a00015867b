import dayjs from 'dayjs';
import { historyPeriod } from '#/trade/fund/flow/historyPeriod';

test.each([
  // A Thursday.
  ['日', '2026-12-24', '2026-12-23', '2026-12-23'],
  ['周', '2026-12-24', '2026-12-21', '2026-12-24'],
  ['月', '2026-12-24', '2026-12-01', '2026-12-24'],
  ['周', '2026-12-21', '2026-12-14', '2026-12-20'],
  ['月', '2026-12-01', '2026-12-01', '2026-12-01'],
] as const)('%s on %s', (type, today, start, end) => {
  expect(historyPeriod(type, dayjs(`${today}T15:00:00`))).toEqual({ type, start, end });
});
