import { backOffice } from '#/services/http/calls';
import { messageOf } from '#/services/http/reply';
import { fundRight } from '#/services/rights/may';
import { answerWith, bindPlainSession } from '#test/wire';

const center = backOffice('/x', 'content');
const answers = (content: unknown) => answerWith(() => ({ body: { code: 0, content } }));

beforeEach(() => void bindPlainSession());

test.each<[string, unknown, unknown[]]>([
  ['nothing', null, []],
  ['no payload at all', undefined, []],
  ['an empty page', { content: null, total_elements: 0 }, []],
  ['an empty page without its rows', { total_elements: 0 }, []],
  ['a page', { content: [{ id: 1 }], total_elements: 1 }, [1]],
  ['rows', [{ id: 1 }, { id: 2 }], [1, 2]],
])('a call that promises a list gives one for %s', async (_, content, ids) => {
  answers(content);
  const read = (rows: { id: number }[]) => rows.map(({ id }) => id);
  await expect(center.getList<number>('/find', { read })()).resolves.toEqual(ids);
  await expect(center.postList<{ id: number }>('/find')()).resolves.toHaveLength(ids.length);
});

/** Lists of values keep their places, so nulls stay in them. */
const said = {
  name: '梨',
  memo: null,
  images: null,
  prices: [1, null],
  lines: [{ itemNum: 3, lot: null }],
  unit: { name: null },
};
const read = { name: '梨', prices: [1, null], lines: [{ itemNum: 3 }], unit: {} };

test.each<[string, unknown, () => Promise<unknown>, unknown]>([
  ['a record', said, center.get<{ name: string }>('/read'), read],
  ['rows', [said], center.postList<{ name: string }>('/find'), [read]],
  ['a page', { content: [said], total_elements: 1 }, center.getList<{ name: string }>('/find'), [read]],
  ['a whole reply', said, center.get('/read', { payload: 'envelope', read: ({ content }) => content }), read],
  ['a choice of its own', said, center.get<{ name: string }>('/read', { keepsNulls: true }), said],
  ['no record', null, center.get<{ name: string } | undefined>('/read'), undefined],
])('services say null for what isn’t there, and callers miss it: %s', async (_, content, call, expected) => {
  answers(content);
  await expect(call()).resolves.toStrictEqual(expected);
});

test('what a service leaves out of a record has the defaults of its call', async () => {
  interface Order {
    details: { labels: string[] }[];
    money?: number;
  }
  const lacking = { id: 1, details: [{ labels: null }, { labels: ['新'] }] };
  const defaults = { details: [{ labels: [] }] };
  answers(lacking);
  const whole = { id: 1, details: [{ labels: [] }, { labels: ['新'] }] };
  await expect(center.get<Order>('/read', { defaults })()).resolves.toStrictEqual(whole);
  answers([lacking, { id: 2 }]);
  await expect(center.getList<Order>('/find', { defaults })()).resolves.toStrictEqual([whole, { id: 2, details: [] }]);
  answers(null);
  await expect(center.get<Order | undefined>('/read', { defaults })()).resolves.toBeUndefined();
});

test('what can’t be read fails in words for the user', async () => {
  answers('<html>');
  await expect(center.getList('/find')()).rejects.toThrow('无法识别');
  answers(null);
  const read = ({ name }: { name: string }) => name;
  await expect(center.get<string>('/read', { read })()).rejects.toThrow('无法识别');
  const order = await center.get<{ name: string }>('/read')();
  expect(order).toBeUndefined();
  const failure = await Promise.resolve(order)
    .then(({ name }) => name)
    .catch(messageOf);
  expect(failure).toBe('服务端返回的内容无法识别');
  expect(await Promise.resolve('<template>').then(JSON.parse).catch(messageOf)).toBe('服务端返回的内容无法识别');
});

test('what stands in a path is escaped, whoever builds the path', async () => {
  const requests = answers(null);
  await center.get<void, string>((orderFid) => `/read/${orderFid}`)('MO/1?a=%41#1 号');
  expect(requests[0]!.url).toMatch(/\/x\/read\/MO%2F1%3Fa%3D%2541%231%20%E5%8F%B7$/);

  const find = center.postList<number, { codes: string; branchNum: number }>(
    ({ codes, branchNum }) => `/find/${codes}/${branchNum}`,
    { query: ({ codes }) => ({ codes }) },
  );
  await find({ codes: '01,02', branchNum: 3 });
  expect(requests[1]).toMatchObject({
    url: expect.stringMatching(/\/x\/find\/01,02\/3\?codes=01%2C02$/),
    body: undefined,
  });
});

test('a deletion names in its body what goes', async () => {
  const requests = answers(null);
  await center.delete<void, { ids: number[] }>('/goods')({ ids: [1, 2] });
  expect(requests).toMatchObject([{ method: 'DELETE', url: expect.stringMatching(/goods$/), body: '{"ids":[1,2]}' }]);
});

test.each([
  ['one of the back office', '供应商编辑', { user: { privileges: ['供应商编辑'] } }],
  ['one of the fund server', fundRight('资金账户'), { unionUser: { app_types: ['FUND'], authorities: ['资金账户'] } }],
  ['one that depends on what is sent', ({ id }: { id: number }) => (id ? '供应商编辑' : undefined), undefined],
])('a call waits for its right: %s', async (_, right, holder) => {
  const requests = answers(null);
  const save = center.post<void, { id: number }>('/save', { right });
  await expect(save({ id: 1 })).rejects.toThrow('当前用户无权限，请联系管理员');
  expect(requests).toEqual([]);
  if (holder) bindPlainSession(holder);
  await save({ id: holder ? 1 : 0 });
  expect(requests).toHaveLength(1);
});
