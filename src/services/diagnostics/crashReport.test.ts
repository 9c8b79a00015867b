import { processError, sentryInit, sentryLog, setLogContext } from '#/services/diagnostics/crashReport';
import { request } from '#/services/http/httpClient';
import type { WireRequest } from '#/services/http/wire';
import { answerWith, bindPlainSession, speakChinese } from '#test/wire';

jest.mock('#/services/platform/buildConfig', () => ({
  ...jest.requireActual('#/services/platform/buildConfig'),
  CRASH_REPORT_DSN: `https://${'0a'.repeat(16)}@reports.example/7`,
}));

const INTAKE = `https://reports.example/api/7/envelope/?sentry_key=${'0a'.repeat(16)}&sentry_version=7`;

let requests: WireRequest[];
beforeEach(() => {
  speakChinese();
  bindPlainSession();
  requests = answerWith(() => ({}));
  sentryInit();
});

const reports = () =>
  requests.filter(({ url }) => url === INTAKE).map(({ body }) => JSON.parse((body as string).split('\n')[2]!));

it('sends what is known about an error', () => {
  setLogContext({ id: '5', username: '李', bookCode: '10001', bookName: '店' });
  processError(new TypeError('broken'), '登录异常', { orderFid: 'a1' });
  const [report] = reports();
  expect(report).toMatchObject({
    environment: 'production',
    release: 'vontrel_app@1.0.0.1',
    dist: '1',
    tags: { title: '登录异常' },
    extra: { orderFid: 'a1' },
    user: { id: '5', username: '李', bookCode: '10001' },
    exception: { values: [{ type: 'TypeError', value: 'broken' }] },
  });
  const { frames } = report.exception.values[0].stacktrace;
  expect(frames.at(-1)).toMatchObject({
    filename: expect.stringContaining('crashReport.test'),
    lineno: expect.any(Number),
  });
});

it('hears of errors that nobody catches, once however often it is started', () => {
  sentryInit();
  window.dispatchEvent(new ErrorEvent('error', { error: new Error('at launch') }));
  const rejection = new Event('unhandledrejection');
  window.dispatchEvent(Object.assign(rejection, { reason: new Error('nobody waited') }));
  expect(reports().map(({ exception }) => exception.values[0].value)).toEqual(['at launch', 'nobody waited']);
});

it('keeps a trail of screens and requests', async () => {
  const stock = '/vireon-center/v2/basic/findItemInventory';
  sentryLog('homepage/index');
  await request.get('/a', { params: { branch: 3, access_token: 'hush' } });
  await request.get(stock);
  await request.get(`${stock}/more`);
  processError('text', 'x');
  const trail = reports()[0].breadcrumbs.values.map(({ message }: { message: string }) => message);
  expect(trail.slice(-3)).toEqual(['homepage/index', 'GET /a 200', `GET ${stock}/more 200`]);
});

it('lets no secret out', () => {
  const jwt = 'eyJhbGciOiJI.eyJzdWIiOiIx.c2lnbg';
  sentryLog(`opened https://x/a?name=hush1&page=2 with Bearer hush2`);
  processError(new Error(`refused {"password":"hush3"} Basic aHVzaDQ= ${jwt}`), 'x', {
    refresh_token: 'hush5',
    // The data of a search and of a failed request.
    params: { phone: 'hush10', code: 'hush11' },
    said: '手机号13800000000未注册, +86 13800000000, token=hush12',
    orderFid: 'PI13900000000',
    itemBarCode: '6913900000000',
    env: { basicAuthToken: 'hush6', gateway: 'https://gateway' },
    response: { headers: { 'x-sign': 'hush7' }, body: 'hush8', reply: { msg: '?client_secret=hush9' } },
  });
  const text = requests[0]!.body as string;
  expect(text).not.toMatch(/hush|aHVzaDQ|eyJ|13800000000/);
  for (const useful of ['https://x/a with', 'https://gateway', '["phone","code"]', 'PI13900000000', '6913900000000'])
    expect(text).toContain(useful);
});

it('survives what can’t be written down, and a service that is gone', async () => {
  const ring: Record<string, unknown> = { a: 1 };
  ring.ring = ring;
  processError(undefined, 'x', ring);
  expect(reports()[0].extra).toEqual({ unreadable: 'a,ring' });
});
