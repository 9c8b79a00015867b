import { productionEnv, setEnv } from '#/services/platform/appEnvironment';
import { unionUserSlice } from '#/services/session/unionUser';
import {
  compatibleWithFUND,
  findCurrentCompanyUsers,
  getUserCenterInfoV2,
  hasWaterMark,
  updateUnionUserPassword,
  userSMSSend,
  userSMSSendMFA,
  userSMSSendPrivate,
} from '#/services/user/userCenterService';
import { answerWith, bindPlainSession } from '#test/wire';

beforeEach(() => {
  bindPlainSession();
});

const at = (environment: boolean) => setEnv({ ...productionEnv, environment, xEnvironment: 'demo' });

test('each call knows its way to the user centre and to the identity server', async () => {
  const form = { new_password: 'new', phone: '138' };
  const calls: [call: () => Promise<unknown>, userCenter: string, identityServer: string, sent?: object][] = [
    [findCurrentCompanyUsers, 'company.current.find', 'company.current.find'],
    [() => userSMSSend({ phone: '138', code: 'x7' }), 'sms.send', 'app.sms.send'],
    [() => userSMSSendMFA({ phone: '138', mfa_id: '1' }), 'sms.send.private.mfa', 'app.sms.send'],
    [() => userSMSSendPrivate('token', { phone: '138' }), 'sms.send.private', 'app.sms.send'],
    [
      () => updateUnionUserPassword({ ...form, login_type: 'SMS', code: '1234' }),
      'user.password.update',
      'user.password.update.new',
    ],
  ];
  for (const identityServer of [false, true]) {
    at(identityServer);
    const requests = answerWith(() => ({}));
    for (const [call] of calls) await call();
    const prefix = identityServer ? '/id-server/quorix.idserver.' : '/user-center-v2/quorix.user.';
    expect(requests.map(({ url }) => url)).toEqual(
      calls.map((names) => expect.stringContaining(prefix + names[identityServer ? 2 : 1])),
    );
    expect(requests.slice(1).every(({ headers }) => headers.Authorization === '')).toBe(true);
    // The user centre expects the check code in the field of the password, too.
    expect(JSON.parse(requests[4]!.body as string)).toEqual({
      ...form,
      login_type: 'SMS',
      code: '1234',
      ...(!identityServer && { password: '1234' }),
    });
    expect(requests[3]!.body).toBe('{"phone":"138"}');
  }
});

test('an identity holds its rights as sets, and only what is known of the branch', async () => {
  at(false);
  const result = {
    id: 1,
    simple_user: { fullname: '陈晨' },
    authorities: { REPORT: ['a', 'b'] },
    branch: { id: 2, owner: 3 },
  };
  const requests = answerWith(() => ({ body: { code: 0, result } }));
  const identity = await getUserCenterInfoV2('other');
  expect(requests[0]!.headers.Authorization).toBe('Bearer other');
  expect(identity).toMatchObject({ fullname: '陈晨', app_types: [], auth: { REPORT: new Set(['a', 'b']) } });
  expect(identity.branch).toEqual({ id: 2, name: '', code: '', system_id: 0, region_id: 0 });
});

test('the fund side of a user comes from the fund service, as far as it answers', async () => {
  at(false);
  const user = { ...unionUserSlice.initialState, app_types: ['FUND'] };
  const seat = { bookCode: '10001', branchNum: 11, branch_id: 911 };
  const none = { ...user, app_types: ['VIO'] };
  expect(await compatibleWithFUND({ ...seat, user: none })).toBe(none);

  const group = { group_id: 1, group_name: '组织' };
  const requests = answerWith(({ url }) => ({
    body: { code: 0, result: url.includes('authority') ? ['资金账户'] : group },
  }));
  expect(await compatibleWithFUND({ ...seat, user })).toEqual({ ...user, group, authorities: ['资金账户'] });
  expect(JSON.parse(requests[0]!.body as string)).toEqual({
    out_app_type: 'VIO',
    out_app_id: '10001',
    out_unit_id: '11',
    branch_id: 911,
  });

  answerWith(() => ({ body: { code: 1, msg: '停机' } }));
  expect(await compatibleWithFUND({ ...seat, user })).toEqual({ ...user, group: undefined, authorities: [] });
});

test.each([
  [true, ['VIO'], false, true],
  [true, ['ZOR2'], false, false],
  [true, ['ZOR2'], true, true],
  [false, ['VIO'], true, false],
])('a water mark that is on: %p, for %p, with the newer interfaces: %p', (enable, app_types, newer, expected) => {
  const company = { id: 1, name: '', new_interface_flag: newer };
  expect(hasWaterMark([{ enable, app_types, security_type: 'WATERMARK' }], company)).toBe(expected);
});
