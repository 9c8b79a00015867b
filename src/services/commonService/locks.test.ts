import { configureStore } from '@reduxjs/toolkit';
import { loopLockOrder } from '#/services/commonService/locks';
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
  await loopLockOrder();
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
