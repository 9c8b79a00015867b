import { trackEvent, trackScreenView } from '#/services/diagnostics/usageTracking';
import { dispatch, getSession } from '#/services/session/session';
import { setUnionUser } from '#/services/session/unionUser';
import { answerWith, bindPlainSession } from '#test/wire';

const config = { MATOMO_SITE_ID: '6', MATOMO_TRACK_URL: 'https://tracks', PAGE_ADDRESS_PREFIX: 'app://' };
jest.mock('#/services/platform/buildConfig', () => ({
  ...jest.requireActual('#/services/platform/buildConfig'),
  get MATOMO_SITE_ID() {
    return config.MATOMO_SITE_ID;
  },
  MATOMO_TRACK_URL: 'https://tracks',
  PAGE_ADDRESS_PREFIX: 'app://',
}));

const print = { category: '访问硬件', action: '蓝牙', name: '打印机' };
const fieldsOf = (body: unknown) => Object.fromEntries(new URLSearchParams(body as string));

beforeEach(() => {
  config.MATOMO_SITE_ID = '6';
  bindPlainSession();
});

it('says who did what, as of now', async () => {
  const requests = answerWith(() => ({}));
  const { unionUser } = getSession();
  dispatch(setUnionUser({ ...unionUser, id: 5, company: { ...unionUser.company, id: 9 } }));
  await trackEvent(print);
  await trackScreenView({ name: '调出', userInfo: { url: 'app://vio/transfer-out/orders' } });
  expect(requests[0]).toMatchObject({ method: 'POST', url: 'https://tracks' });
  const visitor = { uid: '9-5', dimension1: '9', dimension2: '1', res: expect.stringMatching(/^\d+x\d+$/) };
  const common = { idsite: '6', rec: '1', apiv: '1', send_image: '0', ...visitor };
  expect(fieldsOf(requests[0]!.body)).toMatchObject({
    ...common,
    url: 'app://',
    e_c: '访问硬件',
    e_a: '蓝牙',
    e_n: '打印机',
  });
  expect(fieldsOf(requests[1]!.body)).toMatchObject({
    ...common,
    action_name: '调出',
    url: 'app://vio/transfer-out/orders',
  });
});

it('is off without a site id', async () => {
  const requests = answerWith(() => ({}));
  config.MATOMO_SITE_ID = '';
  await trackEvent(print);
  expect(requests).toEqual([]);
});

it('never fails its caller', async () => {
  jest.spyOn(console, 'warn').mockImplementation();
  answerWith(() => ({ status: 500 }));
  await expect(trackEvent(print)).resolves.toEqual(new Error('status 500'));
});
