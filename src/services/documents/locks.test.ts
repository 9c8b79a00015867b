import { configureStore } from '@reduxjs/toolkit';
import { lockCenterOrder, loopLockOrder, unlockCenterOrder } from '#/services/documents/locks';
import { request } from '#/services/http/httpClient';
import { type DocumentLockType, deleteLock, lockOrderSlice, setLock, setLocks } from '#/services/session/lockOrder';
import { bindSession, type SessionState } from '#/services/session/session';

jest.mock('#/services/http/httpClient', () => ({ request: { post: jest.fn() } }));

const store = configureStore({
  reducer: { lockOrder: lockOrderSlice.reducer },
  middleware: (usual) => usual({ serializableCheck: false }),
});
const held = () =>
  [...store.getState().lockOrder.locks].map(([kind, { details }]) => `${kind} ${details.map(({ id }) => id)}`);
const take = (type: DocumentLockType, id: string) => store.dispatch(setLock({ type, id, lock: true }));

const post = jest.mocked(request.post);
const answer = (...locks: [type: DocumentLockType, id: string, lock: boolean][]) => ({
  status: 200,
  headers: {},
  data: { result: locks.map(([document_type, document_id, lock]) => ({ document_type, document_id, lock })) },
});

beforeEach(() => {
  bindSession({ getState: () => store.getState() as SessionState, dispatch: store.dispatch });
  store.dispatch(setLocks([]));
  post.mockReset();
});

test('the list of locks follows what screens take and release', () => {
  take('调出单', 'A1');
  take('调出单', 'A2');
  store.dispatch(setLock({ type: '调出单', id: 'A1', lock: false }));
  expect(store.getState().lockOrder.locks.get('调出单')?.details).toEqual([
    { id: 'A1', lock: false },
    { id: 'A2', lock: true },
  ]);
  const before = store.getState();
  store.dispatch(deleteLock({ type: '收货单', details: [{ id: 'A1' }] }));
  expect(store.getState()).toBe(before);
  store.dispatch(deleteLock({ type: '调出单', details: [{ id: 'A1' }, { id: 'A2' }] }));
  expect(held()).toEqual([]);
});

test('a renewal asks for every lock and forgets the lost ones', async () => {
  await loopLockOrder();
  expect(post).not.toHaveBeenCalled();

  take('调入单', 'I1');
  take('调入单', 'I2');
  take('调出单', 'O1');
  post.mockResolvedValueOnce(answer(['调出单', 'O1', false], ['调入单', 'I1', true], ['调入单', 'I2', false]));
  expect(await loopLockOrder()).toMatch(/正在操作单据'O1',用户.*'I2'/);
  expect(post.mock.calls[0]!.slice(0, 2)).toEqual([
    '/user-center-v2/quorix.user.document.lock.hold',
    {
      lock_list: [
        { document_id: 'I1', document_type: '调入单', source: 'APP' },
        { document_id: 'I2', document_type: '调入单', source: 'APP' },
        { document_id: 'O1', document_type: '调出单', source: 'APP' },
      ],
    },
  ]);
  expect(held()).toEqual(['调入单 I1']);

  post.mockResolvedValueOnce(answer());
  await loopLockOrder();
  post.mockRejectedValueOnce(new Error('offline'));
  await loopLockOrder();
  expect(held()).toEqual(['调入单 I1']);
});

test('locks taken or released while a renewal is under way stay so', async () => {
  take('收货单', 'R1');
  take('收货单', 'R2');
  post.mockImplementationOnce(async () => {
    store.dispatch(deleteLock({ type: '收货单', details: [{ id: 'R1' }] }));
    take('盘点单', 'C1');
    return answer(['收货单', 'R1', true], ['收货单', 'R2', true]) as never;
  });
  await loopLockOrder();
  expect(held()).toEqual(['收货单 R2', '盘点单 C1']);
});

describe('opening and closing documents', () => {
  const paths = () => post.mock.calls.map(([path]) => path.split('/').pop());
  const signedIn = (new_interface_flag: boolean) =>
    bindSession({
      getState: () =>
        ({
          ...store.getState(),
          user: { userId: 7 },
          unionUser: { company: { new_interface_flag } },
        }) as unknown as SessionState,
      dispatch: store.dispatch,
    });

  test('a document opened on top keeps the one underneath locked', async () => {
    signedIn(true);
    post.mockResolvedValueOnce(answer(['调出单', 'A1', true])).mockResolvedValueOnce(answer(['收货单', 'B1', true]));
    await lockCenterOrder('A1', '调出单');
    await lockCenterOrder('B1', '收货单');
    expect(held()).toEqual(['调出单 A1', '收货单 B1']);
    post.mockResolvedValue(answer());
    await unlockCenterOrder('B1', '收货单');
    expect(held()).toEqual(['调出单 A1']);
  });

  test('a release and the next lock of one document arrive in their order', async () => {
    signedIn(true);
    post.mockResolvedValue(answer(['调出单', 'D1', true]));
    await lockCenterOrder('D1', '调出单');
    let arrive = () => {};
    const arrival = new Promise<void>((resolve) => {
      arrive = resolve;
    });
    const arrived: string[] = [];
    post.mockReset().mockImplementation(async (path, body) => {
      const isRelease = path.endsWith('release.batch');
      if (isRelease) await arrival;
      const [{ document_id }] = (body as { lock_list: [{ document_id: string }] }).lock_list;
      arrived.push(`${isRelease ? 'release' : 'hold'} ${document_id}`);
      return answer(['调出单', document_id, true]) as never;
    });
    const released = unlockCenterOrder('D1', '调出单');
    const again = lockCenterOrder('D1', '调出单');
    await lockCenterOrder('D2', '调出单');
    arrive();
    await Promise.all([released, again]);
    expect(arrived).toEqual(['hold D2', 'release D1', 'hold D1']);
    expect(held()).toEqual(['调出单 D2,D1']);
    await unlockCenterOrder('D1,D2', '调出单');
  });

  test('a document that two screens have open is released by the last one', async () => {
    signedIn(true);
    post.mockResolvedValue(answer(['盘点单', 'C1', true]));
    await lockCenterOrder('C1', '盘点单');
    await lockCenterOrder('C1', '盘点单');
    post.mockClear();
    await unlockCenterOrder('C1', '盘点单');
    expect([paths(), held()]).toEqual([[], ['盘点单 C1']]);
    await unlockCenterOrder('C1', '盘点单');
    expect([paths(), held()]).toEqual([['quorix.user.document.lock.release.batch'], []]);
  });

  test('whoever finds one of them taken holds none, and learns who has it', async () => {
    signedIn(true);
    const reply = answer(['调入单', 'A1', true], ['调入单', 'A2', false]);
    Object.assign(reply.data.result[1]!, { holder: { company_user_name: '小王' } });
    post.mockResolvedValueOnce(reply).mockRejectedValueOnce(new Error('offline'));
    jest.spyOn(console, 'warn').mockImplementation();
    await expect(lockCenterOrder('A1,A2', '调入单')).rejects.toThrow("用户小王正在操作单据'A2'");
    expect(post.mock.calls[1]?.[1]).toEqual({
      lock_list: [{ document_id: 'A1', document_type: '调入单', source: 'APP' }],
    });
    expect(held()).toEqual([]);
  });

  test('an older company locks twice: a refusal gives the first lock back, a failed release doesn’t keep the second', async () => {
    signedIn(false);
    post
      .mockResolvedValueOnce(answer(['盘点单', 'A1', true]))
      .mockRejectedValueOnce(new Error('单据已锁定'))
      .mockResolvedValue(answer());
    await expect(lockCenterOrder('A1', '盘点单', 86400)).rejects.toThrow('单据已锁定');
    expect(paths()).toEqual(['quorix.user.document.lock.hold', 'lock', 'quorix.user.document.lock.release.batch']);
    expect(post.mock.calls[1]?.[1]).toMatchObject({ orderFid: 'A1', orderType: '盘点单', lockTime: 86400 });
    post.mockReset().mockRejectedValueOnce(new Error('offline')).mockResolvedValue(answer());
    await expect(unlockCenterOrder('A1', '盘点单')).rejects.toThrow('offline');
    expect(paths()).toEqual(['releaseLock', 'quorix.user.document.lock.release.batch']);
  });
});
