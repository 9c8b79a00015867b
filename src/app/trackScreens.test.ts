import type { NavigationState } from '@react-navigation/native';
import { trackScreens } from '#/app/trackScreens';
import { log } from '#/services/diagnostics/log';
import { trackScreenView } from '#/services/diagnostics/usageTracking';
import type { AppTile } from '#/trade/tiles/tile';
import { appMap } from '#/trade/tiles/tileMap';
import { bindPlainSession } from '#test/wire';

jest.mock('#/services/diagnostics/usageTracking', () => ({ trackScreenView: jest.fn() }));
jest.mock('#/services/diagnostics/log', () => ({ log: jest.fn(async () => {}) }));

const open = (name: string) => trackScreens({ index: 1, routes: [{ name: 'launch' }, { name }] } as NavigationState);
const tile = (name: string) => ({ name }) as AppTile;

test('a function counts as opened once, however many screens without a tile lie between', () => {
  appMap.set('vio/in/list', tile('调入')).set('vio/out/list', tile('调出'));
  const views = () => jest.mocked(trackScreenView).mock.calls.map(([{ name }]) => name);
  const entries = () => jest.mocked(log).mock.calls.map(([entry]) => entry);

  bindPlainSession({ unionUser: { app_types: ['VIO'] } });
  trackScreens(undefined);
  for (const name of ['vio/in/list', 'common/select-branch', 'vio/in/list', 'vio/out/list']) open(name);
  expect(views()).toEqual(['调入', '调出']);
  expect(trackScreenView).toHaveBeenLastCalledWith({
    name: '调出',
    userInfo: { url: expect.stringMatching(/vio\/out\/list$/) },
  });
  expect(entries()).toEqual([
    { action: '查看', module: '调入' },
    { action: '查看', module: '调出' },
  ]);

  bindPlainSession({ unionUser: { app_types: ['ZOR2'] } });
  open('vio/in/list');
  expect(views()).toEqual(['调入', '调出', '调入']);
  expect(entries()).toHaveLength(2);

  appMap.set('in', { ...tile('Order'), logName: '要货', path: () => ({ name: 'vio/replenishment/preselect' }) });
  open('vio/replenishment/preselect');
  expect(views().at(-1)).toBe('要货');
});
