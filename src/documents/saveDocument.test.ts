import { inOrder, member } from '#/documents/attempt';
import { createDocument } from '#/documents/documentStore';
import { openDocument, renewOpened } from '#/documents/openDocument';
import { type SaveTalk, saveDocument } from '#/documents/saveDocument';
import type { Press, SavedKind } from '#/documents/savedKind';
import type { Attempt } from '#/services/documents/orderFields';
import { RequestError } from '#/services/http/reply';
import { defineSlice, merge } from '#/services/session/slice';
import { later } from '#test/later';
import { bindPlainSession } from '#test/wire';

interface Doc {
  order: { orderFid: string; orderUuid?: string; memo: string; attempt?: Attempt; details?: object[] };
  photos: string[];
}
const initialState: Doc = { order: { orderFid: '', memo: '' }, photos: [] };
const slice = defineSlice({ key: 'aDraft', initialState, reducers: { setState: merge<Doc> } });

beforeEach(() => void bindPlainSession());

type Fault = 'lost before' | 'lost after' | 'refused';
const lost = () => new RequestError('网络连接异常，请检查网络');
const refused = (text: string) => new RequestError(text, { status: 200, headers: {}, data: { code: 1 } });

/** A back office that keeps what was first sent under a request id, and what was last sent under a number. */
function createServer() {
  const stored = new Map<string, { memo: string; audited: boolean }>();
  const byRequest = new Map<string, string>();
  const faults: Fault[] = [];
  const follows: string[] = [];
  let failsToFollow = false;
  const audits = () => [...stored.values()].filter(({ audited }) => audited).length;

  const send = async ({ order }: Doc, { audit }: Press): Promise<string> => {
    const fault = faults.shift();
    if (fault === 'lost before') throw lost();
    if (fault === 'refused') throw refused('库存不足');
    const known = order.orderFid || byRequest.get(order.orderUuid ?? '');
    if (known && order.orderFid && stored.get(known)!.audited) throw refused('单据已审核，不能修改');
    const number = known || `N${stored.size + 1}`;
    if (!known || order.orderFid) stored.set(number, { memo: order.memo, audited: audit });
    if (order.orderUuid) byRequest.set(order.orderUuid, number);
    if (fault === 'lost after') throw lost();
    return number;
  };
  const follow = async (number: string, { photos }: Doc) => {
    if (failsToFollow) return false;
    follows.push(`${number}:${photos}`);
  };
  return {
    stored,
    faults,
    follows,
    send,
    follow,
    audits,
    breakFollow: (broken: boolean) => {
      failsToFollow = broken;
    },
  };
}

type Server = ReturnType<typeof createServer>;
const withId = ({ send, follow, stored }: Server): SavedKind<Doc, string> => ({
  number: inOrder('orderFid'),
  requestId: inOrder('orderUuid'),
  apart: member('photos'),
  checks: [],
  send,
  numberIn: (reply) => reply,
  isAudited: async ({ order }) => !!stored.get(order.orderFid)?.audited,
  follow,
});
const withoutId = (server: Server): SavedKind<Doc, string> => ({ ...withId(server), requestId: undefined });

function begin(
  kindOf: (server: Server) => SavedKind<Doc, string>,
  more: Partial<SavedKind<Doc, string>> = {},
  document = createDocument(slice, 'T', { ...initialState, order: { orderFid: '', memo: '早' } }),
) {
  const server = createServer();
  const kind = { ...kindOf(server), ...more };
  const talk = {
    say: jest.fn<void, [string]>(),
    saveAgain: jest.fn<Promise<boolean>, [boolean]>(async () => true),
    dropChanges: jest.fn<Promise<boolean>, [string]>(async () => true),
    replace: jest.fn<Promise<boolean>, Parameters<SaveTalk['replace']>>(async () => false),
  } satisfies SaveTalk;
  const type = (memo: string) => document.set({ ...document.get(), order: { ...document.get().order, memo } });
  const press = (audit: boolean) => saveDocument(kind, document, { audit }, talk);
  const fail = (fault: Fault) => void server.faults.push(fault);
  return { server, document, talk, type, press, fail };
}
const memos = ({ stored }: Server) => [...stored.values()].map(({ memo }) => memo);

describe.each<Fault>(['lost before', 'lost after'])('a reply %s the document was stored', (fault) => {
  test.each([false, true])('the same press again makes no second document (audit %p)', async (audit) => {
    const { server, press, fail } = begin(withId);
    fail(fault);
    await expect(press(audit)).rejects.toThrow('网络连接异常');
    await expect(press(audit)).resolves.toMatchObject({ number: 'N1' });
    expect(memos(server)).toEqual(['早']);
    expect(server.audits()).toBe(audit ? 1 : 0);
  });

  test('what was changed since is saved under the number of the first', async () => {
    const { server, type, press, fail } = begin(withId);
    fail(fault);
    await expect(press(false)).rejects.toThrow();
    type('晚');
    await expect(press(true)).resolves.toMatchObject({ number: 'N1' });
    expect([...server.stored]).toEqual([['N1', { memo: '晚', audited: true }]]);
  });

  test('two lost replies with a change in between lose nothing', async () => {
    const { server, type, press, fail } = begin(withId);
    fail(fault);
    await expect(press(false)).rejects.toThrow();
    type('中');
    fail(fault);
    await expect(press(false)).rejects.toThrow();
    // The first text again: the server may hold the second by now.
    type('早');
    await expect(press(false)).resolves.toBeDefined();
    expect(memos(server)).toEqual(['早']);
  });

  test('a kind without a request id asks before it sends again', async () => {
    const { server, talk, press, fail } = begin(withoutId);
    fail(fault);
    await expect(press(true)).rejects.toThrow();
    talk.saveAgain.mockResolvedValue(false);
    await expect(press(true)).resolves.toBeUndefined();
    expect(server.stored.size).toBe(fault === 'lost after' ? 1 : 0);
  });
});

test('the same goods, entered anew after a lost reply, make no second document', async () => {
  const { server, document, press, fail } = begin(withId);
  const enter = (orderDetailNum: number, itemInventoryQty: number) => {
    const details = [{ orderDetailNum, itemNum: 7, itemUseQty: 2, itemInventoryQty }];
    document.set({ ...initialState, order: { orderFid: '', memo: '早', details } });
  };
  enter(1, 10);
  fail('lost after');
  await expect(press(true)).rejects.toThrow('网络连接异常');
  enter(2, 8);
  await expect(press(true)).resolves.toMatchObject({ number: 'N1' });
  expect(server.stored.size).toBe(1);
  // After that an equal document is saved as another one.
  enter(3, 8);
  await expect(press(true)).resolves.toMatchObject({ number: 'N2' });
  // Opening it from its list has the same effect, and opening another one hasn't.
  const open = (key: string, read: () => Promise<Doc>) => openDocument({ slice, key, read, isEditable: () => true });
  enter(4, 8);
  fail('lost after');
  await expect(press(true)).rejects.toThrow('网络连接异常');
  await open('N0', async () => ({ ...initialState, order: { orderFid: 'N0', memo: '晚', details: [{ itemNum: 7 }] } }));
  enter(5, 8);
  await expect(press(true)).resolves.toMatchObject({ number: 'N3' });
  enter(6, 8);
  fail('lost after');
  await expect(press(true)).rejects.toThrow('网络连接异常');
  await open('N4', async () => document.get());
  enter(7, 8);
  await expect(press(true)).resolves.toMatchObject({ number: 'N5' });
});

test('the same goods, entered anew long after a lost reply, make a second document after a question', async () => {
  const { server, document, talk, press, fail } = begin(withId);
  fail('lost after');
  await expect(press(true)).rejects.toThrow('网络连接异常');
  later();
  document.set({ ...initialState, order: { orderFid: '', memo: '早' } });
  talk.saveAgain.mockResolvedValueOnce(false).mockResolvedValueOnce(true);
  await expect(press(true)).resolves.toBeUndefined();
  await expect(press(true)).resolves.toMatchObject({ number: 'N2' });
  document.set({ ...initialState, order: { orderFid: '', memo: '早' } });
  await expect(press(true)).resolves.toMatchObject({ number: 'N3' });
  expect(talk.saveAgain).toHaveBeenCalledTimes(2);
  expect(server.stored.size).toBe(3);
});

test('an audit whose reply was lost under a number turns out to have worked', async () => {
  // This check takes the user's own audit for a change of a colleague.
  const isUntouched = ({ order }: Doc) => !server.stored.get(order.orderFid)?.audited || '单据已被修改';
  const { server, press, type, fail, talk } = begin(withId, { checks: [isUntouched] });
  await press(false);
  fail('lost after');
  await expect(press(true)).rejects.toThrow();
  await expect(press(true)).resolves.toMatchObject({ number: 'N1', reply: undefined });
  expect(server.audits()).toBe(1);

  const other = begin(withId);
  await other.press(false);
  other.fail('lost after');
  await expect(other.press(true)).rejects.toThrow();
  other.type('晚');
  other.talk.dropChanges.mockResolvedValue(false);
  await expect(other.press(true)).resolves.toBeUndefined();
  expect(other.talk.dropChanges).toHaveBeenCalledWith('N1');
  expect(other.document.get().order.memo).toBe('晚');
  other.talk.dropChanges.mockResolvedValue(true);
  await expect(other.press(true)).resolves.toMatchObject({ number: 'N1' });
  expect(memos(other.server)).toEqual(['早']);
  type('');
  expect(talk.dropChanges).not.toHaveBeenCalled();
  expect(talk.say).not.toHaveBeenCalled();
});

test('what a colleague has corrected and audited is not taken for one’s own audit without a reply', async () => {
  const { server, press, fail, talk } = begin((office) => ({
    ...withId(office),
    read: async () => ({ order: { orderFid: 'N1', memo: memos(office)[0]! }, photos: [] }),
  }));
  await press(false);
  fail('lost before');
  await expect(press(true)).rejects.toThrow('网络连接异常');
  server.stored.set('N1', { memo: '同事', audited: true });
  await expect(press(true)).resolves.toBeUndefined();
  expect(talk.replace).toHaveBeenCalledWith('N1', ['单据备注：现为同事，保留您的修改则为早']);
});

test.each(['早', '晚'])('what a refused audit has only saved is audited by the next press: %s', async (memo) => {
  let isPoor = true;
  const { server, talk, type, press } = begin((office) => ({
    ...withId(office),
    send: (doc, { audit }) => office.send(doc, { audit: audit && !isPoor }),
    isAuditRefused: () => isPoor,
  }));
  await expect(press(true)).resolves.toMatchObject({ number: 'N1', how: { audit: false } });
  isPoor = false;
  type(memo);
  await expect(press(true)).resolves.toMatchObject({ number: 'N1', how: { audit: true } });
  expect([...server.stored]).toEqual([['N1', { memo, audited: true }]]);
  expect(talk.dropChanges).not.toHaveBeenCalled();
});

test('a change between two audits without a reply is not taken for saved', async () => {
  const { server, press, type, fail, talk } = begin(withId);
  await press(false);
  fail('lost before');
  await expect(press(true)).rejects.toThrow('网络连接异常');
  type('晚');
  later();
  fail('lost before');
  await expect(press(true)).rejects.toThrow('网络连接异常');
  // The first one has arrived after all.
  server.stored.set('N1', { memo: '早', audited: true });
  await press(true);
  expect(talk.dropChanges).toHaveBeenCalledWith('N1');
  expect(memos(server)).toEqual(['早']);
});

test('a record that a colleague has deleted since its audit was refused is made anew', async () => {
  const refusals = [refused('价格低于进价')];
  const { server, talk, press } = begin(withoutId, {
    isAudited: async ({ order }) => {
      if (!server.stored.has(order.orderFid)) throw refused('单据不存在');
      return false;
    },
    audit: async () => {
      const refusal = refusals.shift();
      if (refusal) throw refusal;
    },
  });
  await expect(press(true)).rejects.toThrow('价格低于进价');
  server.stored.clear();
  await expect(press(false)).resolves.toBeUndefined();
  expect(talk.say).toHaveBeenCalledWith(expect.stringContaining('N1已被删除'));
  await press(false);
  expect(memos(server)).toEqual(['早']);
});

test('a record that is deleted while a reply is missing is made anew', async () => {
  const { server, type, talk, press, fail } = begin(withoutId, {
    follow: async () => false,
    isAudited: async ({ order }) => {
      if (!server.stored.has(order.orderFid)) throw refused('单据不存在');
      return false;
    },
  });
  await expect(press(false)).rejects.toThrow();
  type('晚');
  fail('lost before');
  await expect(press(false)).rejects.toThrow('网络连接异常');
  server.stored.clear();
  await expect(press(false)).resolves.toBeUndefined();
  expect(talk.say).toHaveBeenCalledWith(expect.stringContaining('N1已被删除'));
  await press(false).catch(() => {});
  expect(memos(server)).toEqual(['晚']);
});

describe('an audit whose reply was lost is finished by a later press', () => {
  test('though a save has failed in between, before it was seen', async () => {
    const { server, press, fail } = begin(withoutId, {
      find: async ({ order }) =>
        [...server.stored].map(([number, { memo }]) => ({ number, holds: () => memo === order.memo })),
    });
    for (const audit of [true, false]) {
      fail('lost before');
      await expect(press(audit)).rejects.toThrow('网络连接异常');
      later();
    }
    // The first one has arrived after all.
    server.stored.set('N1', { memo: '早', audited: true });
    await expect(press(true)).resolves.toMatchObject({ number: 'N1', how: { audit: true } });
    expect(server.stored.size).toBe(1);
  });

  test('though a save has failed in between, while nobody could look', async () => {
    const looks = [() => Promise.reject(lost())];
    const { server, talk, press, fail } = begin(withId, {
      follow: async () => !!server.audits(),
      isAudited: async ({ order }) => looks.shift()?.() ?? server.stored.get(order.orderFid)!.audited,
    });
    await expect(press(false)).rejects.toThrow();
    fail('lost after');
    await expect(press(true)).rejects.toThrow('网络连接异常');
    looks.push(
      () => Promise.reject(lost()),
      () => Promise.reject(lost()),
    );
    fail('lost before');
    await expect(press(false)).rejects.toThrow('网络连接异常');
    await expect(press(true)).resolves.toMatchObject({ number: 'N1', how: { audit: true } });
    expect(talk.saveAgain).not.toHaveBeenCalled();
  });

  test('though it is a call of its own, and nobody could look', async () => {
    const looks = [() => Promise.reject(lost())];
    const { server, press } = begin(withoutId, {
      isAudited: async ({ order }) => looks.shift()?.() ?? server.stored.get(order.orderFid)!.audited,
      audit: async (number) => {
        server.stored.get(number)!.audited = true;
        throw lost();
      },
    });
    await expect(press(true)).rejects.toThrow('网络连接异常');
    await expect(press(true)).resolves.toMatchObject({ number: 'N1', how: { audit: true } });
  });
});

test.each([
  ['can’t be read', { status: 200, headers: {}, data: {} }, '服务端返回的内容无法识别'],
  ['is asked for by an old token', { status: 200, headers: {}, data: { code: 1 } }, '用户信息已失效'],
])('a record that %s is none that was deleted', async (_, reply, words) => {
  const { server, talk, press } = begin(withoutId, {
    isAudited: () => Promise.reject(new RequestError(words, reply)),
    audit: () => Promise.reject(refused('价格低于进价')),
  });
  await expect(press(true)).rejects.toThrow('价格低于进价');
  await press(false);
  expect(talk.say).not.toHaveBeenCalled();
  expect(memos(server)).toEqual(['早']);
});

test('a refused retry does not forget that an earlier save may be stored', async () => {
  const { server, press, fail } = begin(withId);
  fail('lost after');
  await expect(press(false)).rejects.toThrow();
  fail('refused');
  await expect(press(false)).rejects.toThrow('库存不足');
  await expect(press(false)).resolves.toMatchObject({ number: 'N1' });
  expect(server.stored.size).toBe(1);
});

test('pictures that failed travel alone with the next press', async () => {
  const { server, document, press } = begin(withId);
  server.breakFollow(true);
  await expect(press(true)).rejects.toThrow();
  document.set({ ...document.get(), photos: ['p'] });
  server.breakFollow(false);
  await expect(press(true)).resolves.toMatchObject({ number: 'N1', reply: 'N1' });
  expect(server.follows).toEqual(['N1:p']);
  expect(server.audits()).toBe(1);
});

test('the attempt is noted before the document leaves', async () => {
  const { document, press } = begin(withId, {
    send: async () => {
      expect(document.get().order.attempt).toMatchObject({ state: 'sent', audit: true });
      return 'N1';
    },
  });
  await press(true);
  expect(document.get().order).toMatchObject({ orderFid: 'N1', attempt: { state: 'saved' } });
});

test('a document in parts goes on at the part that failed, and begins anew when it was changed', async () => {
  const sent: string[] = [];
  let breaksAt = 2;
  const { press, type, document } = begin(withId, {
    send: async ({ order }, _, { arrived, report }) => {
      for (let part = arrived; part < 3; part += 1) {
        if (part === breaksAt) {
          breaksAt = -1;
          throw lost();
        }
        sent.push(`${order.memo}${part}`);
        report(part + 1);
      }
      return 'N1';
    },
  });
  await expect(press(false)).rejects.toThrow();
  expect(document.get().order.attempt).toMatchObject({ arrived: 2 });
  await press(false);
  expect(sent).toEqual(['早0', '早1', '早2']);
  breaksAt = 1;
  type('晚');
  await expect(press(false)).rejects.toThrow();
  type('更晚');
  await press(false);
  expect(sent.slice(3)).toEqual(['晚0', '更晚0', '更晚1', '更晚2']);
});

test('a late reply does not touch the document that has taken the place', async () => {
  let reply = (_number: string) => {};
  const { document, press } = begin(withId, {
    send: () =>
      new Promise((resolve) => {
        reply = resolve;
      }),
  });
  const saving = press(false);
  await new Promise(process.nextTick);
  const next = { ...initialState, order: { orderFid: '', memo: '下一张' } };
  document.set(next);
  reply('N1');
  (await saving)?.clear();
  expect(document.get()).toBe(next);
});

test('a document that takes the place while the checks are made is another one', async () => {
  let pass = () => {};
  const { server, document, press } = begin(withId, {
    checks: [
      () =>
        new Promise((resolve) => {
          pass = () => resolve(true);
        }),
    ],
  });
  const saving = press(false);
  await new Promise(process.nextTick);
  const next = { ...initialState, order: { orderFid: '', memo: '下一张' } };
  document.set(next);
  pass();
  (await saving)?.clear();
  expect(memos(server)).toEqual(['早']);
  expect(document.get()).toBe(next);
});

test('checks change, stop and repeat the save', async () => {
  let asked = 0;
  const { server, document, talk, press } = begin(withId, {
    checks: [
      (doc) => ({ doc: { ...doc, order: { ...doc.order, memo: `${doc.order.memo}!` } }, next: 'goOn' }),
      (doc, { audit }) => {
        asked += 1;
        if (audit) return '不能审核';
        if (asked > 1) return true;
        return { doc: { ...doc, order: { ...doc.order, memo: '改' } }, next: 'again' };
      },
    ],
    judge: (reply) => (reply === 'N9' ? '未保存' : undefined),
  });
  await expect(press(false)).resolves.toMatchObject({ number: 'N1' });
  expect(memos(server)).toEqual(['改!']);
  // What a check has filled in is sent and not shown.
  expect(document.get().order.memo).toBe('改');
  await expect(press(true)).resolves.toBeUndefined();
  expect(talk.say).toHaveBeenCalledWith('不能审核');
});

test('a reply that means "not saved" leaves no number', async () => {
  const { document, press } = begin(withId, { judge: (_, doc) => ({ doc, next: 'stop' }) });
  await expect(press(false)).resolves.toBeUndefined();
  expect(document.get().order).toMatchObject({ orderFid: '', attempt: { state: 'refused' } });
});

describe('a kind without a request id that can look for what was sent', () => {
  const withFind = (server: Server): SavedKind<Doc, string> => ({
    ...withoutId(server),
    find: async ({ order }) =>
      [...server.stored].map(([number, { memo }]) => ({ number, holds: () => memo === order.memo })),
  });

  test.each<[Fault, string, SavedKind<Doc, string>['savesOnce'], string[]]>([
    ['lost before', '早', false, ['早', '早']],
    ['lost after', '早', false, ['早', '早']],
    ['lost before', '晚', false, ['早', '晚']],
    ['lost after', '晚', false, ['早', '晚']],
    ['lost before', '晚', true, ['早', '晚']],
    ['lost after', '晚', true, ['早', '早']],
  ])('%s, then "%s" (saved once: %p)', async (fault, memo, savesOnce, left) => {
    const { server, talk, type, press, fail } = begin(withFind, { savesOnce });
    // An equal record of a colleague isn't taken for this one.
    server.stored.set('N1', { memo: '早', audited: false });
    fail(fault);
    await expect(press(false)).rejects.toThrow('网络连接异常');
    later();
    type(memo);
    await expect(press(false)).resolves.toMatchObject({ number: 'N2' });
    expect(memos(server)).toEqual(left);
    expect(talk.saveAgain).not.toHaveBeenCalled();
    expect(talk.dropChanges).toHaveBeenCalledTimes(left[1] === memo ? 0 : 1);
  });

  test('an audit says so when an earlier try has only saved the document', async () => {
    const { server, press, fail } = begin(withFind, { savesOnce: true });
    fail('lost after');
    await expect(press(false)).rejects.toThrow('网络连接异常');
    await expect(press(true)).resolves.toMatchObject({ number: 'N1', how: { audit: false } });
    expect(server.audits()).toBe(0);
  });

  test('an audit without a reply that finds an equal one of another device waiting audits it', async () => {
    const { server, press, fail } = begin(withFind);
    fail('lost before');
    await expect(press(true)).rejects.toThrow('网络连接异常');
    server.stored.set('N1', { memo: '早', audited: false });
    later();
    await expect(press(true)).resolves.toMatchObject({ number: 'N1', how: { audit: true } });
    expect(server.audits()).toBe(1);
  });

  test.each<[Fault, string[]]>([
    ['lost before', ['晚', '早']],
    ['lost after', ['早', '晚']],
  ])('%s while a colleague makes a similar one, which stays theirs', async (fault, left) => {
    const { server, talk, press, fail } = begin(withFind);
    fail(fault);
    await expect(press(false)).rejects.toThrow('网络连接异常');
    server.stored.set(`N${server.stored.size + 1}`, { memo: '晚', audited: false });
    later();
    await expect(press(false)).resolves.toMatchObject({ number: `N${left.indexOf('早') + 1}` });
    expect(memos(server)).toEqual(left);
    expect(talk.saveAgain).not.toHaveBeenCalled();
  });

  test.each<[Fault, boolean, number]>([
    ['lost after', false, 1],
    ['lost after', true, 2],
    ['lost before', false, 1],
  ])('%s, then entered anew long after, with %p for an answer', async (fault, answer, count) => {
    const { server, document, talk, press, fail } = begin(withFind);
    fail(fault);
    await expect(press(false)).rejects.toThrow('网络连接异常');
    later();
    document.set({ ...initialState, order: { orderFid: '', memo: '早' } });
    talk.saveAgain.mockResolvedValue(answer);
    // After a no, the next press asks again.
    for (const _ of [1, 2]) await press(false);
    expect(server.stored.size).toBe(count);
    expect(talk.saveAgain.mock.calls).toEqual(fault === 'lost before' ? [] : answer ? [[true]] : [[true], [true]]);
  });

  test('what its reply does not name is found, and saved again under its number', async () => {
    const { server, type, press } = begin(withFind, { numberIn: undefined });
    await expect(press(false)).resolves.toMatchObject({ number: 'N1' });
    type('晚');
    await press(false);
    expect(memos(server)).toEqual(['晚']);
  });

  test('a reply that names no record is no proof that there is none', async () => {
    const replies = ['', 'N1'];
    const { server, press } = begin(withFind, { judge: () => replies.shift() !== '' });
    await expect(press(false)).resolves.toBeUndefined();
    await expect(press(false)).resolves.toMatchObject({ number: 'N1' });
    expect(server.stored.size).toBe(1);
  });

  test('asks where nobody can tell', async () => {
    const { talk, press, fail } = begin(withFind, { find: () => Promise.reject(new Error('several at once')) });
    fail('lost after');
    await expect(press(false)).rejects.toThrow();
    await press(false);
    expect(talk.saveAgain).toHaveBeenCalledTimes(1);
  });

  test('neither asks nor sends while it can not look', async () => {
    const find = jest.fn().mockResolvedValueOnce([]).mockRejectedValue(lost());
    const { server, talk, press, fail } = begin(withFind, { find });
    fail('lost after');
    await expect(press(false)).rejects.toThrow();
    later();
    await expect(press(false)).rejects.toThrow('网络连接异常');
    expect(talk.saveAgain).not.toHaveBeenCalled();
    expect(server.stored.size).toBe(1);
  });
});

test.each([false, true])(
  'an audit of its own keeps the number, refused or lost (saved once: %p)',
  async (savesOnce) => {
    const faults: Fault[] = ['refused', 'lost before', 'lost after'];
    const calls: string[] = [];
    const { server, press } = begin(withoutId, {
      savesOnce,
      audit: async (number) => {
        const fault = faults.shift();
        calls.push(`${number} ${fault}`);
        if (fault === 'refused') throw refused('价格低于进价');
        if (fault === 'lost before') throw lost();
        if (server.stored.get(number)!.audited) throw refused('单据已审核');
        server.stored.get(number)!.audited = true;
        if (fault) throw lost();
      },
    });
    await expect(press(true)).rejects.toThrow('价格低于进价');
    await expect(press(true)).rejects.toThrow('网络连接异常');
    // The record shows that it is audited.
    await expect(press(true)).resolves.toMatchObject({ number: 'N1', how: { audit: true } });
    expect([...server.stored]).toEqual([['N1', { memo: '早', audited: true }]]);
    expect(calls).toEqual(['N1 refused', 'N1 lost before', 'N1 lost after']);
  },
);

test.each([false, true])('what the checks add is no change of a colleague (opened: %p)', async (isOpened) => {
  let stored = '早';
  const read = async () => ({ order: { orderFid: 'N1', memo: stored }, photos: [] });
  const more: Partial<SavedKind<Doc, string>> = {
    checks: [(doc) => ({ doc: { ...doc, order: { ...doc.order, memo: `${doc.order.memo}!` } }, next: 'goOn' })],
    async send({ order }) {
      if (order.memo === '四!') throw refused('库存不足');
      stored = order.memo;
      return 'N1';
    },
    read,
  };
  const opening = { slice, key: 'opened', read, isEditable: () => true };
  const { document, talk, type, press } = begin(withId, more, isOpened ? await openDocument(opening) : undefined);
  for (const memo of ['一', '二', '三']) {
    type(memo);
    await press(false);
  }
  expect([stored, talk.replace.mock.calls]).toEqual(['三!', []]);
  stored = '同事';
  type('四');
  await press(false);
  const question = ['N1', ['单据备注：现为同事，保留您的修改则为四!']];
  expect([stored, talk.replace.mock.calls]).toEqual(['同事', [question]]);
  // After a yes, the question doesn't come again, even if the save fails.
  talk.replace.mockClear().mockResolvedValueOnce(true);
  await expect(press(false)).rejects.toThrow('库存不足');
  // The screen does so after a refusal.
  await renewOpened(document);
  type('五');
  await press(false);
  expect([stored, talk.replace.mock.calls]).toEqual(['五!', [question]]);
});

test('who goes on with a saved document in a draft is asked about changes of others, and not about a lost request', async () => {
  let stored = '早';
  const read = async () => ({ order: { orderFid: 'N1', memo: stored }, photos: [] });
  const { document, server, talk, type, press, fail } = begin(withId, { read });
  server.stored.set('N1', { memo: stored, audited: false });
  document.set(await read());
  for (const [fault, theirs] of [['lost before'], ['lost after', '同事']] as const) {
    type(`${fault}…`);
    fail(fault);
    await expect(press(false)).rejects.toThrow('网络连接异常');
    later();
    stored = theirs ?? stored;
    type(fault);
    await press(false);
    expect(talk.replace).toHaveBeenCalledTimes(theirs ? 1 : 0);
    stored = fault;
  }
});

test('a remark of a colleague is asked about where there was none before, which services leave out', async () => {
  const { server, talk, type, press, fail } = begin((office) => ({
    ...withId(office),
    read: async () => ({ order: { orderFid: 'N1', memo: memos(office)[0] || undefined } }) as Doc,
  }));
  type('');
  await press(false);
  fail('lost before');
  await expect(press(true)).rejects.toThrow('网络连接异常');
  server.stored.set('N1', { memo: '同事', audited: false });
  later();
  await press(false);
  expect([memos(server), talk.replace.mock.calls.length]).toEqual([['同事'], 1]);
});

test('changes of a colleague that the user has seen in an opened document are not asked about again', async () => {
  let stored = '早';
  const read = async () => ({ order: { orderFid: 'N1', memo: stored }, photos: [] });
  const document = await openDocument({ slice, key: 'seen', read, isEditable: () => true });
  const send = jest.fn(async ({ order }: Doc) => {
    stored = order.memo;
    return 'N1';
  });
  const { talk, type, press } = begin(withId, { send, read }, document);
  type('一');
  await press(false);
  type('二');
  send.mockRejectedValueOnce(refused('库存不足'));
  await expect(press(false)).rejects.toThrow('库存不足');
  await renewOpened(document);
  stored = '同事';
  await expect(press(false)).rejects.toThrow('单据已在别处修改');
  await renewOpened(document);
  await press(false);
  expect([stored, talk.replace.mock.calls]).toEqual(['二', []]);
});

test.each(['早', '晚'])('pictures of an audited document travel alone, with either button and "%s"', async (memo) => {
  const { server, type, press } = begin(withId);
  server.breakFollow(true);
  await expect(press(true)).rejects.toThrow();
  server.breakFollow(false);
  type(memo);
  await expect(press(false)).resolves.toMatchObject({ number: 'N1', how: { audit: true } });
  expect([memos(server), server.follows]).toEqual([['早'], ['N1:']]);
});
