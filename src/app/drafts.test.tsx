import { act, renderHook } from '@testing-library/react';
import { createAppStore } from '#/app/appStore';
import { slices } from '#/app/rootReducer';
import { Modal } from '#/components/overlay/Modal';
import { usePersistAlert, usePersistOnFocus, useReduxPersistPause, useStatePersist } from '#/documents/draftHooks';
import { bindWriting } from '#/documents/lending';
import { LogoutReason, logout, restore } from '#/services/session/appActions';
import { bindSession } from '#/services/session/session';
import { defineSlice, merge } from '#/services/session/slice';

jest.mock('#/components/overlay/Modal', () => ({ Modal: { alert: jest.fn() } }));

interface Draft {
  fid?: string;
  memo: string;
}
const slice = defineSlice({
  key: 'aDraft',
  initialState: { memo: '' } as Draft,
  reducers: { setState: merge<Draft> },
  stored: true,
  stamped: true,
});
const { setState } = slice.actions;

async function start(memo: string) {
  localStorage.clear();
  const { store, persistor } = createAppStore([slice, ...slices]);
  bindSession(store);
  bindWriting(persistor);
  await persistor.restored;
  const draft = () => (store.getState() as unknown as { aDraft: Draft }).aDraft;
  const onDevice = async () => {
    await persistor.flush();
    return JSON.parse(localStorage.getItem('persist:aDraft') ?? '{}').state as Draft;
  };
  store.dispatch(setState({ memo }));
  return { store, draft, onDevice };
}

test('a saved document borrows the slice: nothing of the draft in it, nothing of it in the draft', async () => {
  const { store, draft, onDevice } = await start('半张单子');
  const written = store.getState()._persistedAt.aDraft;
  const { result, unmount } = renderHook(() => useReduxPersistPause(slice, { fid: 'T1' }));
  expect([result.current, draft()]).toEqual([true, { fid: 'T1', memo: '' }]);
  act(() => void store.dispatch(setState({ memo: '改过的旧单' })));
  expect(await onDevice()).toMatchObject({ memo: '半张单子' });

  unmount();
  expect(draft()).toEqual({ memo: '半张单子' });
  expect(store.getState()._persistedAt.aDraft).toBe(written);
  store.dispatch(setState({ memo: '又写了一行' }));
  expect(await onDevice()).toMatchObject({ memo: '又写了一行' });
});

test.each([
  ['the upper first', [1, 0]],
  ['the lower first', [0, 1]],
])('documents opened one from another give the draft back, %s', async (_, order) => {
  const { draft } = await start('半张单子');
  const open = ['T1', 'T2'].map((fid) => renderHook(() => useReduxPersistPause(slice, { fid })));
  for (const i of order) open[i]!.unmount();
  expect(draft()).toEqual({ memo: '半张单子' });
});

test('nothing comes back after a sign-out', async () => {
  const { store, draft } = await start('别人的单子');
  const { unmount } = renderHook(() => useReduxPersistPause(slice, { fid: 'T1' }));
  store.dispatch(logout(LogoutReason.account));
  await new Promise((resolve) => setTimeout(resolve, 20));
  unmount();
  expect(draft()).toEqual({ memo: '' });
});

test('a list gives the draft back when it is seen again, and only what it has lent', async () => {
  const { store, draft } = await start('半张单子');
  let focus = () => {};
  const navigation = {
    addListener: (_: 'focus', listener: () => void) => {
      focus = listener;
      return () => {};
    },
  };
  const { result } = renderHook(() => usePersistOnFocus(navigation, slice));
  result.current();
  store.dispatch(setState({ fid: 'T1', memo: '看过的单子' }));
  focus();
  expect(draft()).toEqual({ memo: '半张单子' });
  store.dispatch(setState({ memo: '接着写' }));
  focus();
  expect(draft()).toEqual({ memo: '接着写' });

  const other = renderHook(() => useStatePersist(slice));
  other.result.current.persist();
  expect(draft()).toEqual({ memo: '接着写' });
});

test.each([
  [undefined, '半张', 1],
  [7, '半张', 1],
  [8.001, '半张', 0],
  [0, '', 0],
])('a draft changed %p hours ago that says %p is offered %i times', async (hours, memo, times) => {
  const { store } = await start(memo);
  const _persistedAt = hours === undefined ? {} : { aDraft: Date.now() - hours * 3_600_000 };
  store.dispatch(restore({ _persistedAt } as Parameters<typeof restore>[0]));
  jest.mocked(Modal.alert).mockClear();
  const goOn = jest.fn();
  renderHook(() => usePersistAlert(slice, (draft) => !!draft.memo, goOn));
  expect(Modal.alert).toHaveBeenCalledTimes(times);
  jest.mocked(Modal.alert).mock.calls[0]?.[2]?.[1]?.onPress?.();
  expect(goOn).toHaveBeenCalledTimes(times);
});
