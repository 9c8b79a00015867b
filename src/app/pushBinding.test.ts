import { claimDevice } from '#/app/personalData';
import { endPush, startPush } from '#/app/push';
import { pushClient } from '#/app/pushClient';
import { LogoutReason, logout } from '#/services/session/appActions';
import { dispatch } from '#/services/session/session';
import { turnsPass } from '#test/turns';
import { bindPlainSession } from '#test/wire';

jest.mock('#/app/pushMessages', () => ({}));
jest.mock('#/app/pushClient', () => ({
  pushClient: {
    deviceId: async () => 'd1',
    bind: jest.fn(async () => {}),
    unbind: jest.fn(async () => {}),
    listen: jest.fn(),
    stopListening: jest.fn(),
  },
}));
const { bind, unbind, listen } = jest.mocked(pushClient!);

beforeEach(() => {
  jest.clearAllMocks();
  jest.spyOn(console, 'log').mockImplementation();
  bindPlainSession({
    user: { userId: 7 },
    unionUser: { id: 3, company: { id: 2, name: '', new_interface_flag: true } },
  });
});

test('the device hears what is meant for the account until its user signs out', async () => {
  await startPush();
  expect([bind.mock.calls, listen.mock.calls.length]).toEqual([[['2-3']], 1]);
  dispatch(logout(LogoutReason.settings));
  await endPush();
  await endPush();
  expect(unbind.mock.calls).toEqual([['2-3']]);
});

test.each(['the last sign-in has expired', 'it was ended without a network'])(
  'whoever signs in next hears nothing of the user before, also where %s',
  async (end) => {
    jest.spyOn(console, 'warn').mockImplementation();
    await claimDevice('2/3');
    await startPush();
    if (end.includes('network')) {
      unbind.mockRejectedValueOnce(new Error('no network'));
      await endPush();
    }
    unbind.mockClear();
    await claimDevice('2/3');
    expect(unbind).not.toHaveBeenCalled();
    await claimDevice('2/4');
    expect(unbind.mock.calls).toEqual([['2-3']]);
  },
);

test('a supplier has a name of their own', async () => {
  bindPlainSession({ user: { userId: 7, userType: 'SUPPLIER_USER' } });
  await startPush();
  expect(bind.mock.calls).toEqual([['S7']]);
  await endPush();
});

test('a binding that broke off, or ends after the sign-out, is undone', async () => {
  bind.mockRejectedValueOnce(new Error('no channel'));
  await startPush();
  await endPush();
  expect([unbind.mock.calls, listen.mock.calls]).toEqual([[['2-3']], []]);

  let done = () => {};
  bind.mockReturnValueOnce(new Promise((resolve) => (done = resolve)));
  const binding = startPush();
  await turnsPass();
  await endPush();
  done();
  await binding;
  expect([unbind.mock.calls.length, listen.mock.calls]).toEqual([3, []]);
});

test('a binding that is undone late is made again for a user who has come back', async () => {
  await startPush();
  let done = () => {};
  unbind.mockReturnValueOnce(new Promise((resolve) => (done = resolve)));
  const ending = endPush();
  await startPush();
  bind.mockClear();
  done();
  await ending;
  expect(bind.mock.calls).toEqual([['2-3']]);
});
