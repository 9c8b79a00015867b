import { getSession } from '#/services/session/session';
import { branchKind } from '#/trade/branch/branchKind';
import { atPlace } from '#/trade/branch/branchPlace';
import { openBranch } from '#/trade/branch/openedBranch';
import { regions } from '#/trade/branch/regions';
import { openBackOffice } from '#test/tradeOffice';
import { bindPlainSession, speakChinese } from '#test/wire';

const path = (...names: string[]) =>
  names.reduce<ReturnType<typeof regions>>(
    (branches, name) => branches.find(({ value }) => value === name)?.children ?? [],
    regions(),
  );

test.each([
  ['北京市', '北京市', '东城区'],
  ['重庆市', '重庆市', '云阳县'],
  ['浙江省', '杭州市', '上城区'],
  // The city belongs directly to the province.
  ['湖北省', '仙桃市', '仙桃市'],
])('%s, %s, %s is a region as the map names it', (province, city, district) => {
  expect(path(province, city).map(({ value }) => value)).toContain(district);
});

test('no region is named like a heading', () => {
  const names = regions().flatMap(({ children = [] }) => children!.map(({ label }) => label));
  expect(names.filter((name) => /直辖|^县$/.test(name))).toEqual([]);
});

test('a place on the map moves the branch, a typed address only changes its words', () => {
  const found = { name: '湖滨公园', location: '120.16,30.255', pname: '浙江省', cityname: '杭州市', adname: '上城区' };
  expect(atPlace(found)).toEqual({
    address: '湖滨公园',
    province: '浙江省',
    city: '杭州市',
    district: '上城区',
    longitude: '120.16',
    latitude: '30.255',
  });
  expect(atPlace({ name: '后街2号' })).toEqual({ address: '后街2号' });
});

const SEE = '企业-门店管理-联系电话-查询';
const EDIT = '企业-门店管理-档案门店-联系电话-编辑';
const shop = { id: 911, name: '人民路店', code: '011', system_id: 11, enable: true };
const whole = { phone: '1', province: '浙江省', address: '1号' };
test.each([
  [[SEE, EDIT], [], { ...whole, phone: '' }, '请输入联系电话'],
  [[SEE], [], { ...whole, phone: '' }, undefined],
  [[], ['ONLINE'], { ...whole, province: undefined }, '请选择行政区划'],
  [[], ['ONLINE'], { ...whole, address: '' }, '请选择详细地址'],
  [[], ['OFFLINE'], {}, undefined],
])('with the rights %j a branch for %j that has %j: %s', async (rights, scenes, fields, problem) => {
  speakChinese();
  const company = { id: 1, name: '', new_interface_flag: true };
  bindPlainSession({ unionUser: { company, auth: { USER: new Set(rights) } } });
  const record = { ...shop, ...fields };
  // The last check reads the record again, so it is left out.
  const rules = branchKind.checks.slice(0, -1);
  const verdicts = await Promise.all(rules.map((check) => check({ record, opened: record, scenes }, { audit: false })));
  expect(verdicts.find((verdict) => typeof verdict === 'string')).toBe(problem);
});

test.each([
  [['ONLINE'], ['VIO', 'ZOR2'], ['ZOR2']],
  [
    ['ONLINE', 'CATERING'],
    ['ZOR2', 'KESTO'],
    ['ZOR2', 'KESTO'],
  ],
  [['ONLINE', 'CATERING'], ['VIO'], []],
  [['OFFLINE'], ['ZOR2', 'KESTO'], []],
  [null, ['ZOR2'], []],
])('a branch for %j of a company with %j delivers for %j', async (scenes, app_types, deliveries) => {
  const { requests, faults } = openBackOffice();
  const { login, user } = getSession();
  bindPlainSession({ login, user, unionUser: { app_types } });
  const opened = await openBranch({ ...shop, scenes: scenes ?? undefined });
  const asked = requests.filter(({ path }) => path.endsWith('rule.show')).map(({ query }) => query.app_type);
  expect(asked).toEqual(deliveries);
  expect(opened).toMatchObject({ userCenterBranch: { id: 911 }, vioBranch: { branchNum: 11 } });

  // Without the record the branch can't be opened.
  faults.push({ path: 'branch.read', reply: { code: 0, result: null } });
  await expect(openBranch(shop)).rejects.toThrow('未查询到门店信息');
});
