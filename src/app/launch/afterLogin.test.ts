import { afterLogin } from '#/app/launch/afterLogin';
import { progressText } from '#/components/web/downloadPackage';
import * as serverClock from '#/services/http/serverClock';
import type { Preferences } from '#/services/session/preferences';
import { reportVisiableParamsSlice } from '#/services/session/reportVisiableParams';
import { getSession } from '#/services/session/session';
import { findBranchResource } from '#/services/user/resources';
import { createBackOffice } from '#backoffice/backOffice';
import { renderApp } from '#test/renderApp';
import * as sqlite from '#test/sqlite';

const MINUTE = 60_000;
const layout = (updateTime: number, data: unknown) => JSON.stringify({ updateTime, data });

async function signedIn(options: Parameters<typeof renderApp>[1] = {}) {
  const backOffice = createBackOffice();
  const { kept } = backOffice.world;
  kept.set('preferences/goodsLayout/replenishment', layout(2000, [['itemCode']]));
  kept.set('preferences/goodsLayout/goodsFiles', layout(1000, [['itemBrand']]));
  kept.set('preferences/goodsLayout/supplierDelivery', layout(3000, [['itemSpec', null]]));
  kept.set('homepage/report-layout', layout(5000, { first: { saleMoney: false }, second: {} }));
  const app = await renderApp('homepage/index', { backOffice, ...options });
  return { ...app, sent: () => app.requests.map(({ path }) => path) };
}

const goodsLayout = (updateTime: Record<string, number>) =>
  ({ ...getSession().preferences.goodsLayout, updateTime }) as Preferences['goodsLayout'];

test('the home page has its tiles where there is no database', async () => {
  jest.spyOn(console, 'warn').mockImplementation();
  const broken = jest.spyOn(sqlite, 'openDatabase').mockRejectedValue(new Error('no database here'));
  const { unmount } = await signedIn();
  await afterLogin();
  expect(getSession().basicData.allActiveBranchs.length).toBeGreaterThan(1);
  expect(broken).toHaveBeenCalled();
  unmount();
  jest.restoreAllMocks();
});

test('takes over what head office has laid out since, and only that', async () => {
  const { store } = await signedIn({ state: { _persistedAt: { reportVisiableParams: 5000 } } });
  store.dispatch({ type: 'preferences/setPreferences', payload: { goodsLayout: goodsLayout({ goodsFiles: 1000 }) } });
  await afterLogin();
  const { preferences, reportVisiableParams, basicData } = getSession();
  expect(preferences.goodsLayout).toMatchObject({
    updateTime: { replenishment: 2000, goodsFiles: 1000, supplierDelivery: 3000 },
    replenishment: [['itemCode']],
    goodsFiles: [['itemCode'], ['itemBarcode']],
    supplierDelivery: [['itemSpec', null]],
  });
  expect(reportVisiableParams).toEqual(reportVisiableParamsSlice.initialState);
  expect(basicData.allActiveBranchs.length).toBeGreaterThan(1);
});

test('what head office has published since is taken over, also where the clock of the device is fast', async () => {
  const { backOffice } = await signedIn({ state: { _persistedAt: { reportVisiableParams: Date.now() - MINUTE } } });
  const serviceTime = jest.spyOn(serverClock, 'serverNow').mockImplementation(() => Date.now() - 3 * MINUTE);
  const published = layout(serverClock.serverNow(), { first: { saleMoney: false }, second: {} });
  backOffice.world.kept.set('homepage/report-layout', published);
  await afterLogin();
  serviceTime.mockRestore();
  expect(getSession().reportVisiableParams.homePageReportShow.first).toEqual({ saleMoney: false });
});

test.each(['{}', '不是JSON', '[]'])('frequent apps that arrive as %s leave those of the device', async (context) => {
  jest.spyOn(console, 'warn').mockImplementation();
  const { backOffice } = await signedIn();
  backOffice.world.kept.set('apps', { context });
  const { usalApps } = getSession().preferences;
  await afterLogin();
  expect(getSession().preferences.usalApps).toEqual(usalApps);
});

test('a wholesale client has its device noted and nothing more; a company without the back office asks it nothing', async () => {
  const client = await signedIn({ user: { clientFid: 'c1' } });
  await afterLogin();
  expect(client.sent().filter((path) => /branchResource|customapp|findAllActive/.test(path))).toEqual([]);
  expect(client.sent().some((path) => path.endsWith('machine.record.create'))).toBe(true);
  client.unmount();

  const { sent } = await signedIn({ state: { unionUser: { app_types: ['ZOR2'] } } });
  await afterLogin();
  expect(sent().filter((path) => /branchResource|appConfig/.test(path))).toEqual([]);
});

test('nobody hears of a failure', async () => {
  jest.spyOn(console, 'warn').mockImplementation();
  const { backOffice } = await signedIn();
  backOffice.faults.push({ path: 'branchResource', status: 500 });
  await expect(findBranchResource({ branchNum: 99, keys: [] })).rejects.toThrow();
  await afterLogin();
  expect(getSession().basicData.allActiveBranchs.length).toBeGreaterThan(1);
});

test('a download counts in hundredths', () => expect(progressText(1, 3)).toBe('下载进度：33.33%'));
