import { fireEvent, waitFor } from '@testing-library/react';
import type { RouteName } from '#/services/navigation/routes';
import { onDay, press } from '#test/hands';
import { renderApp } from '#test/renderApp';
import { turnsPass } from '#test/turns';

/** The sign-in has to be renewed after the night. */
const TWO_HOURS = 7_200_000;

/** Opens a screen on the last day of a year, which is still open on the next. Returns how it asks about a day. */
async function leaveOpen(route: RouteName, choice?: string) {
  onDay('2026-12-31');
  const { requests } = await renderApp(route, { state: { login: { expires: Date.now() + TWO_HOURS } } });
  const asksAbout = (day: RegExp) => requests.some(({ query, body }) => day.test(JSON.stringify([query, body])));
  await waitFor(() => expect(asksAbout(/2026-?12/)).toBe(true));
  if (choice) {
    requests.length = 0;
    await press(choice);
    await waitFor(() => expect(asksAbout(/2026-?12/)).toBe(true));
  }
  await turnsPass();
  onDay('2027-01-01');
  fireEvent(document, new Event('visibilitychange'));
  return () => asksAbout(/2027-?01-?01/);
}

test.each<RouteName>([
  'fund/accounts-record/list',
  'fund/transactions/list',
  'report/branch-operation-report/data',
  'report/business-report/data',
  'vio/inventory-warranty/list',
  'vio/request-calendar/orders',
  'vio/request-orders-new/orders',
  'vio/transfer-out-orders/orders',
  'wms/direct-receipt/orders',
])('%s shows the new day after a night', async (route) => {
  const asksAboutToday = await leaveOpen(route);
  await waitFor(() => expect(asksAboutToday()).toBe(true));
});

test('a period that the user has chosen stays', async () => {
  const asksAboutToday = await leaveOpen('report/business-report/data', '周');
  await turnsPass();
  expect(asksAboutToday()).toBe(false);
});
