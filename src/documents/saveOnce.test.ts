import { saveOnce } from '#/documents/saveOnce';
import { newOrder, type OrderHead } from '#/services/goods/orderFields';
import { RequestError } from '#/services/http/reply';

const lost = () => new RequestError('网络连接异常，请检查网络');
const refused = () => new RequestError('库存不足', { status: 200, headers: {}, data: { code: 1 } });

/** A back office that knows a document by the name under which it was first sent. */
function createServer() {
  const stored = new Map<string, { memo: string; audit: boolean }>();
  const byUuid = new Map<string, string>();
  let fault: 'before' | 'after' | 'refusal' | undefined;
  return {
    stored,
    fail: (kind: typeof fault) => {
      fault = kind;
    },
    async save(order: OrderHead, audit: boolean): Promise<string> {
      const kind = fault;
      fault = undefined;
      if (kind === 'before') throw lost();
      if (kind === 'refusal') throw refused();
      const known = order.orderFid || byUuid.get(order.orderUuid ?? '');
      const orderFid = known || `N${stored.size + 1}`;
      if (!known || order.orderFid) stored.set(orderFid, { memo: order.orderMemo, audit });
      if (order.orderUuid) byUuid.set(order.orderUuid, orderFid);
      if (kind === 'after') throw lost();
      return orderFid;
    },
  };
}

function begin(more: Partial<OrderHead> = {}) {
  const server = createServer();
  let draft: OrderHead = { ...newOrder, orderMemo: '早', orderUuid: 'a', ...more };
  const saveAgain = jest.fn(async () => false);
  const steps = {
    save: server.save,
    keep: (order: OrderHead) => {
      draft = order;
    },
    saveAgain,
  };
  return {
    server,
    saveAgain,
    change: (changes: Partial<OrderHead>) => {
      draft = { ...draft, ...changes };
    },
    submit: (audit = false) => saveOnce(draft, audit, steps),
    draft: () => draft,
  };
}

test.each<['before' | 'after']>([['before'], ['after']])(
  'an answer lost %s the save makes no second document',
  async (when) => {
    const { server, submit } = begin();
    server.fail(when);
    await expect(submit(true)).rejects.toThrow('网络连接异常');
    await expect(submit(true)).resolves.toBe('N1');
    expect([...server.stored]).toEqual([['N1', { memo: '早', audit: true }]]);
  },
);

test.each<['before' | 'after']>([['before'], ['after']])(
  'what was changed since a save lost %s it arrived is saved under the number of the first',
  async (when) => {
    const { server, submit, change } = begin();
    server.fail(when);
    await expect(submit()).rejects.toThrow();
    change({ orderMemo: '晚', orderUuid: 'b' });
    await expect(submit(true)).resolves.toBe('N1');
    expect([...server.stored]).toEqual([['N1', { memo: '晚', audit: true }]]);
  },
);

test('a refused document was not stored, and is saved as it is now', async () => {
  const { server, submit, change, draft } = begin();
  server.fail('refusal');
  await expect(submit()).rejects.toThrow('库存不足');
  expect(draft().unanswered).toBeUndefined();
  change({ orderMemo: '晚' });
  await expect(submit()).resolves.toBe('N1');
  expect(server.stored.get('N1')?.memo).toBe('晚');
});

test('a document without a name of its own is only sent again when the user says so', async () => {
  const { server, submit, saveAgain } = begin({ orderUuid: undefined });
  server.fail('after');
  await expect(submit()).rejects.toThrow();
  await expect(submit()).resolves.toBeUndefined();
  expect(server.stored.size).toBe(1);
  saveAgain.mockResolvedValue(true);
  await expect(submit()).resolves.toBe('N2');
});
