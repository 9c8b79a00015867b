import type { ReactElement } from 'react';
import { screens } from '#/app/screens';
import { Modal } from '#/components/overlay/Modal';
import { toDoTypes } from '#/screens/homepage/home/toDoTypes';
import { getApps, getUsalApps, type TileKind } from '#/screens/homepage/tiles/appMap';
import { appSections } from '#/screens/homepage/tiles/appSections';
import { reportSections } from '#/screens/homepage/tiles/reportSections';
import { initialState as preferences } from '#/services/session/preferences';
import type { SessionState } from '#/services/session/session';
import { getLookup, setLookup } from '#/services/text/intl';
import { check, enter } from '#/trade/tiles/gate';
import type { AppState, Control } from '#/trade/tiles/tile';
import { appMap } from '#/trade/tiles/tileMap';
import { bindPlainSession } from '#test/wire';

jest.mock('#/components/overlay/Modal', () => ({ Modal: { alert: jest.fn() } }));

type Filled = { [Key in keyof SessionState]?: object };
const sessionOf = (filled: Filled): AppState =>
  bindPlainSession(filled as Parameters<typeof bindPlainSession>[0]).getState();
const keys = (kind: TileKind) => getApps(kind).flatMap(({ content }) => content.map(({ key }) => key));
const allRoutes = [...appSections(), ...reportSections()].flatMap(({ content }) => content.map(({ key }) => key));

const older = { company: { new_interface_flag: false } };
const newer = { company: { new_interface_flag: true } };
const NO_VIO = '请联系管理员开通Tamblo零售';
const NOT_FOR_USER = '当前用户无权限，请联系管理员处理';

test.each<[string, Control | undefined, Filled, boolean, string]>([
  ['no control', undefined, {}, true, ''],
  ['a missing app type', { module: 'VIO' }, { unionUser: { app_types: [] } }, false, NO_VIO],
  [
    'head office without the app type',
    { module: 'VIO' },
    { user: { branchNum: 99 }, unionUser: { app_types: [] } },
    true,
    NO_VIO,
  ],
  [
    'a privilege',
    { module: 'VIO', authorities: 'a' },
    { unionUser: { app_types: ['VIO'] }, user: { privileges: ['a'] } },
    true,
    '',
  ],
  ['no privilege', { module: 'VIO', authorities: 'a' }, { unionUser: { app_types: ['VIO'] } }, false, NOT_FOR_USER],
  [
    'an empty list of rights',
    { module: 'VIO', authorities: [] },
    { unionUser: { app_types: ['VIO'] }, user: { privileges: ['a'] } },
    false,
    NOT_FOR_USER,
  ],
  ['a report without VIO', { module: 'REPORT' }, { unionUser: { app_types: ['REPORT'] } }, false, NO_VIO],
  [
    'a report right',
    { module: 'REPORT', authorities: 'x/查询' },
    { unionUser: { ...older, app_types: ['VIO'], auth: { VIO: new Set(['r/x/查询']) } } },
    true,
    '',
  ],
  ['retail, older company', { module: 'RETAIL' }, { unionUser: older }, false, ''],
  ['retail without the right', { module: 'RETAIL', authorities: 'a' }, { unionUser: newer }, true, NOT_FOR_USER],
  [
    'a mixed right, older company',
    { module: 'RETAIL_MIX', authorities: ['a', 'b'] },
    { unionUser: { ...older, app_types: ['VIO'] }, user: { privileges: ['a'] } },
    true,
    '',
  ],
  [
    'a mixed right, newer company',
    { module: 'RETAIL_MIX', authorities: ['a', 'b'] },
    { unionUser: { ...newer, auth: { RETAIL: new Set(['a']) } } },
    false,
    NOT_FOR_USER,
  ],
  [
    'no right wanted, older company',
    { module: 'RETAIL_MIX' },
    { unionUser: { ...older, app_types: ['VIO'] } },
    true,
    '',
  ],
  ['no right wanted, newer company', { module: 'RETAIL_MIX' }, { unionUser: newer }, true, ''],
  [
    'one right for both interfaces',
    { module: 'RETAIL_MIX', authorities: 'ab' },
    { unionUser: { ...newer, auth: { RETAIL: new Set(['ab']) } } },
    true,
    '',
  ],
  ['the mall', { module: 'ZOR2' }, {}, false, ''],
  [
    'any other module',
    { module: 'SMS', authorities: 'a' },
    { unionUser: { app_types: ['SMS'], auth: { SMS: new Set(['a']) } } },
    true,
    '',
  ],
])('%s', (_, control, filled, visible, error) =>
  expect(check({ control }, sessionOf(filled))).toEqual({ visible, error }),
);

test('a mall that could not be read says so, whatever the rights', () => {
  const state = sessionOf({ unionUser: { app_types: ['ZOR2'], zorvaneUserV2: { is_error: true } } });
  const { visible, error } = check({ control: { module: 'ZOR2' } }, state);
  expect([visible, typeof error]).toEqual([true, 'function']);
});

test('the gate says the first condition that is not met, and lets through when all are', () => {
  const state = sessionOf({ unionUser: { app_types: ['VIO'] } });
  const tile = { key: 'k', name: 'n', icon: 1 };
  const others = [() => undefined, () => '未开启', () => '不会出现'];
  expect(enter({ ...tile, control: { others } }, state)).toBe(false);
  expect(Modal.alert).toHaveBeenLastCalledWith('提示', '未开启');
  expect(enter({ ...tile, control: { module: 'OMS' } }, state)).toBe(false);
  expect(Modal.alert).toHaveBeenLastCalledWith('提示', '请联系管理员开通OMS');
  expect(enter({ ...tile, control: { module: 'VIO' } }, state)).toBe(true);
  expect(enter({ ...tile, beforeEnter: () => false }, state)).toBe(false);
});

test('a section has a title of its own, and each of its tiles a picture of its own', () => {
  const sections = [...appSections(), ...reportSections()];
  const pictures = sections.flatMap(({ category, content }) =>
    content.map(({ icon }) => `${category} ${(icon as ReactElement<{ glyph: string }>).props.glyph}`),
  );
  const repeated = (names: string[]) => names.filter((name, index) => names.indexOf(name) !== index);
  expect(repeated([...sections.map(({ category }) => category), ...pictures])).toEqual([]);
});

test('every default shortcut and every to-do has its tile', () => {
  const known = new Set(allRoutes);
  const wanted = [...preferences.usalApps, ...preferences.usalReports, ...toDoTypes().keys()];
  expect(wanted.map((key) => key.split('#')[0]!).filter((key) => !known.has(key))).toEqual([]);
});

test('every tile leads to a screen, whoever has it', () => {
  const standing = new Set<string>(screens.map(({ name }) => name));
  const accounts = [
    { unionUser: older },
    { unionUser: newer },
    { unionUser: newer, user: { branchNum: 99 } },
    { unionUser: newer, user: { branchNum: 11 }, setting: { enableTransferInOrder: true } },
  ].map(sessionOf);
  const led = [...appSections(), ...reportSections()].flatMap((section) =>
    accounts.flatMap((state) =>
      [...section.content, ...(section.shortcuts?.(state) ?? [])].map(({ path, key }) => path?.(state).name ?? key),
    ),
  );
  expect(led.filter((route) => !standing.has(route))).toEqual([]);
});

test('shops and head office find the fund among their apps, as far as their rights go', () => {
  const unionUser = { app_types: ['FUND'], authorities: ['付款单管理', '往来对账'] };
  sessionOf({ unionUser: { ...unionUser, group: { id: 5 } } });
  expect(keys('app')).toEqual(['fund/receipts/orders', 'fund/contact/list']);
  sessionOf({ unionUser });
  expect(keys('app')).toEqual([]);
});

test('own apps and dashboards stand in the section that they name', () => {
  const customApps = [
    { name: '巡店', url: 'https://a', category: '库存', icon: '' },
    { name: '别处', url: 'https://b', category: '没有这个分组', icon: '' },
  ];
  const dashboards = [
    { dashboardId: 1, dashboardName: '我的', appUserNum: 7 },
    { dashboardId: 2, dashboardName: '共享的', appUserNum: 8 },
  ];
  const auth = { VIO: new Set(['r/Tamblo零售APP/仪表盘/查询']) };
  const filled = { user: { userId: '7' }, unionUser: { ...older, app_types: ['VIO'], auth } };
  const state = sessionOf({ ...filled, basicData: { customApps, dashboards } });
  const section = (title: string) =>
    getApps('app')
      .find(({ category }) => category === title)
      ?.content.at(-1)?.key;
  expect([section('库存'), keys('app').includes('别处')]).toEqual(['巡店', false]);
  expect(keys('report').slice(0, 2)).toEqual(['report/dashboard/dashboard', '1']);
  expect(getUsalApps(state).map(({ name }) => name)).toContain('库存盘点');
  expect(getApps('app')).toBe(getApps('app'));

  sessionOf({ unionUser: { app_types: [] } });
  expect([keys('app'), appMap.size]).toEqual([[], 0]);
});

test('another language names the tiles anew, and leaves own apps where they were', () => {
  const chinese = getLookup()!;
  const customApps = [{ name: '巡店', url: 'https://a', category: '库存', icon: '', appType: 'RETAIL_MIX' }];
  sessionOf({ unionUser: { app_types: ['VIO'] }, basicData: { customApps } });
  const stock = () => {
    const { title, content } = getApps('app').find(({ category }) => category === '库存')!;
    return [title, content[0]!.name, content.at(-1)!.name, content[0]!.logName];
  };
  expect(stock()).toEqual(['库存', '库存盘点', '巡店', '库存盘点']);
  setLookup((descriptor) => `*${chinese(descriptor)}`);
  expect(stock()).toEqual(['*库存', '*库存盘点', '巡店', '库存盘点']);
  setLookup(chinese);
});
